#pragma once

#include <string>

#include "net/protocol/appearance/UserSkill.h"
#include "ui/wardrobe/classroom/SkillTrees.h"

namespace ui {

// The player's planned changes in the skill trees of one club, before they are sent: the levels and
// their cost in skill points (SP). The cost and the remaining points always add up to the player's
// points. Levels that were learned cannot be lowered.
class SkillDraft {
 public:
  explicit SkillDraft(const SkillTrees& trees) : m_Trees(trees) {}

  // Starts again from the account's record, which may be none and is not changed.
  void Begin(engine::Shared<net::UserSkill> learnt, int32_t accountLevel);
  void Clear() { Begin(m_Learnt, m_AccountLevel); }
  bool IsEmpty() const { return !m_Learnt; }

  // -1 if the player has no entry for the skill. The mock level includes the planned changes.
  int32_t GetSkillLevel(int32_t skillId) const;
  int32_t GetMockSkillLevel(int32_t skillId) const;
  int32_t GetClassSp() const { return m_Learnt ? m_Learnt->SkillPoint : -1; }
  int32_t GetMockClassSp() const { return m_Learnt ? m_Mock.SkillPoint : -1; }
  int32_t MaxSp() const { return m_Trees.MaxSp(m_AccountLevel); }
  int32_t TotalSpCost() const { return m_CurrentTotalSpCost; }

  // Planned levels count as well.
  bool CheckSkillLvAvailable(int32_t skillId, int32_t level) const;
  // The missing conditions for this level, one per line. Empty if there are none.
  std::string GetSkillRequireText(int32_t skillId, int32_t level) const;
  bool CanUpgrade(int32_t skillId) const;
  bool CanDowngrade(int32_t skillId) const;
  // Whether any plan of this class, or that of one sub-class, can buy a level now.
  bool CanQuickUpgrade(int32_t classId) const;
  bool CanQuickUpgrade(int32_t classId, int32_t subClassNumber) const;

  void Upgrade(int32_t skillId);
  // Also lowers other skills whose conditions are no longer met.
  void Downgrade(int32_t skillId);
  // Repeats earlier changes as far as they are possible.
  void Repeat(const net::UserSkill& changes);
  // Buys the steps of the plan until one is too expensive. Each step buys at least one level.
  void QuickUpgrade(const SkillTrees::Plan& plan);

  // The changed skills in the order in which the server must learn them: required skills first.
  engine::Shared<net::UserSkill> Changes() const;

 private:
  data::Student AsStudent() const;
  net::ClassSkill& EntryOf(int32_t skillId) const;
  void Change(net::ClassSkill& entry, int32_t step);
  void LowerChildren(int32_t skillId);
  // False if there are not enough points.
  bool BuyStep(const data::SkillUpgrade& step);

  const SkillTrees& m_Trees;
  engine::Shared<net::UserSkill> m_Learnt;
  net::UserSkill m_Mock;
  int32_t m_AccountLevel = 0;
  int32_t m_CurrentTotalSpCost = 0;
};

}  // namespace ui
