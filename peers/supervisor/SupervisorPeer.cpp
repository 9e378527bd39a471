/*
 * Starts a battle server for each ordered match and looks after it until it ends. The launched
 * server reports here and asks for its match, and gets the mode, the parties and the start
 * message. Later messages are assigned to a match by the server's address, and each of them resets
 * the time of silence. Update lets Watch decide about every match and removes those that are over.
 * The caller learns of progress, results and the end through the callbacks in its MatchOrder.
 */
#include "SupervisorPeer.h"

#include <algorithm>

#include "../lobby/Skills.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"

namespace peer {
namespace {

using Supervision = net::GameSupervisor::MessageId;
using MatchMaking = net::MatchMaking::MessageId;
constexpr auto SupervisorSystem = net::VornUdpRakNetSystemId::GameSupervisorSystem;
constexpr auto MatchMakingSystem = net::VornUdpRakNetSystemId::MatchMakingSystem;

using Parties = std::vector<net::Shared<net::PartyGameData>>;

// Parties that enter in another mode, such as observers, are left out, because the server waits
// for as many players as this returns.
int32_t CountPlayers(const Parties& parties) {
  int32_t count = 0;
  for (const auto& party : parties) {
    if (party->PlayerState == net::EnterMode::Player) count += party->UserGameDataList.Count();
  }
  return count;
}

auto IsUser(int32_t userId) {
  return [=](const auto& member) { return member->Data->UserId == userId; };
}

Parties::iterator PartyOf(Parties& parties, int32_t userId) {
  return std::ranges::find_if(parties, [&](const auto& party) {
    return std::ranges::any_of(party->UserGameDataList, IsUser(userId));
  });
}

}  // namespace

SupervisorPeer::SupervisorPeer(BattleLauncher launcher, uint16_t port)
    : GameServer(port), m_Launcher(std::move(launcher)) {
  Hear<net::MatchInformationRequest>(
      {SupervisorSystem, Supervision::MatchInformationRequest},
      std::bind_front(&SupervisorPeer::OnMatchInformationRequest, this));
  Hear<net::UserEndMatchRequest>({MatchMakingSystem, MatchMaking::UserEndMatchRequest},
                                 std::bind_front(&SupervisorPeer::OnUserEndMatchRequest, this));
  Hear<net::HeadlessFpsRequest>({SupervisorSystem, Supervision::HeadlessFpsRequest},
                                std::bind_front(&SupervisorPeer::OnHeadlessFpsRequest, this));
  Hear<net::UpdateMatchCompletedRequest>(
      {MatchMakingSystem, MatchMaking::UpdateMatchCompletedRequest},
      [this](const auto& request, const Address& server) {
        const Match& match = Heard(server);
        if (match.Order.OnPlayerDone) match.Order.OnPlayerDone(request.UserId);
      });
}

int32_t SupervisorPeer::Order(MatchOrder order) {
  // The match is entered before its server is launched, so that a failed launch also ends in the
  // usual way.
  Match& match = m_Matches[++m_LastMatchId];
  match.Id = m_LastMatchId;
  match.Order = std::move(order);
  match.Parties = match.Order.Parties;
  match.StartedAt = engine::Time::UnscaledNow();
  // If the launch throws or no port is free, Process stays empty. Watch then ends the match at the
  // next update, and OnEnded tells the caller. With 40 players, the server gets 2 * 40 + 50 = 130
  // places.
  engine::Guard([&] {
    // Extra places for observers and for players who return before their old connection has ended.
    const int32_t places = 2 * CountPlayers(match.Parties) + 50;
    // A port named in the order is taken without a search; 0 asks for a free one.
    match.Port = match.Order.Port != 0 ? match.Order.Port : FreePort();
    match.Process = m_Launcher({"-max", std::to_string(places), "-serverport",
                                std::to_string(match.Port), "-clientport", std::to_string(Port())});
  });
  return m_LastMatchId;
}

// A server only opens its port after it has loaded. To keep other programs from taking it until
// then, the ports are below the range from which the system chooses. Each supervisor on a machine
// starts at a different one, and each match gets another one than the last, so that players cannot
// mistake it for that.
uint16_t SupervisorPeer::FreePort() const {
  constexpr int First = 20000, Count = 10000;
  for (int i = 0; i < Count; ++i) {
    // A supervisor at port 7100 with match 3 starts at (113600 + 3) % 10000 = 3603 and so tries
    // 23603, then 23604. The remainder keeps the result between 20000 and 29999.
    const auto port = uint16_t(First + (Port() * 16 + m_LastMatchId + i) % Count);
    const auto hasIt = [&](const auto& entry) { return entry.second.Port == port; };
    // Both tests are needed. A server that is still loading has a port assigned but not open,
    // which only m_Matches knows, and a port used by another program only shows when a peer tries
    // to open it.
    if (std::ranges::none_of(m_Matches, hasIt) && net::NewPeer()->Start({.Port = port}).empty()) {
      return port;
    }
  }
  throw std::runtime_error("no port is free");
}

void SupervisorPeer::Remove(int32_t matchId, int32_t userId) {
  const auto found = m_Matches.find(matchId);
  if (found == m_Matches.end()) return;
  Match& match = found->second;
  // The party is cloned before it is changed, because match.Order.Parties shares it. The order
  // keeps the original, by which a result of the removed player is still accepted later.
  const auto party = PartyOf(match.Parties, userId);
  if (party == match.Parties.end()) return;
  *party = (*party)->Clone();
  std::erase_if((*party)->UserGameDataList.Items(), IsUser(userId));
  // Without a connected server nothing is sent now. The changed party goes out with the others
  // when the server asks for its match.
  if (match.Server) SendParties(match, {*party});
}

// Only marks the match, and the next Update ends it. No entry disappears here, so a callback may
// cancel a match while m_Matches is being walked through. An unknown id is ignored.
void SupervisorPeer::Cancel(int32_t matchId) {
  if (const auto found = m_Matches.find(matchId); found != m_Matches.end()) {
    found->second.IsCancelled = true;
  }
}

void SupervisorPeer::OnMatchInformationRequest(const net::MatchInformationRequest& request,
                                               const Address& server) {
  // The server names its match by the port it was given at the launch. For a child process,
  // SendsFrom also checks that the sender is the launched process, so another program that names
  // the same port is turned away.
  const auto found = std::ranges::find_if(m_Matches, [&](const auto& entry) {
    const auto& [id, match] = entry;
    return match.Port == request.RoomId && match.Process && match.Process->SendsFrom(server.Port);
  });
  if (found == m_Matches.end()) {
    CloseConnection(server);
    throw Refusal{Refusal::NotSignedIn};
  }
  Match& match = found->second;
  // Must be read before the address is stored. A server that asks for the first time, or returns
  // after OnLeft has cleared its address, gets the parties; one that merely repeats its request
  // gets only the mode.
  const bool isKnown = match.Server.IsReal();
  match.Server = server;
  // Called for its effect on the silence. It finds the match by the address that was stored just
  // before.
  Heard(server);

  net::GameModeHeadlessBroadcast mode;
  mode.MatchType = match.Order.MatchType;
  mode.MapId = match.Order.MapId;
  Send({SupervisorSystem, Supervision::GameModeHeadlessBroadcast}, server, mode);
  if (!isKnown) SendParties(match, match.Parties);
}

// The server sends its first report as soon as it accepts players.
void SupervisorPeer::OnHeadlessFpsRequest(const net::HeadlessFpsRequest&, const Address& server) {
  Match& match = Heard(server);
  // exchange returns the old value, so OnReady is called for the first report and not for the
  // later ones.
  if (!std::exchange(match.IsReady, true) && match.Order.OnReady) match.Order.OnReady(match.Port);
}

// Must be followed by the start message, because that contains the number of players to wait for.
void SupervisorPeer::SendParties(const Match& match, Parties parties) {
  net::MatchInformationBroadcast information;
  information.PartyGameDataList = net::List<net::Shared<net::PartyGameData>>(std::move(parties));
  Send({SupervisorSystem, Supervision::MatchInformationBroadcast}, match.Server, information);

  net::MatchStartBroadcast start;
  start.CountdownTime = match.Order.CountdownTime;
  start.MatchId = match.Id;
  // Counts all parties of the match and not just those sent now. If one of two parties of four
  // loses a member, the message before contains that party alone, but 7 players are expected.
  start.ExpectedPlayer = CountPlayers(match.Parties);
  Send({SupervisorSystem, Supervision::MatchStartBroadcast}, match.Server, start);
}

// Results can arrive twice: a player who left early is reported again together with the party. Bots
// are reported too. A party that never came is reported without members.
void SupervisorPeer::OnUserEndMatchRequest(const net::UserEndMatchRequest& request,
                                           const Address& server) {
  Match& match = Heard(server);
  if (!request.UserEndMatchDataList) return;
  for (const auto& result : request.UserEndMatchDataList) {
    // Looks into the original order and not into match.Parties, so that players taken out by
    // Remove still get their result. Ids that were never ordered are skipped.
    if (PartyOf(match.Order.Parties, result->UserId) == match.Order.Parties.end()) continue;
    // insert reports true only for a new id, so that each player is credited once.
    if (match.Credited.insert(result->UserId).second && match.Order.OnResult) {
      match.Order.OnResult(*result);
    }
  }
}

// The server may miss messages until it is back.
void SupervisorPeer::OnLeft(const Address& server) {
  // The match itself goes on, but without an address no message can reset its silence. If the
  // server does not ask for its match again in time, Watch ends it.
  for (auto& [id, match] : m_Matches) {
    if (match.Server == server) match.Server = {};
  }
}

// Finds the match of a server and notes that it is alive. A sender that has not been assigned to a
// match by OnMatchInformationRequest is refused. The reference is valid until Update removes the
// match.
SupervisorPeer::Match& SupervisorPeer::Heard(const Address& server) {
  for (auto& [id, match] : m_Matches) {
    if (match.Server != server) continue;
    match.Silence = 0;
    return match;
  }
  throw Refusal{Refusal::NotSignedIn};
}

void SupervisorPeer::Update() {
  GameServer::Update();
  for (auto entry = m_Matches.begin(); entry != m_Matches.end();) {
    const std::optional<int> exitCode = Watch(entry->second);
    if (!exitCode) {
      ++entry;
      continue;
    }
    // The iterator moves on before its entry is taken out. The match leaves the map before OnEnded
    // is called, so the callback can order another match without meeting this one, while the
    // extracted node keeps it alive until the end of this pass.
    auto ended = m_Matches.extract(entry++);
    Match& match = ended.mapped();
    // A server that ended by itself is kept in m_Ended instead of being destroyed here.
    if (*exitCode != EndedBySupervisor) m_Ended.push_back(std::move(match.Process));
    // For a match that the supervisor ends, this destroys the process object and thereby stops the
    // server before OnEnded is called. A child process can hold up the update for about two
    // seconds here.
    match.Process = nullptr;
    if (match.Order.OnEnded) match.Order.OnEnded(*exitCode);
  }
}

std::optional<int> SupervisorPeer::Watch(Match& match) {
  // Comes before the process is updated, so a cancelled match gets no further frame.
  if (!match.Process || match.IsCancelled) return EndedBySupervisor;
  if (const auto exitCode = match.Process->Update(engine::Time::UnscaledDelta())) return exitCode;
  // During a long frame, this program itself was held up and heard nobody.
  match.Silence += std::min(engine::Time::UnscaledDelta(), 1.0F);
  // There are two limits: the time without any message, and the whole time since the order, which
  // includes loading.
  const bool hangs = match.Silence > Patience.Silence;
  if (!hangs && engine::Time::UnscaledNow() - match.StartedAt <= Patience.Match)
    return std::nullopt;
  engine::LogWarning(engine::Format("The server of match {0} {1} and is ended", match.Id,
                                    hangs ? "no longer reports" : "has run for too long"));
  return EndedBySupervisor;
}

// Builds a party from bare user ids, without any accounts. Names and other details are derived
// from the id or fixed, so the same ids give the same party.
net::Shared<net::PartyGameData> SupervisorPeer::MakeParty(int32_t roomId,
                                                          const std::vector<int32_t>& userIds,
                                                          net::EnterMode mode) {
  const auto party = net::New<net::PartyGameData>();
  party->RoomId = roomId;
  party->PlayerState = mode;
  party->UserGameDataList = net::List<net::Shared<net::UserGameData>>::New();
  // Made once before the loop, because the skills do not depend on the member.
  const auto skills = DescribeSkills({});
  for (const int32_t userId : userIds) {
    const auto member = net::New<net::UserGameData>();
    member->Data = net::New<net::UserData>();
    member->Data->UserId = userId;
    member->Data->UserName = "Player " + std::to_string(userId);
    // Alternates between 1 and 2: user 7 gets 2 and user 8 gets 1.
    member->Data->Gender = uint8_t(1 + userId % 2);
    member->Data->Level = 1;
    member->Data->Appearance = net::New<net::UserAppearance>();
    member->Data->UserSkillList = skills;
    party->UserGameDataList.Add(member);
  }
  return party;
}

}  // namespace peer
