#pragma once

#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Event.h"

namespace net {
struct ChangeClassRequest;
}

namespace battle::server {

class PlayableWeapons;

// Handles changes of weapon: the weapon determines the class, and the class determines the size of
// the backpack. Whoever stands can choose another class at any time, and gets the weapon with which
// it starts.
class ClassChange : public engine::Tracked {
 public:
  // The backpack may now hold more than fits.
  engine::Event<const Player&> OnBackpackResized;

  ClassChange(const Roster& roster, const PlayableWeapons& weapons);

  // Announces the new class to everybody. Ignores a weapon that belongs to no class.
  void OnEquipWeapon(const Player& player, int32_t weaponId);

 private:
  void OnChangeClassRequest(const net::ChangeClassRequest& request, const Player& sender);
  int32_t UpdateActorInventorySlot(int32_t itemId, const Player& player);

  const PlayableWeapons& m_Weapons;
  PlayerChannel m_GamePlay;
};

}  // namespace battle::server
