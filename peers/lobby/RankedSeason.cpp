/*
 * Serves the ranked season: a summary for the player, the leaderboards, and the rewards for tiers.
 * The requests read the stored profiles directly, so places are computed anew each time. RewardOf
 * decides whether a reward is open or claimed, both for the display and for payment. At the start
 * of a term, BeginTerm pays what is still open and then resets the season's counters.
 */
#include "../Clock.h"
#include "../Term.h"
#include "Belongings.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Periods.h"
#include "Progress.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ProgressionTables.h"
#include "net/protocol/social/LeaderboardRecords.h"

namespace peer {
namespace {

using Ids = net::User::MessageId;
using net::ScoreType;
using Entries = net::List<net::Shared<net::UserLeaderboardDetail>>;

// Limits the entries sent per board. The player's own entry is sent separately and does not depend
// on this limit.
constexpr std::size_t LongestBoard = 500;

// The place is passed in because its meaning differs: a position in a sorted board, or a rank by
// rating.
net::Shared<net::UserLeaderboardDetail> EntryOf(const Profile& profile, std::size_t place) {
  const auto entry = net::New<net::UserLeaderboardDetail>();
  entry->PlayerId = profile.UserId;
  entry->PlayerName = profile.Name;
  entry->Gender = uint8_t(profile.Gender);
  entry->WinRate = profile.Results.ScoreText(ScoreType::win_rate);
  entry->Survival = profile.Results.ScoreText(ScoreType::survival);
  entry->Combat = profile.Results.ScoreText(ScoreType::combat);
  entry->Exploration = profile.Results.ScoreText(ScoreType::exploration);
  entry->Overall = profile.Results.ScoreText(ScoreType::overall);
  entry->MMR = profile.Mmr;
  entry->Tier = Progress::ShownTierOf(profile);
  entry->Rank = std::to_string(place);
  entry->RankMatchCount = profile.RankMatchCount;
  return entry;
}

net::Shared<net::RankReward> RewardOf(const Profile& profile, int32_t tier) {
  const auto reward = net::New<net::RankReward>();
  reward->TierID = tier;
  reward->IsClaimed = std::ranges::count(profile.ClaimedTiers, tier) > 0;
  // The best tier keeps a reward open after a fall: with a best tier of 4 and a current tier of 3,
  // tier 4 can still be claimed. A claimed reward counts as unlocked in any case.
  reward->IsUnlocked =
      reward->IsClaimed || tier <= std::max(profile.BestTier, Progress::ShownTierOf(profile));
  return reward;
}

net::Shared<net::RankSeasonData> SeasonOf(const Profile& profile) {
  const auto season = net::New<net::RankSeasonData>();
  for (const auto& row : RowsOf<data::GameSeason>()) {
    if (!row->IsActive) continue;
    // The term follows from the player's stored day, not from the clock, so it changes together
    // with the profile's own turn to a new term. Without an active row, the number and the end are
    // not set.
    const Term term = Term::Of(Clock::DateOf(profile.Day));
    season->RankSeason = term.Number();
    season->RankSeasonEnd = int32_t(term.End.ToUtc().ToUnixSeconds());
  }
  season->WinStreak = profile.Results.LastRankedWin;  // the game treats this member as a time
  season->RankRewardList = net::List<net::Shared<net::RankReward>>::New();
  for (const auto& row : RowsOf<data::RankTierReward>()) {
    season->RankRewardList.Add(RewardOf(profile, row->RankTierId));
  }
  return season;
}

// Opens the reward immediately. Returns its contents, with the amounts gained.
net::Shared<net::UserInventory> Pay(Profile& profile, const data::RankTierReward& row) {
  // The goods are added to the profile by Give. The list returned here is only for the game to
  // display.
  const auto gains = net::New<net::UserInventory>();
  gains->InventoryType = "Material";
  gains->BackpackItemList = net::List<net::Shared<net::UserItem>>::New();
  for (const auto& gain : Give(profile, "Reward", row.RewardId, row.RewardAmount)) {
    // The entry's amount is replaced by what this reward added, so that the game does not show the
    // total.
    if (gain->Amount != 0) gain->Amount = gain->ReceivedAmount;  // otherwise it is in the mail
    gains->BackpackItemList.Add(gain);
  }
  return gains;
}

// Manages the leaderboards, the players' results in the current season, and the season's rewards.
class RankedSeason : public LobbyFeature {
 public:
  explicit RankedSeason(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    Serve(Ids::RankDataRequest, &RankedSeason::Summarize);
    Serve(Ids::LeaderboardRequest, &RankedSeason::List);
    Serve(Ids::RankedClaimRequest, &RankedSeason::Claim);
  }

  void Start() override { m_Lobby.Get<Periods>().OnTerm.Add(this, &RankedSeason::BeginTerm); }

 private:
  // The rating stays, but it only counts again after the placement matches.
  static void BeginTerm(Turn& turn) {
    // Open rewards are paid before the reset, because RewardOf depends on the claims, the best
    // tier and the match count that are cleared below. A claimed tier is skipped and not paid
    // twice.
    for (const auto& row : RowsOf<data::RankTierReward>()) {
      const auto state = RewardOf(turn.Account, row->RankTierId);
      if (state->IsUnlocked && !state->IsClaimed) turn.Pay(row->RewardId, row->RewardAmount);
    }
    turn.Account.ClaimedTiers.clear();
    turn.Account.RankMatchCount = 0;
    // With the announced tier at 0, the first tier shown in the new term is announced again.
    turn.Account.BestTier = turn.Account.AnnouncedTier = 0;
  }

  net::GameModeRankDataResponse Summarize(Player& player, const net::EmptyRequest&) {
    const Profile& profile = m_Lobby.Read(player.UserId);
    net::GameModeRankDataResponse response;
    response.RankData = SeasonOf(profile);
    // The season and the player's entry carry the same place, which counts by rating.
    response.RankData->Rank = int32_t(PlaceByRating(profile));
    response.UserLeaderboardData = EntryOf(profile, PlaceByRating(profile));
    return response;
  }

  net::LeaderboardViewResponse List(Player& player, const net::LeaderboardViewRequest& request) {
    const Profile& own = m_Lobby.Read(player.UserId);
    net::LeaderboardViewResponse response;
    response.ServerLeaderboardList = Board(request.SortType, [](int32_t) { return true; });
    // The player is listed among the friends too, so that the board allows a comparison.
    response.FriendLeaderboardList = Board(request.SortType, [&](int32_t userId) {
      return userId == own.UserId || std::ranges::count(own.Friends, userId) > 0;
    });
    // This place follows the rating, whichever score the boards are sorted by. It can therefore
    // differ from the player's place in them.
    response.UserLeaderboardData = EntryOf(own, PlaceByRating(own));
    return response;
  }

  net::RankedRewardClaimResponse Claim(Player& player,
                                       const net::RankedRewardClaimRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto state = RewardOf(profile, request.TierId);
    const auto& rows = RowsOf<data::RankTierReward>();
    const auto row =
        std::ranges::find(rows, request.TierId, [](const auto& each) { return each->RankTierId; });
    // The row is checked as well as the state, because RewardOf only compares numbers: tier 0
    // would count as unlocked even if the table has no such reward.
    if (row == rows.end() || !state->IsUnlocked || state->IsClaimed)
      throw Refusal{Refusal::NotClaimable};

    net::RankedRewardClaimResponse response;
    response.TierId = request.TierId;
    response.UserInventory = Pay(profile, **row);
    // The balances are read after the payment, so that they include a reward in coins or crystals.
    response.CurrencyList = DescribeBalances(profile);
    // Recording the tier closes the reward: the next request for it is refused, and BeginTerm no
    // longer pays it.
    profile.ClaimedTiers.push_back(request.TierId);
    return response;
  }

  // Counts the better players who have played a ranked match this season. Equal ratings share a
  // place: 1500, 1400, 1400 and 1300 give 1, 2, 2 and 4. A player without ranked matches also gets
  // a place, but does not push others down.
  std::size_t PlaceByRating(const Profile& profile) const {
    return 1 + std::ranges::count_if(m_Lobby.Profiles(), [&](const auto& other) {
             return other.second.RankMatchCount > 0 && other.second.Mmr > profile.Mmr;
           });
  }

  // Returns the players who have played a match, best first. If the scores are equal, the rating
  // decides.
  Entries Board(ScoreType type, const std::function<bool(int32_t)>& isListed) const {
    // Pointers avoid copying whole profiles for the sort. They are used only within this call.
    std::vector<const Profile*> players;
    for (const auto& [userId, profile] : m_Lobby.Profiles()) {
      if (profile.Results.Matches > 0 && isListed(userId)) players.push_back(&profile);
    }
    // The pair compares the score first and the rating second, in descending order. Players who
    // are equal in both stay in the order of the profiles.
    std::ranges::stable_sort(players, std::greater(), [type](const Profile* profile) {
      return std::pair(profile->Results.Score(type), profile->Mmr);
    });
    const auto entries = Entries::New();
    // Places here are positions in the sorted list, so equal players get different numbers, unlike
    // in PlaceByRating.
    for (std::size_t i = 0; i < std::min(players.size(), LongestBoard); ++i) {
      entries.Add(EntryOf(*players[i], i + 1));
    }
    return entries;
  }
};

LOBBY_FEATURE(RankedSeason);

}  // namespace
}  // namespace peer
