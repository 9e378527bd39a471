#pragma once

#include "tutorial/flow/VornOnboardingStep.h"

namespace framework {
class ZarnBaseDialog;
}

namespace tutorial {

// Makes a class of step available to the files of the tour by its name. Needs Describe.h.
#define REGISTER_TOUR_STEP(Step) REGISTER_CLASS(Step, "Zarn.Vorn.Controller.Onboarding.Step." #Step)

// A step that ends with its routine. If the routine fails or ends without success, the tour is
// ended, unless the step may be skipped.
class TourStep : public VornOnboardingStep {
 public:
  engine::Routine DoStep(engine::Callback<> onComplete) final;

  FIELDS(BASE(VornOnboardingStep))

 protected:
  virtual engine::Routine Play() = 0;
  void Done() { m_IsDone = true; }

  // None if there is no such screen; the path starts below "Prefab/Layer/".
  static engine::Ref<framework::ZarnBaseDialog> FindScreen(const std::string& path);

 private:
  bool m_IsDone = false;
};

}  // namespace tutorial
