#pragma once

#include <string>

#include "net/protocol/social/LeaderboardRecords.h"
#include "online/requests/RequestGuard.h"

namespace social {

// Asks the lobby for the leaderboards of one kind of score.
class LeaderboardClient : public engine::Tracked {
 public:
  // Every request ends here. After a refusal or a time-out the answer is without success, and
  // OnError tells why.
  engine::Event<const engine::Shared<net::LeaderboardViewResponse>&> OnLeaderboard;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  LeaderboardClient();

  void OnLeaderboardRequest(net::ScoreType type);

 private:
  void OnLeaderboardResponse(const engine::Shared<net::LeaderboardViewResponse>& response);

  online::RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace social
