#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"

namespace tutorial {

// One authored step of a scripted flow. Only copies run, so a step may write its own members.
class VornBaseTutorialStep : public engine::Asset {
 public:
  // Both are set before DoStep. Routines started on the runner end when the flow is reset.
  engine::Ref<engine::Component> Runner;
  std::string Place;  // the file and the step's number in it

  // Calling back lets the next step start while this routine goes on. A routine that ends, or
  // fails, without having called back lets it start then, unless the step completes itself.
  virtual engine::Routine DoStep(engine::Callback<> onComplete) = 0;
  // True: the step may go on after its routine, and only its call counts.
  virtual bool CompletesItself() const { return false; }

  // Runs a copy to its end, and calls back once at most; at once for none.
  static engine::Routine Run(engine::Shared<VornBaseTutorialStep> copy,
                             engine::Ref<engine::Component> runner, std::string place,
                             engine::Callback<> onComplete);
  // The same for an authored step, which it copies first.
  static engine::Routine RunCopy(engine::Shared<VornBaseTutorialStep> step,
                                 engine::Ref<engine::Component> runner, std::string place,
                                 engine::Callback<> onComplete);
};

}  // namespace tutorial
