#pragma once

#include "hall/HallFeature.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace net {
struct NotificationBroadcast;
}

namespace hall {

// The side menu with its locks, its dots for news and its warnings of full inventories. Features
// claim their buttons in their Connect.
class SideMenuFeature : public HallFeature {
 public:
  // The lobby has news for the feature with this system id. The button is marked already.
  engine::Event<net::ZarnUdpRakNetSystemId> OnNews;

  ui::VornLayerCommunityHallActivityPanel& Menu() const { return *m_Menu; }
  // Sets which features are unlocked during a tour. With none, the account decides.
  void SetUnlockedFeature(engine::List<int32_t> features);
  // Shows the buttons of the features that are unlocked.
  void ApplyLocks();

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;

 private:
  void Bind();
  void SetActivityPanelLock(ui::FeatureType feature, bool isUnlocked);
  void OnNotificationBroadcast(const engine::Shared<net::NotificationBroadcast>& broadcast);
  void ShowNews();
  void ShowWarnings();

  engine::Ref<ui::VornLayerCommunityHallActivityPanel> m_Menu;
  engine::List<int32_t> m_UnlockedFeature;  // set by the tour
  std::vector<uint8_t> m_News;              // news that arrive before the screens exist
  bool m_IsConnected = false;
};

}  // namespace hall
