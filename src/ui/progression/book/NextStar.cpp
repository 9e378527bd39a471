/*
 * Draws a topic's stars, progress and reward, and passes on one claim for each press. Show has to
 * run first, because it stores the ids that Collect takes from.
 */
#include "ui/progression/book/NextStar.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/progression/AchievementRewards.h"
#include "ui/progression/book/StarRow.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

REGISTER_CLASS(NextStar, "Zarn.Vorn.Layer.StudentBook.NextStar");

void NextStar::Show(const Topic& topic) {
  m_Claimable = topic.GetAlreadyForClaims();
  m_Stars->Show(topic);
  m_ProgressMin->Text = AmountText(topic.CurrentValue());
  m_ProgressMax->Text = AmountText(topic.TargetValue());
  // The casts keep the fraction, so 3 of 4 gives 0.75 and not 0. A target of 0 is raised to 1 to
  // avoid dividing by it.
  m_ProgressBar->SetFillAmount(float(topic.CurrentValue()) /
                               float(std::max(topic.TargetValue(), 1)));
  SetShown(m_RewardGroup, !topic.IsAllClaimed());
  ShowPay(*m_RewardPool, PayOf(*topic.CurrentStar().Row));
  m_ClaimButton->IsInteractable = !m_Claimable.empty();
}

void NextStar::Collect() {
  if (!m_Claimable.empty()) OnCollecting({m_Claimable.front()});
}

}  // namespace ui::book
