#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"

namespace battle {

// A trigger volume below a character. The local player's volume puts the knocked-down team mates
// whose volumes touch it into ActorOnIncapacitatedList of the user cache, where the rescue button
// finds them.
class VornActorRescue : public engine::Component {
 public:
  static constexpr const char* TAG = "ActorRescue";
  static constexpr float Reach = 2.5F;  // metres between the two characters

  bool IsOwner = false;

  void SetOwnerClient(bool isOwner) { IsOwner = isOwner; }

  void OnCreate() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisable() override;

 private:
  // The character that owns this rescue volume; none unless this object belongs to the local
  // player.
  CharacterRef CharacterOf(engine::Collider& other) const;

  CharacterRef m_Parent;
};

}  // namespace battle
