/*
 * Turns shop actions into requests to the server, and the server's answers into events, notices
 * and sounds. Requests go out through the current PlayerCommands, and answers come back through
 * the listeners that the constructor registers. A purchase may end with the first answer, or that
 * answer may leave open what happens to a worn item. Then a sale tied to the purchase, or a keep
 * or drop decision, goes out as a second request. The handlers of the player's own purchase and
 * sale answers begin by clearing the busy state.
 */
#include "battle/client/items/VornShopManager.h"

#include "battle/actors/PlayerCommands.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/BattleLink.h"
#include "battle/client/items/OwnInventory.h"
#include "data/tables/ItemTables.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/spawn/SpawnRecords.h"
#include "online/analytics/VornGameAnalytics.h"

namespace battle::client {
namespace {

using engine::Shared;
using framework::UniversalSoundName;
using net::ItemGroupType;
using net::PurchaseState;
using Message = net::Gameplay::MessageId;

void Play(UniversalSoundName sound) {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect, sound);
}

// Fills in a sale of one unit that stands alone. SellItemRequest sends it as it is, while
// SellItemConditionRequest adds the purchase that depends on it.
net::PlayerSellItemRequest SaleOf(int32_t itemId, ItemGroupType group, net::InventorySource source,
                                  net::EquipmentSubType subType) {
  net::PlayerSellItemRequest request;
  request.ProductId = itemId;
  request.ItemGroupType = group;
  request.InventorySource = source;
  request.EquipmentSubType = subType;
  request.CurrentAmount = 1;
  // Together with the Empty group below, -1 means that no purchase is tied to the sale.
  request.PurchaseProductId = -1;
  request.PurchaseItemGroupType = ItemGroupType::Empty;
  return request;
}

}  // namespace

VornShopManager::VornShopManager(OwnInventory& inventory) : m_Inventory(inventory) {
  using net::Gameplay::Manager;
  using Self = VornShopManager;
  Listen<Manager>(Message::ShopOpenResponse, this, &Self::OnShopOpenResponse);
  Listen<Manager>(Message::PlayerPurchaseResponse, this, &Self::OnPlayerPurchaseResponse);
  Listen<Manager>(Message::PlayerPurchaseBroadcast, this, &Self::OnPlayerPurchaseBroadcast);
  Listen<Manager>(Message::PlayerSellResponse, this, &Self::OnPlayerSellResponse);
  Listen<Manager>(Message::PlayerPurchaseConditionResponse, this,
                  &Self::OnPurchasedConditionCompleted);
}

void VornShopManager::PlayerOpenShopRequest(const net::SpawnData& shop) {
  net::ShopOpenRequest request;
  request.ID = shop.ID;
  // The id is kept when the request goes out, not when the answer arrives. PurchaseItemRequest
  // copies it into each purchase, so a shop must have been requested first.
  request.UID = ShopUid = shop.UID;
  request.SpawnObject = shop.ObjectType;
  request.DropItemType = shop.DropItemType;
  PlayerCommands::Current()->OpenShop(request);
}

void VornShopManager::OnShopOpenResponse(const Shared<net::ShopOpenResponse>& response) {
  OnShopOpened(response->ShopList);
  Play(UniversalSoundName::OpenShop);
}

void VornShopManager::PurchaseItemRequest(int32_t itemId, net::TransactionState state,
                                          ItemGroupType group) {
  net::PlayerPurchaseItemRequest request;
  request.ShopUid = ShopUid;
  request.ProductId = itemId;
  request.ItemGroupType = group;
  request.TransactionState = state;
  // Only wearables lock the screens, because their answer may call for a decision about the worn
  // item.
  if (Backpack::IsWearable(group)) OnBusy(true);
  PlayerCommands::Current()->Purchase(request);
}

void VornShopManager::OnPlayerPurchaseResponse(
    const Shared<net::PlayerPurchaseItemResponse>& reply) {
  // This must come before the switch. The keep case sends a second request, which sets the busy
  // state again; clearing it afterwards would free the screens while that answer is still due.
  OnBusy(false);
  switch (reply->PurchaseState) {
    case PurchaseState::NotEnoughMoney:
      return OnNotice("NOT_ENOUGH_MONEY");
    case PurchaseState::OutOfStock:
      return OnNotice("OUT_OF_STOCK");
    case PurchaseState::InventoryFull:
      return OnNotice("INVENTORY_FULL");
    case PurchaseState::Incomplete:
      return OnNotice("CAN_NOT_BUY_ITEM");
    case PurchaseState::Completed:
      online::VornGameAnalytics::CombatBuyItem(reply->ProductId, 1);
      OnStockChanged(*reply);
      return TellReceived();
    case PurchaseState::CompletedWithKeepItem:
      OnStockChanged(*reply);
      // If the worn id has an equipment record, that item is sold as part of the purchase. Without
      // a record there is nothing to name in a sale, so the keep decision is sent instead.
      if (const auto worn = InventoryHelper::GetEquipment(reply->CurrentEquipItemId)) {
        return SellItemConditionRequest(*worn, reply->ProductId, reply->ItemGroupType);
      }
      return KeepItemRequest(reply->ProductId, reply->ItemGroupType);
    case PurchaseState::CompletedWithDropItem:
      OnStockChanged(*reply);
      // No request is sent here. The purchase stays open until the receiver of this event calls
      // the method for the player's choice.
      return OnChoiceNeeded(reply->CurrentEquipItemId, reply->PurchaseState);
  }
}

void VornShopManager::OnPlayerPurchaseBroadcast(
    const Shared<net::PlayerPurchaseItemResponse>& reply) {
  // Only the stock is refreshed. Busy state, notice and sound belong to the player's own answer in
  // OnPlayerPurchaseResponse.
  OnStockChanged(*reply);
}

void VornShopManager::SellItemRequest(int32_t itemId, ItemGroupType group,
                                      net::InventorySource source, net::EquipmentSubType subType) {
  PlayerCommands::Current()->Sell(SaleOf(itemId, group, source, subType));
}

void VornShopManager::SellItemConditionRequest(const data::Equipment& equipped, int32_t productId,
                                               ItemGroupType group) {
  const bool isWeapon = equipped.SubType == net::EquipmentSubType::Weapon;
  // The sale names the worn item, and the purchase fields name the new one. If weapon 12 makes way
  // for product 40, ProductId is 12 and PurchaseProductId is 40. The two groups may differ, so the
  // worn item's group is derived from its sub type and the product's group is passed in.
  auto request = SaleOf(equipped.Id, isWeapon ? ItemGroupType::Weapon : ItemGroupType::Equipment,
                        net::InventorySource::Equipment, equipped.SubType);
  request.IsSellCondition = true;
  request.PurchaseProductId = productId;
  request.PurchaseItemGroupType = group;
  OnBusy(true);
  PlayerCommands::Current()->Sell(request);
}

void VornShopManager::OnPlayerSellResponse(const Shared<net::PlayerSellItemResponse>& reply) {
  OnBusy(false);
  // Any other state leaves the inventory as it was and sends nothing to the analytics.
  if (reply->SellState != net::SellState::Complete) return OnNotice("CAN_NOT_SELL");
  online::VornGameAnalytics::CombatSellItem(reply->ProductId, 1);
  // The server sends a separate message if equipment was taken off, but not for items from the
  // backpack.
  if (reply->InventorySource == net::InventorySource::Backpack) {
    // The amount is taken from the reply, so the local backpack follows what the server reports
    // and not what was requested.
    m_Inventory.RemoveSold(reply->ProductId, reply->ItemGroupType, reply->CurrentAmount);
  }
  OnNotice("ITEM_SOLD");
  Play(UniversalSoundName::Sell);
}

void VornShopManager::KeepItemRequest(int32_t productId, ItemGroupType group) {
  Complete(productId, group, PurchaseState::CompletedWithKeepItem);
}

void VornShopManager::DropItemRequest(int32_t productId, ItemGroupType group) {
  Complete(productId, group, PurchaseState::CompletedWithDropItem);
}

void VornShopManager::Complete(int32_t productId, ItemGroupType group, PurchaseState decision) {
  net::PlayerPurchaseCompletedWithConditionRequest request;
  request.ProductId = productId;
  request.ItemGroupType = group;
  request.PurchaseState = decision;
  OnBusy(true);
  PlayerCommands::Current()->CompletePurchase(request);
}

void VornShopManager::OnPurchasedConditionCompleted(const Shared<Completed>& reply) {
  OnBusy(false);
  // The decision was only a request. The player is told about the item once the server confirms
  // the purchase.
  if (reply->PurchaseState != PurchaseState::Completed) return OnNotice("CAN_NOT_BUY_ITEM");
  TellReceived();
}

void VornShopManager::TellReceived() {
  OnNotice("RECEIVED_ITEM");
  Play(UniversalSoundName::Buy);
}

}  // namespace battle::client
