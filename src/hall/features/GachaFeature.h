#pragma once

#include <optional>
#include <vector>

#include "economy/gacha/GachaClient.h"
#include "hall/HallFeature.h"

namespace ui {
class VornLayerGacha;
}

namespace hall {

class VornGachaManager;

// Connects the capsule machines to their screen, to the lobby and to the hall's camera.
class GachaFeature : public HallFeature {
 public:
  VornGachaManager& Machines() const { return *m_Machines; }

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;

 private:
  using Ticket = economy::GachaClient::Ticket;

  void ConnectMachines();
  void ConnectScreen();
  void OnVisibilityChanged(bool isOpen);
  void OnInsufficientMoney(const Ticket& offer);
  void Roll(const Ticket& offer);
  void OnRolled(const net::GachaRollResponse& response, const Ticket& ticket);
  void OnRollFailed();
  void ShowMoney(bool isShown) const;

  std::optional<economy::GachaClient> m_Client;
  engine::Ref<VornGachaManager> m_Machines;
  engine::Ref<ui::VornLayerGacha> m_LayerGacha;
  std::vector<engine::Shared<net::UserItem>> m_Unseen;  // prizes that have not been shown yet
};

}  // namespace hall
