/*
 * Links the shops in the game world to a button, a screen and the shop manager. Triggers from the
 * spawn manager set m_IsNearShop and give the button the shop to open. A press sends a request
 * through the manager, whose OnShopOpened event brings the offer that fills the screen. The
 * screen's own actions go back to the manager as further requests. The flags in the shared
 * HudVisibility decide whether the button shows and whether an offer is still welcome.
 */
#include "battleground/hud/ShopHud.h"

#include <string>

#include "battle/client/items/ItemRequests.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "battleground/hud/HudVisibility.h"
#include "battleground/hud/NoticesHud.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "net/protocol/shop/ShopEnums.h"
#include "ui/hud/items/NearbyButtons.h"
#include "ui/hud/items/ShopItemUI.h"
#include "ui/hud/items/VornLayerShop.h"

namespace battleground {

using battle::client::VornSpawnObject;
using ui::ShopEntry;

namespace {

// While one of these flags is set, the button stays hidden and an arriving offer is dropped.
constexpr uint32_t CannotShop = NotInControl | KnockedDown | BackpackOpen;

}  // namespace

ShopHud::ShopHud(battle::client::OwnInventory& inventory, battle::client::ItemRequests& requests,
                 HudVisibility& visibility, NoticesHud& notices)
    : m_Inventory(inventory),
      m_Requests(requests),
      m_Visibility(visibility),
      m_ShopManager(inventory) {
  auto& spawns = battle::client::VornSpawnManager::I();
  spawns.OnTriggerToOpenShop.Add(this, &ShopHud::OnTriggerToOpenShop);
  // The lambda drops the event's argument, so that both events for leaving end in the same
  // handler.
  spawns.OnTriggerExitShop.Add(this, [this](VornSpawnObject&) { OnTriggerExitShop(); });
  spawns.OnEmptyNearBoxAndShop.Add(this, &ShopHud::OnTriggerExitShop);
  visibility.OnChanged.Add(this, &ShopHud::UpdateButton);
  m_ShopManager.OnShopOpened.Add(this, &ShopHud::OnShopOpened);
  m_ShopManager.OnBusy.Add(&notices, &NoticesHud::SetBusy);
  // The manager sends a key, which becomes readable text here.
  m_ShopManager.OnNotice.Add(&notices, [&notices](const std::string& key) {
    notices.Toast(data::LocalizeSystem::Get(key));
  });
}

void ShopHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerShopButton", framework::Hidden, m_LayerShopButton);
  screens.Add("BattleGround/VornLayerShop", framework::Hidden, *this, &ShopHud::BindShop);
}

void ShopHud::BindShop(ui::VornLayerShop& shop) {
  m_LayerShop = &shop;
  shop.Init(m_Inventory);
  const engine::Ref manager(&m_ShopManager);
  shop.OnPurchase = [manager](const ShopEntry& product, net::TransactionState state) {
    manager->PurchaseItemRequest(product.ItemId, state, product.ItemGroupType);
  };
  // The sale goes through SendInTurn. The inner closure holds its own copy of the entry, because
  // the reference from the screen need not outlive this call.
  shop.OnSell = [manager, requests = engine::Ref(&m_Requests)](const ShopEntry& item) {
    requests->SendInTurn([manager, item] {
      manager->SellItemRequest(item.ItemId, item.ItemGroupType, item.SourceType,
                               item.Item->SubType);
    });
  };
  shop.OnSellCondition = [manager](const data::Equipment& worn, const ShopEntry& product) {
    manager->SellItemConditionRequest(worn, product.ItemId, product.ItemGroupType);
  };
  shop.OnKeepItem = [manager](const ShopEntry& product) {
    manager->KeepItemRequest(product.ItemId, product.ItemGroupType);
  };
  shop.OnDropItem = [manager](const ShopEntry& product) {
    manager->DropItemRequest(product.ItemId, product.ItemGroupType);
  };
  // Clears the flag when the screen hides. UpdateButton tests ShopOpen, so the button could not
  // come back otherwise.
  shop.OnHide = [self = engine::Ref(this)] {
    if (self) self->m_Visibility.Set(ShopOpen, false);
  };
  m_ShopManager.OnStockChanged.Add(&shop, &ui::VornLayerShop::UpdateItemShop);
  m_ShopManager.OnChoiceNeeded.Add(&shop, &ui::VornLayerShop::CreateConditionPopup);
  m_Visibility.HideOn(shop, CannotShop);
}

void ShopHud::OnTriggerToOpenShop(VornSpawnObject& shop) {
  // With two shops in reach the nearer one owns the button. If shop B triggers while A is nearer,
  // the button goes on opening A.
  if (m_IsNearShop && !m_LayerShopButton->IsNearer(shop)) return;
  m_LayerShopButton->SetOnOpen(shop,
                               [manager = engine::Ref(&m_ShopManager)](VornSpawnObject& opened) {
                                 manager->PlayerOpenShopRequest(*opened.Data());
                               });
  m_IsNearShop = true;
  UpdateButton();
}

void ShopHud::OnTriggerExitShop() {
  m_IsNearShop = false;
  // The screen is null until BindShop has run, but a trigger may come earlier.
  if (m_LayerShop) m_LayerShop->DialogHide();
  UpdateButton();
}

void ShopHud::OnShopOpened(const engine::List<engine::Shared<net::ShopDetail>>& offer) {
  // The offer answers an earlier request. By now the player may have walked away or been knocked
  // down, so the state is tested again.
  if (!offer || !m_IsNearShop || m_Visibility.IsAny(CannotShop)) return;
  m_Visibility.Set(ShopOpen, true);
  m_LayerShop->CreateShopItem(offer);
}

// Visibility changes can call this before AddScreens has supplied the button, hence the null
// check. A player near a shop with the full map open gets no button.
void ShopHud::UpdateButton() {
  if (!m_LayerShopButton) return;
  if (m_IsNearShop && !m_Visibility.IsAny(CannotShop | ShopOpen | FullMapOpen)) {
    m_LayerShopButton->DialogShow();
  } else {
    m_LayerShopButton->DialogHide();
  }
}

}  // namespace battleground
