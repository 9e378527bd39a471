#pragma once

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

// The events between the tutorial's timeline and its phases.
namespace tutorial {

class VornBaseTutorialStep;

struct StartPrologueEvent {};
struct StartEpilogueEvent {};
// The timeline has stopped, at its end or before.
struct FinishPlayingTimelineEvent {};

// Runs a step in parallel to the states.
struct RunTutorialStepEvent {
  engine::Shared<VornBaseTutorialStep> Step;
  FIELDS(Step)
};

struct FinishTutorialStepEvent {
  engine::Shared<VornBaseTutorialStep> Step;  // the step from the file, not the copy that ran
};

}  // namespace tutorial
