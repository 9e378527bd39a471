/*
 * Declares a client that asks the lobby for ranked data and reports the result through events,
 * with a guard for the wait.
 */
#pragma once

#include <string>

#include "net/protocol/social/LeaderboardRecords.h"
#include "online/requests/RequestGuard.h"

namespace social {

// Fetches the player's progress in the ranked season.
class RankDataClient : public engine::Tracked {
 public:
  // Not raised after a refusal, unlike OnLeaderboard of LeaderboardClient.
  engine::Event<const engine::Shared<net::GameModeRankDataResponse>&> OnRankData;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  RankDataClient();

  void RequestRankData();

 private:
  void OnRankDataResponse(const engine::Shared<net::GameModeRankDataResponse>& response);

  online::RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace social
