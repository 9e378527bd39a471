/*
 * Presents a change of tier in two stages. ShowLevelUp compares the current tier from the user
 * cache with the previous one in the response, fills the badges and figures, and starts
 * MoveMMRSlider. That routine hides the content during the cinematic, then shows it and moves the
 * bar to the current rating. PreviousUserScore has to be set before ShowLevelUp, which reads it to
 * choose where the bar starts.
 */
#include "ui/progression/VornLayerRankedUp.h"

#include <algorithm>

#include "data/cache/VornUserCache.h"
#include "data/tables/ProgressionTables.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "net/protocol/user/LevelUpRecords.h"
#include "ui/common/SharePicture.h"
#include "ui/social/ranking/VornRankedTemplateManager.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/Pictures.h"

namespace ui {
namespace {

using data::RankTier;
using engine::Shared;

constexpr float BarSeconds = 5;

// Returns the progress within the tier, from 0 to 1. It is 1 for a tier without a range.
float PlaceIn(const RankTier& tier, int32_t mmr) {
  // This also prevents a division by zero when both bounds are equal.
  if (tier.MaxPoint <= tier.MinPoint) return 1;
  // A rating of 1150 in a tier from 1000 to 1200 gives 150 / 200 = 0.75. Ratings outside the tier
  // stop at an end of the bar.
  return std::clamp(float(mmr - tier.MinPoint) / float(tier.MaxPoint - tier.MinPoint), 0.0F, 1.0F);
}

}  // namespace

REGISTER_CLASS(VornLayerRankedUp, "Zarn.Vorn.Layer.VornLayerRankedUp");

void VornLayerRankedUp::ShowLevelUp(const net::LevelUpApResponse& response) {
  const Shared<net::UserScore> score =
      data::UserCache()->CurrentCharacterFullData()->Data->UserScore;
  const Shared<RankTier> tier = score ? FindRankTier(score->Tier) : nullptr;
  if (!tier) return DialogHide();
  // Higher tier numbers are better ranks. An unchanged tier counts as a rise.
  const bool isFall = score->Tier < response.RankUpOrDown;
  ShowArt(FindRankTier(response.RankUpOrDown), tier, isFall);
  ShowFigures(*tier, score->MMR, isFall);

  // A fall enters the tier from its top and a rise from its bottom. The previous rating replaces
  // this only if it was in the same tier, because otherwise it has no place on this bar.
  int32_t from = isFall ? tier->MaxPoint : tier->MinPoint;
  if (PreviousUserScore && PreviousUserScore->Tier == score->Tier) from = PreviousUserScore->MMR;
  // A routine from an earlier call would otherwise finish its wait and start a second tween.
  StopAllRoutines();
  StartRoutine(MoveMMRSlider(tier, from, score->MMR));
}

void VornLayerRankedUp::ShareRank() {
  StartRoutine(SharePicture(""));
}

void VornLayerRankedUp::ShowArt(const Shared<RankTier>& before, const Shared<RankTier>& after,
                                bool isFall) {
  for (const auto& art : m_RankedEffect) SetShown(art, false);
  // A fall uses entry 2 whatever the tier is. On a rise, ParentTier 0 selects entry 0 and other
  // values entry 1.
  const auto& art = m_RankedEffect.at(isFall ? 2 : after->ParentTier != 0 ? 1 : 0);
  SetShown(art, true);
  art->Init(before, after);
}

void VornLayerRankedUp::ShowFigures(const RankTier& tier, int32_t mmr, bool isFall) {
  m_RankUpHeaderList.at(0)->SetActive(!isFall);
  m_RankUpHeaderList.at(1)->SetActive(isFall);
  m_RankUpImage->Sprite = m_UpOrDownSpriteList.at(isFall);
  m_RankNameText->Text = tier.Name;
  m_RankMMRText->Text = AmountText(mmr);
  m_RankMMRText->Color = isFall ? m_RankDownTextColor : m_RankUpTextColor;
  m_UpOrDownTextList.at(0)->Text = AmountText(tier.MinPoint);
  m_UpOrDownTextList.at(1)->Text = AmountText(tier.MaxPoint);
}

// The tier is taken by value so that the routine shares its ownership during the wait.
engine::Routine VornLayerRankedUp::MoveMMRSlider(Shared<RankTier> tier, int32_t from, int32_t to) {
  m_ContentUI->SetActive(false);
  // The routine does not await its tween, so the tween can outlive it and has to be stopped
  // separately.
  engine::Tween::StopAll(m_RankUpSliderRect);
  co_await engine::Seconds(m_CinematicTime);
  m_ContentUI->SetActive(true);
  // Captures copies because the tween keeps calling this after the routine has ended.
  const auto show = [bar = m_RankUpSliderRect, width = m_SliderbarWidth](float share) {
    bar->SetWidth(share * width);
  };
  show(PlaceIn(*tier, from));
  engine::Tween::Value(m_RankUpSliderRect, PlaceIn(*tier, from), PlaceIn(*tier, to), BarSeconds,
                       show);
}

}  // namespace ui
