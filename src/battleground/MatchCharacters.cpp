/*
 * Keeps the characters, the cached user records and the HUD in step while actors load, change
 * class, wear items, join parties or leave. A loaded actor is prepared in OnCharacterLoaded, which
 * passes the player's own one to Follow, puts it on the map and then raises OnLoaded. Messages
 * about class and equipment also have to work for players out of view, so they fall back on the
 * records in data::UserCache. The state of the match decides how much happens: loading and class
 * changes stop when it is over, and leavers are removed completely only during sparring.
 */
#include "battleground/MatchCharacters.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/BattleLink.h"
#include "battle/client/world/ShownActors.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battleground/ActorEffects.h"
#include "battleground/ClassChange.h"
#include "battleground/MatchState.h"
#include "battleground/MatchView.h"
#include "battleground/hud/ControlsHud.h"
#include "battleground/hud/MapHud.h"
#include "battleground/hud/NoticesHud.h"
#include "battleground/hud/PartyHud.h"
#include "data/cache/VornUserCache.h"
#include "engine/navigation/NavAgent.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/player/UserFullDetail.h"
#include "ui/hud/map/VornLayerMinimap.h"
#include "ui/hud/party/VornLayerPartyInfo.h"

namespace battleground {

using battle::CombatSystem;
using framework::ZarnCharacterType;
using framework::ZarnFramework;

MatchCharacters::MatchCharacters(MatchView& view, ControlsHud& controls, MapHud& map,
                                 NoticesHud& notices, PartyHud& party)
    : m_View(view), m_Controls(controls), m_Map(map), m_Notices(notices), m_Party(party) {
  ZarnFramework::GetSystem<battle::VornActorSystem>()->OnActorLoaded.Add(
      this, &MatchCharacters::OnCharacterLoaded);
  battle::client::Listen<net::Gameplay::Manager>(net::Gameplay::MessageId::ChangeClassBroadcast,
                                                 this, &MatchCharacters::OnChangeClassBroadcast);
  battle::client::Listen<net::Inventory::ClientManager>(
      net::Inventory::MessageId::EquipItemBroadcast, this,
      &MatchCharacters::OnInventoryEquipItemBroadcast);
}

void MatchCharacters::OnCharacterLoaded(battle::CharacterRef actor,
                                        ZarnCharacterType characterType) {
  if (MatchState::IsOver()) return;
  actor->ActorStatistics().IsSpar = data::UserCache()->IsSparing;
  // An actor that loads after sparring counts as landed at once, while one that loads during
  // sparring still has the drop before it.
  actor->IsLanded = !data::UserCache()->IsSparing;
  actor->Agent()->SetEnabled(true);

  if (characterType == ZarnCharacterType::Self) Follow(*actor);
  if (characterType == ZarnCharacterType::Ally) m_Party.Show(*actor);
  if (characterType == ZarnCharacterType::Enemy) actor->RemoveRescueTrigger();
  m_Map.Show(*actor);
  // Raised last, so listeners get an actor that the HUD already shows.
  OnLoaded(*actor);
}

void MatchCharacters::Follow(battle::VornActorCharacter& actor) {
  // This has to be asked before the next line makes the actor the current one. Following the same
  // actor again leaves the view alone, but still refreshes the HUD and raises OnFollowed.
  const bool isNew = !battle::IsLocalCharacter(actor);
  data::UserCache()->CurrentCharacter = &actor;
  if (isNew) m_View.Follow(actor);
  CombatSystem::I().CheckLevelUp(&actor, 0);
  m_Controls.Follow(actor);
  m_Map.Follow(actor);
  m_Notices.Follow(actor);
  m_Party.Show(actor);
  OnFollowed(actor);
}

void MatchCharacters::OnChangeClassBroadcast(const net::ChangeClassBroadcast& record) {
  const auto weapon = battle::InventoryHelper::GetEquipment(record.WeaponId);
  // An id without equipment data, or one that belongs to something other than a weapon, changes
  // nothing.
  if (!weapon || weapon->SubType != net::EquipmentSubType::Weapon || MatchState::IsOver()) return;
  const battle::CharacterRef actor = battle::FindCharacter(record.UserId);
  if (!actor) {
    // The drop map and the podium use the records of the players.
    if (const auto* detail = data::UserCache()->UserDetailDict.Find(record.UserId))
      (*detail)->WeaponId = record.WeaponId;
    return OnClassChangedOutOfView(record.UserId, record.WeaponId);
  }
  ChangeClass(*actor, record.WeaponId);
  // For other players the change ends here, because the slot count and the sound concern the local
  // player only.
  if (!battle::IsLocalCharacter(*actor)) return;
  OnOwnClassChanged(*weapon, record.NewMaxSlot);
  PlayItemSound(weapon->AssetPath);
}

void MatchCharacters::OnInventoryEquipItemBroadcast(const net::EquipItemBroadcast& record) {
  const auto item = battle::InventoryHelper::GetEquipment(record.ItemId);
  // The message names no place, so it is taken from the item's own data, and an unknown item is
  // skipped.
  if (item) Wear(record.UserId, item->SubType, record.ItemId, record.IsEquip);
}

void MatchCharacters::Wear(int32_t userId, net::EquipmentSubType place, int32_t itemId,
                           bool isEquipped) {
  const auto* detail = data::UserCache()->UserDetailDict.Find(userId);
  // The record decides. A user without one, or without an entry for this place, is left alone even
  // if his character is in view.
  if (detail == nullptr || !(*detail)->Inventory->EquipmentDict.Contains(place)) return;
  // The entry is replaced and not removed. After taking off, an empty SlotData stays under the
  // place, so the Contains test above still passes when the next item is put on.
  const auto slot = engine::New<net::SlotData>();
  if (isEquipped) {
    slot->Source = net::InventorySource::Equipment;
    slot->SlotId = int32_t(place);
    slot->ItemId = itemId;
  }
  (*detail)->Inventory->EquipmentDict.Set(place, slot);
  const battle::CharacterRef actor = battle::FindCharacter(userId);
  if (!actor) return;
  // A weapon is shown by the change of class that follows.
  if (place != net::EquipmentSubType::Weapon) {
    isEquipped ? actor->EquipEquipment(itemId) : actor->UnequipEquipment(itemId);
  }
  m_Map.SetActiveRelicIndicator(*actor, itemId, isEquipped);
}

void MatchCharacters::SetParty(const std::vector<int32_t>& userIds) {
  data::VornUserCache& cache = *data::UserCache();
  for (int order = 0; const int32_t userId : userIds) {
    // Orders start at 1: the list 40, 7, 12 gives user 40 order 1, user 7 order 2 and user 12
    // order 3. The user's own order is also written to Detail(), apart from his entry in the
    // dictionary.
    ++order;
    if (userId == cache.UserId()) cache.Detail()->MemberOrder = order;
    if (const auto* detail = cache.UserDetailDict.Find(userId))
      (*detail)->Data->MemberOrder = order;
  }
  m_Party.PartyInfo().SetParty(userIds);
  m_Map.Minimap().SetPartyWeapon(userIds);
}

void MatchCharacters::SetParty(const net::PartyInfoBroadcast& record) {
  const std::vector<int32_t> nobody;
  // A missing list counts as an empty one, so the map system and the HUD are still told when a
  // message names no members.
  const std::vector<int32_t>& members = record.UserIds ? record.UserIds.Items() : nobody;
  ZarnFramework::GetSystem<battle::VornMapSystem>()->SetParty(
      record.PartyId, members, record.LeavingUserIds ? record.LeavingUserIds.Items() : nobody);
  SetParty(members);
}

void MatchCharacters::OnUserLeft(const net::UserLeaveBroadcast& record) {
  data::VornUserCache& cache = *data::UserCache();
  if (MatchState::IsSparring(cache.TimeState)) {
    ZarnFramework::GetSystem<battle::client::ShownActors>()->ForceRemoveActor(record.UserId);
    m_Notices.UpdatePlayerCount(record.TotalPlayer);
  }
  // The leaver's room is compared through his record, so the record may be removed only after this
  // check. Once sparring is over, the record and the character stay, and only the party hears of
  // it.
  const auto* leaver = cache.UserDetailDict.Find(record.UserId);
  if (leaver && cache.FullDetail() && (*leaver)->RoomId == cache.FullDetail()->RoomId) {
    m_Party.OnMemberLeft(record.UserId);
  }
  // Otherwise, the drop map and the podium would still show the leaver.
  if (MatchState::IsSparring(cache.TimeState)) cache.UserDetailDict.Remove(record.UserId);
}

}  // namespace battleground
