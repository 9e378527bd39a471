/*
 * Declares the records for viewing leaderboards, following a ranked season, claiming its rewards
 * and reporting a player. UserLeaderboardDetail is the common row: the leaderboard view uses it
 * for the server list, the friend list and the player's own entry, and GameModeRankDataResponse
 * uses it again beside the season data.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"

namespace net {

// LeaderboardViewRequest describes its field with Wire::Name, so the spelling of these entries
// matters as well as their order. Check the other side before renaming one.
ENUM(ScoreType, int32_t, win_rate, overall, survival, combat, exploration);

// One row. Scores and rank are formatted as text.
struct UserLeaderboardDetail : ZarnIUdpRakNetMessage {
  int32_t PlayerId = 0;
  std::string PlayerName;
  std::string GuildName;
  std::string WinRate;
  std::string Survival;
  std::string Combat;
  std::string Exploration;
  std::string Overall;
  int32_t MMR = 0;
  int32_t Tier = 0;
  uint8_t Gender = 0;
  std::string Rank;
  int32_t RankMatchCount = 0;
  FIELDS(PlayerId, PlayerName, GuildName, WinRate, Survival, Combat, Exploration, Overall, MMR,
         Tier, Gender, Rank, RankMatchCount)
};

struct LeaderboardViewRequest : ZarnIUdpRakNetMessage {
  // The value {} is 0, which is win_rate, so a request that leaves this unset asks for that order.
  ScoreType SortType = {};
  FIELDS(AS(Wire::Name, SortType))
};

struct LeaderboardViewResponse : EmptyResponse {
  List<Shared<UserLeaderboardDetail>> ServerLeaderboardList;
  List<Shared<UserLeaderboardDetail>> FriendLeaderboardList;
  Shared<UserLeaderboardDetail> UserLeaderboardData;
  FIELDS(BASE(EmptyResponse), ServerLeaderboardList, FriendLeaderboardList, UserLeaderboardData)
};

struct RankReward : ZarnIUdpRakNetMessage {
  int32_t TierID = 0;
  // Unlocked and claimed are separate flags: a reward that waits to be collected has the first set
  // and the second clear.
  bool IsUnlocked = false;
  bool IsClaimed = false;
  FIELDS(TierID, IsUnlocked, IsClaimed)
};

// The ranked season: the player's progress, and the rewards of each tier.
struct RankSeasonData : ZarnIUdpRakNetMessage {
  // A number here, unlike the Rank in UserLeaderboardDetail, which is text.
  int32_t Rank = 0;
  int32_t WinStreak = 0;
  int32_t RankSeason = 0;
  int32_t RankSeasonEnd = 0;
  List<Shared<RankReward>> RankRewardList;
  FIELDS(Rank, WinStreak, RankSeason, RankSeasonEnd, RankRewardList)
};

struct GameModeRankDataResponse : EmptyResponse {
  Shared<RankSeasonData> RankData;
  Shared<UserLeaderboardDetail> UserLeaderboardData;
  FIELDS(BASE(EmptyResponse), RankData, UserLeaderboardData)
};

struct RankedRewardClaimRequest : ZarnIUdpRakNetMessage {
  int32_t TierId = 0;
  bool IsRankReward = false;
  FIELDS(TierId, IsRankReward)
};

struct RankedRewardClaimResponse : EmptyResponse {
  int32_t TierId = 0;
  // Qualified with net::, because the member's own name hides the type inside this struct.
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), TierId, UserInventory, CurrencyList)
};

struct ReportPlayerRequest : ZarnIUdpRakNetMessage {
  int32_t ReportedPlayerId = 0;
  uint8_t ReportReason = 0;
  std::string ReportComment;
  int32_t MatchId = 0;
  FIELDS(ReportedPlayerId, ReportReason, ReportComment, MatchId)
};

struct ReportPlayerResponse : EmptyResponse {
  int32_t UserId = 0;
  FIELDS(BASE(EmptyResponse), UserId)
};

}  // namespace net
