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
  // The lobby has news for the feature with this system id; the menu's dot is already lit.
  engine::Event<net::ZarnUdpRakNetSystemId> OnNews;

  ui::VornLayerCommunityHallActivityPanel& Menu() const { return *m_Menu; }
  // During a tour, it says which features are unlocked. None: the account does.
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
  engine::List<int32_t> m_UnlockedFeature;  // The tour's.
  std::vector<uint8_t> m_News;              // waits here while the screens are being made
  bool m_IsConnected = false;
};

}  // namespace hall
