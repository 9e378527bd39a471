#pragma once

#include "battle/client/items/OwnInventory.h"
#include "battleground/InventoryReplay.h"
#include "battleground/LoadingProgress.h"
#include "battleground/MatchCharacters.h"
#include "battleground/MatchClock.h"
#include "battleground/hud/ControlsHud.h"
#include "battleground/hud/HudVisibility.h"
#include "battleground/hud/ItemsHud.h"
#include "battleground/hud/MapHud.h"
#include "battleground/hud/MenuHud.h"
#include "battleground/hud/NoticesHud.h"
#include "battleground/hud/PartyHud.h"
#include "framework/layers/ScreenSet.h"
#include "tutorial/offline/LocalActors.h"
#include "tutorial/offline/LocalCommands.h"

namespace tutorial {

// A match without a server. It connects the rules and the HUD of the online match on this device.
// The owner adds its own screens, waits for Load and Enter, calls Update, and ends it with
// Shutdown.
class OfflineSession : public engine::Tracked {
 public:
  // What the mode uses. Everything is loaded in advance, so that the first fight does not stall.
  struct Content {
    std::string MapAsset;
    int32_t MapSize = 0;             // metres along each side
    std::vector<int32_t> WeaponIds;  // all weapons that anybody may use
    std::vector<int32_t> MonsterIds;
    std::vector<int32_t> EquipmentIds;
  };

  battleground::MatchView& View;
  framework::ScreenSet Screens;
  battleground::HudVisibility Visibility;
  battleground::ControlsHud Controls;
  battleground::MapHud Map;
  battleground::NoticesHud Notices;
  battleground::PartyHud Party;
  battleground::MenuHud Menu{Visibility, Controls, Notices};
  battleground::MatchClock Clock;
  battleground::MatchCharacters Characters;
  battle::client::OwnInventory Inventory;
  battleground::ItemsHud Items{Inventory, Visibility};
  LocalActors Actors;
  LocalCommands Commands;

  // Switches the program to offline play, and starts to create the HUD with these states.
  static std::unique_ptr<OfflineSession> Begin(battleground::MatchView& view,
                                               uint32_t hudStates = 0);
  engine::Routine Load(Content content);
  // False if the map or a table is missing. Do not call Enter then.
  bool IsLoaded() const;
  // Ends when the local character stands on the map and the HUD is ready.
  engine::Routine Enter(LocalActors::Entrance entrance);
  void Update();
  // Takes over the session, because it must be destroyed before its actors.
  static engine::Routine Shutdown(std::unique_ptr<OfflineSession> session);

 private:
  OfflineSession(battleground::MatchView& view, engine::Shared<net::UserData> user,
                 uint32_t hudStates);

  engine::Routine Preload(Content content);
  // Without a position, the ping is at the player's character.
  void ShowPing(net::ZarnPingType type, engine::Shared<net::Position> position);

  engine::Shared<net::UserData> m_User;
  battleground::LoadingProgress m_Progress;
  battleground::InventoryReplay m_Wearing{Inventory, Characters};
};

// The numbers in one of the game's settings; empty if the setting is missing.
inline std::vector<int32_t> ItemsOf(const engine::List<int32_t>& list) {
  return list ? list.Items() : std::vector<int32_t>();
}

}  // namespace tutorial
