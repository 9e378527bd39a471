#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {
class VornObjectPool;
}

namespace ui {

class BehaviorRankUI;
class InteractivePureButton;

// Explains the behaviour rating from the design tables: its bands, and the conduct that raises and
// lowers it. The player's own rating stands in the profile.
class VornLayerBehaviorRating : public framework::ZarnBaseDialog {
 public:
  static constexpr int32_t MAX_BEHAVIOR_RATING = 100;

  // Fills the screen; later calls do nothing.
  void Init();
  // Shows it in front of the profile that has asked for it.
  void Open();

  FIELDS(BASE(ZarnBaseDialog), m_CloseButton, m_BehaviorRankUIArray,
         m_GoodBehaviorPenaltyObjectPool, m_BadBehaviorPenaltyObjectPool)

 private:
  void SetupRank();
  void SetupPenalty();

  engine::Ref<InteractivePureButton> m_CloseButton;
  std::vector<engine::Ref<BehaviorRankUI>> m_BehaviorRankUIArray;  // The top row comes first.
  // Each is the parent of its list's rows.
  engine::Ref<framework::VornObjectPool> m_GoodBehaviorPenaltyObjectPool;
  engine::Ref<framework::VornObjectPool> m_BadBehaviorPenaltyObjectPool;
  bool m_IsInit = false;
};

}  // namespace ui
