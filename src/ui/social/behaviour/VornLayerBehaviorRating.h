#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace framework {
class VornObjectPool;
}

namespace ui {

class BehaviorRankUI;
class InteractivePureButton;

// Explains the behaviour rating: its ranks, and the kinds of behaviour that raise or lower it. The
// player's own rating is shown in the profile.
class VornLayerBehaviorRating : public framework::ZarnBaseDialog {
 public:
  static constexpr int32_t MAX_BEHAVIOR_RATING = 100;

  // Fills the screen. Repeated calls do nothing.
  void Init();
  // Shows the screen in front of the profile.
  void Open();

  FIELDS(BASE(ZarnBaseDialog), m_CloseButton, m_BehaviorRankUIArray,
         m_GoodBehaviorPenaltyObjectPool, m_BadBehaviorPenaltyObjectPool)

 private:
  void SetupRank();
  void SetupPenalty();

  engine::Ref<InteractivePureButton> m_CloseButton;
  std::vector<engine::Ref<BehaviorRankUI>> m_BehaviorRankUIArray;  // from top to bottom
  // Each pool is on the parent of its list's rows.
  engine::Ref<framework::VornObjectPool> m_GoodBehaviorPenaltyObjectPool;
  engine::Ref<framework::VornObjectPool> m_BadBehaviorPenaltyObjectPool;
  bool m_IsInit = false;
};

}  // namespace ui
