#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/core/Tracked.h"
#include "framework/debug/FpsTracker.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/transport/ZarnUdpRakNetBaseClient.h"

namespace engine {
class Component;
}
namespace net {
struct GameModeHeadlessBroadcast;
struct MatchInformationBroadcast;
struct MatchStartBroadcast;
}  // namespace net

namespace battle::server {

struct MatchData;

// The connection to the supervisor, which gives this server its match and receives the results.
// Whenever there is no connection, the server goes on and tries to connect. Afterwards it repeats
// every report that the supervisor may have missed; the supervisor counts each report once. After
// sending results, the server requests its match again, because the answer shows that the
// supervisor has taken them. A process that has no match after SecondsUntilMatch ends.
class SupervisorLink : public engine::Tracked {
 public:
  static constexpr float SecondsUntilMatch = 120;

  engine::Callback<const net::MatchInformationBroadcast&> OnMatchInformationBroadcast;
  engine::Callback<const net::GameModeHeadlessBroadcast&> OnGameModeHeadlessBroadcast;
  engine::Callback<const net::MatchStartBroadcast&> OnMatchStartBroadcast;

  SupervisorLink(engine::Component& owner, const MatchData& match);

  // Connects and requests the match.
  void Connect();
  // Reports the frame rate every five seconds from now on.
  void StartReports();
  void TrackFrame(float seconds) { m_HeadlessTracker.Track(seconds); }

  // Reports, once, that players can connect.
  void TellReady();
  void TellMatchCompleted(int32_t userId);
  void SendResults(const net::UserEndMatchRequest& results);
  // The users whose results the supervisor has not taken yet.
  std::vector<int32_t> UsersWithoutResults() const;

 private:
  using Manager = engine::Ref<net::ZarnUdpRakNetBaseClient>;

  void Join();
  void JoinSoon();
  void OnConnected();
  void AskForMatch();
  void OnAnswer();
  void OnGone(int channel);
  void Report(const framework::FpsTracker::Rates& rates);
  void Send(Manager manager, net::ZarnUdpRakNetMessageId id,
            const net::ZarnIUdpRakNetMessage& record) const;

  engine::Component& m_Owner;
  const MatchData& m_Match;
  engine::Ref<net::ZarnUdpRakNetClientModule> m_Module;
  Manager m_GameSupervisorServerManager;
  Manager m_MatchMakingServerManager;
  framework::FpsTracker m_HeadlessTracker;
  int32_t m_GameId = 0;
  bool m_IsConnected = false;
  bool m_HasParties = false;
  bool m_IsMissing = false;  // from a lost connection until the supervisor answers again
  int m_OpenQuestions = 0;
  std::vector<int32_t> m_CompletedUsers;
  std::vector<net::UserEndMatchRequest> m_Results;  // those that the supervisor may have missed
};

}  // namespace battle::server
