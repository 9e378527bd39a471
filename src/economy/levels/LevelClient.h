#pragma once

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "net/protocol/user/LevelUpRecords.h"

namespace economy {

// Asks the lobby whether the account has a new level or tier, and hears of everybody's progress. It
// keeps the own account record in step.
class LevelClient : public engine::Tracked {
 public:
  engine::Event<const engine::Shared<net::LevelUpApResponse>&> OnAnswer;
  // The own account has risen to a level that no answer has told of.
  engine::Event<const net::LevelUpAPBroadcast&> OnRise;
  // After OnRise; also for the levels of others.
  engine::Event<const net::LevelUpAPBroadcast&> OnProgress;

  LevelClient();

  void LevelUpRequest();

 private:
  void OnLevelUpResponse(const engine::Shared<net::LevelUpApResponse>& response);
  void OnLevelUpBroadcast(const engine::Shared<net::LevelUpAPBroadcast>& broadcast);
  void TakeOwnProgress(const net::LevelUpAPBroadcast& broadcast);
};

}  // namespace economy
