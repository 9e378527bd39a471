/*
 * Turns a tier number into the pictures and the class name for player lists. Both picture lookups
 * go through the tier's table row and its asset path. The frame of a user first passes through
 * TierShown, and a user without a score is treated as tier 0.
 */
#include "ui/social/ranking/VornLeaderboardManager.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ProgressionTables.h"
#include "net/protocol/player/UserData.h"
#include "ui/widgets/Pictures.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

int32_t VornLeaderboardManager::TierShown(int32_t tier, int32_t rankMatchCount) {
  return rankMatchCount < data::GameConfigModel::I().RankCalibrateCount ? 0 : tier;
}

Shared<Sprite> VornLeaderboardManager::GetRankIcon(int32_t tier) {
  const auto row = FindRankTier(tier);
  return row ? battle::ItemPictures::GetLeaderboardSprite(row->AssetPath) : nullptr;
}

Shared<Sprite> VornLeaderboardManager::GetRankFrame(int32_t tier) {
  const auto row = FindRankTier(tier);
  return row ? battle::ItemPictures::GetRankFrame(row->AssetPath) : nullptr;
}

Shared<Sprite> VornLeaderboardManager::GetRankFrame(const net::UserData& user) {
  const auto& score = user.UserScore;
  return GetRankFrame(score ? TierShown(score->Tier, score->RankMatchCount) : 0);
}

// Without a space, find gives npos, and substr then returns the whole name.
std::string VornLeaderboardManager::ClassNameOf(const std::string& tierName) {
  return tierName.substr(0, tierName.find(' '));
}

}  // namespace ui
