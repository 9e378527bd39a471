#pragma once

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

// What the tutorial's timeline and its phases tell each other, as domain events.
namespace tutorial {

class VornBaseTutorialStep;

struct StartPrologueEvent {};
struct StartEpilogueEvent {};
// The timeline has stopped, at its end or not.
struct FinishPlayingTimelineEvent {};

// A step is to run beside the states.
struct RunTutorialStepEvent {
  engine::Shared<VornBaseTutorialStep> Step;
  FIELDS(Step)
};

struct FinishTutorialStepEvent {
  engine::Shared<VornBaseTutorialStep> Step;  // as it is authored, not the copy that ran
};

}  // namespace tutorial
