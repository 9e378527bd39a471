#pragma once

#include <string>

#include "engine/animation/Timeline.h"
#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"

namespace tutorial {

// What conditional clips ask. It stands on the object of their track.
class TimeMachineObject : public engine::Component {
 public:
  bool IsConditionMet = false;
  FIELDS(IsConditionMet)
};

// A track of clips that steer their own timeline.
class TimeMachineTrack : public engine::TimelineTrack {};

ENUM(TimeMachineAction, int32_t, Marker, JumpToTime, JumpToMarker, Pause);
ENUM(TimeMachineCondition, int32_t, Always, Never, IsConditionMet);

// Acts each time that playing reaches its start. A jump back to a marker makes a loop that lasts as
// long as the condition holds.
class TimeMachineClip : public engine::TimelineClip {
 public:
  TimeMachineAction Action = TimeMachineAction::Marker;
  TimeMachineCondition Condition = TimeMachineCondition::Always;
  std::string Marker;      // a marker's own name, or that of the one on this track to jump to
  float TimeToJumpTo = 0;  // seconds
  FIELDS(BASE(engine::TimelineClip), Action, Condition, Marker, TimeToJumpTo)

  std::unique_ptr<engine::TimelineBehaviour> CreateBehaviour() const override;
};

}  // namespace tutorial
