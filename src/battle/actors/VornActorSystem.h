#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/BodyDresser.h"
#include "battle/actors/InterfaceRef.h"
#include "engine/core/Event.h"
#include "framework/actor/ZarnActorSystem.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle {

// Creates actors from their catalogue assets. The actor exists when the call returns, and the
// dresser adds its look over the following frames. If no actor can be made, a load logs the reason
// and returns none.
class VornActorSystem : public framework::ZarnActorSystem {
 public:
  InterfaceRef<BodyDresser> Dresser;
  // After a player's character has been loaded.
  engine::Event<CharacterRef, framework::ZarnCharacterType> OnActorLoaded;

  // Creates a monster or a character; without an asset, the default character.
  ActorRef LoadActorFromAsset(Shared<data::VornActorBaseObject> data, const ActorLoad& load);
  // Creates a character of the weapon's class.
  ActorRef LoadActorFromWeaponId(int32_t weaponId, const ActorLoad& load);
  // Creates a player's character at the place and with the gender in the record.
  CharacterRef LoadActorFromAsset(const Shared<net::UserFullDetail>& detail,
                                  framework::ZarnCharacterType characterType,
                                  Shared<data::VornActorBaseObject> data, ActorLoad load);
  // The same, dressed in the appearance of the record if there is one.
  CharacterRef LoadActorFromWeaponId(const Shared<net::UserFullDetail>& detail,
                                     framework::ZarnCharacterType characterType, int32_t weaponId,
                                     ActorLoad load);
  // Returns the actor to its pool and resets it completely.
  void ReturnShapeToPool(ActorRef actor);

  // For changes to a dressed body. Throws if the program has no dresser.
  AppearanceEditor& Editor() const { return Dresser->Editor(); }

  void ChangeLoadoutClass(const Shared<net::UserFullDetail>& detail, int32_t weaponId);
  Shared<data::VornActorItemObject> DefaultCharacter();
  bool IsLoading() const { return Dresser && Dresser->IsLoading(); }
  void ResetActorLoadRoutine();
  void UpdateQualityLevel();

 private:
  // Runs when the actor exists but is not dressed yet.
  using SetUp = std::function<void(VornActorBase&)>;

  ActorRef RunLoadActorFromAsset(Shared<data::VornActorBaseObject> data, ActorLoad load,
                                 const SetUp& setUp);
  ActorRef RunLoadActor(int32_t group, const Shared<data::VornActorBaseObject>& data,
                        uint8_t genderId);
};

}  // namespace battle
