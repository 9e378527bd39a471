#pragma once

#include <string>

#include "engine/animation/Timeline.h"
#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"

namespace tutorial {

// The condition for conditional clips. The component is on the object of their track.
class TimeMachineObject : public engine::Component {
 public:
  bool IsConditionMet = false;
  FIELDS(IsConditionMet)
};

// A track with clips that control their own timeline.
class TimeMachineTrack : public engine::TimelineTrack {};

ENUM(TimeMachineAction, int32_t, Marker, JumpToTime, JumpToMarker, Pause);
ENUM(TimeMachineCondition, int32_t, Always, Never, IsConditionMet);

// Acts whenever the timeline reaches its start. Jumping back to a marker repeats a part of the
// timeline while the condition is true.
class TimeMachineClip : public engine::TimelineClip {
 public:
  TimeMachineAction Action = TimeMachineAction::Marker;
  TimeMachineCondition Condition = TimeMachineCondition::Always;
  std::string Marker;      // name of this marker, or of the marker on this track to jump to
  float TimeToJumpTo = 0;  // seconds
  FIELDS(BASE(engine::TimelineClip), Action, Condition, Marker, TimeToJumpTo)

  std::unique_ptr<engine::TimelineBehaviour> CreateBehaviour() const override;
};

}  // namespace tutorial
