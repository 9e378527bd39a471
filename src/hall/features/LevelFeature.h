#pragma once

#include "hall/HallFeature.h"
#include "net/protocol/user/LevelUpRecords.h"

namespace hall {

// Asks after every entry whether the account has a new level or tier, and follows the levels of
// everybody in the hall.
class LevelFeature : public HallFeature {
 public:
  // The two pop-ups, for the feature that has them. The first calls what it is given when it has
  // been closed, and the new level follows then. Without the second, a toast tells of the level.
  engine::Callback<const net::LevelUpApResponse&, engine::Callback<>> ShowRankUp;
  engine::Callback<int32_t, const engine::Shared<net::UserInventory>&> ShowLevelUp;
  engine::Event<> OnOwnProgress;  // the cached level or experience has changed
  engine::Event<const net::UserItem&> OnReward;

  void Start() override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void OnEnter() override { LevelUpRequest(); }

 private:
  void LevelUpRequest();
  void OnLevelUpResponse(const engine::Shared<net::LevelUpApResponse>& response);
  void OnLevelUpCallBack();
  void OnLevelUpBroadcast(const engine::Shared<net::LevelUpAPBroadcast>& broadcast);
  void ApplyOwnProgress(const net::LevelUpAPBroadcast& broadcast);
  void TellOfLevel(int32_t level, const engine::Shared<net::UserInventory>& rewards);

  engine::Shared<net::LevelUpApResponse> m_Pending;  // waits for the rank-up pop-up to close
};

}  // namespace hall
