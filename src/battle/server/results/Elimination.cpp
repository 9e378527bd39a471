/*
 * Ranks the parties from the last place upwards as they fall, and ends the match once it is
 * decided. A death leads straight to CheckGameOver, while a knock-down only sets a flag that
 * Update reads later. The size of m_Results drives the ranking: it gives the next free rank and
 * shows when one party remains. A beaten party is scored, its living members are killed, and the
 * result goes to its players and to the supervisor. m_EarlyResults remembers users who left before
 * their party fell, so that their rating changes only once.
 */
#include "battle/server/results/Elimination.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/match/SupervisorLink.h"
#include "battle/server/players/VornBehaviorManager.h"
#include "battle/server/results/PlayerScore.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/text/Format.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/gameplay/SupervisorRecords.h"

namespace battle::server {

using engine::List;
using net::MatchTimeState;
using Message = net::Result::MessageId;

namespace {

void LogRank(int32_t userId, const net::ResultBroadcast& result, int32_t roomId) {
  engine::LogMessage(engine::Format("User {0} takes rank {1} of {2} with party {3}", userId,
                                    result.Data->Ranking, result.PartyCount, roomId));
}

}  // namespace

Elimination::Elimination(MatchData& match, const Roster& roster, const MatchParties& parties,
                         const Scoring& scoring, SupervisorLink& supervisor,
                         VornBehaviorManager& behavior)
    : m_Match(match),
      m_Roster(roster),
      m_Parties(parties),
      m_Scoring(scoring),
      m_Supervisor(supervisor),
      m_BehaviorManager(behavior),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem),
      m_Result(roster, net::VornUdpRakNetSystemId::ResultSystem) {
  m_Result.Listen(Message::ResultLeaveRequest, this, &Elimination::OnResultLeaveRequest,
                  PlayerChannel::From::Characters);
}

void Elimination::Watch(const Player& player) {
  player.Actor->OnDead.Add(this, &Elimination::UpdateGameStateOnDead);
  // A report with isDown false leaves the flag as it is, so a knock-down from earlier in the same
  // frame still gets its check.
  player.Actor->OnIncapacitated.Add(this,
                                    [this](ActorRef, bool isDown) { m_HasNewKnockDown |= isDown; });
  // A character that joins a running match changes the number of living players.
  if (m_Match.TimeState == MatchTimeState::MatchStart) UpdateRemainingPlayer();
}

// Knock-downs are raised in the middle of a hit. The hit must be complete before parties are
// ranked.
void Elimination::Update() {
  // The flag is cleared before the check runs. A knock-down raised during the check is therefore
  // kept for the next frame.
  if (std::exchange(m_HasNewKnockDown, false)) CheckGameOver();
}

// The place must be read before the recount, while the number still includes the victim: with 10
// players alive, the victim finishes 10th and the count then drops to 9. Removing the handler
// keeps a second report of the same death from overwriting that place.
void Elimination::UpdateGameStateOnDead(ActorRef victim, ActorRef) {
  victim->Dynamic().FinishingPlace = m_Match.m_RemainingPlayer;
  victim->OnDead.Remove(this, &Elimination::UpdateGameStateOnDead);
  UpdateRemainingPlayer();
  CheckGameOver();
}

// Counts afresh instead of subtracting one, so the number also follows players who join or who are
// no longer in the roster.
void Elimination::UpdateRemainingPlayer() {
  net::SendTotalPlayerBroadcast broadcast;
  for (const auto& [roomId, party] : m_Parties.Players()) {
    broadcast.RemainingPlayer +=
        uint8_t(std::ranges::count_if(MembersOf(*party), &Player::IsAlive));
  }
  m_Match.m_RemainingPlayer = broadcast.RemainingPlayer;
  m_GamePlay.SendToAll(net::Gameplay::MessageId::SendTotalPlayerBroadcast, broadcast);
}

// Leaves out users whom the roster does not find. A party that never arrived therefore gives an
// empty list, which CheckGameOver relies on. The list is the caller's own and stays the same while
// members die.
std::vector<Player> Elimination::MembersOf(const net::PartyGameData& party) const {
  std::vector<Player> members;
  for (const auto& member : party.UserGameDataList) {
    if (auto player = m_Roster.Find(member->Data->UserId)) members.push_back(std::move(*player));
  }
  return members;
}

void Elimination::CheckGameOver() {
  // Eliminate kills members, and their deaths call this method again. The flag stops that inner
  // call, so the outer pass ranks the parties one by one.
  if (m_IsPartyLose || m_Match.TimeState != MatchTimeState::MatchStart) return;
  const std::size_t outBefore = m_Results.size();
  m_IsPartyLose = true;
  // A party that never arrived must not get a better rank than one that has played.
  EliminateThose([](const std::vector<Player>& members) { return members.empty(); });
  EliminateThose([](const std::vector<Player>& members) {
    return std::ranges::none_of(members, &Player::IsStanding);
  });
  m_IsPartyLose = false;
  // This also matters for a match with a single party: the limit below is then 0, and only this
  // return keeps the match going until that party is out.
  if (m_Results.size() == outBefore) return;
  // With 10 parties, the ninth result decides the match. It ends earlier if only bots are still
  // alive, whatever the number of parties.
  if (!AreHumansLeft() || int32_t(m_Results.size()) >= m_Parties.Players().Count() - 1) EndMatch();
}

// Parties beaten in the same pass are ranked in the order of the map, so the later one gets the
// better rank.
void Elimination::EliminateThose(bool (*isBeaten)(const std::vector<Player>& members)) {
  for (const auto& entry : m_Parties.Players()) {
    net::PartyGameData& party = *entry.second;
    if (!IsOut(party.RoomId) && isBeaten(MembersOf(party)))
      engine::Guard([&] { Eliminate(party); });
  }
}

// A player without a real address counts as a bot here, as in NewResult. A knocked-down human
// still counts, because the test is for being alive, not for standing.
bool Elimination::AreHumansLeft() const {
  return std::ranges::any_of(m_Parties.Players(), [this](const auto& entry) {
    return !IsOut(entry.first) &&
           std::ranges::any_of(MembersOf(*entry.second), [](const Player& member) {
             return member.IsAlive() && member.Address.IsReal();
           });
  });
}

// NewResult must come first: it sets party.Rank, which Score reads for the points and the rating.
void Elimination::Eliminate(net::PartyGameData& party) {
  const Result result = NewResult(party);
  // What the members carry counts as long as they are alive. Their deaths are a part of their
  // statistics, and they must hear of them before the result ends the match for them.
  const std::vector<PlayerScore> scores = m_Scoring.Score(party);
  for (const Player& member : MembersOf(party)) {
    if (!member.IsAlive()) continue;
    CombatSystem::I().PerformDead(member.Actor, member.Actor->BeatDownActor.Get(),
                                  net::ZarnExtendedDeadByEnvironment::ForceDefeated);
  }
  OnResultInfo(party, result, scores);
}

// If a human is left, CheckGameOver has come here because all parties but one are out. The search
// then finds that party, and NewResult gives it rank 1. If no human is left, parties that are
// still in get no result.
void Elimination::EndMatch() {
  if (AreHumansLeft()) {
    const auto isIn = [this](const auto& entry) { return !IsOut(entry.first); };
    net::PartyGameData& winner = *std::ranges::find_if(m_Parties.Players(), isIn)->second;
    const Result result = NewResult(winner);
    OnResultInfo(winner, result, m_Scoring.Score(winner));
  } else {
    engine::LogMessage("No player is left; the match is over");
  }
  // Observers get the last result that was built. It is also stored, so that RepeatResult can send
  // it again after a reconnect.
  for (const int32_t userId : m_Parties.ObserverIds()) {
    m_EarlyResults[userId] = m_ResultBroadcast;
    m_Result.Send(Message::ResultBroadcast, userId, *m_ResultBroadcast);
  }
  OnGameOver();
}

// Gives the party the best rank among the eliminated ones. The caller must fill the list of
// members.
Elimination::Result Elimination::NewResult(net::PartyGameData& party) const {
  const Result result = Result::New();
  result->MatchId = m_Match.m_MatchId;
  result->PartyCount = m_Parties.Players().Count();
  // With 20 parties and 5 results, the rank is 15. The rank is not used up here: that happens when
  // OnResultInfo stores the result, so a player who leaves early takes no rank away from others.
  party.Rank = result->PartyCount - int32_t(m_Results.size());
  result->Data = engine::New<net::ResultTeam>();
  result->Data->ResultList = List<Shared<net::ResultPlayer>>::New();
  result->Data->Ranking = party.Rank;
  result->Data->MatchType = m_Match.m_MatchType;
  result->UserDetail = List<Shared<net::UserDetail>>::New();
  result->BotList = List<int32_t>::New();
  for (const auto& [userId, actor] : m_Roster.Cache().ActorDict) {
    const Player player = m_Roster.Find(userId).value();
    // The level reached in the match must be in the record before it goes into the list.
    player.Detail->Data->Level = player.Actor->Dynamic().Level;
    result->UserDetail.Add(player.Detail->Data);
    if (!player.Address.IsReal()) result->BotList.Add(userId);
  }
  return result;
}

void Elimination::OnResultInfo(const net::PartyGameData& party, const Result& result,
                               const std::vector<PlayerScore>& scores) {
  // From here on IsOut is true for the party, and the next one ranks one place better. The stored
  // result is the same object that the loop below fills.
  m_ResultBroadcast = m_Results[party.RoomId] = result;
  net::UserEndMatchRequest credit;
  credit.UserEndMatchDataList = List<Shared<net::UserEndMatchData>>::New();
  for (const PlayerScore& score : scores) {
    const bool hasLeft = m_EarlyResults.contains(score.Who.UserId);
    if (!hasLeft && !score.Member->Data->IsBot) LogRank(score.Who.UserId, *result, party.RoomId);
    m_BehaviorManager.CalculateMatchEndCount(*score.Who.Detail);
    result->Data->ResultList.Add(score.ToResultPlayer());
    // OnResultLeaveRequest has already added the change to the rating of a user who left. With
    // 1500 and a change of -20, that member holds 1480 by now and gets 0 more; a member who stayed
    // still holds 1500 and is reported with 1480.
    const int32_t change = hasLeft ? 0 : score.MmrChange;
    credit.UserEndMatchDataList.Add(
        score.ToEndMatchData(score.Member->Mmr + change, m_Match.m_TotalRegister));
  }
  for (const Player& member : MembersOf(party)) {
    if (!m_EarlyResults.contains(member.UserId)) RepeatResult(member);
  }
  m_Supervisor.SendResults(credit);
}

// The early result takes precedence, so a user who left keeps seeing the rank given at that time.
// If there is neither kind of result, nothing is sent.
void Elimination::RepeatResult(const Player& player) {
  const auto early = m_EarlyResults.find(player.UserId);
  const auto result = m_Results.find(player.Detail->RoomId);
  if (early != m_EarlyResults.end()) {
    m_Result.Send(Message::ResultBroadcast, player.UserId, *early->second);
  } else if (result != m_Results.end() && player.Actor) {
    m_Result.Send(Message::ResultBroadcast, player.UserId, *result->second);
  }
}

// A dead player can leave before the party is eliminated, and gets the rank that the party has
// already reached.
void Elimination::OnResultLeaveRequest(const net::EmptyRequest&, const Player& sender) {
  const MatchParties::Party* party = m_Parties.Players().Find(sender.Detail->RoomId);
  // Living players, users without a party and parties that already have their result are ignored
  // without an answer.
  if (sender.IsAlive() || party == nullptr || IsOut(sender.Detail->RoomId)) return;
  if (m_EarlyResults.contains(sender.UserId)) return;

  const Result result = m_EarlyResults[sender.UserId] = NewResult(**party);
  LogRank(sender.UserId, *result, sender.Detail->RoomId);
  const bool isRanked = m_Match.m_MatchType == net::ZarnMatchType::Ranked;
  net::UserEndMatchRequest credit;
  for (const PlayerScore& score : m_Scoring.Score(**party)) {
    const Shared<net::ResultPlayer> line = score.ToResultPlayer();
    // The party is still playing, so the relic can change hands and the best player is not
    // settled.
    line->RelicId = 0;
    line->IsMvp = false;
    result->Data->ResultList.Add(line);
    // The whole party is listed, but only the sender is credited. The others are credited when the
    // party falls. The new rating is written to the member's record first, because OnResultInfo
    // later reports it without adding a change.
    if (score.Who.UserId == sender.UserId) {
      score.Member->Mmr += score.MmrChange;
      credit.UserEndMatchDataList = {
          score.ToEndMatchData(score.Member->Mmr, m_Match.m_TotalRegister)};
    } else if (isRanked) {
      line->MMR = score.Member->Mmr;
    }
  }
  m_Result.Send(Message::ResultBroadcast, sender.UserId, *result);
  m_Supervisor.SendResults(credit);
}

}  // namespace battle::server
