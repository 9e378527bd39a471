/*
 * Takes planned matches from the moment they are found until each player has a result. Open
 * records the plan, sends the players out of the hall and orders a battle server; the callbacks of
 * that order then announce the start, credit results and clean up. Two maps describe a player:
 * m_MatchOf lasts until the result or the end of the match, m_VisitOf until the player is back in
 * the hall. They can name different matches, because the next one may be found while somebody
 * still reads the last result.
 */
#include "Matches.h"

#include "Describe.h"
#include "Matchmaking.h"
#include "Onboarding.h"
#include "Presence.h"
#include "Progress.h"
#include "Tables.h"
#include "data/tables/MapTables.h"
#include "engine/core/Time.h"
#include "net/protocol/gameplay/PlaceKey.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "net/protocol/user/UserRecords.h"

namespace peer {
namespace {

constexpr uint8_t InMatchState = 3;  // the icon above the avatar
// Counts only matches that everybody has left, not all that are running.
constexpr std::size_t ManyMatches = 16;

// Returns the chosen map if it belongs to the mode. A random map is always the first one.
int32_t MapOf(const net::GameMode& mode) {
  // A chosen map counts only if it has an active row for this mode. A mode without active maps
  // gets the first row of WorldMap.
  std::vector<int32_t> maps;
  for (const auto& row : RowsOf<data::ModeMap>()) {
    if (row->ModeId == mode.ModeId && row->IsActive > 0) maps.push_back(row->MapId);
  }
  if (std::ranges::count(maps, mode.MapId) > 0) return mode.MapId;
  return maps.empty() ? RowsOf<data::WorldMap>().at(0)->Id : maps.front();
}

// The rating that was written into the plan, not the current one. 0 if the plan does not contain
// the player.
int32_t RatingIn(const Matches::Plan& plan, int32_t userId) {
  for (const auto& party : plan.Parties) {
    for (const auto& member : party->UserGameDataList) {
      if (member->Data->UserId == userId) return member->Mmr;
    }
  }
  return 0;
}

}  // namespace

LOBBY_FEATURE(Matches);

Matches::Matches(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  Hear({Systems::GamePlaySystem, net::Gameplay::MessageId::UpdateMatchCompletedRequest},
       &Matches::OnCompleted);
  lobby.OnDescribe.Add(this,
                       [this](net::UserData& user) { user.UserState = StateOf(user.UserId); });
  // Signing in leads to the hall, so an earlier visit to a match is over.
  lobby.OnSignIn.Add(this, [this](Player& player, auto&) { TakeBack(player.UserId); });
}

// A second call replaces the supervisor, and references to the earlier one become invalid.
SupervisorPeer& Matches::UseLauncher(BattleLauncher launcher) {
  return m_Supervisor.emplace(std::move(launcher));
}

void Matches::Open(Plan plan) {
  // The first match gets 1, because 0 stands for a match ordered by hand.
  const int32_t match = ++m_LastMatch;
  for (const auto& party : plan.Parties) {
    for (const auto& member : party->UserGameDataList) {
      // Must happen before CancelAbandoned, so that the earlier matches of these players can count
      // as left. The new match is not in m_Matches yet and cannot be chosen itself.
      m_LastMatchOf[member->Data->UserId] = match;
    }
  }
  CancelAbandoned();
  m_Matches[match].Planned = plan;
  for (const auto& party : plan.Parties) {
    for (const auto& member : party->UserGameDataList) {
      // Announce looks the match up here, so this entry has to come first. The port is still 0,
      // which makes it call OnFound.
      m_MatchOf[member->Data->UserId] = match;
      SendOut(member->Data->UserId, match);
      Announce(member->Data->UserId);
    }
  }
  if (!m_Supervisor) return End(match, true);

  const net::ZarnMatchType type = Matchmaking::TypeOf(plan.Mode);
  MatchOrder order{plan.Parties, type, MapFor(plan), CountdownTime};
  for (const int32_t userId : PlayersOf(match)) {
    // Each player gets a separate key. The player receives it as part of the address, and the
    // battle server as an additional entry among the parties.
    const net::BattleAddress address{"127.0.0.1", net::DrawPlaceKey()};
    m_Matches[match].Addresses[userId] = address.ToText();
    order.Parties.push_back(net::EntryOfPlaceKey(userId, address.Key));
  }
  // The waiting time is measured from the order, not from the moment the server is ready. If the
  // server needs 0.5 of the 2 seconds, the players wait another 1.5.
  order.OnReady = [=, this,
                   startAt = engine::Time::UnscaledNow() + SecondsToGetReady](uint16_t port) {
    m_Lobby.Later(startAt - engine::Time::UnscaledNow(), [=, this] {
      const auto started = m_Matches.find(match);
      // The match may have ended during the delay.
      if (started == m_Matches.end()) return;
      // The port marks the match as started, and Announce now calls OnStart instead of OnFound.
      started->second.Port = port;
      for (const int32_t userId : PlayersOf(match)) Announce(userId);
    });
  };
  order.OnResult = [=, this](const net::UserEndMatchData& result) {
    // Bots also have results, but no accounts.
    if (!m_Lobby.Profiles().contains(result.UserId)) return;
    m_Lobby.Later(0, [=, this] {
      // The returned value does not matter here: a player who has left early is credited too.
      ReleaseFrom(match, result.UserId);
      if (type == net::ZarnMatchType::Custom) return;  // it pays nothing, and uses up nothing
      // The server only knows the rating from before the match. Other results may have come since.
      net::UserEndMatchData credited = result;
      // Keeps only the change from this match. If the rating was 1000 before it, the server
      // reports 1020 and the account has 1015 by now, the result is 1020 + 1015 - 1000 = 1035.
      credited.Mmr += m_Lobby.Read(result.UserId).Mmr - RatingIn(plan, result.UserId);
      m_Lobby.Get<Progress>().Credit(credited, type == net::ZarnMatchType::Ranked);
    });
  };
  order.OnEnded = [=, this](int exitCode) { End(match, exitCode != 0); };
  m_Matches[match].Order = m_Supervisor->Order(std::move(order));
}

int32_t Matches::MapFor(const Plan& plan) const {
  int32_t players = 0;
  bool isSomebodyNew = false;
  for (const auto& party : plan.Parties) {
    for (const auto& member : party->UserGameDataList) {
      ++players;
      // An account with 4 matches is still new, one with 5 is not. One new player is enough for
      // the whole match.
      isSomebodyNew |= m_Lobby.Read(member->Data->UserId).MatchCount < FirstMatches;
    }
  }
  const bool fits = players <= FindRow<data::WorldMap>(MapOfFirstMatches)->MaxPlayer;
  const bool isCasual = Matchmaking::TypeOf(plan.Mode) == net::ZarnMatchType::Casual;
  return isCasual && isSomebodyNew && fits ? MapOfFirstMatches : MapOf(plan.Mode);
}

// The result and the player's own report can come in either order, and only the first of them gets
// true. Comparing the match protects the entry of a newer one.
bool Matches::ReleaseFrom(int32_t match, int32_t userId) {
  const auto present = m_MatchOf.find(userId);
  if (present == m_MatchOf.end() || present->second != match) return false;
  m_MatchOf.erase(present);
  return true;
}

std::optional<double> Matches::SecondsAway(int32_t userId) const {
  const auto visit = m_VisitOf.find(userId);
  if (visit == m_VisitOf.end()) return std::nullopt;
  return engine::Time::Now() - visit->second.Since;
}

void Matches::SendOut(int32_t userId, int32_t match) {
  if (Player* player = m_Lobby.Find(userId)) player->IsListening = false;
  // Who still reads the last result comes back from that match first.
  if (m_VisitOf.try_emplace(userId, Visit{match, engine::Time::Now()}).second) TellState(userId);
}

// Does nothing for a player who is already in the hall, so several events may report the same
// return. Somebody who still counts as playing is sent out again at once, and the time away starts
// anew.
void Matches::TakeBack(int32_t userId) {
  if (m_VisitOf.erase(userId) == 0) return;
  IsPlaying(userId) ? SendOut(userId, m_MatchOf.at(userId)) : TellState(userId);
}

uint8_t Matches::StateOf(int32_t userId) const {
  return m_VisitOf.contains(userId) ? InMatchState : 0;
}

// Normally a match that everybody has left continues until the characters are beaten, because that
// is the result of their players. Only if there are many of them, the oldest one gives way.
void Matches::CancelAbandoned() {
  std::vector<int32_t> abandoned;
  for (const auto& [match, running] : m_Matches) {
    // Looks at the last match of each player, because m_MatchOf no longer contains those who have
    // their result. A match is left if none of its players is both signed in and without a newer
    // match.
    const bool isLeft = std::ranges::none_of(m_LastMatchOf, [&, match = match](const auto& entry) {
      return entry.second == match && m_Lobby.Find(entry.first) != nullptr;
    });
    if (isLeft) abandoned.push_back(running.Order);
  }
  // The map is ordered by match number, so the first entry is the oldest. One call cancels at most
  // one match.
  if (abandoned.size() >= ManyMatches) m_Supervisor->Cancel(abandoned.front());
}

net::Shared<net::PartyGameData> Matches::DescribeParty(int32_t partyId,
                                                       const std::vector<int32_t>& members,
                                                       net::EnterMode enterMode) const {
  const auto party = SupervisorPeer::MakeParty(partyId, members, enterMode);
  for (const auto& member : party->UserGameDataList) {
    member->Data = m_Lobby.Describe(member->Data->UserId);
    member->Inventory =
        DescribeInventory(m_Lobby.Read(member->Data->UserId), net::InventoryType::Equipment);
    // RatingIn later reads this value as the rating from before the match.
    member->Mmr = member->Data->UserScore->MMR;
    member->OnboardingStep = m_Lobby.Get<Onboarding>().IndexOf(member->Data->UserId);
  }
  return party;
}

void Matches::Start() {
  m_Lobby.Get<Presence>().OnJoin.Add(this, &Matches::OnJoin);
  m_Lobby.Get<Progress>().OnListening.Add(this, &Matches::TakeBack);
}

void Matches::Update() {
  if (m_Supervisor) m_Supervisor->Update();
}

void Matches::OnCompleted(Player& player, const net::EmptyRequest&) {
  // The visit tells which match the player comes from. m_MatchOf may already name the next one.
  const auto visit = m_VisitOf.find(player.UserId);
  const auto match =
      visit == m_VisitOf.end() ? m_Matches.end() : m_Matches.find(visit->second.Match);
  // The report names no match. If this one has not started, it means the last one.
  const bool hasStarted = match != m_Matches.end() && match->second.Port != 0;
  if (hasStarted && ReleaseFrom(match->first, player.UserId)) {
    // There was no result yet, so the others must learn of it.
    m_Supervisor->Remove(match->second.Order, player.UserId);
  }
  // Has to follow the release. Otherwise the player would still count as playing and be sent back
  // to the match just left.
  TakeBack(player.UserId);
}

void Matches::OnJoin(Player& player, net::JoinLobbyResponse&) {
  if (player.IsInformed) return;
  IsPlaying(player.UserId) ? Announce(player.UserId) : TellThatThereIsNone(player.UserId);
}

// Only for players in m_MatchOf; for others the lookup throws.
void Matches::Announce(int32_t userId) const {
  const Match& match = m_Matches.at(m_MatchOf.at(userId));
  match.Port == 0 ? match.Planned.OnFound(userId)
                  : match.Planned.OnStart(userId, match.Addresses.at(userId), match.Port);
}

// A broadcast with nothing filled in tells the game that no match is waiting.
void Matches::TellThatThereIsNone(int32_t userId) {
  m_Lobby.Tell(userId, {Systems::RoomSystem, net::Room::MessageId::FindMatchBroadcast},
               net::MatchFoundBroadcast());
}

// Players who still count as playing have got no result. They may be waiting for a server that no
// longer exists.
void Matches::End(int32_t match, bool hasFailed) {
  // Extracting keeps the plan alive for OnFailed, while a delayed start no longer finds the match.
  const auto ended = m_Matches.extract(match);
  for (const int32_t userId : PlayersOf(match)) {
    // Erased before OnFailed is called, so that the callback sees a player who is free again. The
    // loop runs over a copy of the list, which allows erasing.
    m_MatchOf.erase(userId);
    if (hasFailed) ended.mapped().Planned.OnFailed(userId);
    TellThatThereIsNone(userId);
  }
}

// Leaves out players who already have a result or have left the match.
std::vector<int32_t> Matches::PlayersOf(int32_t match) const {
  std::vector<int32_t> players;
  for (const auto& [userId, playersMatch] : m_MatchOf) {
    if (playersMatch == match) players.push_back(userId);
  }
  return players;
}

// Call this after m_VisitOf has changed, because the state is derived from it. A player who is not
// signed in has no channel to notify.
void Matches::TellState(int32_t userId) {
  const Player* player = m_Lobby.Find(userId);
  if (player == nullptr) return;
  net::GameStateUpdateBroadcast state;
  state.UserId = userId;
  state.UserState = StateOf(userId);
  TellHall(player->Channel, net::User::MessageId::GameStateUpdateBroadcast, state);
}

}  // namespace peer
