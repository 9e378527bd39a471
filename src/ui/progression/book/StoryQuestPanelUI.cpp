/*
 * Shows the list of chapters and, beside it, the details of one page. Presses in the list come
 * back through ToggleTopic and ToggleSubQuest, which change the choice, and Show then derives
 * everything from that choice. CurrentPage is the single place that turns the choice into a page,
 * so Collect claims the same page that ShowPage displays.
 */
#include "ui/progression/book/StoryQuestPanelUI.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "ui/progression/AchievementRewards.h"
#include "ui/progression/book/StoryQuestUI.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

REGISTER_CLASS(StoryQuestPanelUI, "Zarn.Vorn.Layer.StudentBook.StoryQuestPanelUI");

void StoryQuestPanelUI::Collect() {
  const Step* page = CurrentPage();
  if (page != nullptr && page->IsIn(net::UserAchievementStatus::Finished)) {
    OnCollectingReward({page->Row->Id});
  }
}

void StoryQuestPanelUI::Choose(const std::string& topic) {
  // Cleared before the base class acts, so that a newly opened chapter starts at its first page.
  m_CurrentSubQuest = 0;
  BookPage::Choose(topic);
}

void StoryQuestPanelUI::ToggleTopic(const std::string& topic) {
  const Topic* open = Chosen();
  Choose(open && open->Name == topic ? "" : topic);
}

void StoryQuestPanelUI::ToggleSubQuest(int32_t achievementId) {
  m_CurrentSubQuest = achievementId;
  Changed();
}

const Step* StoryQuestPanelUI::CurrentPage() const {
  const Topic* chapter = Chosen();
  if (chapter == nullptr) return nullptr;
  const auto page = std::ranges::find(chapter->Steps, m_CurrentSubQuest,
                                      [](const Step& step) { return step.Row->Id; });
  // The first page also stands in for an id that this chapter does not have. The chapter needs at
  // least one step.
  return page == chapter->Steps.end() ? &chapter->Steps.front() : &*page;
}

void StoryQuestPanelUI::Show() {
  const Topic* open = Chosen();
  const Step* page = CurrentPage();
  m_TopicPool->Show<StoryQuestMainUI>(Topics(), [&](StoryQuestMainUI& chapter, const Topic& topic) {
    chapter.OnToggled = {this, &StoryQuestPanelUI::ToggleTopic};
    chapter.OnSubQuest = {this, &StoryQuestPanelUI::ToggleSubQuest};
    // The open chapter is found by address, so Chosen() has to point into the list that Topics()
    // returns.
    chapter.Initialize(topic, &topic == open, page ? page->Row->Id : 0);
  });
  SetShown(m_DetailPanel, page != nullptr);
  if (page) ShowPage(*page);
}

void StoryQuestPanelUI::ShowPage(const Step& page) {
  const data::Achievement& row = *page.Row;
  // A new page fails the first test, because m_ShownPage still has the old id. The block below
  // stores the new id and calls Changed(), and the next pass loads the picture once.
  if (m_ShownPage == row.Id && std::exchange(m_ShownPicture, row.Id) != row.Id) {
    m_Picture.Load(m_QuestImage, row.AssetPath);
  }
  if (std::exchange(m_ShownPage, row.Id) != row.Id) {
    Changed();
    m_QuestTitle->Text = row.Name;
    m_QuestInfo->Text = row.Description;
    m_QuestScroller->SetVerticalPosition(1);
    std::vector<AchievementPay> pay = PayOf(row);
    // Moves virtual currency to the end and otherwise keeps the order: currency, item, currency
    // becomes item, currency, currency.
    std::ranges::stable_partition(pay, [](const AchievementPay& each) {
      return !each.Part || each.Part->RewardObject != data::RewardObject::VirtualCurrency;
    });
    ShowPay(*m_RewardPool, pay);
  }
  m_Progress->Text =
      engine::Format("{0:n0} / {1:n0}", page.UserAchievement->Progress, row.ConditionAmount);
  m_ClaimButton->IsInteractable = page.IsIn(net::UserAchievementStatus::Finished);
}

}  // namespace ui::book
