/*
 * Runs the season pass: it shows the levels, pays claimed rewards, sells packages and boosts, and
 * settles what is left when a term begins. An account's level is not stored but derived by LevelOf
 * from PassExp and the level rows of the active season, so a change of either shows at once. The
 * claimed levels and the premium flag are in the profile's Pass, and Describe combines them with
 * the level into the state of one reward level. At the start, the points of accounts are converted
 * if the table requires other points than in the last run.
 */
#include <algorithm>

#include "../Clock.h"
#include "../Term.h"
#include "Belongings.h"
#include "Describe.h"
#include "LobbyFeature.h"
#include "Mailbox.h"
#include "Periods.h"
#include "Tables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnClassUtility.h"
#include "net/protocol/progression/SchoolPassRecords.h"

namespace peer {
namespace {

using Ids = net::SchoolPass::MessageId;

// The refusal for an account that already has the premium pass.
constexpr int32_t HasPremium = 2140001;

// None if the table has no active season. Nobody has a pass then.
engine::Shared<data::GameSeason> ActiveSeason() {
  const auto& seasons = RowsOf<data::GameSeason>();
  const auto active = std::ranges::find_if(seasons, [](const auto& row) { return row->IsActive; });
  return active == seasons.end() ? nullptr : *active;
}

template <class Row>
std::vector<engine::Shared<Row>> RowsOfSeason() {
  std::vector<engine::Shared<Row>> rows;
  // The capture looks up the season once instead of for each row. Without an active season it is
  // null, no row matches, and the result is empty.
  std::ranges::copy_if(RowsOf<Row>(), std::back_inserter(rows),
                       [season = ActiveSeason()](const auto& row) {
                         return season && row->GameSeasonId == season->Id;
                       });
  return rows;
}

// Searches only the active season, so an offer of another season is refused just like an unknown
// id. The caller always gets a row.
template <class Row>
engine::Shared<Row> OfferOf(int32_t id) {
  for (const auto& row : RowsOfSeason<Row>()) {
    if (row->Id == id) return row;
  }
  throw Refusal{Refusal::NotClaimable};
}

// The points that each level has required, in rising order, when the lobby last ran.
struct PassLevels {
  static constexpr const char* KeptAs = "PassLevels";

  std::vector<int32_t> Points;
  FIELDS(Points)
};
REGISTER_RECORD(PassLevels);

std::vector<int32_t> PointsOfLevels() {
  std::vector<int32_t> points;
  for (const auto& row : RowsOfSeason<data::SchoolPassDetail>()) points.push_back(row->Xp);
  // Convert needs rising points for its binary search, and KeepLevels uses the position in this
  // list as the level.
  std::ranges::sort(points);
  return points;
}

// Returns as many points as it takes to keep the level, and the share of the way to the next one.
int32_t Convert(int32_t points, const std::vector<int32_t>& from, const std::vector<int32_t>& to) {
  // The number of old levels whose points have been reached. With from = {0, 100, 200}, to = {0,
  // 200, 500} and 150 points it is 2; the share is 50 / 100, and the result is 200 + 0.5 * 300 =
  // 350.
  const auto next = std::size_t(std::ranges::upper_bound(from, points) - from.begin());
  // Also the way out for an empty list of old levels, as on the first run: the points stay as they
  // are.
  if (next == 0) return points;
  // There is no next level in one of the lists, so no share can be computed. The result is the
  // requirement of the same level, or of the last new one if the new list is shorter; points
  // beyond it are dropped. The new list must not be empty.
  if (next >= from.size() || next >= to.size()) return to[std::min(next, to.size()) - 1];
  // The divisor is above zero even if levels require equal points, because upper_bound has found a
  // value greater than the points, and the one before it is not greater.
  const double share = double(points - from[next - 1]) / (from[next] - from[next - 1]);
  return to[next - 1] + int32_t(share * (to[next] - to[next - 1]));
}

int32_t LevelOf(const Profile& profile) {
  int32_t level = 1;
  for (const auto& row : RowsOfSeason<data::SchoolPassDetail>()) {
    // Takes the highest level that has been reached, so the order of the rows does not matter.
    // Without a matching row the level is 1.
    if (row->Xp <= profile.PassExp) level = std::max(level, row->Level);
  }
  return level;
}

net::Shared<net::UserSchoolPass> Describe(const Profile& profile, int32_t level) {
  const auto has = [level](const std::vector<int32_t>& claimed) {
    return std::ranges::count(claimed, level) > 0;
  };
  const auto record = net::New<net::UserSchoolPass>();
  record->Level = level;
  // The level need not exist in the table: any number up to the account's level counts as
  // unlocked. Claim therefore looks for the row as well.
  record->FreeRewardIsUnlock = level <= LevelOf(profile);
  record->FreeRewardIsClaimed = has(profile.Pass.FreeClaims);
  record->PremiumRewardIsUnlock = record->FreeRewardIsUnlock && profile.Pass.IsPremium;
  record->PremiumRewardIsClaimed = has(profile.Pass.PremiumClaims);
  return record;
}

net::List<net::Shared<net::UserSchoolPass>> DescribeLevels(const Profile& profile) {
  const auto levels = net::List<net::Shared<net::UserSchoolPass>>::New();
  for (const auto& row : RowsOfSeason<data::SchoolPassDetail>()) {
    levels.Add(Describe(profile, row->Level));
  }
  return levels;
}

// Manages the season pass, sells its packages and boosts, and pays each of its rewards once.
class SeasonPass : public LobbyFeature {
 public:
  explicit SeasonPass(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::SchoolPassSystem) {
    Serve(Ids::GetSchoolPassRequest, &SeasonPass::Show);
    Serve(Ids::SchoolPassClaimRewardRequest, &SeasonPass::Claim);
    Serve(Ids::SchoolPassBuyRequest, &SeasonPass::BuyPackage);
    Serve(Ids::SchoolPassBuyBoosterRequest, &SeasonPass::BuyBoost);
  }

  void Start() override {
    m_Lobby.Get<Periods>().OnTerm.Add(this, &SeasonPass::BeginTerm);
    KeepLevels();
  }

 private:
  // New tables take no level that somebody has reached. In accounts from before this was kept, only
  // the claimed rewards tell the level.
  void KeepLevels() const {
    const std::vector<int32_t> points = PointsOfLevels();
    // Returns before the exchange below, so that a time without an active season does not
    // overwrite the kept points with an empty list.
    if (points.empty()) return;
    const std::vector<int32_t> before =
        std::exchange(m_Lobby.GetBooks().Edit<PassLevels>().Points, points);
    if (before == points) return;
    for (const auto& [userId, known] : m_Lobby.Profiles()) {
      Profile& profile = m_Lobby.ProfileOf(userId);
      profile.PassExp = Convert(profile.PassExp, before, points);
      for (const auto* claims : {&profile.Pass.FreeClaims, &profile.Pass.PremiumClaims}) {
        for (const int32_t level : *claims) {
          // Takes the claimed level as a position that starts at 1, and limits it to the table:
          // with 10 rows, level 12 uses the last one.
          const auto row = std::clamp<std::size_t>(level, 1, points.size()) - 1;
          // Only ever raises the points, so a level with a claimed reward remains reached after
          // the conversion.
          profile.PassExp = std::max(profile.PassExp, points[row]);
        }
      }
    }
  }

  // Pays the rewards that were unlocked but not claimed, then empties the pass. The reset must
  // come last, because Describe reads the points, the claims and the premium flag from the same
  // profile.
  static void BeginTerm(Turn& turn) {
    for (const auto& row : RowsOfSeason<data::SchoolPassDetail>()) {
      const auto state = Describe(turn.Account, row->Level);
      if (state->FreeRewardIsUnlock && !state->FreeRewardIsClaimed) {
        turn.Pay(row->StandardRewardId, row->StandardRewardAmount);
      }
      if (state->PremiumRewardIsUnlock && !state->PremiumRewardIsClaimed) {
        turn.Pay(row->PremiumRewardId, row->PremiumRewardAmount);
      }
    }
    turn.Account.PassExp = 0;
    turn.Account.Pass = {};
  }

  net::GetSchoolPassResponse Show(Player& player, const net::GetSchoolPassRequest&) {
    if (!ActiveSeason()) throw Refusal{Refusal::NotClaimable};
    const Profile& profile = m_Lobby.Read(player.UserId);
    net::GetSchoolPassResponse response;
    // The client gets the number of the term that contains the profile's day, not the id of the
    // season's row.
    response.SeasonId = Term::Of(Clock::DateOf(profile.Day)).Number();
    response.SchoolPassLevel = LevelOf(profile);
    response.SchoolPassExp = profile.PassExp;
    response.UserSchoolPassList = DescribeLevels(profile);
    return response;
  }

  net::SchoolPassClaimRewardResponse Claim(Player& player,
                                           const net::SchoolPassClaimRewardRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    // The reference keeps the returned list alive until the end of the method, so the iterator
    // into it stays valid.
    const auto& levels = RowsOfSeason<data::SchoolPassDetail>();
    const auto row = std::ranges::find(levels, request.RewardLevel,
                                       [](const auto& level) { return level->Level; });
    const auto state = Describe(profile, request.RewardLevel);
    const auto [isUnlocked, isClaimed] =
        request.IsVIP ? std::pair(state->PremiumRewardIsUnlock, state->PremiumRewardIsClaimed)
                      : std::pair(state->FreeRewardIsUnlock, state->FreeRewardIsClaimed);
    if (row == levels.end() || isClaimed) throw Refusal{Refusal::NotClaimable};
    // Reached for a level that is still ahead, and for a premium reward without the premium pass.
    // Nothing has been changed up to here; the claim is noted before the reward is given.
    if (!isUnlocked) throw Refusal{Refusal::PeriodIsOver};
    (request.IsVIP ? profile.Pass.PremiumClaims : profile.Pass.FreeClaims)
        .push_back(request.RewardLevel);

    net::SchoolPassClaimRewardResponse response;
    response.Inventory = net::New<net::UserInventory>();
    response.Inventory->BackpackItemList =
        request.IsVIP
            ? Give(profile, "Reward", (*row)->PremiumRewardId, (*row)->PremiumRewardAmount)
            : Give(profile, "Reward", (*row)->StandardRewardId, (*row)->StandardRewardAmount);
    // Described again, because the state from above does not yet contain the claim.
    response.SchoolPass = Describe(profile, request.RewardLevel);
    response.CurrencyList = DescribeBalances(profile);
    return response;
  }

  net::SchoolPassBuyResponse BuyPackage(Player& player, const net::SchoolPassBuyRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto package = OfferOf<data::SchoolPassPackage>(request.BuyType);
    if (std::exchange(profile.Pass.IsPremium, true)) throw Refusal{HasPremium};
    Take(profile, net::ZarnCurrency(package->CurrencyId), package->Price);
    Give(profile, "SchoolPassEXP", 0, package->RewardXp);
    // The answer has no place for a reward.
    Turn bonus{.Account = profile};
    bonus.Pay(package->RewardId, package->RewardAmount);
    // The reward has been collected in Earned instead of the answer, and goes out by mail. If
    // nothing was earned, no mail is posted.
    if (!bonus.Earned.empty()) {
      Post(profile, {.Title = "UPGRADE_SCHOOL_PASS_HEADER",
                     .Message = "MAIL_PASS_REWARD",
                     .Gifts = bonus.Earned});
    }
    return Sold<net::SchoolPassBuyResponse>(profile);
  }

  net::SchoolPassBuyBoosterResponse BuyBoost(Player& player,
                                             const net::SchoolPassBuyBoosterRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto boost = OfferOf<data::SchoolPassBoost>(request.BoosterId);
    Take(profile, net::ZarnCurrency(boost->CurrencyId), boost->Price);
    // The boost table holds its points as text, unlike the package table, so they are converted
    // first.
    Give(profile, "SchoolPassEXP", 0,
         framework::ZarnDatabaseUtility::ConvertIntFromString(boost->RewardXp));
    return Sold<net::SchoolPassBuyBoosterResponse>(profile);
  }

  // Fills the fields that the answers to both purchases share. It must run after the payment and
  // the gifts, as it reads the level and the balances from the profile.
  template <class Response>
  static Response Sold(const Profile& profile) {
    Response response;
    response.Level = LevelOf(profile);
    response.Exp = profile.PassExp;
    response.UserSchoolPassList = DescribeLevels(profile);
    response.CurrencyList = DescribeBalances(profile);
    return response;
  }
};

LOBBY_FEATURE(SeasonPass);

}  // namespace
}  // namespace peer
