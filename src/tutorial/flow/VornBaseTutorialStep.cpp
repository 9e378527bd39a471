/*
 * Runs a tutorial step and reports its completion once, whether the step does so itself or its
 * routine simply ends.
 */
#include "tutorial/flow/VornBaseTutorialStep.h"

#include "engine/content/DataAsset.h"

namespace tutorial {

engine::Routine VornBaseTutorialStep::Run(engine::Shared<VornBaseTutorialStep> copy,
                                          engine::Ref<engine::Component> runner, std::string place,
                                          engine::Callback<> onComplete) {
  // Shared, because a step can keep its callback after this routine has ended. Take empties it, so
  // the call after co_await has no effect if the step has already completed.
  const auto pending = std::make_shared<engine::Callback<>>(std::move(onComplete));
  const auto complete = [pending] { pending->Take()(); };
  if (copy) {
    copy->Runner = runner;
    copy->Place = std::move(place);
    co_await copy->DoStep(complete);
  }
  if (!copy || !copy->CompletesItself()) complete();
}

engine::Routine VornBaseTutorialStep::RunCopy(engine::Shared<VornBaseTutorialStep> step,
                                              engine::Ref<engine::Component> runner,
                                              std::string place, engine::Callback<> onComplete) {
  // A missing step is passed on as none, which Run completes at once.
  return Run(step ? engine::CopyAsset(step) : step, runner, std::move(place),
             std::move(onComplete));
}

}  // namespace tutorial
