/*
 * Fills one reward cell from a reward detail and the step that pays it, and lets the status of the
 * step decide between the star pictures, the button and the mark for a claimed reward.
 */
#include "ui/progression/book/CardCollectionRewardUI.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/rewards/RewardUI.h"

namespace ui::book {

using Status = net::UserAchievementStatus;

REGISTER_CLASS(CardCollectionRewardUI, "Zarn.Vorn.Layer.StudentBook.CardCollectionRewardUI");

void CardCollectionRewardUI::Initialize(const data::RewardDetail& reward, const std::string& title,
                                        const Step& step) {
  m_AchievementId = step.Row->Id;
  m_Title->Text = title;
  m_Progress->Text =
      engine::Format("{0:n0} / {1:n0}", step.UserAchievement->Progress, step.Row->ConditionAmount);
  m_Amount->Text = AmountText(reward.RewardAmount);
  m_Loader.Load(m_Icon, RewardUI::GetAssetPathFromRewardDetail(reward));
  // Index 0 is used while the step is in progress. Every other status, including Claimed, takes
  // index 1.
  m_Star->Sprite = ElementAt(m_StarSprites, step.IsIn(Status::Inprogress) ? 0 : 1);
  // In progress, the button is visible but locked; when finished, it can be pressed; when claimed,
  // it is hidden and m_Clear takes its place.
  m_ClaimButton->IsInteractable = step.IsIn(Status::Finished);
  SetShown(m_ClaimButton, !step.IsIn(Status::Claimed));
  SetShown(m_Clear, step.IsIn(Status::Claimed));
}

}  // namespace ui::book
