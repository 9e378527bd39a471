/*
 * Carries a change of clothes from the request through the lobby's answer to the inventory and the
 * avatar. Requests that concern a class go through Send, which hands only accepted and current
 * answers to their handlers. The handlers for putting on and taking off change the inventory
 * first, then raise the page events, and dress the avatar last. Broadcasts skip these steps and go
 * straight to Dress. DressSelf keeps to the class that the avatar shows, while Dress can change
 * it.
 */
#include "economy/inventory/LoadoutRequests.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/data/EquipmentActivationInfo.h"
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
  // An expired item can change the player's own look without any request, so the look in the
  // broadcast is applied as it stands.
  inventory.OnItemExpired.Add(this, [this](const net::ItemExpireBroadcast& broadcast) {
    Dress(data::UserCache()->UserId(), broadcast.Appearance);
  });
  const auto lobby = online::ManagerOf<net::User::Manager>();
  // One template serves all four broadcasts, since it needs nothing but their UserId and
  // UserAppearance.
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
  // Everything that is not a card is looked for under Fashion, weapons included, as they share
  // that backpack.
  request.InvetoryType =
      slot.ItemType == net::ItemGroupType::Card ? InventoryType::Card : InventoryType::Fashion;
  request.SlotId = int16_t(slotId);
  request.ClassId = uint8_t(classId);
  if (Send(Ids::EquipRequest, request, classId, &LoadoutRequests::OnEquipped))
    online::VornGameAnalytics::GameEquipItem(slot.ItemId, classId);
}

void LoadoutRequests::UnEquipItemRequest(const net::SlotData& slot, int32_t classId) {
  net::HallUnequipItemRequest request;
  request.UID = slot.UID;
  // The item is being worn, so the type is Equipment for cards and fashion alike, unlike in
  // EquipItemRequest.
  request.InventoryType = InventoryType::Equipment;
  request.ClassId = uint8_t(classId);
  // The item id 0 stands for taking off, because both actions are reported through the same call.
  if (Send(Ids::UnequipRequest, request, classId, &LoadoutRequests::OnUnequipped))
    online::VornGameAnalytics::GameEquipItem(0, classId);
}

void LoadoutRequests::OnEquipSkinRequest(int32_t itemUid, int32_t classId) {
  net::EquipSkinRequest request;
  request.ItemUID = itemUid;
  request.ClassId = uint8_t(classId);
  Send(Ids::EquipSkinRequest, request, classId, &LoadoutRequests::OnSkinEquipped);
}

void LoadoutRequests::OnUserSelectLoadoutRequest(int32_t classId) {
  net::UserSelectLoadoutRequest request;
  request.ClassId = uint8_t(classId);
  Send(Ids::UserSelectLoadoutRequest, request, classId, &LoadoutRequests::OnLoadoutSelected);
}

void LoadoutRequests::ConvertRentalRequest(const net::SlotData& slot, InventoryType type) {
  net::UserConvertRentalItemRequest request;
  request.ItemUId = slot.UID;
  request.InventoryType = type;
  // Goes to the guard without Send, because the answer concerns no class and its handler must also
  // see refusals and outdated answers.
  m_Guard.Change<net::User::Manager, net::UserConvertRentalItemResponse>(
      Ids::ConvertRentalRequest, request, {this, &LoadoutRequests::ConvertRentalResponse});
}

template <class Response>
bool LoadoutRequests::Send(Id id, const net::ZarnIUdpRakNetMessage& request, int32_t classId,
                           void (LoadoutRequests::*onAccepted)(const Response&, int32_t classId)) {
  // Checked before the guard gets the request, so that the callers can skip their analytics for
  // one that is ignored.
  if (m_Guard.IsWaiting(id)) return false;
  m_Guard.Change<net::User::Manager, Response>(
      id, request, [this, classId, onAccepted](const auto& response) {
        // A refusal is reported even if the answer is outdated. An accepted but outdated answer is
        // dropped silently, since the inventory already contains its change. The class id is the
        // one from the request, whatever the player has chosen in the meantime.
        if (!response->Success) return m_Inventory.OnError(online::ErrorTextOf(*response));
        if (!Certainty::Current().IsOutdated()) (this->*onAccepted)(*response, classId);
      });
  return true;
}

void LoadoutRequests::OnEquipped(const net::HallEquipItemResponse& response, int32_t classId) {
  // There are three outcomes. If PutOn succeeds, the pages are refreshed. If there is an item but
  // PutOn gives none, an error is raised. Without an item, neither happens.
  if (const auto worn =
          response.UserItem ? PutOn(m_Inventory, *response.UserItem, classId) : std::nullopt) {
    m_Inventory.MailInventoryOnRemoveItem();
    if (worn->IsCard) {
      OnCardEquipItem(worn->Part, worn->Slot);
    } else {
      OnAppearanceEquipItem(worn->Part, worn->Slot, classId);
      framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                         framework::UniversalSoundName::EquipItem);
    }
    RefreshPage(*worn, true);
  } else if (response.UserItem) {
    m_Inventory.OnError(LocalizeSystem::Get("CAN_NOT_CHANGE_APPEARANCE"));
  }
  // Runs in all three cases: the lobby has accepted the change, so its look counts even if the
  // inventory could not follow.
  DressSelf(response.UserAppearance, classId);
}

void LoadoutRequests::OnUnequipped(const net::HallUnequipItemResponse& response, int32_t classId) {
  // The item is found by its id among what the class wears. The outcomes are the same three as in
  // OnEquipped.
  if (const auto worn =
          response.UserItem ? TakeOff(m_Inventory, response.UserItem->Id, classId) : std::nullopt) {
    (worn->IsCard ? OnCardUnequipItem : OnAppearanceUnequipItem)(worn->PartIndex(), classId);
    RefreshPage(*worn, false);
  } else if (response.UserItem) {
    m_Inventory.OnError(LocalizeSystem::Get("CAN_NOT_UNEQUIP"));
  }
  DressSelf(response.UserAppearance, classId);
}

void LoadoutRequests::OnSkinEquipped(const net::EquipSkinResponse& response, int32_t classId) {
  // An accepted answer without a loadout is treated as a failure, and neither the inventory nor
  // the avatar changes.
  if (!response.UserLoadout) return m_Inventory.OnError(LocalizeSystem::Get("CAN_NOT_EQUIP"));
  // Copied into the existing record, so that references to it stay valid. The empty list below
  // brings no new hair style or uniform.
  m_Inventory.LoadoutOf(classId).Copy(*response.UserLoadout);
  FileSkins(m_Inventory, Items::New());
  DressSelf(response.UserAppearance, classId);
  OnEquipCallback();
}

void LoadoutRequests::OnLoadoutSelected(const net::UserSelectLoadoutResponse& response,
                                        int32_t classId) {
  const auto& look = response.UserAppearance;
  // Dress is needed here because the avatar still shows the earlier class. If it shows class 1 and
  // class 3 was selected, DressSelf would ignore the look. A look for a class other than the
  // selected one is dropped.
  if (look && look->LoadoutClassId == classId) Dress(data::UserCache()->UserId(), look);
}

void LoadoutRequests::ConvertRentalResponse(Reply<net::UserConvertRentalItemResponse> response) {
  if (!response->Success) {
    // A refusal may come without ErrorData, and then a general text is shown.
    return m_Inventory.OnError(response->ErrorData ? online::ErrorTextOf(*response)
                                                   : LocalizeSystem::Get("CONVERT_RENTAL_FAILED"));
  }
  // The error event also carries this message of success. It is raised before the check for an
  // outdated answer, so the player is told in either case.
  m_Inventory.OnError(LocalizeSystem::Get("CONVERT_RENTAL_DONE"));
  const bool isCounted = !Certainty::Current().IsOutdated();
  if (!isCounted || !response->Inventory || !response->Inventory->BackpackItemList) return;
  for (const auto& item : response->Inventory->BackpackItemList) {
    // Each item is matched by its id and gets the date from the lobby. With a date of 0 it counts
    // as permanent, for example in OwnsFashion.
    if (item) SetExpireDate(m_Inventory, item->Id, item->ExpireDate);
  }
  OnConvertRentalItemAfterResponse(*response);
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
    // Only putting on passes the part. For a part index of 2, OnAppearanceEquip gets 2, while
    // OnAppearanceUnequip gets nothing.
    isPutOn ? OnAppearanceEquip(item.PartIndex()) : OnAppearanceUnequip();
    OnAppearanceSetInventoryFull();
  }
  m_Inventory.OnSetFittingRoomWarning();
}

void LoadoutRequests::DressSelf(Reply<net::UserAppearance> look, int32_t classId) {
  const battle::CharacterRef own = battle::LocalCharacter();
  // The player may edit a class that the avatar does not show. If it shows class 1 and the answer
  // is for class 2, the inventory has changed but the body stays as it is.
  if (!look || !own || own->UserDetail->UserAppearance->LoadoutClassId != classId) return;
  m_Looks.UpdateActorUserAppearance(*own, *look, true);
  m_Looks.OnUpdateActorUserAppearance(*own);
  OnDressed();
}

// Three states are possible: no avatar yet, an avatar whose body is still loading, and one that is
// ready. The look is stored, postponed or applied accordingly.
void LoadoutRequests::Dress(int32_t userId, Reply<net::UserAppearance> look) {
  const battle::CharacterRef avatar = battle::FindCharacter(userId);
  if (!look) return;
  if (!avatar) {
    // While the hall is loading, avatars are created from these records.
    const auto* user = data::UserCache()->UserDataDict.Find(userId);
    if (user != nullptr && (*user)->Appearance) (*user)->Appearance->Copy(look);
    return;
  }
  // A body that is still being dressed would get the parts of its earlier look afterwards.
  if (!avatar->Shape().GetShapeObject(uint32_t(battle::eAttachDummy::C_Root_Jnt))) {
    // The look is captured as a shared copy, because the caller's reference may be gone when
    // loading ends. The avatar is looked up again by user id at that time. Each look that arrives
    // while loading adds its own handler.
    avatar->OnDoneActorLoaded.Add(this, [this, userId, look] { Dress(userId, look); });
    return;
  }
  m_Looks.UpdateActorUserAppearance(*avatar, *look, false);
  // DressSelf compares with this record, so from here on it accepts answers for the class of this
  // look.
  avatar->UserDetail->UserAppearance->Copy(look);
  // For other players the work ends here. OnDressed is raised only for the player's own avatar.
  if (!battle::IsLocalCharacter(*avatar)) return;
  m_Looks.OnUpdateActorUserAppearance(*avatar);
  OnDressed();
}

}  // namespace economy
