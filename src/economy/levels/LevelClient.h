#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "net/protocol/user/LevelUpRecords.h"

namespace economy {

// Updates the records of another user in the hall and in the party.
void TakeLevelOfOther(int32_t userId, int32_t level);

// Asks the lobby whether the account has a new level or tier, and receives the progress of all
// users. It updates their records.
class LevelClient : public engine::Tracked {
 public:
  engine::Event<const engine::Shared<net::LevelUpApResponse>&> OnAnswer;
  // The player's account has reached a level that was not in an answer yet.
  engine::Event<const net::LevelUpAPBroadcast&> OnRise;
  // Raised after OnRise, and also for the levels of other users.
  engine::Event<const net::LevelUpAPBroadcast&> OnProgress;

  LevelClient();

  void LevelUpRequest();

 private:
  void OnLevelUpResponse(const engine::Shared<net::LevelUpApResponse>& response);
  void OnLevelUpBroadcast(const engine::Shared<net::LevelUpAPBroadcast>& broadcast);
  void TakeOwnProgress(const net::LevelUpAPBroadcast& broadcast);
};

}  // namespace economy
