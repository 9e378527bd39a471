#pragma once

#include <optional>

#include "economy/levels/LevelClient.h"
#include "hall/HallFeature.h"

namespace ui {
class VornLayerLevelUp;
class VornLayerRankedUp;
}  // namespace ui

namespace hall {

// Checks after every entry whether the account has a new level or tier, shows the pop-ups for them,
// and follows the levels of all players in the hall.
class LevelFeature : public HallFeature {
 public:
  engine::Event<> OnOwnProgress;  // the cached level or experience has changed

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void OnEnter() override;

 private:
  void OnAnswer(const engine::Shared<net::LevelUpApResponse>& response);
  void OnLevelUpCallBack();
  void OnProgress(const net::LevelUpAPBroadcast& news);
  void TellOfLevel(int32_t level, const engine::Shared<net::UserInventory>& rewards);

  std::optional<economy::LevelClient> m_Client;
  bool m_IsEntered = false;
  engine::Shared<net::LevelUpApResponse> m_Pending;  // shown when the rank-up pop-up has closed
  engine::Ref<ui::VornLayerRankedUp> m_LayerRankedUp;
  engine::Ref<ui::VornLayerLevelUp> m_LayerLevelUp;
};

}  // namespace hall
