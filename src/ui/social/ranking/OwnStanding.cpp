/*
 * Shows the player's own results beside the leaderboard. Show resets everything and then fills in
 * scores, emblem and class name. The place is not part of that record, so the caller sets it
 * afterwards with SetPlace.
 */
#include "ui/social/ranking/OwnStanding.h"

#include "data/localize/LocalizeSystem.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Pictures.h"

namespace ui {

REGISTER_CLASS(OwnStanding, "Zarn.Vorn.Leaderboard.OwnStanding");

void OwnStanding::Show(const net::UserLeaderboardDetail& own) {
  // This also sets the place back to "-", so SetPlace must come after Show. The class name stays
  // at the text for unranked players if the tier has no row below.
  ClearText();
  ShowScores(own);
  const int32_t tier = VornLeaderboardManager::TierShown(own.Tier, own.RankMatchCount);
  ShowSprite(*SelfRankingImage, VornLeaderboardManager::GetRankIcon(tier));
  if (const auto row = FindRankTier(tier)) {
    SelfRankingClassNameText->Text = VornLeaderboardManager::ClassNameOf(row->Name);
  }
}

void OwnStanding::SetPlace(int32_t place) {
  SelfRankingText->Text = place > 0 ? std::to_string(place) : "-";
}

void OwnStanding::ClearText() {
  SetPlace(0);
  // A default record stands for a player without results, so the same code writes the dashes.
  ShowScores({});
  ShowSprite(*SelfRankingImage, nullptr);
  SelfRankingClassNameText->Text = data::LocalizeSystem::Get("UNRANKED", "Unranked");
}

void OwnStanding::ShowScores(const net::UserLeaderboardDetail& own) const {
  const auto show = [](engine::Label& label, const std::string& score) {
    label.SetPlainText(score.empty() ? "-" : score);
  };
  // Ratings below 1 count as no rating.
  m_BattleRatingValueText->Text = own.MMR < 1 ? "-" : AmountText(own.MMR);
  show(*SelfWinrateText, own.WinRate);
  show(*SelfOverallText, own.Overall);
  show(*SelfSurvivalText, own.Survival);
  show(*SelfCombatText, own.Combat);
  show(*SelfExplorationText, own.Exploration);
}

}  // namespace ui
