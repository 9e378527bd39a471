#pragma once

#include "battle/actors/BattleTypes.h"
#include "data/catalogue/AnimationType.h"
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace data {
class VornUserCache;
}  // namespace data

namespace engine {
class Image;
class Label;
class Object;
}  // namespace engine

namespace ui {

class InteractivePureButton;

// The button that rescues a team mate who lies near, and the count-down of the own character's
// timed interactions.
class VornLayerInteract : public framework::ZarnBaseDialog {
 public:
  engine::Callback<battle::CharacterRef> OnStartRescue;
  // When a count-down has run out, with whom the player last chose to rescue; may be none.
  engine::Callback<battle::CharacterRef> OnFinishRescue;

  // Animates any actor. For the own one it counts down, and stays until Interrupt.
  void StartInteract(battle::ActorRef actor, float time, data::AnimationType animationType);
  void Interrupt(battle::ActorRef actor, bool isOwn);

  bool RescueCondition() const;
  bool DownCondition() const;

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override { EndCountDown(); }

  FIELDS(BASE(ZarnBaseDialog), m_InteractivePureBtn, m_CountDownRoot, m_Time, m_CountDownImage)

 private:
  void RescueNearest();
  engine::Routine CountDown(float time);
  void EndCountDown();

  engine::Ref<InteractivePureButton> m_InteractivePureBtn;
  engine::Ref<engine::Object> m_CountDownRoot;
  engine::Ref<engine::Label> m_Time;
  engine::Ref<engine::Image> m_CountDownImage;

  engine::Ref<data::VornUserCache> m_Cache;
  engine::RoutineHandle m_Task;
  data::AnimationType m_AnimationType = data::AnimationType::None;
  battle::CharacterRef m_TargetActor;
};

}  // namespace ui
