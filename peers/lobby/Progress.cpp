#include "Progress.h"

#include "Describe.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ProgressionTables.h"

namespace peer {
namespace {

using Ids = net::User::MessageId;

void AddMoney(Profile& profile, net::ZarnCurrency currency, int32_t amount) {
  if (currency == net::ZarnCurrency::Coin) profile.Coins += amount;
  if (currency == net::ZarnCurrency::Crystal) profile.Crystals += amount;
  if (currency == net::ZarnCurrency::Ticket) profile.Tickets += amount;
}

void Keep(Profile& profile, const net::UserItem& item) {
  int32_t lastId = 0;
  for (Profile::Item& owned : profile.Items) {
    lastId = std::max(lastId, owned.Id);
    if (owned.ItemId != item.ItemId || owned.ObjectType != item.ObjectType) continue;
    owned.Amount += item.Amount;
    return;
  }
  profile.Items.push_back({lastId + 1, item.ItemId, item.ObjectType, item.Amount});
}

// Rewards that open by themselves pay their money; everything else is kept as it is.
void Receive(Profile& profile, const net::UserItem& item) {
  const auto reward = item.ObjectType == "Reward" ? FindRow<data::Reward>(item.ItemId) : nullptr;
  if (!reward || !reward->IsForceOpen) return Keep(profile, item);
  for (const auto& detail : reward->RewardDetails) {
    if (detail->RewardObject != data::RewardObject::VirtualCurrency) continue;
    AddMoney(profile, net::ZarnCurrency(detail->RewardKeyValue),
             detail->RewardAmount * item.Amount);
  }
}

int32_t LevelAt(int32_t exp) {
  int32_t level = 1;
  for (const auto& row : RowsOf<data::AccountProgression>()) {
    if (row->Xp <= exp) level = std::max(level, row->Level);
  }
  return level;
}

}  // namespace

LOBBY_FEATURE(Progress);

Progress::Progress(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  Hear(Ids::LevelUpRequest, &Progress::AnnounceLevel);
}

void Progress::Credit(const net::UserEndMatchData& result, bool isRanked) {
  Profile& profile = m_Lobby.ProfileOf(result.UserId);
  ++profile.MatchCount;
  profile.Results.Add(result, isRanked);
  profile.Exp += result.EarnedExp;
  profile.Level = LevelAt(profile.Exp);
  if (isRanked) {
    ++profile.RankMatchCount;
    profile.Mmr = std::max(0, result.Mmr);
  }
  if (result.UserItemList) {
    for (const auto& item : result.UserItemList) Receive(profile, *item);
  }
  m_Lobby.GetProfiles().Save();
}

void Progress::AnnounceLevel(Player& player, const net::EmptyRequest&) {
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  const int32_t tier = profile.RankMatchCount < PlacementMatches ? 0 : TierOf(profile);
  net::LevelUpApResponse news;
  if (std::exchange(profile.AnnouncedLevel, profile.Level) < profile.Level) {
    news.Level = profile.Level;
  }
  if (std::exchange(profile.AnnouncedTier, tier) != tier) news.RankUpOrDown = tier;
  m_Lobby.GetProfiles().Save();
  Tell(player.UserId, Ids::LevelUpResponse, news);
  if (news.Level == 0) return;

  net::LevelUpAPBroadcast rise;
  rise.UserId = player.UserId;
  rise.Level = profile.Level;
  rise.Exp = profile.Exp;
  TellHall(player.Channel, Ids::LevelUpBroadcast, rise, player.UserId);
}

}  // namespace peer
