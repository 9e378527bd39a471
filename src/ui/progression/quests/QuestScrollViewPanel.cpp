/*
 * Sorts the quests of one tab into groups and redraws them after each change. m_Quests has the
 * quests themselves, and m_Listed has the ids that get a row, so a claimed quest can be known
 * without being listed. Initialize and UpdateQuest change both and then call ShowQuests, which
 * also sets the empty hint and the red dot.
 */
#include "ui/progression/quests/QuestScrollViewPanel.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::quests {

REGISTER_CLASS(QuestScrollViewPanel, "Zarn.Vorn.Layer.Achievements.QuestScrollViewPanel");
REGISTER_RECORD(GroupQuest);

void QuestScrollViewPanel::Initialize(std::vector<Quest> quests, const engine::DateTime& resetTime,
                                      bool isRefresh) {
  m_Quests = std::move(quests);
  m_ResetTime = resetTime;
  // Without a refresh the old ids stay, so a quest that was listed before and is now claimed keeps
  // its row.
  if (isRefresh) m_Listed.clear();
  for (const Quest& quest : m_Quests) {
    if (quest.UserAchievement->Status != net::UserAchievementStatus::Claimed) {
      m_Listed.insert(quest.UserAchievement->AchievementId);
    }
  }
  ShowQuests();
}

void QuestScrollViewPanel::UpdateQuest(const Record& old, const Record& replacement,
                                       const economy::AchievementRow& row) {
  if (replacement && !Holds(replacement)) m_Quests.push_back({replacement, row});
  if (old && replacement) {
    std::erase_if(m_Quests, [&](const Quest& quest) { return quest.UserAchievement == old; });
  }
  // Without a replacement the old quest stays in m_Quests and keeps its row. A replacement gets a
  // row whatever its status.
  if (const Record& shown = replacement ? replacement : old) m_Listed.insert(shown->AchievementId);
  ShowQuests();
}

bool QuestScrollViewPanel::Holds(const Record& record) const {
  return std::ranges::count(m_Quests, record, &Quest::UserAchievement) > 0;
}

void QuestScrollViewPanel::OnEnable() {
  m_Scroller->SetVerticalPosition(1);
}

void QuestScrollViewPanel::ShowQuests() {
  for (const GroupQuest& group : m_GroupQuests) ShowGroup(group);
  SetShown(m_EmptyHint, m_Quests.empty());
  SetShown(m_RedDot, std::ranges::any_of(m_Quests, [](const Quest& quest) {
             return economy::IsClaimable(*quest.UserAchievement);
           }));
  // A hidden panel skips this, as OnEnable sets the same position.
  if (IsActiveAndEnabled()) m_Scroller->SetVerticalPosition(1);
}

void QuestScrollViewPanel::ShowGroup(const GroupQuest& group) {
  std::vector<Quest> listed;
  bool isEmpty = true;
  for (const Quest& quest : m_Quests) {
    if (std::ranges::count(group.SubTypes, quest.Row->SubType) == 0) continue;
    isEmpty = false;
    if (m_Listed.contains(quest.UserAchievement->AchievementId)) listed.push_back(quest);
  }
  if (std::ranges::count(group.SubTypes, data::AchievementSubType::Sub) > 0) {
    // UpdateQuest appends a replacement at the end, and the sort moves it to its place: slots 1,
    // 3, 2 become 1, 2, 3.
    std::ranges::stable_sort(listed, {}, [](const Quest& q) { return q.UserAchievement->slot; });
  }
  // The heading depends on all quests of the group, Done only on those with a row. If all were
  // claimed before a refresh, both are shown.
  SetShown(group.Title, !isEmpty);
  SetShown(group.Group, !isEmpty);
  SetShown(group.Done, listed.empty());
  group.Group->Show<AchievementUI>(listed, [this](AchievementUI& row, const Quest& quest) {
    row.Initialize(quest.UserAchievement, quest.Row, m_ResetTime);
    row.OnCollecting = OnCollectingReward;
    row.OnChanging = OnChangingQuest;
    row.OnPremium = OnPremium;
  });
}

}  // namespace ui::quests
