#pragma once

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "data/classroom/SkillTreeRules.h"

namespace ui {

// The tables of the classroom, indexed for its screen.
class SkillTrees {
 public:
  using Nodes = std::vector<engine::Shared<data::SkillTree>>;
  using Plan = std::vector<engine::Shared<data::SkillUpgrade>>;

  SkillTrees();

  // Empty for a class without a tree.
  const Nodes& TreeOf(int32_t classId) const;
  // None for a skill that is in no tree.
  engine::Shared<data::SkillTree> NodeOf(int32_t skillId) const;
  // The skills that require this one.
  const std::vector<int32_t>& ChildrenOf(int32_t skillId) const;
  // The learning plan of a sub-class. Empty if there is none.
  const Plan& PlanOf(int32_t classId, int32_t subClassNumber) const;
  int32_t MaxSp(int32_t accountLevel) const;

 private:
  void LoadSkillTreeData();
  void LoadQuickSkillUpgrade();

  std::map<int32_t, Nodes> m_ClassSkillTreeDict;
  std::map<int32_t, engine::Shared<data::SkillTree>> m_Nodes;
  std::map<int32_t, std::vector<int32_t>> m_SkillChildDict;
  std::map<std::pair<int32_t, int32_t>, Plan> m_QuickSkillUpgradeDict;
  std::vector<engine::Shared<data::AccountProgression>> m_AccountLevels;
  std::vector<engine::Shared<data::ProgressionBenefit>> m_Benefits;
};

}  // namespace ui
