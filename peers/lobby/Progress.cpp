/*
 * Turns match results into experience, levels, goods and rating, and later announces what has
 * changed. Credit pays everything into the profile at once and sends a short notice unless the
 * player is still in a match. When the game then sends a LevelUpRequest, AnnounceLevel compares
 * the level and tier with those last announced. Payment and announcement are therefore separate:
 * the announcement lists level rewards that GainExp has already paid.
 */
#include "Progress.h"

#include "Belongings.h"
#include "Describe.h"
#include "Matches.h"
#include "Parties.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ProgressionTables.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {
namespace {

using Ids = net::User::MessageId;

constexpr int32_t CoinsForALevel = 50;
constexpr int32_t CrystalsForAFifthLevel = 10;
constexpr int32_t MostExp = 2'000'000'000;

// Returns the rewards of all levels above the first one, up to and including the second one.
net::Shared<net::UserInventory> LevelRewards(int32_t from, int32_t to) {
  // From level 4 to 11, this gives 7 * 50 = 350 coins and, for levels 5 and 10, 2 * 10 = 20
  // crystals. The integer divisions count the multiples of five that were passed.
  const auto rewards = net::New<net::UserInventory>();
  const auto add = [&](net::ZarnCurrency currency, int32_t amount) {
    // Leaves out a currency that gains nothing, such as crystals between levels 6 and 9.
    if (amount > 0) rewards->BackpackItemList.Add(DescribeGoods(Goods(currency, amount)));
  };
  add(net::ZarnCurrency::Coin, CoinsForALevel * (to - from));
  add(net::ZarnCurrency::Crystal, CrystalsForAFifthLevel * (to / 5 - from / 5));
  return rewards;
}

bool IsFirstReward(const net::UserItem& item) {
  return item.ObjectType == "Reward" &&
         item.ItemId == data::GameConfigModel::I().OnboardingQuest01OpenLootboxId;
}

// Looks at all rows, so their order does not matter. Level 1 is the minimum, even with an empty
// table.
int32_t LevelAt(int32_t exp) {
  int32_t level = 1;
  for (const auto& row : RowsOf<data::AccountProgression>()) {
    if (row->Xp <= exp) level = std::max(level, row->Level);
  }
  return level;
}

}  // namespace

LOBBY_FEATURE(Progress);

void GainExp(Profile& profile, int32_t exp) {
  // The sum is formed in 64 bits and then capped, so it cannot overflow. A negative gain counts as
  // 0.
  profile.Exp = int32_t(std::min<int64_t>(int64_t(profile.Exp) + std::max(0, exp), MostExp));
  // The old level is needed for the rewards, which cover every level skipped by a large gain.
  const int32_t levelBefore = std::exchange(profile.Level, LevelAt(profile.Exp));
  const auto rewards = LevelRewards(levelBefore, profile.Level);
  for (const auto& reward : rewards->BackpackItemList) {
    Give(profile, reward->ObjectType, reward->ItemId, reward->Amount);
  }
}

Progress::Progress(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  Hear(Ids::LevelUpRequest, &Progress::AnnounceLevel);
}

int32_t Progress::ShownTierOf(const Profile& profile) {
  // TierOf would already give a tier during the placement matches, so it is hidden behind 0 here.
  return profile.RankMatchCount < PlacementMatches() ? 0 : TierOf(profile);
}

void Progress::Credit(const net::UserEndMatchData& result, bool isRanked) {
  Profile& profile = m_Lobby.ProfileOf(result.UserId);
  ++profile.MatchCount;
  profile.Results.Add(result, isRanked);
  GainExp(profile, result.EarnedExp);
  Give(profile, "SchoolPassEXP", 0, std::max(0, result.SchoolPassExp));
  if (isRanked) {
    // The count and the rating must change before BestTier, because ShownTierOf reads the profile.
    // This way, the last placement match already counts towards the best tier.
    ++profile.RankMatchCount;
    profile.Mmr = std::max(0, result.Mmr);
    profile.BestTier = std::max(profile.BestTier, ShownTierOf(profile));
  }
  if (result.UserItemList) {
    for (const auto& item : result.UserItemList) {
      // Goods that HasGoods does not recognize are skipped, and the rest of the result is still
      // credited.
      if (!HasGoods(item->ObjectType, item->ItemId)) continue;
      // A newcomer who leaves a match and plays another one earns this in both.
      if (IsFirstReward(*item) && std::exchange(profile.HasFirstReward, true)) continue;
      Give(profile, item->ObjectType, item->ItemId, item->Amount);
    }
  }
  OnMatchPlayed(result);
  // A player who is already in another match gets no notice now.
  if (!m_Lobby.Get<Matches>().IsPlaying(result.UserId)) TellOfChange(result.UserId);
}

void Progress::TellOfChange(int32_t userId) {
  net::NotificationBroadcast news;
  news.NotificationList = {Systems::UserSystem.ToByte()};
  Tell(userId, Ids::NotificationBroadcast, news);
}

void Progress::AnnounceLevel(Player& player, const net::EmptyRequest&) {
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  const int32_t tier = ShownTierOf(profile);
  net::LevelUpApResponse news;
  // Storing the new level right away means that a repeated request announces nothing. The rewards
  // cover all levels since the last announcement, which may span several matches.
  if (const int32_t known = std::exchange(profile.AnnouncedLevel, profile.Level);
      known < profile.Level) {
    news.Level = profile.Level;
    news.UserInventory = LevelRewards(known, profile.Level);
  }
  // The message names the previous tier. The first tier counts as a rise from the lowest one.
  if (const int32_t known = std::exchange(profile.AnnouncedTier, tier); known != tier) {
    // A change from tier 0 to 3 sends 1, and a fall from 5 to 4 sends 5.
    news.RankUpOrDown = std::max(known, 1);
  }
  // The answer is sent even without news, since the request also shows that the hall has loaded.
  // IsListening is set before OnListening so that handlers already see it.
  Tell(player.UserId, Ids::LevelUpResponse, news);
  player.IsListening = true;
  OnListening(player.UserId);
  if (news.Level == 0) return;

  net::LevelUpAPBroadcast rise;
  rise.UserId = player.UserId;
  rise.Level = profile.Level;
  rise.Exp = profile.Exp;
  TellHall(player.Channel, Ids::LevelUpBroadcast, rise, player.UserId);
  // Party members in this channel's hall are covered by the broadcast above. The others, for
  // example in another channel, are told one by one.
  for (const int32_t mateId : m_Lobby.Get<Parties>().MembersWith(player.UserId)) {
    const Player* mate = m_Lobby.Find(mateId);
    const bool isTold = mate != nullptr && mate->IsInHall && mate->Channel == player.Channel;
    if (!isTold && mateId != player.UserId) Tell(mateId, Ids::LevelUpBroadcast, rise);
  }
}

}  // namespace peer
