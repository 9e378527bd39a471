#include "economy/inventory/LoadoutRequests.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/ClassLooks.h"
#include "economy/inventory/Filing.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/inventory/Wearing.h"
#include "framework/sound/SoundManager.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"

namespace economy {

using data::LocalizeSystem;
using net::InventoryType;
using Ids = net::User::MessageId;

LoadoutRequests::LoadoutRequests(VornInventoryManager& inventory, ClassLooks& looks)
    : m_Inventory(inventory), m_Looks(looks), m_Guard(inventory.OnBusy, inventory.OnError) {
  const auto lobby = online::ManagerOf<net::User::Manager>();
  lobby->SetCallBack(Ids::EquipResponse, this, &LoadoutRequests::OnEquipItemResponse);
  lobby->SetCallBack(Ids::UnequipResponse, this, &LoadoutRequests::OnUnequipItemResponse);
  lobby->SetCallBack(Ids::EquipSkinResponse, this, &LoadoutRequests::OnEquipSkinResponse);
  lobby->SetCallBack(Ids::UserSelectLoadoutResponse, this,
                     &LoadoutRequests::OnUserSelectLoadoutResponse);
  lobby->SetCallBack(Ids::ConvertRentalResponse, this, &LoadoutRequests::ConvertRentalResponse);
  lobby->SetCallBack(Ids::ItemExpireBroadcast, this, &LoadoutRequests::OnItemExpireBroadcast);
  lobby->SetCallBack(Ids::EquipBroadcast, this,
                     &LoadoutRequests::OnLookBroadcast<net::HallEquipItemBroadcast>);
  lobby->SetCallBack(Ids::UnequipBroadcast, this,
                     &LoadoutRequests::OnLookBroadcast<net::HallUnequipItemBroadcast>);
  lobby->SetCallBack(Ids::EquipSkinBroadcast, this,
                     &LoadoutRequests::OnLookBroadcast<net::EquipSkinBroadcast>);
  lobby->SetCallBack(Ids::UserSelectLoadoutBroadcast, this,
                     &LoadoutRequests::OnLookBroadcast<net::UserSelectLoadoutBroadcast>);
}

void LoadoutRequests::EquipItemRequest(const net::SlotData& slot, int32_t slotId, int32_t classId) {
  net::HallEquipItemRequest request;
  request.UID = slot.UID;
  request.InvetoryType =
      slot.ItemType == net::ItemGroupType::Card ? InventoryType::Card : InventoryType::Fashion;
  request.SlotId = int16_t(slotId);
  request.ClassId = uint8_t(classId);
  if (Send(Ids::EquipRequest, request, classId))
    online::VornGameAnalytics::GameEquipItem(slot.ItemId, classId);
}

void LoadoutRequests::UnEquipItemRequest(const net::SlotData& slot, int32_t classId) {
  net::HallUnequipItemRequest request;
  request.UID = slot.UID;
  request.InventoryType = InventoryType::Equipment;
  request.ClassId = uint8_t(classId);
  if (Send(Ids::UnequipRequest, request, classId))
    online::VornGameAnalytics::GameEquipItem(0, classId);
}

void LoadoutRequests::OnEquipSkinRequest(int32_t itemUid, int32_t classId) {
  net::EquipSkinRequest request;
  request.ItemUID = itemUid;
  request.ClassId = uint8_t(classId);
  Send(Ids::EquipSkinRequest, request, classId);
}

void LoadoutRequests::OnUserSelectLoadoutRequest(int32_t classId) {
  net::UserSelectLoadoutRequest request;
  request.ClassId = uint8_t(classId);
  Send(Ids::UserSelectLoadoutRequest, request, classId);
}

void LoadoutRequests::ConvertRentalRequest(const net::SlotData& slot, InventoryType type) {
  net::UserConvertRentalItemRequest request;
  request.ItemUId = slot.UID;
  request.InventoryType = type;
  Send(Ids::ConvertRentalRequest, request, 0);
}

bool LoadoutRequests::Send(Id id, const net::ZarnIUdpRakNetMessage& request, int32_t classId) {
  if (m_Guard.IsWaiting(id)) return false;
  m_ClassIds[id.ToInt()] = classId;
  m_Guard.BeginChange(id);
  online::ManagerOf<net::User::Manager>()->SendData(id, request, net::LobbyChannel);
  return true;
}

std::optional<int32_t> LoadoutRequests::Accept(Id request, const net::EmptyResponse& response) {
  m_Guard.EndChange(request);
  if (response.Success) return m_ClassIds[request.ToInt()];
  m_Inventory.OnError(online::ErrorTextOf(response));
  return std::nullopt;
}

void LoadoutRequests::OnEquipItemResponse(Reply<net::HallEquipItemResponse> response) {
  const auto classId = Accept(Ids::EquipRequest, *response);
  if (!classId) return;
  if (const auto worn =
          response->UserItem ? PutOn(m_Inventory, *response->UserItem, *classId) : std::nullopt) {
    m_Inventory.MailInventoryOnRemoveItem();
    if (worn->IsCard) {
      OnCardEquipItem(worn->Part, worn->Slot);
    } else {
      OnAppearanceEquipItem(worn->Part, worn->Slot, *classId);
      framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                         framework::UniversalSoundName::EquipItem);
    }
    RefreshPage(*worn, true);
  } else if (response->UserItem) {
    m_Inventory.OnError(LocalizeSystem::Get("CAN_NOT_CHANGE_APPEARANCE"));
  }
  DressSelf(response->UserAppearance, *classId);
}

void LoadoutRequests::OnUnequipItemResponse(Reply<net::HallUnequipItemResponse> response) {
  const auto classId = Accept(Ids::UnequipRequest, *response);
  if (!classId) return;
  if (const auto worn = response->UserItem ? TakeOff(m_Inventory, response->UserItem->Id, *classId)
                                           : std::nullopt) {
    (worn->IsCard ? OnCardUnequipItem : OnAppearanceUnequipItem)(worn->PartIndex(), *classId);
    RefreshPage(*worn, false);
  } else if (response->UserItem) {
    m_Inventory.OnError(LocalizeSystem::Get("CAN_NOT_UNEQUIP"));
  }
  DressSelf(response->UserAppearance, *classId);
}

void LoadoutRequests::OnEquipSkinResponse(Reply<net::EquipSkinResponse> response) {
  const auto classId = Accept(Ids::EquipSkinRequest, *response);
  if (!classId) return;
  if (!response->UserLoadout) return m_Inventory.OnError(LocalizeSystem::Get("CAN_NOT_EQUIP"));
  m_Inventory.LoadoutOf(*classId).Copy(*response->UserLoadout);
  FileSkins(m_Inventory, Items::New());
  DressSelf(response->UserAppearance, *classId);
  OnEquipCallback();
}

void LoadoutRequests::OnUserSelectLoadoutResponse(Reply<net::UserSelectLoadoutResponse> response) {
  const auto classId = Accept(Ids::UserSelectLoadoutRequest, *response);
  const auto& look = response->UserAppearance;
  if (classId && look && look->LoadoutClassId == *classId) Dress(data::UserCache()->UserId(), look);
}

void LoadoutRequests::ConvertRentalResponse(Reply<net::UserConvertRentalItemResponse> response) {
  if (!response->Success && !response->ErrorData) {
    m_Guard.EndChange(Ids::ConvertRentalRequest);
    return m_Inventory.OnError(LocalizeSystem::Get("CONVERT_RENTAL_FAILED"));
  }
  if (!Accept(Ids::ConvertRentalRequest, *response)) return;
  m_Inventory.OnError(LocalizeSystem::Get("CONVERT_RENTAL_DONE"));
  if (!response->Inventory || !response->Inventory->BackpackItemList) return;
  for (const auto& item : response->Inventory->BackpackItemList) {
    SetExpireDate(m_Inventory, item->Id, item->ExpireDate);
  }
  OnConvertRentalItemAfterResponse(*response);
}

void LoadoutRequests::OnItemExpireBroadcast(Reply<net::ItemExpireBroadcast> broadcast) {
  Dress(data::UserCache()->UserId(), broadcast->Appearance);
  if (broadcast->ItemType != "Equipment" && broadcast->ItemType != "Inventory") return;
  const SlotRef slot = Forget(m_Inventory, broadcast->UID);
  if (!slot) return;
  OnItemExpired(*slot);
  m_Inventory.OnUpdateInventory(InventoryType::Fashion);
  m_Inventory.OnSetFittingRoomWarning();
}

template <class Broadcast>
void LoadoutRequests::OnLookBroadcast(Reply<Broadcast> broadcast) {
  Dress(broadcast->UserId, broadcast->UserAppearance);
}

void LoadoutRequests::RefreshPage(const WornItem& item, bool isPutOn) const {
  if (item.IsCard) {
    OnCardUpdateGrid();
    OnCardClickTypeTab();
    OnCardSetInventoryFull();
  } else {
    OnAppearanceUpdateGrid();
    OnAppearanceClickTypeTab();
    isPutOn ? OnAppearanceEquip(item.PartIndex()) : OnAppearanceUnequip();
    OnAppearanceSetInventoryFull();
  }
  m_Inventory.OnSetFittingRoomWarning();
}

void LoadoutRequests::DressSelf(Reply<net::UserAppearance> look, int32_t classId) {
  const battle::CharacterRef own = battle::LocalCharacter();
  if (!look || !own || own->UserDetail->UserAppearance->LoadoutClassId != classId) return;
  m_Looks.UpdateActorUserAppearance(*own, *look, true);
  m_Looks.OnUpdateActorUserAppearance(*own);
  OnDressed();
}

void LoadoutRequests::Dress(int32_t userId, Reply<net::UserAppearance> look) {
  const battle::CharacterRef avatar = battle::FindCharacter(userId);
  if (!look || !avatar) return;
  m_Looks.UpdateActorUserAppearance(*avatar, *look, false);
  avatar->UserDetail->UserAppearance->Copy(look);
  if (!battle::IsLocalCharacter(*avatar)) return;
  m_Looks.OnUpdateActorUserAppearance(*avatar);
  OnDressed();
}

}  // namespace economy
