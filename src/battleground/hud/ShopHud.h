/*
 * Declares the part of the HUD that turns shop triggers into a button and a shop screen. The
 * private handlers run as event callbacks, and the state they share is m_IsNearShop and the two
 * screen references.
 */
#pragma once

#include "battle/client/items/VornShopManager.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"

namespace battle::client {
class ItemRequests;
class OwnInventory;
class VornSpawnObject;
}  // namespace battle::client

namespace battleground {
class HudVisibility;
class NoticesHud;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct ShopDetail;
}  // namespace net

namespace ui {
class VornLayerShop;
class VornLayerShopButton;
}  // namespace ui

namespace battleground {

// The shop's button and screen. It connects them to the shop manager.
class ShopHud : public engine::Tracked {
 public:
  ShopHud(battle::client::OwnInventory& inventory, battle::client::ItemRequests& requests,
          HudVisibility& visibility, NoticesHud& notices);

  void AddScreens(framework::ScreenSet& screens);

 private:
  void BindShop(ui::VornLayerShop& shop);
  void OnTriggerToOpenShop(battle::client::VornSpawnObject& shop);
  void OnTriggerExitShop();
  void OnShopOpened(const engine::List<engine::Shared<net::ShopDetail>>& offer);
  void UpdateButton();

  battle::client::OwnInventory& m_Inventory;
  battle::client::ItemRequests& m_Requests;
  HudVisibility& m_Visibility;
  // Owned here, while the inventory it works on belongs to the caller and must outlive this
  // object.
  battle::client::VornShopManager m_ShopManager;
  // Set by the open trigger and cleared by the exit trigger. An offer that arrives while it is
  // false is ignored.
  bool m_IsNearShop = false;
  engine::Ref<ui::VornLayerShop> m_LayerShop;
  engine::Ref<ui::VornLayerShopButton> m_LayerShopButton;
};

}  // namespace battleground
