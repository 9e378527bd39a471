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

// A match that somebody wants played, and what that somebody wants to hear of it. Callbacks may be
// none; they run in the supervisor's Update, never inside a call.
struct MatchOrder {
  std::vector<net::Shared<net::PartyGameData>> Parties;  // Observers are parties too.
  net::ZarnMatchType MatchType = net::ZarnMatchType::Casual;
  int32_t MapId = 1;
  float CountdownTime = 10;  // seconds
  uint16_t Port = 0;         // for the players; 0 takes any that is free

  // The battle server takes players at this port of this machine.
  std::function<void(uint16_t port)> OnReady;
  // Once for each player, as soon as the player's party is out or the player has left with a
  // result.
  std::function<void(const net::UserEndMatchData&)> OnResult;
  // The player's connection to the match has ended; may come several times.
  std::function<void(int32_t userId)> OnPlayerDone;
  // Always, and last. 0 is a match that came to its end; without OnReady before, it never began.
  std::function<void(int exitCode)> OnEnded;
};

// Stands in for the service that runs battle servers: starts one for each match on a free port,
// gives it parties, mode and start, takes the results, and ends a server that hangs or is left
// over.
class SupervisorPeer : public GameServer {
 public:
  static constexpr int EndedBySupervisor = -1;  // in place of an exit code
  // Seconds of the supervisor's clock.
  struct Limits {
    double Silence = 60;  // a healthy server reports its frame rate every five seconds
    double Match = 3600;
  };
  Limits Patience;

  explicit SupervisorPeer(BattleLauncher launcher, uint16_t port = 0,
                          std::string password = "development");

  // Returns the match's id, from 1 on.
  int32_t Order(MatchOrder order);
  // The parties that are named replace those of their room; one without members has left.
  void ChangeParties(int32_t matchId, std::vector<net::Shared<net::PartyGameData>> parties);
  void Cancel(int32_t matchId);

  void Update() override;

  // A party of new accounts, which own nothing and fight with the skills that everybody has.
  static net::Shared<net::PartyGameData> MakeParty(int32_t roomId,
                                                   const std::vector<int32_t>& userIds,
                                                   net::EnterMode mode = net::EnterMode::Player);

 private:
  struct Match {
    int32_t Id = 0;
    MatchOrder Order;
    uint16_t Port = 0;
    std::unique_ptr<BattleProcess> Process;
    Address Server;  // nobody's until the server has asked for its match
    double StartedAt = 0;
    double HeardAt = 0;
    bool IsReady = false;
    bool IsCancelled = false;
    std::set<int32_t> Credited;
  };

  void OnMatchInformationRequest(const net::MatchInformationRequest& request,
                                 const Address& server);
  void OnHeadlessFpsRequest(const net::HeadlessFpsRequest& request, const Address& server);
  void OnUserEndMatchRequest(const net::UserEndMatchRequest& request, const Address& server);
  void SendParties(const Match& match, std::vector<net::Shared<net::PartyGameData>> parties);
  // The match of a server that has just been heard; none for strangers.
  Match* Heard(const Address& server);
  std::optional<int> Watch(Match& match);
  uint16_t FreePort() const;

  BattleLauncher m_Launcher;
  std::map<int32_t, Match> m_Matches;
  std::vector<std::unique_ptr<BattleProcess>> m_Ended;
  int32_t m_LastMatchId = 0;
};

}  // namespace peer
