/*
 * Reads the tables once, in the constructor, and indexes them by class, skill, parent skill and
 * sub-class. The lookups only read these indexes and give an empty result for an unknown key.
 * Returned references to entries last as long as this object.
 */
#include "ui/wardrobe/classroom/SkillTrees.h"

#include <algorithm>

#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"

namespace ui {
namespace {

using engine::Shared;

// The empty value is static so that a reference to it stays valid after the call. Unlike
// operator[], the lookup adds no entry, which lets const methods use it.
template <class Map>
const typename Map::mapped_type& FindOrEmpty(const Map& map, const typename Map::key_type& key) {
  static const typename Map::mapped_type empty;
  const auto found = map.find(key);
  return found == map.end() ? empty : found->second;
}

template <class Row>
std::vector<Shared<Row>> AllRows() {
  std::vector<Shared<Row>> rows;
  data::Tables().ForEachRow<Row>([&](const Shared<Row>& row) { rows.push_back(row); });
  return rows;
}

}  // namespace

SkillTrees::SkillTrees()
    : m_AccountLevels(AllRows<data::AccountProgression>()),
      m_Benefits(AllRows<data::ProgressionBenefit>()) {
  LoadSkillTreeData();
  LoadQuickSkillUpgrade();
}

const SkillTrees::Nodes& SkillTrees::TreeOf(int32_t classId) const {
  return FindOrEmpty(m_ClassSkillTreeDict, classId);
}

Shared<data::SkillTree> SkillTrees::NodeOf(int32_t skillId) const {
  return FindOrEmpty(m_Nodes, skillId);
}

const std::vector<int32_t>& SkillTrees::ChildrenOf(int32_t skillId) const {
  return FindOrEmpty(m_SkillChildDict, skillId);
}

const SkillTrees::Plan& SkillTrees::PlanOf(int32_t classId, int32_t subClassNumber) const {
  return FindOrEmpty(m_QuickSkillUpgradeDict, {classId, subClassNumber});
}

int32_t SkillTrees::MaxSp(int32_t accountLevel) const {
  return data::CalculateMaxSp(accountLevel, m_AccountLevels, m_Benefits);
}

void SkillTrees::LoadSkillTreeData() {
  for (const auto& node : AllRows<data::SkillTree>()) {
    const auto skill = data::FindRow<data::Skill>(node->SkillId);
    // The class is known only from the skill's row, so a node without one can't be placed in a
    // tree.
    if (!skill) continue;
    m_ClassSkillTreeDict[int32_t(skill->JobClass)].push_back(node);
    m_Nodes[node->SkillId] = node;
    for (const auto& condition : node->SkillTreeConditionList) {
      const int32_t parent = condition->ConditionValue;
      // The value is a skill id only for this type of condition. A skill that names itself is not
      // its own child.
      if (condition->Condition != data::SkillTreeConditionType::SkillId || parent == node->SkillId)
        continue;
      std::vector<int32_t>& children = m_SkillChildDict[parent];
      // If skill 12 names parent 7 in two conditions, ChildrenOf(7) still lists 12 once.
      if (std::ranges::count(children, node->SkillId) == 0) children.push_back(node->SkillId);
    }
  }
}

void SkillTrees::LoadQuickSkillUpgrade() {
  data::Tables().ForEachRow<data::CharacterSubClass>([this](const auto& subClass) {
    Plan& plan = m_QuickSkillUpgradeDict[{subClass->CharacterClassId, subClass->SubClassNumber}];
    plan = subClass->SkillUpgradeList.Items();
    // Steps 2, 1, 1 become 1, 1, 2. The stable sort keeps entries of the same step in the order of
    // the table.
    std::ranges::stable_sort(plan, {}, &data::SkillUpgrade::Step);
  });
}

}  // namespace ui
