/*
 * Draws the student book's page of topics and achievements. Choose stores the topic and resets the
 * scrolling; Show rebuilds both lists from the stored name, and without a chosen topic the
 * achievement list is empty.
 */
#include "ui/progression/book/AchievementPanelUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"
#include "ui/progression/book/AchievementTopicUI.h"
#include "ui/progression/book/AchievementUI.h"
#include "ui/widgets/CellList.h"

namespace ui::book {

REGISTER_CLASS(AchievementPanelUI, "Zarn.Vorn.Layer.StudentBook.AchievementPanelUI");

void AchievementPanelUI::Choose(const std::string& topic) {
  BookPage::Choose(topic);
  m_AchievementScrollRect->SetVerticalPosition(1);
}

void AchievementPanelUI::Show() {
  const Topic* chosen = Chosen();
  m_TopicPool->Show<AchievementTopicUI>(Topics(),
                                        [&](AchievementTopicUI& cell, const Topic& topic) {
                                          cell.OnToggled = {this, &AchievementPanelUI::Choose};
                                          // The cell is chosen if it has the same address, so
                                          // Topics() and Chosen() must refer to the same list.
                                          cell.Initialize(topic, &topic == chosen);
                                        });
  const auto steps = chosen ? chosen->ClaimableFirst() : std::vector<Step>();
  m_AchievementPool->Show<AchievementUI>(steps, [this](AchievementUI& row, const Step& step) {
    // Rows already report a list of ids, so the page's callback fits without a wrapper.
    row.OnCollecting = OnCollectingReward;
    row.Initialize(step);
  });
}

}  // namespace ui::book
