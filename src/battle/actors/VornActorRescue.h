#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"

namespace battle {

// A trigger volume below a character. That of the local player keeps the knocked-down team mates
// whose volumes touch it in ActorOnIncapacitatedList of the user cache, for the rescue button.
class VornActorRescue : public engine::Component {
 public:
  static constexpr const char* TAG = "ActorRescue";

  bool IsOwner = false;

  void SetOwnerClient(bool isOwner) { IsOwner = isOwner; }

  void OnCreate() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisable() override;

 private:
  // Whose rescue volume this is; none unless this one collects.
  CharacterRef CharacterOf(engine::Collider& other) const;

  CharacterRef m_Parent;
};

}  // namespace battle
