#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"

namespace engine {
class AnimatorController;
}

namespace presentation {

class EquipmentActivation;

// Shows on an actor's body what happens to it: hits, tints, hiding, a new level. It stands beside
// the actor and changes nothing of the match.
class ActorView : public engine::Component {
 public:
  int32_t GenderId = 1;  // The gender that the body was dressed for.

  // When the actor leaves its pool, and when it goes back.
  void Bind(battle::VornActorBase& actor);
  void Unbind();
  // Gives the actor's control the animator that the body has now, in the state that the actor is
  // in. Without a controller the animator keeps its own.
  void Animate(engine::Shared<engine::AnimatorController> controller);
  // The body has new renderers or materials.
  void OnPartsChanged();

  void OnUpdate() override;

 private:
  void ShowHit(battle::ActorRef caster, int32_t net, bool isCritical, bool isHeal, int32_t hits);
  void ShowHiding(bool isHiding);
  void ShowTint(engine::Color color);
  void SoundFall(battle::ActorRef actor, bool isDown);
  void ShowLevelUp(uint8_t level);
  void Flash(float strength);

  battle::ActorRef m_Actor;
  engine::Ref<EquipmentActivation> m_Activation;
  bool m_IsHiding = false;
  float m_FlashLeft = 0;  // seconds
};

}  // namespace presentation
