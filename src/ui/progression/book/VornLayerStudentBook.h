#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/progression/book/BookPage.h"

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace ui::book {

// Which achievements a tab of the book shows, and where.
struct BookTab {
  data::AchievementSubType SubType = {};
  engine::Ref<engine::Toggle> Toggle;
  engine::Ref<BookPage> Page;
  FIELDS(SubType, Toggle, Page)
};

// The player's achievements, the compendium of monsters, materials and cards, and the school's
// stories. Everything that is reached can be claimed here.
class VornLayerStudentBook : public framework::ZarnBaseDialog {
 public:
  engine::Callback<const std::vector<int32_t>&> OnCollectingReward;  // ids of achievements

  void Initialize(const std::vector<economy::UserAchievementRef>& userAchievements,
                  const economy::AchievementRows& achievementDict);
  // Turns to the first tab.
  void Reset();
  // Updates of quests change nothing here.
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
