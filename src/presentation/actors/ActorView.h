#pragma once

#include <functional>
#include <string>

#include "battle/actors/BattleTypes.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/List.h"
#include "framework/actor/ZarnCharacterType.h"

namespace engine {
class AnimatorController;
class SkinnedMeshRenderer;
}  // namespace engine

namespace presentation {

class EquipmentActivation;

// Shows on an actor's body what happens to the actor: hits, tints, hiding, a new level. The
// component is on the actor's object, and has no influence on the match.
class ActorView : public engine::Component {
 public:
  int32_t GenderId = 1;             // gender for which the body was dressed
  std::string DefaultBodyPartPath;  // worn without a suit
  engine::Shared<engine::AnimatorController> DefaultRuntimeAnimatorController;
  // Parts of the hair that the present hat hides.
  bool IsDisableUpperHair = false;
  bool IsDisableLowerHair = false;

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
  void ShowHit(const battle::Hit& hit);
  void ShowHiding(bool isHiding);
  void ShowTint(engine::Color color);
  void SoundFall(battle::ActorRef actor, bool isDown);
  void ShowLevelUp(uint8_t level);
  void Flash(float strength);
  void ShowOutline();
  void ForEachSkin(const std::function<void(engine::SkinnedMeshRenderer&)>& act);

  battle::ActorRef m_Actor;
  engine::Ref<EquipmentActivation> m_Activation;
  bool m_IsHiding = false;
  framework::ZarnCharacterType m_OutlinedSide = framework::ZarnCharacterType::None;
  float m_FlashLeft = 0;  // seconds
};

}  // namespace presentation
