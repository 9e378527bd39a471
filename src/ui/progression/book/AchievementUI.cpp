/*
 * Fills one achievement row from a step: texts and rewards from the table row, progress and status
 * from the player's record.
 */
#include "ui/progression/book/AchievementUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/progression/AchievementRewards.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui::book {

using Status = net::UserAchievementStatus;

REGISTER_CLASS(AchievementUI, "Zarn.Vorn.Layer.StudentBook.AchievementUI");

void AchievementUI::Initialize(const Step& step) {
  const int32_t progress = step.UserAchievement->Progress;
  const int32_t target = step.Row->ConditionAmount;
  // Texts and rewards depend only on the table row, so they are rebuilt only when the row shows
  // another achievement. Progress and status can change for the same id and are refreshed below.
  if (std::exchange(m_AchievementId, step.Row->Id) != step.Row->Id) {
    m_Title->Text = step.Row->Name;
    m_Description->Text = step.Row->Description;
    ShowPay(*m_RewardPool, PayOf(*step.Row));
  }
  m_ProgressMin->Text = AmountText(progress);
  m_ProgressMax->Text = AmountText(target);
  // Progress 3 of 4 fills 0.75. A target of 0 is raised to 1 to avoid dividing by zero.
  m_ProgressBar->SetFillAmount(float(progress) / float(std::max(target, 1)));
  SetShown(m_Button, step.IsIn(Status::Finished));
  SetShown(m_Clear, step.IsIn(Status::Claimed));
  m_CanvasGroup->Alpha = step.IsIn(Status::Claimed) ? 0.5F : 1;
}

}  // namespace ui::book
