/*
 * Fills the ranked summary from one response and decides what the bar means: the position within a
 * tier for placed players, or the number of matches played for the others. Both cases end in
 * ShowProgress, which sets the dots and the width of the bar. Init reads the season and
 * leaderboard records without a test, so the caller must make sure that they are there.
 */
#include "ui/social/modes/VornGameModeRank.h"

#include <algorithm>

#include "data/cache/ServerTime.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "ui/social/ranking/RankedLevelChanger.h"
#include "ui/widgets/Amounts.h"

namespace ui {
namespace {

using data::LocalizeSystem;

constexpr float DotDistance = 125;  // in interface units
// Dots count from 0, so the bar is at most 4 * 125 = 500 wide.
constexpr int32_t LastDot = 4;

std::string DateText(int32_t unixSeconds, const char* pattern) {
  // A time of zero or less counts as not set and gives a dash.
  return unixSeconds < 1 ? "-" : data::LocalTime(unixSeconds).ToText(pattern);
}

bool HasRewardToClaim(const net::RankSeasonData& season) {
  return season.RankRewardList && std::ranges::any_of(season.RankRewardList, [](const auto& each) {
           return each->TierID >= 1 && each->IsUnlocked && !each->IsClaimed;
         });
}

}  // namespace

REGISTER_CLASS(GameModeRankingPercent, "Zarn.Vorn.Layer.GameModeRankingPercent");
REGISTER_CLASS(VornGameModeRank, "Zarn.Vorn.Layer.VornGameModeRank");

void GameModeRankingPercent::SetIcon(bool isOn) {
  m_TurnOnImage->SetActive(isOn);
}

void VornGameModeRank::Init(const net::GameModeRankDataResponse& rankedDetail,
                            const engine::Shared<data::RankTier>& rankTier,
                            engine::Shared<engine::Sprite> icon,
                            const engine::Ref<engine::Object>& badge) {
  const net::RankSeasonData& season = *rankedDetail.RankData;
  const net::UserLeaderboardDetail& own = *rankedDetail.UserLeaderboardData;
  m_SeasonText->Text = LocalizeSystem::Get("SEASON", "Season") + " " +
                       std::to_string(std::max(1, season.RankSeason));
  m_EndOfseasonText->Text = DateText(season.RankSeasonEnd, "dd/MM/yyyy");
  // Despite its name, WinStreak contains the time of the latest victory.
  m_VictoryRecentText->Text = DateText(season.WinStreak, "dd/MM/yy HH:mm");
  m_RankingInSeason->SetPlainText(own.RankMatchCount < 1 ? "-" : own.Rank);
  m_Winrate->SetPlainText(own.WinRate + "%");
  m_RankingNametext->Text = rankTier ? rankTier->Name : LocalizeSystem::Get("UNRANKED");
  // Init can run again with newer data, so the former effect is removed first; otherwise effects
  // would pile up on the icon.
  if (m_Effect) m_Effect->Destroy();
  m_Effect = PlaceRankEffect(badge, m_RankingIcon->GetObject(), icon);
  // Moved only now, because the effect above still needs it. Without an icon, the former picture
  // stays.
  if (icon) m_RankingIcon->Sprite = std::move(icon);

  // A tier alone is not enough. If 10 matches are required, a player with 9 sees a dash for the
  // points and no reward mark.
  const bool isPlaced =
      rankTier && own.RankMatchCount >= data::GameConfigModel::I().RankCalibrateCount;
  m_RankingPoint->Text = isPlaced ? AmountText(own.MMR) : "-";
  m_NotiImg->SetActive(isPlaced && HasRewardToClaim(season));
  isPlaced ? ShowRating(own.MMR, *rankTier) : ShowProgress(own.RankMatchCount, 0);
}

void VornGameModeRank::ShowRating(int32_t mmr, const data::RankTier& tier) {
  // Tier 12 with parent 10 is at dot 2. A tier without a parent is at dot 0.
  const int32_t dot = tier.ParentTier != 0 ? tier.Tier - tier.ParentTier : 0;
  const int32_t range = tier.MaxPoint - tier.MinPoint;
  const bool goesOn = dot < LastDot && range > 0;
  // For a tier from 1000 to 1200 points, 1050 gives 0.25, so at dot 2 the bar is 2.25 * 125 =
  // 281.25 wide. At the last dot, or with an empty range, it ends at the dot itself, which also
  // avoids a division by zero.
  ShowProgress(dot, goesOn ? engine::Clamp01(float(mmr - tier.MinPoint) / float(range)) : 0);
}

void VornGameModeRank::ShowProgress(int32_t dot, float beyond) {
  // Three placement matches light dots 0 to 3 and make the bar 375 wide. With seven, the bar stops
  // at the last dot.
  for (int32_t i = 0; i < std::ssize(m_PointList); ++i) m_PointList[i]->SetIcon(i <= dot);
  m_ExpBar->SetWidth((float(std::min(dot, LastDot)) + beyond) * DotDistance);
}

}  // namespace ui
