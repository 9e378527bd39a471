#pragma once

#include <optional>

#include "economy/inventory/ItemRequests.h"
#include "hall/HallFeature.h"

namespace ui {
class IVornInventory;
class VornLayerHallInventory;
class VornLayerSell;
}  // namespace ui

namespace hall {

// Connects the backpack screen to the lobby, for selling, using and opening items.
class BackpackFeature : public HallFeature {
 public:
  economy::ItemRequests& Requests() { return *m_Requests; }
  // Lets the player sell items from a page, after a confirmation.
  void LetSell(ui::IVornInventory& page);

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;

 private:
  void ConnectPages();
  void ConnectAnswers();
  void OnBoosterActivated();
  void OnSold(const net::SellItemResponse& response);
  void OnLootBoxOpened(const net::OpenLootBoxResponse& response, const economy::SlotRef& box);
  void OnPackOpened(const net::UserOpenPackResponse& response, const economy::SlotRef& ticket);

  std::optional<economy::ItemRequests> m_Requests;
  engine::Ref<ui::VornLayerHallInventory> m_LayerHallInventory;
  engine::Ref<ui::VornLayerSell> m_LayerSell;
};

}  // namespace hall
