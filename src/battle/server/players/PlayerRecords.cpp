/*
 * Builds the records that describe a user to the clients. CreateUserFullDetail makes the record
 * once from the account. CurrentRecordOf later refreshes that same object in place and returns it,
 * so its callers share it with the match. RecordForOpponent refreshes it too, but then works on a
 * copy, from which it takes what an opponent may not know. The player's own record must stay
 * intact there, so members held by reference are replaced in the copy and not cleared or
 * overwritten.
 */
#include "battle/server/players/PlayerRecords.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/match/MatchParties.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle::server {
namespace {

// Clients do not show players who are this far away.
const net::Position OffTheMap(-300, -300);

// Puts each card into its part, for the classes that wear this copy of it.
void FillCardSlots(net::InventoryData& inventory, const net::UserInventory& owned) {
  // The position in this list is the last two digits of a slot id, and the entry is the dictionary
  // key for that part.
  const auto& parts = net::InventoryData::EquipmentCardDictType;
  if (!owned.BackpackItemList || !inventory.UserAppearance->UserLoadouts) return;
  for (const auto& item : owned.BackpackItemList) {
    const auto row = item ? data::FindRow<data::Equipment>(item->ItemId) : nullptr;
    if (!row || row->Type != net::EquipmentType::Card) continue;
    // Slot 203 gives place 3. A slot whose place has no part in the list is skipped.
    const auto place = std::size_t(item->SlotId % 100);
    if (place >= parts.size()) continue;
    // There is no break after a match: a card in the loadouts of two classes gets an entry under
    // both class ids.
    for (const auto& look : inventory.UserAppearance->UserLoadouts) {
      if (look->CardIds.IsNoneOrEmpty() || !look->CardIds.Contains(item->Id)) continue;
      const auto card = engine::New<net::SlotData>(net::InventorySource::Equipment, item->SlotId,
                                                   item->ItemId, net::ItemGroupType::Card, 1, 0.0F);
      card->UID = card->ParentUID = item->Id;
      inventory.EquipmentCardDict[parts[place]].Set(look->ClassId, card);
    }
  }
}

}  // namespace

Shared<net::UserFullDetail> CreateUserFullDetail(const DataMemberParty& member, int32_t weaponId,
                                                 uint8_t level, const Vector3& position) {
  // The member must have its game data and account, as neither is checked here. The inventory,
  // score, skills and appearance may be absent.
  const net::UserData& user = *member.UserGameData->Data;
  const auto detail = engine::New<net::UserFullDetail>();
  detail->Data = engine::New<net::UserDetail>();
  detail->Data->UserId = user.UserId;
  detail->Data->UserName = user.UserName;
  detail->Data->GenderId = user.Gender;
  detail->Data->MemberOrder = member.OrderMember;
  detail->Data->AvatarUrl = user.AvatarUrl;
  detail->Data->RankFrame = user.UserScore ? user.UserScore->Tier : 0;
  detail->RoomId = member.RoomId;
  detail->WeaponId = weaponId;
  detail->UserPosition = engine::New<net::Position>(position);
  detail->Level = level;
  detail->HpRatio = 1;
  detail->UserAppearance = user.Appearance ? user.Appearance : engine::New<net::UserAppearance>();
  if (user.UserSkillList) detail->UserSkillList = user.UserSkillList;
  // This must come before FillCardSlots, which reads the loadouts through the inventory's
  // appearance.
  detail->Inventory->UserAppearance = detail->UserAppearance;
  if (const auto& owned = member.UserGameData->Inventory) FillCardSlots(*detail->Inventory, *owned);
  return detail;
}

Shared<net::UserFullDetail> CurrentRecordOf(const Player& player) {
  net::UserFullDetail& detail = *player.Detail;
  // Cleared before the check for a character, so that a user without one has an empty list and no
  // old entries.
  detail.CurrentDataUseSkillList.Clear();
  if (!player.Actor) return player.Detail;
  player.Actor->ActorSkill().GetCurrentDataUseSkill(detail.CurrentDataUseSkillList);
  framework::ZarnFramework::GetSystem<VornMapSystem>()->UpdateUserDetailStatus(player.UserId);
  return player.Detail;
}

Shared<net::UserFullDetail> RecordForOpponent(const Player& player, bool isSeen) {
  using SlotList = net::InventoryData::SlotList;
  const auto record = engine::New<net::UserFullDetail>(*CurrentRecordOf(player));
  record->CurrentDataUseSkillList = record->CurrentDataUseSkillList.New();
  // The inventory gets its own copy, because the changes below would otherwise empty the player's
  // own backpack.
  net::InventoryData& inventory =
      *(record->Inventory = engine::New<net::InventoryData>(*record->Inventory));
  inventory.Currency = 0;
  inventory.TmpNewPickupItems = nullptr;
  inventory.BackpackList = SlotList::New();
  inventory.BackpackMaterialList = SlotList::New();
  inventory.CartList = SlotList::New();
  if (isSeen) return record;
  // A new position object is assigned. Writing through the existing one would move the player's
  // own record off the map.
  record->UserPosition = engine::New<net::Position>(OffTheMap);
  record->Angle = 0;
  record->HpRatio = 1;
  record->IsIncapacitated = record->IsInvisibility = record->IsHiding = false;
  record->IsStun = record->IsSilence = false;
  record->EffectStatusDataList = record->EffectStatusDataList.New();
  return record;
}

void SendExperience(const PlayerChannel& channel, const Player& of, int32_t to) {
  if (!of.Actor) return;
  channel.Send(net::Gameplay::MessageId::ReceiveExpBroadcast, to,
               net::ReceiveExpBroadcast(of.UserId, of.Actor->Dynamic().ExperiencePoint));
}

}  // namespace battle::server
