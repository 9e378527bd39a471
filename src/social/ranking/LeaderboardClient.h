#pragma once

#include <string>

#include "net/protocol/social/LeaderboardRecords.h"
#include "online/requests/RequestGuard.h"

namespace social {

// Fetches the leaderboards for one kind of score.
class LeaderboardClient : public engine::Tracked {
 public:
  // Raised at the end of every request. After a refusal or a time-out, Success is false and OnError
  // has the reason.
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
