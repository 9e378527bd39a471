#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"

namespace tutorial {

// One step of a scripted flow. Only copies are run, so a step may change its own members.
class VornBaseTutorialStep : public engine::Asset {
 public:
  // Both are set before DoStep. Routines that are started on the runner end when the flow is reset.
  engine::Ref<engine::Component> Runner;
  std::string Place;  // file of the step and its number, for logs

  // Call `onComplete` to start the next step while this routine continues. If the routine ends or
  // fails without that, the next step starts then, unless CompletesItself is true.
  virtual engine::Routine DoStep(engine::Callback<> onComplete) = 0;
  // Return true if the step can continue after its routine. Only `onComplete` then completes it.
  virtual bool CompletesItself() const { return false; }

  // Runs a copy until it is complete. Calls back at most once, and at once if the copy is none.
  static engine::Routine Run(engine::Shared<VornBaseTutorialStep> copy,
                             engine::Ref<engine::Component> runner, std::string place,
                             engine::Callback<> onComplete);
  // The same for a step from a file, which is copied first.
  static engine::Routine RunCopy(engine::Shared<VornBaseTutorialStep> step,
                                 engine::Ref<engine::Component> runner, std::string place,
                                 engine::Callback<> onComplete);
};

}  // namespace tutorial
