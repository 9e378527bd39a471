/*
 * Draws a page of topics and the achievements of the chosen one. A click on a topic leads to
 * Choose, which stores the name through BookPage; Show later rebuilds both lists from that state.
 * Claims travel from a row to the page's OnCollectingReward.
 */
#include "ui/progression/achievements/AchievementTypeUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"
#include "ui/progression/achievements/AchievementTopicUI.h"
#include "ui/progression/quests/AchievementUI.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::achievements {

using book::Step;
using book::Topic;

REGISTER_CLASS(AchievementTypeUI, "Zarn.Vorn.Layer.Achievements.AchievementTypeUI");

void AchievementTypeUI::Choose(const std::string& topic) {
  BookPage::Choose(topic);
  // Otherwise the new topic would open at the scroll position of the previous one.
  m_AchievementScrollRect->SetVerticalPosition(1);
}

void AchievementTypeUI::Show() {
  const Topic* chosen = Chosen();
  m_TopicPool->Show<AchievementTopicUI>(Topics(),
                                        [&](AchievementTopicUI& cell, const Topic& topic) {
                                          cell.OnToggled = {this, &AchievementTypeUI::Choose};
                                          // Comparing addresses requires that Topics() hands out
                                          // the very list that Chosen() points into.
                                          cell.Initialize(topic, &topic == chosen);
                                        });
  const auto steps = chosen ? chosen->ClaimableFirst() : std::vector<Step>();
  m_AchievementPool->Show<quests::AchievementUI>(
      steps, [this](quests::AchievementUI& row, const Step& step) {
        // The row reports a single record, but the page's callback takes a list of ids.
        row.OnCollecting = [self = engine::Ref(this)](const economy::UserAchievementRef& record) {
          self->OnCollectingReward({record->AchievementId});
        };
        row.Initialize(step.UserAchievement, step.Row, {});
      });
  // A page without achievements shows the empty hint of BookPage instead.
  SetShown(m_ChooseHint, chosen == nullptr && !IsEmpty());
}

}  // namespace ui::achievements
