/*
 * Plans skill purchases on m_Mock, a copy of the learnt record. Upgrade, Downgrade, QuickUpgrade
 * and Repeat all end in Change, which moves level, cost and remaining points together. Conditions
 * are checked against the planned levels through AsStudent, so one planned skill can open another.
 * Changes then extracts the entries that differ from the record. Begin must come first, and
 * callers of Upgrade and Downgrade must ask CanUpgrade or CanDowngrade beforehand, as these two
 * check nothing themselves.
 */
#include "ui/wardrobe/classroom/SkillDraft.h"

#include <algorithm>

#include "battle/skills/data/VornSkillManager.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "engine/text/Format.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using engine::Format;
using engine::Shared;
using Skills = engine::List<Shared<net::ClassSkill>>;

constexpr auto GetSkillData = &battle::VornSkillManager::GetSkillData;

Shared<net::ClassSkill> Find(const Skills& skills, int32_t skillId) {
  if (!skills) return nullptr;
  const auto found = std::ranges::find(skills, skillId, &net::ClassSkill::SkillId);
  return found == skills.end() ? nullptr : *found;
}

// -1 means no entry, which differs from an entry at level 0. The next level is then -1 + 1 = 0,
// and the purchase checks reject 0.
int32_t LevelIn(const Skills& skills, int32_t skillId) {
  const auto entry = Find(skills, skillId);
  return entry ? entry->Level : -1;
}

std::string TextOf(const data::SkillTreeCondition& condition) {
  const std::string require = LocalizeSystem::Get("REQUIRE");
  // ConditionValue is an account level here, but a skill id below, where ConditionSubValue holds
  // the level of that skill.
  if (condition.Condition == data::SkillTreeConditionType::AccoutId) {
    return Format("{0}: {1} {2}", require, LocalizeSystem::Get("ACCOUNT_LEVEL"),
                  condition.ConditionValue);
  }
  const auto skill = GetSkillData(condition.ConditionValue);
  return Format("{0}: {1} {2} {3}", require, skill ? skill->Name : "", LocalizeSystem::Get("LEVEL"),
                condition.ConditionSubValue);
}

std::string JoiningWord(const data::SkillTreeCondition& condition,
                        data::SkillOperationType operation) {
  // "Or" joins skill conditions alone; an account level is joined with "And" even if the node's
  // operation is Or.
  const bool isChoice = condition.Condition == data::SkillTreeConditionType::SkillId &&
                        operation == data::SkillOperationType::Or;
  return isChoice ? LocalizeSystem::Get("SKILL_OR", "Or") : LocalizeSystem::Get("SKILL_AND", "And");
}

// Prerequisites come before what needs them.
void CalculateClassSkillPriority(const SkillTrees& trees, const Skills& changes, int32_t skillId,
                                 int32_t value) {
  const auto entry = Find(changes, skillId);
  const std::vector<int32_t>& children = trees.ChildrenOf(skillId);
  // Skills that need each other would go on for ever.
  if (!entry || children.empty() || value > changes.Count()) return;
  // Changes sorts by ascending priority, so a lower number moves a skill forward.
  --entry->Priority;
  for (const int32_t child : children) {
    const auto childEntry = Find(changes, child);
    if (!childEntry) continue;
    childEntry->Priority += value;
    CalculateClassSkillPriority(trees, changes, child, value + 1);
  }
}

}  // namespace

void SkillDraft::Begin(Shared<net::UserSkill> learnt, int32_t accountLevel) {
  m_Learnt = std::move(learnt);
  // Without a record the draft works on an empty one. Clear passes m_Learnt itself, which works
  // because the parameter is a copy of the pointer.
  m_Mock = m_Learnt ? net::UserSkill(*m_Learnt) : net::UserSkill();
  m_AccountLevel = accountLevel;
  m_CurrentTotalSpCost = 0;
}

int32_t SkillDraft::GetSkillLevel(int32_t skillId) const {
  return m_Learnt ? LevelIn(m_Learnt->ClassSkillList, skillId) : -1;
}

int32_t SkillDraft::GetMockSkillLevel(int32_t skillId) const {
  return LevelIn(m_Mock.ClassSkillList, skillId);
}

bool SkillDraft::CheckSkillLvAvailable(int32_t skillId, int32_t level) const {
  const auto node = m_Trees.NodeOf(skillId);
  const auto skill = GetSkillData(skillId);
  return node && skill && data::CheckSkillLvAvailable(*node, *skill, level, AsStudent());
}

std::string SkillDraft::GetSkillRequireText(int32_t skillId, int32_t level) const {
  const auto node = m_Trees.NodeOf(skillId);
  const auto skill = GetSkillData(skillId);
  std::string text;
  if (!node || !skill || level > skill->SkillLevelList.Count()) return text;
  const data::Student student = AsStudent();
  for (const data::SkillGate& gate : data::GatesOf(*node)) {
    // Gates above the wanted level do not matter yet. A gate that is met as a whole is skipped
    // too, so with Or one fulfilled condition can silence the others.
    if (gate.SkillLevel > level ||
        data::CompareSkillTreeCondition(gate, node->SkillOperation, student)) {
      continue;
    }
    for (const auto& condition : gate.Conditions) {
      if (data::IsMet(*condition, student)) continue;
      if (!text.empty()) text += '\n';
      // Two missing skills under Or give the first on one line and "Or" with the second on the
      // next.
      if (!text.empty() && condition != gate.Conditions.front())
        text += JoiningWord(*condition, node->SkillOperation) + " ";
      text += TextOf(*condition);
    }
  }
  return text;
}

bool SkillDraft::CanUpgrade(int32_t skillId) const {
  const auto skill = GetSkillData(skillId);
  const int32_t next = GetMockSkillLevel(skillId) + 1;
  return skill && next > 0 && GetMockClassSp() >= data::GetSkillLevelSp(*skill, next) &&
         CheckSkillLvAvailable(skillId, next);
}

bool SkillDraft::CanDowngrade(int32_t skillId) const {
  // Only planned levels can be taken back: with 2 learnt and 4 planned, two steps down are
  // possible.
  return GetSkillLevel(skillId) < GetMockSkillLevel(skillId);
}

bool SkillDraft::CanQuickUpgrade(int32_t classId) const {
  const auto row = data::FindRow<data::CharacterClass>(classId);
  return row && std::ranges::any_of(row->CharacterSubclassList, [&](const auto& subClass) {
           return CanQuickUpgrade(classId, subClass->SubClassNumber);
         });
}

bool SkillDraft::CanQuickUpgrade(int32_t classId, int32_t subClassNumber) const {
  // Buys the plan on a trial draft and looks whether the cost rose, so the answer follows the same
  // rules as QuickUpgrade. This needs a copied UserSkill to have its own entries, because Change
  // writes into them.
  SkillDraft trial = *this;
  trial.QuickUpgrade(m_Trees.PlanOf(classId, subClassNumber));
  return trial.TotalSpCost() > TotalSpCost();
}

void SkillDraft::Upgrade(int32_t skillId) {
  Change(EntryOf(skillId), 1);
}

void SkillDraft::Downgrade(int32_t skillId) {
  // The skill itself goes down first, because LowerChildren tests its children against the new
  // level.
  Change(EntryOf(skillId), -1);
  LowerChildren(skillId);
}

void SkillDraft::QuickUpgrade(const SkillTrees::Plan& plan) {
  for (const auto& step : plan) {
    // An unaffordable step ends the whole plan, even if a later step would be cheaper.
    if (!BuyStep(*step)) return;
  }
}

void SkillDraft::Repeat(const net::UserSkill& changes) {
  // One pass in list order: a skill whose prerequisite comes later in the list is not raised.
  for (const auto& planned : changes.ClassSkillList) {
    while (GetMockSkillLevel(planned->SkillId) < planned->Level && CanUpgrade(planned->SkillId)) {
      Upgrade(planned->SkillId);
    }
  }
}

Shared<net::UserSkill> SkillDraft::Changes() const {
  const auto changes = engine::New<net::UserSkill>();
  changes->DepartmentId = m_Mock.DepartmentId;
  changes->SkillPoint = m_Mock.SkillPoint;
  changes->ClassSkillList = Skills::New();
  for (const auto& entry : m_Mock.ClassSkillList) {
    // The entry carries the full planned level, not the difference. It is a new object because the
    // priority pass below writes into it and must not touch the draft.
    if (entry->Level != GetSkillLevel(entry->SkillId))
      changes->ClassSkillList.Add(engine::New<net::ClassSkill>(*entry));
  }
  for (const auto& entry : changes->ClassSkillList) {
    CalculateClassSkillPriority(m_Trees, changes->ClassSkillList, entry->SkillId, 1);
  }
  // Skills of equal priority keep the order they have in the record.
  std::ranges::stable_sort(changes->ClassSkillList.Items(), {}, &net::ClassSkill::Priority);
  return changes;
}

data::Student SkillDraft::AsStudent() const {
  // The callback holds this draft, so the student must not outlive it.
  return {m_AccountLevel, [this](int32_t skillId) { return GetMockSkillLevel(skillId); }};
}

net::ClassSkill& SkillDraft::EntryOf(int32_t skillId) const {
  // The skill must have an entry. A true CanUpgrade or CanDowngrade implies one.
  return *Find(m_Mock.ClassSkillList, skillId);
}

void SkillDraft::Change(net::ClassSkill& entry, int32_t step) {
  // The price belongs to the higher of the two levels, so a step down refunds what the step up
  // cost. Going from 2 to 3 and from 3 to 2 both use the price of level 3, once as +5 and once as
  // -5 if it is 5.
  const int32_t upperLevel = std::max(entry.Level, entry.Level + step);
  const int32_t cost = step * data::GetSkillLevelSp(*GetSkillData(entry.SkillId), upperLevel);
  m_CurrentTotalSpCost += cost;
  m_Mock.SkillPoint -= cost;
  entry.Level += step;
}

void SkillDraft::LowerChildren(int32_t skillId) {
  for (const int32_t child : m_Trees.ChildrenOf(skillId)) {
    const int32_t before = GetMockSkillLevel(child);
    // CanDowngrade stops the loop at the learnt level, even if the conditions are still not met
    // there.
    while (CanDowngrade(child) && !CheckSkillLvAvailable(child, GetMockSkillLevel(child))) {
      Change(EntryOf(child), -1);
    }
    // Recursion continues only below a child that lost a level. As levels are finite, it ends even
    // if skills need each other.
    if (GetMockSkillLevel(child) != before) LowerChildren(child);
  }
}

bool SkillDraft::BuyStep(const data::SkillUpgrade& step) {
  const auto skill = GetSkillData(step.SkillId);
  // The target is tested after buying. With target 3, a skill at 1 is raised to 2 and 3, while a
  // skill already at 3 is still raised to 4 if possible.
  do {
    const int32_t next = GetMockSkillLevel(step.SkillId) + 1;
    // A blocked step counts as done, so the plan goes on. This check also covers a skill without a
    // row, which must not reach the price lookup below.
    if (next == 0 || !CheckSkillLvAvailable(step.SkillId, next)) return true;
    if (GetMockClassSp() < data::GetSkillLevelSp(*skill, next)) return false;
    Upgrade(step.SkillId);
  } while (GetMockSkillLevel(step.SkillId) < step.SkillLevel);
  return true;
}

}  // namespace ui
