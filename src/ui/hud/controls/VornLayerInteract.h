#pragma once

#include <optional>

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

// The button for rescuing a team mate nearby, and the countdown of the local character's timed
// interactions.
class VornLayerInteract : public framework::ZarnBaseDialog {
 public:
  engine::Callback<battle::CharacterRef> OnStartRescue;
  // Called at the end of a countdown, with the team mate whom the player has last chosen to rescue.
  // May be none.
  engine::Callback<battle::CharacterRef> OnFinishRescue;

  // Called when the local character can walk on.
  engine::Callback<> OnEnd;

  // Plays the animation of any actor. For the local character, it also shows the countdown until
  // Interrupt is called.
  void StartInteract(battle::ActorRef actor, float time, data::AnimationType animationType);
  void Interrupt(battle::ActorRef actor, bool isOwn);

  bool IsCounting() const { return m_CountDownRoot->IsActive(); }
  // Whether a countdown has ended in this frame.
  bool HasJustEnded() const;
  // None if nothing is counted.
  std::optional<float> SecondsLeft() const {
    return IsCounting() ? std::optional(m_SecondsLeft) : std::nullopt;
  }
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
  float m_SecondsLeft = 0;
  data::AnimationType m_AnimationType = data::AnimationType::None;
  battle::CharacterRef m_TargetActor;
  int64_t m_EndedIn = -1;  // number of a frame
};

}  // namespace ui
