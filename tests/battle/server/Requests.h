/*
 * Builds request records from a few arguments, so that a test can write what a player asks for in
 * one short call. The functions only fill a record and return it by value; nothing is sent until
 * the caller hands it to a client. Fields that a function leaves alone keep the record's own
 * defaults, and the default arguments cover the common case, such as Milk from the backpack.
 */
#pragma once

#include "../RecordIds.h"

// Items of the game's tables, and short functions that send requests.
namespace battle {

inline constexpr int32_t Ruler = 101, Foil = 102, GoldenFoil = 104, Bow = 120, CartWeapon = 132;
inline constexpr int32_t Milk = 1001;         // used at once; stacks of 5; costs 15 and sells for 3
inline constexpr int32_t FirstAidKit = 1004;  // takes 3 s to use; costs 90
inline constexpr int32_t Whistle = 1011;      // revives a team mate
inline constexpr int32_t Material = 1101;
inline constexpr int32_t OldShirt = 2001, Shirt = 2002, Relic = 2051;  // the shirt costs 80
inline constexpr int32_t SnackStand = 1, LostAndFound = 2;

inline net::UseItemRequest Use(int32_t slotId, int32_t targetId = -1) {
  net::UseItemRequest request;
  request.SlotId = slotId;
  request.TargetUid = targetId;
  return request;
}

// The item id and the slot must fit together, so name the item whenever the slot holds something
// other than Milk. The id is narrowed to 16 bits.
inline net::DropItemRequest Drop(uint8_t slotId, uint8_t quantity, int32_t itemId = Milk,
                                 net::InventorySource source = net::InventorySource::Backpack) {
  net::DropItemRequest request;
  request.ItemId = uint16_t(itemId);
  request.InventorySource = source;
  request.SlotId = slotId;
  request.Quantity = quantity;
  return request;
}

// For worn equipment the slot number is the body place itself, and the quantity stays 0.
inline net::DropItemRequest DropWorn(net::EquipmentSubType place, int32_t itemId) {
  return Drop(uint8_t(place), 0, itemId, net::InventorySource::Equipment);
}

// Source carries the destination here. Where the item lies now is told by the SlotData, which is
// built from the old source and slot.
inline net::MoveItemRequest Move(net::InventorySource from, int32_t slotId,
                                 net::InventorySource to) {
  net::MoveItemRequest request;
  request.Source = to;
  request.Item = engine::New<net::SlotData>(from, slotId, 0, net::ItemGroupType::Material, 1, 0.0F);
  return request;
}

inline net::PlayerPurchaseItemRequest Buy(
    int32_t shopUid, int32_t productId, net::ItemGroupType group,
    net::TransactionState state = net::TransactionState::Buy) {
  net::PlayerPurchaseItemRequest request;
  request.ShopUid = shopUid;
  request.ProductId = productId;
  request.ItemGroupType = group;
  request.TransactionState = state;
  return request;
}

inline net::PlayerSellItemRequest Sell(int32_t productId, net::ItemGroupType group,
                                       int32_t quantity,
                                       net::EquipmentSubType wornAs = net::EquipmentSubType::None) {
  net::PlayerSellItemRequest request;
  request.ProductId = productId;
  request.ItemGroupType = group;
  request.CurrentAmount = quantity;
  request.EquipmentSubType = wornAs;
  // Only a worn piece needs another source; for anything else the record's default stays.
  if (wornAs != net::EquipmentSubType::None)
    request.InventorySource = net::InventorySource::Equipment;
  return request;
}

// Answers a purchase that came with a condition by choosing to keep the old item.
inline net::PlayerPurchaseCompletedWithConditionRequest Keep(int32_t productId,
                                                             net::ItemGroupType group) {
  net::PlayerPurchaseCompletedWithConditionRequest request;
  request.ProductId = productId;
  request.ItemGroupType = group;
  request.PurchaseState = net::PurchaseState::CompletedWithKeepItem;
  return request;
}

inline net::RescueRequest Rescue(int32_t rescuerId, int32_t targetId) {
  net::RescueRequest request;
  request.RescuerUid = rescuerId;
  request.TargetUid = targetId;
  return request;
}

inline net::SpectatorRequest Watch(int32_t targetId, net::EnterMode mode = net::EnterMode::Player) {
  net::SpectatorRequest request;
  request.TargetId = targetId;
  request.PlayerState = mode;
  return request;
}

inline constexpr net::ZarnUdpRakNetId LeaveWithResult{net::VornUdpRakNetSystemId::ResultSystem,
                                                      net::Result::MessageId::ResultLeaveRequest};

}  // namespace battle
