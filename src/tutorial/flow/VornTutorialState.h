#pragma once

#include <vector>

#include "engine/reflect/Fields.h"
#include "tutorial/flow/VornBaseTutorialStep.h"

namespace tutorial {

// Authored steps that run in order. The next starts inside the call by which one completes.
class VornTutorialState : public engine::Asset {
 public:
  engine::Callback<> OnComplete;

  int32_t Id() const { return m_Id; }
  // For a copy, which the caller keeps until it has reset it or heard of its end.
  engine::Routine Run(engine::Ref<engine::Component> runner, std::string file);
  // No further step starts; the runner's owner stops those that are under way.
  virtual void Reset();

  FIELDS(m_Id, m_Steps)

 protected:
  virtual void CreateStep(std::size_t index);
  virtual void OnStepComplete();
  // For a copy of the step at the index, which may be none.
  virtual engine::Routine DoRun(engine::Shared<VornBaseTutorialStep> step, std::size_t index);

  std::vector<engine::Shared<VornBaseTutorialStep>> m_Steps;
  std::size_t m_StepIndex = 0;

 private:
  int32_t m_Id = 0;
  engine::Ref<engine::Component> m_Runner;
  std::string m_File;
};

}  // namespace tutorial
