#pragma once

#include <map>

#include "economy/AccountGuard.h"
#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace economy {

class ClassLooks;
class VornInventoryManager;
struct WornItem;

// Sends the requests to change what the player's classes wear, and applies the answers to the
// inventory and to the avatar. It also dresses the other avatars as the lobby reports. A request is
// ignored while another of the same kind is waiting. The busy signal and the errors are raised by
// the inventory.
class LoadoutRequests : public engine::Tracked {
 public:
  engine::Event<net::EquipmentPart, const SlotRef&> OnCardEquipItem;
  engine::Event<net::EquipmentPart, const SlotRef&, int32_t /*classId*/> OnAppearanceEquipItem;
  engine::Event<int32_t /*partIndex*/, int32_t /*classId*/> OnCardUnequipItem;
  engine::Event<int32_t /*partIndex*/, int32_t /*classId*/> OnAppearanceUnequipItem;
  // After each of the four events above, these are raised in this order, for the card page or for
  // the fashion page.
  engine::Event<> OnCardUpdateGrid, OnCardClickTypeTab, OnCardSetInventoryFull;
  engine::Event<> OnAppearanceUpdateGrid, OnAppearanceClickTypeTab;
  engine::Event<int32_t /*partIndex*/> OnAppearanceEquip;
  engine::Event<> OnAppearanceUnequip, OnAppearanceSetInventoryFull;
  engine::Event<> OnEquipCallback;  // a hair style or uniform was put on
  engine::Event<const net::UserConvertRentalItemResponse&> OnConvertRentalItemAfterResponse;
  engine::Event<const net::SlotData&> OnItemExpired;
  engine::Event<> OnDressed;  // the player's avatar shows the look that the lobby has confirmed

  LoadoutRequests(VornInventoryManager& inventory, ClassLooks& looks);

  void EquipItemRequest(const net::SlotData& slot, int32_t slotId, int32_t classId);
  void UnEquipItemRequest(const net::SlotData& slot, int32_t classId);
  void OnEquipSkinRequest(int32_t itemUid, int32_t classId);
  void OnUserSelectLoadoutRequest(int32_t classId);
  void ConvertRentalRequest(const net::SlotData& slot, net::InventoryType type);

 private:
  using Id = online::RequestGuard::Request;
  template <class T>
  using Reply = const engine::Shared<T>&;

  // False if the request is ignored.
  bool Send(Id id, const net::ZarnIUdpRakNetMessage& request, int32_t classId);
  // The class of the request. None if the lobby refused it, which is reported to the player.
  std::optional<int32_t> Accept(Id request, const net::EmptyResponse& response);

  void OnEquipItemResponse(Reply<net::HallEquipItemResponse> response);
  void OnUnequipItemResponse(Reply<net::HallUnequipItemResponse> response);
  void OnEquipSkinResponse(Reply<net::EquipSkinResponse> response);
  void OnUserSelectLoadoutResponse(Reply<net::UserSelectLoadoutResponse> response);
  void ConvertRentalResponse(Reply<net::UserConvertRentalItemResponse> response);
  void OnItemExpireBroadcast(Reply<net::ItemExpireBroadcast> broadcast);
  template <class Broadcast>
  void OnLookBroadcast(Reply<Broadcast> broadcast);

  void RefreshPage(const WornItem& item, bool isPutOn) const;
  // Only if the avatar shows that class.
  void DressSelf(Reply<net::UserAppearance> look, int32_t classId);
  // Also makes the class of the look the one that the avatar shows.
  void Dress(int32_t userId, Reply<net::UserAppearance> look);

  VornInventoryManager& m_Inventory;
  ClassLooks& m_Looks;
  AccountGuard m_Guard;
  std::map<int, int32_t> m_ClassIds;  // class of the last request of each kind
};

}  // namespace economy
