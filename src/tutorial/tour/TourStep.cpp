/*
 * Runs a step's Play to its end and then reports completion or failure, and finds open screens by
 * their prefab path.
 */
#include "tutorial/tour/TourStep.h"

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ZarnDialogSystem.h"

namespace tutorial {

REGISTER_TOUR_STEP(TourStep);

engine::Routine TourStep::DoStep(engine::Callback<> onComplete) {
  co_await Play();
  // A step that may be skipped completes even if Play returned without Done.
  m_IsDone || m_IsSkip ? onComplete() : OnFail();
}

engine::Ref<framework::ZarnBaseDialog> TourStep::FindScreen(const std::string& path) {
  return framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->FindTypeFirst(
      "Prefab/Layer/" + path);
}

}  // namespace tutorial
