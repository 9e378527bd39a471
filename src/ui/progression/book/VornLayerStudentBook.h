#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/progression/book/BookPage.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace ui::book {

// A tab of the book, and the achievements that it shows.
struct BookTab {
  data::AchievementSubType SubType = {};
  engine::Ref<engine::Toggle> Toggle;
  engine::Ref<BookPage> Page;
  FIELDS(SubType, Toggle, Page)
};

// The player's achievements, the collections of monsters, materials and cards, and the school's
// stories. All rewards can be collected here.
class VornLayerStudentBook : public framework::ZarnBaseDialog {
 public:
  // Gets the ids of the achievements.
  engine::Callback<const std::vector<int32_t>&> OnCollectingReward;

  void Initialize(const std::vector<economy::UserAchievementRef>& userAchievements,
                  const economy::AchievementRows& achievementDict);
  // Shows the first tab, and on each page its first topic.
  void Reset();
  // Updates of quests are ignored.
  void UpdateAchievement(const economy::UserAchievementRef& old,
                         const economy::UserAchievementRef& next,
                         const economy::AchievementRow& row);

  void OnTabToggle(std::string localizeKey);

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), TitleMenu, m_Tabs)
  OPERATIONS(&VornLayerStudentBook::OnTabToggle, &VornLayerStudentBook::DialogHide)

 private:
  engine::Ref<engine::Label> TitleMenu;
  std::vector<BookTab> m_Tabs;
};

}  // namespace ui::book
