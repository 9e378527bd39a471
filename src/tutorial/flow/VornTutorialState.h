#pragma once

#include <vector>

#include "engine/reflect/Fields.h"
#include "tutorial/flow/VornBaseTutorialStep.h"

namespace tutorial {

// Steps that run in order. When one is complete, the next one starts in the same call.
class VornTutorialState : public engine::Asset {
 public:
  engine::Callback<> OnComplete;

  int32_t Id() const { return m_Id; }
  // Call it on a copy, and keep the copy until it has ended or was reset.
  engine::Routine Run(engine::Ref<engine::Component> runner, std::string file);
  // Starts no further steps. The owner of the runner must stop those that are running.
  virtual void Reset();

  FIELDS(m_Id, m_Steps)

 protected:
  virtual void CreateStep(std::size_t index);
  virtual void OnStepComplete();
  // Runs a copy of the step at this index. The copy may be none.
  virtual engine::Routine DoRun(engine::Shared<VornBaseTutorialStep> step, std::size_t index);

  std::vector<engine::Shared<VornBaseTutorialStep>> m_Steps;
  std::size_t m_StepIndex = 0;

 private:
  int32_t m_Id = 0;
  engine::Ref<engine::Component> m_Runner;
  std::string m_File;
};

}  // namespace tutorial
