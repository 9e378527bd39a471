#pragma once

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

  // False if the request is ignored. The handler is only called if the lobby has accepted it and
  // the inventory does not contain the change yet.
  template <class Response>
  bool Send(Id id, const net::ZarnIUdpRakNetMessage& request, int32_t classId,
            void (LoadoutRequests::*onAccepted)(const Response&, int32_t classId));

  void OnEquipped(const net::HallEquipItemResponse& response, int32_t classId);
  void OnUnequipped(const net::HallUnequipItemResponse& response, int32_t classId);
  void OnSkinEquipped(const net::EquipSkinResponse& response, int32_t classId);
  void OnLoadoutSelected(const net::UserSelectLoadoutResponse& response, int32_t classId);
  void ConvertRentalResponse(Reply<net::UserConvertRentalItemResponse> response);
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
};

}  // namespace economy
