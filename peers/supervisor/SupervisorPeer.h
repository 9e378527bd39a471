#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "../GameServer.h"
#include "BattleProcess.h"
#include "net/protocol/gameplay/SupervisorRecords.h"

namespace peer {

// Describes a match to run, with callbacks for its events. Each callback may be none. They run in
// the supervisor's Update, never inside another call.
struct MatchOrder {
  std::vector<net::Shared<net::PartyGameData>> Parties;  // observers are parties too
  net::ZarnMatchType MatchType = net::ZarnMatchType::Casual;
  int32_t MapId = 1;
  float CountdownTime = 10;  // seconds
  uint16_t Port = 0;         // for the players; 0: any free one

  // The battle server accepts players at this port of this machine.
  std::function<void(uint16_t port)> OnReady;
  // Called once for each player, when the party is out or when the player has left with a result.
  std::function<void(const net::UserEndMatchData&)> OnResult;
  // The player's connection to the match has ended. This can happen several times.
  std::function<void(int32_t userId)> OnPlayerDone;
  // Always called, as the last one. 0 means that the match has ended normally. Without OnReady
  // before, it never began.
  std::function<void(int exitCode)> OnEnded;
};

// Stands in for the service that runs battle servers. For each match, it starts a server on a free
// port, sends it the parties and the mode, and receives the results. It ends servers that hang or
// are no longer needed.
class SupervisorPeer : public GameServer {
 public:
  static constexpr int EndedBySupervisor = -1;  // replaces the exit code
  // In seconds of the supervisor's clock.
  struct Limits {
    double Silence = 60;  // a working server reports its frame rate every five seconds
    double Match = 3600;
  };
  Limits Patience;

  explicit SupervisorPeer(BattleLauncher launcher, uint16_t port = 0);

  // Returns the id of the match, which is at least 1.
  int32_t Order(MatchOrder order);
  // Tells the match that this player or observer does not come back. A result still counts.
  void Remove(int32_t matchId, int32_t userId);
  void Cancel(int32_t matchId);

  void Update() override;

  // Returns a party of new accounts. They own nothing and have the skills of a new account.
  static net::Shared<net::PartyGameData> MakeParty(int32_t roomId,
                                                   const std::vector<int32_t>& userIds,
                                                   net::EnterMode mode = net::EnterMode::Player);

 private:
  struct Match {
    int32_t Id = 0;
    MatchOrder Order;
    std::vector<net::Shared<net::PartyGameData>> Parties;  // without those who have left
    uint16_t Port = 0;
    std::unique_ptr<BattleProcess> Process;
    Address Server;  // none unless the server is connected and has asked for its match
    double StartedAt = 0;
    double Silence = 0;  // seconds since its last message
    bool IsReady = false;
    bool IsCancelled = false;
    std::set<int32_t> Credited;
  };

  void OnMatchInformationRequest(const net::MatchInformationRequest& request,
                                 const Address& server);
  void OnHeadlessFpsRequest(const net::HeadlessFpsRequest& request, const Address& server);
  void OnUserEndMatchRequest(const net::UserEndMatchRequest& request, const Address& server);
  void OnLeft(const Address& server) override;
  void SendParties(const Match& match, std::vector<net::Shared<net::PartyGameData>> parties);
  // Returns the match of the server that has sent a message, and ends its silence. Throws a Refusal
  // for an unknown sender.
  Match& Heard(const Address& server);
  std::optional<int> Watch(Match& match);
  uint16_t FreePort() const;

  BattleLauncher m_Launcher;
  std::map<int32_t, Match> m_Matches;
  std::vector<std::unique_ptr<BattleProcess>> m_Ended;
  int32_t m_LastMatchId = 0;
};

}  // namespace peer
