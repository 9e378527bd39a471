#pragma once

#include <vector>

#include "engine/animation/AnimatorController.h"

namespace presentation {

// Chooses the variant of the next normal attack. All variants play once in random order before any
// is repeated. The animator's attack states use it.
class RandomAttackSequence : public engine::StateBehaviour {
 public:
  int32_t MaxAttackSequence = 3;
  FIELDS(MaxAttackSequence)

  void OnEnter(engine::Animator& animator) override;

 private:
  std::vector<int32_t> m_Left;  // variants that were not played yet in this round
};

}  // namespace presentation
