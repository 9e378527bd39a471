#pragma once

#include <string>

#include "battle/client/items/AutoLoot.h"
#include "battle/client/items/ItemRequests.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace battleground {
class ControlsHud;
class HudVisibility;
class MapHud;
class MatchCharacters;
class NoticesHud;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct SlotData;
}  // namespace net

namespace ui {
class VornLayerDropList;
class VornLayerInventory;
class VornLayerQuickSlot;
class VornLayerSearchItem;
}  // namespace ui

namespace battleground {

// The backpack, the quick slots and the loot within reach. It connects them to the player's
// inventory and to the commands of the running mode, and knows nothing of the network.
class ItemsHud : public engine::Tracked {
 public:
  engine::Event<const std::string&> OnToast;    // text of a refusal
  engine::Event<const std::string&> OnChatLog;  // rich text about what was received or used
  engine::Event<> OnInteraction;                // the player begins something that takes a while

  ItemsHud(battle::client::OwnInventory& inventory, HudVisibility& visibility);

  // Connects the player's items with the other parts of a match.
  void Connect(ControlsHud& controls, NoticesHud& notices, MatchCharacters& characters);
  void AddScreens(framework::ScreenSet& screens);
  void Update();  // once a frame
  battle::client::ItemRequests& Requests() { return m_Requests; }
  // Loot is picked up only by a tap, whatever the player's settings are, and the list stays open.
  void LootByHand();
  void OpenBackpack();
  void CloseBackpack();
  // Sets the local character. The backpack closes when the character is hurt, and a box is offered
  // again if opening it was interrupted.
  void Follow(battle::VornActorCharacter& actor);

  engine::Ref<ui::VornLayerInventory> LayerInventory() const { return m_LayerInventory; }
  engine::Ref<ui::VornLayerQuickSlot> LayerQuickSlot() const { return m_LayerQuickSlot; }

 private:
  void BindQuickSlots(ui::VornLayerQuickSlot& screen);
  void BindBackpack(ui::VornLayerInventory& screen);
  void BindDropList(ui::VornLayerDropList& list);
  void BindSearchButton(ui::VornLayerSearchItem& button);
  void OnHudStateChanged();
  void OnRefused(net::InventoryResponseCode code);
  void OnPickedUp(const net::SlotData& item, int formerQuantity);
  void OnUsed(const net::SlotData& item);

  battle::client::OwnInventory& m_Inventory;
  HudVisibility& m_Visibility;
  battle::client::ItemRequests m_Requests;
  battle::client::PickUpSettings m_ByHand;  // settings in which everything is manual
  bool m_IsKnockedDown = false;
  engine::Ref<ui::VornLayerInventory> m_LayerInventory;
  engine::Ref<ui::VornLayerQuickSlot> m_LayerQuickSlot;
  engine::Ref<ui::VornLayerDropList> m_LayerDropList;
  engine::Ref<ui::VornLayerSearchItem> m_LayerSearchItem;
};

}  // namespace battleground
