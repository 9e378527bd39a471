#pragma once

#include <vector>

#include "engine/animation/AnimatorController.h"

namespace presentation {

// On the states of normal attacks: each one chooses the variant of the next, so that all come once
// in a shuffled order before any comes again.
class RandomAttackSequence : public engine::StateBehaviour {
 public:
  int32_t MaxAttackSequence = 3;
  FIELDS(MaxAttackSequence)

  void OnEnter(engine::Animator& animator) override;

 private:
  std::vector<int32_t> m_Left;  // The variants that this round has not played yet.
};

}  // namespace presentation
