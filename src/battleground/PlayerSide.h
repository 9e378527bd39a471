#pragma once

#include <cstdint>

#include "battle/client/items/OwnInventory.h"
#include "battleground/InventoryReplay.h"
#include "battleground/hud/ItemsHud.h"
#include "battleground/hud/ShopHud.h"
#include "engine/core/Tracked.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class MatchSession;
}  // namespace battleground

namespace data {
struct Equipment;
}  // namespace data

namespace net {
struct KillBroadcast;
struct PartyInfoBroadcast;
struct RegisterBroadcast;
struct RegisterResponse;
struct UserLeaveBroadcast;
}  // namespace net

namespace ui {
class VornLayerTutorialHideUI;
}  // namespace ui

namespace battleground {

// What a match needs in addition to the session when the user has a character: its items and the
// shop, its kills and its death, and watching team mates afterwards.
class PlayerSide : public engine::Tracked {
 public:
  battle::client::OwnInventory Inventory;
  ItemsHud Items;

  // Also creates the player's own screens.
  explicit PlayerSide(MatchSession& session);

 private:
  void BindHideButton(ui::VornLayerTutorialHideUI& overlay);
  void LoadCharacterEquipment(const net::RegisterResponse& response);
  void UpdateGame(const net::RegisterResponse& response);
  void OnLoggedIn(battle::VornActorCharacter& self);
  void OnOwnClassChanged(const data::Equipment& weapon, int32_t newMaxSlot);

  void OnRegisterBroadcast(const net::RegisterBroadcast& record);
  void OnPartyInfoBroadcast(const net::PartyInfoBroadcast& record);
  void OnUserLeaveBroadcast(const net::UserLeaveBroadcast& record);
  void OnKillBroadcast(const net::KillBroadcast& record);
  void Announce(const net::KillBroadcast& record);
  void ShowDeath();
  void OnClickChangeTargetMember(int32_t userId);
  // Makes camera and map follow the watched team mate.
  void ShowWatched();

  MatchSession& m_Session;
  InventoryReplay m_InventoryReplay;
  ShopHud m_Shop;
  // The place that has knocked the player down last, if it was not an opponent.
  net::ZarnExtendedDeadByEnvironment m_FellTo = {};
  int32_t m_WatchedId = -1;
};

}  // namespace battleground
