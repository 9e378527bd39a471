/*
 * Changes a player's weapon together with the class, statistics and backpack size that depend on
 * it. A request is first reduced to the lower rarity of the chosen weapon, then goes through
 * OnEquipWeapon, which other code can also call directly with the exact weapon. The record of the
 * player is updated before the actor, and the broadcast goes out last because it carries the new
 * backpack size.
 */
#include "battle/server/requests/ClassChange.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/match/PlayableWeapons.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"

namespace battle::server {
namespace {

using Message = net::Gameplay::MessageId;

// If several rows name the weapon, the first one decides. The result is empty if there is none.
std::optional<int32_t> FindClassOf(int32_t weaponId) {
  std::optional<int32_t> classId;
  data::Tables().ForEachRow<data::ClassEquipment>([&](const auto& row) {
    if (!classId && row->EquipmentId == weaponId) classId = row->CharacterClassId;
  });
  return classId;
}

}  // namespace

ClassChange::ClassChange(const Roster& roster, const PlayableWeapons& weapons)
    : m_Weapons(weapons), m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  m_GamePlay.Listen(Message::ChangeClassRequest, this, &ClassChange::OnChangeClassRequest);
}

void ClassChange::OnChangeClassRequest(const net::ChangeClassRequest& request,
                                       const Player& sender) {
  if (!sender.IsStanding() || !m_Weapons.Contains(request.WeaponId)) return;
  // Better weapons must be found.
  const int32_t weaponId = m_Weapons.LowerRarityOf(request.WeaponId);
  // Compared after the rarity is lowered, so asking for a rarer variant of the weapon in hand does
  // not trigger a change.
  if (weaponId != sender.Detail->WeaponId) OnEquipWeapon(sender, weaponId);
}

void ClassChange::OnEquipWeapon(const Player& player, int32_t weaponId) {
  const std::optional<int32_t> classId = FindClassOf(weaponId);
  // Leaves before anything is written, so the player's record and actor keep matching each other.
  if (!classId) return;
  player.Detail->WeaponId = weaponId;
  player.Detail->UserAppearance->LoadoutClassId = uint8_t(*classId);
  player.Actor->SetAdditionalBaseStatistic(player.Detail->Inventory);
  player.Actor->EquipEquipment(weaponId);

  net::ChangeClassBroadcast broadcast;
  broadcast.UserId = player.UserId;
  broadcast.WeaponId = weaponId;
  broadcast.NewMaxSlot = UpdateActorInventorySlot(weaponId, player);
  m_GamePlay.SendToAll(Message::ChangeClassBroadcast, broadcast);
}

// The size is the sum of both kinds of slots: 20 and 5 give 25. If the weapon or class has no row,
// or the sum is 0, the old capacity stays and is returned, and no event is raised.
int32_t ClassChange::UpdateActorInventorySlot(int32_t itemId, const Player& player) {
  const auto weapon = data::FindRow<data::Equipment>(itemId);
  const auto row = weapon ? data::FindRow<data::CharacterClass>(weapon->CharacterClassId) : nullptr;
  int32_t& capacity = player.Detail->Inventory->BackpackUnlockCapacity;
  if (const int32_t slots = row ? row->MaxInventorySlot + row->MaxCartSlot : 0; slots > 0) {
    // capacity refers to the field in the inventory, so listeners of OnBackpackResized already see
    // the new size.
    capacity = slots;
    OnBackpackResized(player);
  }
  return capacity;
}

}  // namespace battle::server
