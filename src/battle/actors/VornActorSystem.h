#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/BodyDresser.h"
#include "battle/actors/InterfaceRef.h"
#include "engine/core/Event.h"
#include "framework/actor/ZarnActorSystem.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle {

// Makes actors from their catalogue assets. An actor exists when the call returns; its look follows
// in later frames, from the dresser. A load gives none, and logs why, where no actor can be made.
class VornActorSystem : public framework::ZarnActorSystem {
 public:
  InterfaceRef<BodyDresser> Dresser;
  // After a player's character has been loaded.
  engine::Event<CharacterRef, framework::ZarnCharacterType> OnActorLoaded;

  // A monster or a character; without an asset, the default character.
  ActorRef LoadActorFromAsset(Shared<data::VornActorBaseObject> data, const ActorLoad& load);
  // A character of the weapon's class.
  ActorRef LoadActorFromWeaponId(int32_t weaponId, const ActorLoad& load);
  // A player's character, with the record's gender, where the record says.
  CharacterRef LoadActorFromAsset(const Shared<net::UserFullDetail>& detail,
                                  framework::ZarnCharacterType characterType,
                                  Shared<data::VornActorBaseObject> data, ActorLoad load);
  // The same in the record's own appearance, if it has one.
  CharacterRef LoadActorFromWeaponId(const Shared<net::UserFullDetail>& detail,
                                     framework::ZarnCharacterType characterType, int32_t weaponId,
                                     ActorLoad load);
  // The actor goes back to its pool, and keeps nothing of this life.
  void ReturnShapeToPool(ActorRef actor);

  // For changes to a dressed body. Throws where there is no dresser.
  AppearanceEditor& Editor() const { return Dresser->Editor(); }

  void ChangeLoadoutClass(const Shared<net::UserFullDetail>& detail, int32_t weaponId);
  Shared<data::VornActorItemObject> DefaultCharacter();
  bool IsLoading() const { return Dresser && Dresser->IsLoading(); }
  void ResetActorLoadRoutine();
  void UpdateQualityLevel();

 private:
  // Runs when the actor exists, before it is dressed.
  using SetUp = std::function<void(VornActorBase&)>;

  ActorRef RunLoadActorFromAsset(Shared<data::VornActorBaseObject> data, ActorLoad load,
                                 const SetUp& setUp);
  ActorRef RunLoadActor(int32_t group, const Shared<data::VornActorBaseObject>& data,
                        uint8_t genderId);

  bool m_KnowsTemplates = false;  // the pools have been told where they lie
};

}  // namespace battle
