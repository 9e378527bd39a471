#include "tutorial/flow/VornBaseTutorialStep.h"

#include "engine/content/DataAsset.h"

namespace tutorial {

engine::Routine VornBaseTutorialStep::RunCopy(engine::Shared<VornBaseTutorialStep> step,
                                              engine::Ref<engine::Component> runner,
                                              std::string place, engine::Callback<> onComplete) {
  const auto pending = std::make_shared<engine::Callback<>>(std::move(onComplete));
  const auto complete = [pending] { pending->Take()(); };
  if (step) {
    step = engine::CopyAsset(step);
    step->Runner = runner;
    step->Place = std::move(place);
    co_await step->DoStep(complete);
  }
  complete();
}

}  // namespace tutorial
