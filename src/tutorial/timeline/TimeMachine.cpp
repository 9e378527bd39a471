/*
 * Lets clips steer the timeline they lie on. A clip creates a behaviour, whose OnEnter tests the
 * clip's condition on the moment's target and then sets the player's time, pauses it or does
 * nothing. The behaviour reads the clip through a reference, so it must not outlive the clip.
 */
#include "tutorial/timeline/TimeMachine.h"

#include "engine/animation/Director.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"

namespace tutorial {

using engine::TimelineMoment;

REGISTER_CLASS(TimeMachineObject, "Zarn.Vorn.TimeLine.TimeMachineObject");
REGISTER_CLASS(TimeMachineTrack, "Zarn.Vorn.TimeLine.TimeMachineTrack");
REGISTER_CLASS(TimeMachineClip, "Zarn.Vorn.TimeLine.TimeMachineClip");

namespace {

class TimeMachineBehaviour : public engine::TimelineBehaviour {
 public:
  explicit TimeMachineBehaviour(const TimeMachineClip& clip) : m_Clip(clip) {}

  void OnEnter(const TimelineMoment& moment) override {
    if (!ConditionHolds(moment.Target)) return;
    switch (m_Clip.Action) {
      case TimeMachineAction::Marker:
        return;
      case TimeMachineAction::JumpToTime:
        return moment.Player.SetTime(m_Clip.TimeToJumpTo);
      case TimeMachineAction::JumpToMarker:
        return JumpToMarker(moment);
      case TimeMachineAction::Pause:
        return moment.Player.Pause();
    }
  }

 private:
  bool ConditionHolds(engine::Object& target) const {
    // Always and Never are settled here without asking the target: Always gives true, Never gives
    // false.
    if (m_Clip.Condition != TimeMachineCondition::IsConditionMet) {
      return m_Clip.Condition == TimeMachineCondition::Always;
    }
    // A target without the component counts as a condition that is not met.
    const auto asked = target.GetComponent<TimeMachineObject>();
    return asked && asked->IsConditionMet;
  }

  void JumpToMarker(const TimelineMoment& moment) const {
    for (const auto& clip : moment.Track.Clips) {
      const auto* other = dynamic_cast<const TimeMachineClip*>(clip.Get());
      // The first marker with the name wins. If it starts at 12.5, the player goes to 12.5.
      // Without a match the time stays as it was.
      if (other && other->Action == TimeMachineAction::Marker && other->Marker == m_Clip.Marker) {
        return moment.Player.SetTime(other->Start);
      }
    }
    engine::LogError(moment.Player.Timeline->Path() + ": there is no marker " + m_Clip.Marker);
  }

  const TimeMachineClip& m_Clip;
};

}  // namespace

std::unique_ptr<engine::TimelineBehaviour> TimeMachineClip::CreateBehaviour() const {
  return std::make_unique<TimeMachineBehaviour>(*this);
}

}  // namespace tutorial
