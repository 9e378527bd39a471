#pragma once

#include <set>
#include <vector>

#include "ui/progression/quests/AchievementUI.h"

namespace engine {
class ScrollRect;
}

namespace ui::quests {

// A heading and the quests below it.
struct GroupQuest {
  engine::Ref<engine::Object> Title;
  engine::Ref<engine::Object> Done;  // shown if the group has no quests
  engine::Ref<CellList> Group;
  std::vector<data::AchievementSubType> SubTypes;
  FIELDS(Title, Done, Group, SubTypes)
};

// The quests of one tab, sorted into groups. A completed quest stays in the list until the next
// refresh.
class QuestScrollViewPanel : public engine::Component {
 public:
  using Record = economy::UserAchievementRef;

  struct Quest {
    Record UserAchievement;
    economy::AchievementRow Row;
  };

  engine::Callback<const Record&> OnCollectingReward;
  engine::Callback<const Record&> OnChangingQuest;
  engine::Callback<> OnPremium;

  void Initialize(std::vector<Quest> quests, const engine::DateTime& resetTime, bool isRefresh);
  // Replaces the old quest by the new one. Either may be none.
  void UpdateQuest(const Record& old, const Record& replacement,
                   const economy::AchievementRow& row);
  bool Holds(const Record& record) const;

  void ShowTab(bool isShown) { GetObject().SetActive(isShown); }

  void OnEnable() override;

  FIELDS(m_RedDot, m_Scroller, m_EmptyHint, m_GroupQuests)
  OPERATIONS(&QuestScrollViewPanel::ShowTab)

 private:
  void ShowQuests();
  void ShowGroup(const GroupQuest& group);

  engine::Ref<engine::Object> m_RedDot;
  engine::Ref<engine::ScrollRect> m_Scroller;
  engine::Ref<engine::Object> m_EmptyHint;
  std::vector<GroupQuest> m_GroupQuests;

  std::vector<Quest> m_Quests;
  std::set<int32_t> m_Listed;  // ids of the quests that have a row
  engine::DateTime m_ResetTime;
};

}  // namespace ui::quests
