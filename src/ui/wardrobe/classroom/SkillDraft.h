#pragma once

#include <string>

#include "net/protocol/appearance/UserSkill.h"
#include "ui/wardrobe/classroom/SkillTrees.h"

namespace ui {

// What a player tries out in one club's skill trees before anything is sent: levels, and the skill
// points (SP) that they cost. The points left and the cost always add up to the points that the
// player has, and no level falls below what is learnt.
class SkillDraft {
 public:
  explicit SkillDraft(const SkillTrees& trees) : m_Trees(trees) {}

  // Begins anew from the account's record, which may be none and is not changed.
  void Begin(engine::Shared<net::UserSkill> learnt, int32_t accountLevel);
  void Clear() { Begin(m_Learnt, m_AccountLevel); }
  bool IsEmpty() const { return !m_Learnt; }

  // -1 for a skill that the player has no entry for. The mock level includes the draft's.
  int32_t GetSkillLevel(int32_t skillId) const;
  int32_t GetMockSkillLevel(int32_t skillId) const;
  int32_t GetClassSp() const { return m_Learnt ? m_Learnt->SkillPoint : -1; }
  int32_t GetMockClassSp() const { return m_Learnt ? m_Mock.SkillPoint : -1; }
  int32_t MaxSp() const { return m_Trees.MaxSp(m_AccountLevel); }
  int32_t TotalSpCost() const { return m_CurrentTotalSpCost; }

  // Levels that the draft adds count at once.
  bool CheckSkillLvAvailable(int32_t skillId, int32_t level) const;
  // What the player lacks for that level, a line for each condition; empty where nothing is to be
  // done.
  std::string GetSkillRequireText(int32_t skillId, int32_t level) const;
  bool CanUpgrade(int32_t skillId) const;
  bool CanDowngrade(int32_t skillId) const;

  void Upgrade(int32_t skillId);
  // Also takes back the levels that other skills can no longer have.
  void Downgrade(int32_t skillId);
  // Buys the plan's steps until one is too expensive. A step always tries one level at least.
  void QuickUpgrade(const SkillTrees::Plan& plan);

  // The changed skills for the server, which learns them in this order: the required ones first.
  engine::Shared<net::UserSkill> Changes() const;

 private:
  data::Student AsStudent() const;
  net::ClassSkill& EntryOf(int32_t skillId) const;
  void Change(net::ClassSkill& entry, int32_t step);
  void LowerChildren(int32_t skillId);
  // False where the points have run out.
  bool BuyStep(const data::SkillUpgrade& step);

  const SkillTrees& m_Trees;
  engine::Shared<net::UserSkill> m_Learnt;
  net::UserSkill m_Mock;
  int32_t m_AccountLevel = 0;
  int32_t m_CurrentTotalSpCost = 0;
};

}  // namespace ui
