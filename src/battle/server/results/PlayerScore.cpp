/*
 * Scores the members of a party and turns each score into the records for the clients and for the
 * supervisor. Score takes points, grade and rating change from the calculator, then collects the
 * rewards, and marks the best member once all are scored. The party's rank must be set before,
 * since points, rating and relic rewards depend on it. Points and rewards are fixed at scoring
 * time, but the conversions read the character's tallies when they are called, so later changes to
 * these still show up.
 */
#include "battle/server/results/PlayerScore.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/requests/PlayerItems.h"
#include "battle/server/results/StatsCalculator.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/gameplay/SupervisorRecords.h"

namespace battle::server {
namespace {

using engine::List;

// Keys for the points by activity. Points under other keys count in the total, and so for the
// grade and the rating, but have no field of their own.
constexpr int32_t SurvivalActivity = 1;
constexpr int32_t CombatActivity = 2;
constexpr int32_t ExplorationActivity = 3;

// A relic only counts for players who are alive.
std::vector<int32_t> GetCharacterEquipmentIds(const Player& player) {
  std::vector<int32_t> ids;
  for (const auto& [slot, stack] : player.Detail->Inventory->EquipmentDict) {
    // Slots without an item are left out, so the list can be shorter than the dictionary.
    if (stack->ItemId > 0 && (slot != net::EquipmentSubType::Special || player.IsAlive())) {
      ids.push_back(stack->ItemId);
    }
  }
  return ids;
}

// Duplicates stay in the list. GetMatchReward only asks whether an id occurs, so they earn nothing
// extra.
std::vector<int32_t> GetCharacterItem(const Player& player) {
  const net::InventoryData& inventory = *player.Detail->Inventory;
  std::vector<int32_t> ids;
  for (const auto& list : {inventory.BackpackList, inventory.CartList}) {
    for (const auto& stack : list) ids.push_back(stack->ItemId);
  }
  return ids;
}

Shared<net::UserItem> ItemToCredit(const char* objectType, int32_t itemId, int32_t amount) {
  const auto item = engine::New<net::UserItem>();
  item->Id = -1;
  item->ItemId = itemId;
  item->SlotId = -1;
  item->ObjectType = objectType;
  item->Amount = int16_t(amount);
  return item;
}

}  // namespace

std::vector<PlayerScore> Scoring::Score(const net::PartyGameData& party) const {
  std::vector<PlayerScore> scores;
  for (const auto& member : party.UserGameDataList) {
    const std::optional<Player> player = m_Roster.Find(member->Data->UserId);
    // Members who are not in the roster or have no character get no score, and so no line in the
    // result.
    if (player && player->Actor) scores.push_back(Score(*player, member, party));
  }
  // Only the three shown categories are compared. On a tie the first member in the party's list
  // wins: with 80, 80 and 60, that is the first one. For an empty list the search returns the end,
  // hence the check before it is used.
  const auto best = std::ranges::max_element(scores, {}, [](const PlayerScore& score) {
    return score.Survival + score.Combat + score.Exploration;
  });
  if (best != scores.end()) best->IsMvp = true;
  return scores;
}

PlayerScore Scoring::Score(const Player& player, const Shared<net::UserGameData>& member,
                           const net::PartyGameData& party) const {
  using Calculator = MatchResultCalculator;
  const DynamicStatistics& tallies = player.Actor->Dynamic();
  Calculator::Scores points =
      m_MatchCalculator.CalculateMatchResultScore({tallies, player.UserId, party.Rank});
  int32_t total = 0;
  // The total is summed over all activities, so it can be higher than survival, combat and
  // exploration together.
  for (const auto& [activity, value] : points) total += value;
  const auto grade = Calculator::GetPlayerGrade(total, tallies.TimeSurvive);

  PlayerScore score{.Who = player,
                    .Member = member,
                    .Rank = party.Rank,
                    .Survival = points[SurvivalActivity],
                    .Combat = points[CombatActivity],
                    .Exploration = points[ExplorationActivity],
                    .GradeId = grade ? grade->Id : 0,
                    .EarnsRewards = m_Match.m_MatchType != net::ZarnMatchType::Custom,
                    .EquipmentIds = GetCharacterEquipmentIds(player)};
  // The median is taken from the ratings as they are now, including the changes already made for
  // players who left early.
  if (m_Match.m_MatchType == net::ZarnMatchType::Ranked) {
    score.MmrChange = m_MatchCalculator.CalculateFinalMmr(
        party.Rank, m_Parties.Players().Count(), total,
        Calculator::CalculateMedianOfAllPlayer(m_Parties.Players()),
        Calculator::CalculateAverageOfMemberParty(party));
  }
  // Players of a custom match still get points and a grade, but no reward is looked up for them.
  if (!score.EarnsRewards) return score;
  // A relic goes from hand to hand. It only pays the player who has it at the end.
  std::vector<int32_t> kept = score.EquipmentIds;
  // Only the copy loses the relic. EquipmentIds still has it, so the result shows it even when it
  // does not pay.
  if (party.Rank > 1) std::erase(kept, PlayerItems::GetSpecialEquipmentId(player));
  // Otherwise, leaving one match after the other would pay more than playing.
  const net::UserFullDetail& detail = *player.Detail;
  // A disconnect later than the last connect means that the user has not come back. Such a user
  // loses the rewards for the grade but keeps those for equipment and items.
  const bool wasAway = detail.WasAway && detail.DisconnectTime > detail.ConnectTime;
  for (const auto& reward : Calculator::GetMatchReward(
           total, tallies.TimeSurvive, kept, GetCharacterItem(player), member->OnboardingStep)) {
    if (wasAway && reward->ParamType == data::MatchRewardParamType::Grade) continue;
    score.RewardIds.push_back(reward->RewardId);
    score.RewardExp += reward->Exp;
  }
  // The booster only raises EarnedExp. With 200 from rewards and a factor of 1.5, EarnedExp is
  // 300, while RewardExp stays at 200 and is what ToEndMatchData reports as SchoolPassExp.
  score.EarnedExp =
      int32_t(Calculator::CalculateEXpBooster(*member->Data) * float(score.RewardExp));
  return score;
}

// Elimination scores a party before it kills the members and calls this afterwards, so deaths are
// in the tallies here although they did not affect the points. RelicId is also looked up now,
// while EquipmentIds dates from the scoring.
Shared<net::ResultPlayer> PlayerScore::ToResultPlayer() const {
  const DynamicStatistics& tallies = Who.Actor->Dynamic();
  const auto result = engine::New<net::ResultPlayer>();
  result->UserName = Who.Detail->Data->UserName;
  result->GenderId = Who.Detail->Data->GenderId;
  result->UserId = Who.UserId;
  result->WeaponId = Who.Detail->WeaponId;
  result->RelicId = PlayerItems::GetSpecialEquipmentId(Who);
  result->Kill = tallies.Kill;
  result->Assist = tallies.Assist;
  result->Lv = tallies.Level;
  result->Down = tallies.Down;
  result->PvpDamage = tallies.PvpDamage;
  result->PveDamage = tallies.PveDamage;
  result->DamageReceive = tallies.DamageReceive;
  result->HealDone = tallies.HealDone;
  result->TimeSurvive = tallies.TimeSurvive;
  result->Boss = tallies.Boss;
  result->Gildo = tallies.Gildo();
  result->SurvivalPoint = Survival;
  result->CombatPoint = Combat;
  result->ExplorationPoint = Exploration;
  result->EquipmentIds = List<int32_t>(EquipmentIds);
  result->IsMvp = IsMvp;
  result->GradeId = GradeId;
  // This is the change, not the rating itself. The new rating goes to the supervisor through
  // ToEndMatchData.
  result->MMR = MmrChange;
  result->EarnedExp = EarnedExp;
  result->RewardIds = List<int32_t>(RewardIds);
  result->AccountExp = Member->Data->Exp;
  result->AccountLevel = Member->Data->Level;
  result->UserFriendsList = Member->Data->UserFriendsList;
  return result;
}

// The caller passes the final rating, because only it knows whether the change is already in the
// member's record.
Shared<net::UserEndMatchData> PlayerScore::ToEndMatchData(int32_t mmr,
                                                          int32_t totalRegister) const {
  const auto data = engine::New<net::UserEndMatchData>();
  data->UserId = Who.UserId;
  data->EarnedExp = EarnedExp;
  data->SchoolPassExp = RewardExp;
  data->Mmr = mmr;
  // The list is created before the early return, so a custom match sends an empty list rather than
  // none. Such a match also leaves out the action statistics.
  data->UserItemList = List<Shared<net::UserItem>>::New();
  if (!EarnsRewards) return data;
  for (const int32_t id : RewardIds) data->UserItemList.Add(ItemToCredit("Reward", id, 1));
  // Materials from the backpack are credited with their full quantity, while each reward counts
  // once.
  for (const auto& stack : Who.Detail->Inventory->BackpackMaterialList) {
    data->UserItemList.Add(ItemToCredit("Item", stack->ItemId, stack->Quantity));
  }
  // Uses the rank stored with the score, so the statistics match the points even if the party's
  // rank changes later.
  data->UserActionStats = StatsCalculator::CalculateUserActionStats(
      {Who.Actor->Dynamic(), Who.UserId, Rank}, Who.Detail->WeaponId, totalRegister, GradeId);
  return data;
}

}  // namespace battle::server
