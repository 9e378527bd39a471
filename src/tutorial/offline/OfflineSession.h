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

// A match without a server: the rules and the HUD of the online match, joined on this device. Its
// owner adds screens of its own, awaits Load and Enter, updates it, and ends it with Shutdown.
class OfflineSession : public engine::Tracked {
 public:
  // What a mode plays with. All of it is loaded ahead, so that the first fight does not stall.
  struct Content {
    std::string MapAsset;
    int32_t MapSize = 0;             // Metres along each side.
    std::vector<int32_t> WeaponIds;  // Those that anybody may come to hold.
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

  // Switches the program to playing alone, and begins to create the HUD, with these of its states.
  static std::unique_ptr<OfflineSession> Begin(battleground::MatchView& view,
                                               uint32_t hudStates = 0);
  engine::Routine Load(Content content);
  // False where the map or the tables of a fight are missing; then do not enter.
  bool IsLoaded() const;
  // Ends when the own character stands on the loaded map, with the HUD up.
  engine::Routine Enter(LocalActors::Entrance entrance);
  void Update();
  // Takes the session, for it must be gone before its actors are.
  static engine::Routine Shutdown(std::unique_ptr<OfflineSession> session);

 private:
  OfflineSession(battleground::MatchView& view, engine::Shared<net::UserData> user,
                 uint32_t hudStates);

  engine::Routine Preload(Content content);
  // Without a position it marks where the player stands.
  void ShowPing(net::ZarnPingType type, engine::Shared<net::Position> position);

  engine::Shared<net::UserData> m_User;
  battleground::LoadingProgress m_Progress;
  battleground::InventoryReplay m_Wearing{Inventory};
};

// The numbers of one of the game's settings; empty where the setting is missing.
inline std::vector<int32_t> ItemsOf(const engine::List<int32_t>& list) {
  return list ? list.Items() : std::vector<int32_t>();
}

}  // namespace tutorial
