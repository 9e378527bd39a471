#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"

namespace engine {
class AnimatorController;
}

namespace presentation {

class EquipmentActivation;

// Shows on an actor's body what happens to the actor: hits, tints, hiding, a new level. The
// component is on the actor's object, and has no influence on the match.
class ActorView : public engine::Component {
 public:
  int32_t GenderId = 1;  // gender for which the body was dressed

  // Call it when the actor leaves its pool, and Unbind when it returns.
  void Bind(battle::VornActorBase& actor);
  void Unbind();
  // Connects the actor's control with the present animator of the body, and restores the actor's
  // animation state. Without a controller, the animator keeps its own.
  void Animate(engine::Shared<engine::AnimatorController> controller);
  // Call it when the body has new renderers or materials.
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
