#pragma once

#include "battle/actors/PlayerCommands.h"
#include "battle/actors/inventory/Carrier.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace battle::client {
class OwnInventory;
}

namespace battleground {
class ControlsHud;
class MatchCharacters;
}  // namespace battleground

namespace tutorial {

// Carries out the player's commands on this device. It keeps the player's inventory with the same
// rules as a server, and sends the HUD's copy the same answers.
class LocalCommands : public engine::Tracked, public battle::PlayerCommands {
 public:
  engine::Event<int32_t> OnLooted;  // id of the item that was picked up

  // The host runs everything that takes time.
  LocalCommands(engine::Component& host, battle::client::OwnInventory& inventory,
                battleground::ControlsHud& controls, battleground::MatchCharacters& characters)
      : m_Host(host), m_Inventory(inventory), m_Controls(controls), m_Characters(characters) {}

  // Puts a box, an item or a piece of equipment on the map. Boxes are empty.
  static void Spawn(framework::ObjectType type, int32_t id, int32_t quantity,
                    engine::Vector3 position);
  // Equipment is put on at once, and whatever does not fit is dropped.
  void PickupItem(int32_t itemId, net::ItemGroupType group, int32_t quantity);

  void ChangeClass(int32_t weaponId) override;
  void Rescue(int32_t targetUid) override;
  void SearchItems(const net::PlayerSearchItemRequest& request) override;
  void OpenBox(const net::ItemSearchRequest& request) override;
  void LootItem(const net::PlayerLootItemRequest& request) override;
  void UseItem(const net::UseItemRequest& request) override;
  void EquipItem(const net::EquipItemRequest& request) override;
  void UnequipItem(const net::UnequipItemRequest& request) override;
  void DropItem(const net::DropItemRequest& request) override;
  void SortItem(const net::SortItemRequest& request) override;

 private:
  using Stack = battle::Backpack::Stack;

  // The HUD's copy of the inventory changes the body when it gets the answers.
  class OwnCarrier final : public battle::Carrier {
   public:
    explicit OwnCarrier(LocalCommands& commands)
        : Carrier(commands.m_Carried), m_Commands(commands) {}

   private:
    void Answer(const net::PickupItemResponse& response) override;
    void Answer(const net::EquipItemResponse& response) override;
    void Answer(const net::UnequipItemResponse& response) override;
    void Answer(const net::DropItemResponse& response) override;
    void PutOnMap(const net::SlotData& stack) override;
    void Wield(int32_t weaponId) override;
    // If the old weapon were dropped, a beginner would be offered to pick it up again at once.
    bool AllowsSpare(net::EquipmentSubType) const override { return true; }

    LocalCommands& m_Commands;
  };

  // Sends answers about objects on the map one frame later, because commands arrive while the list
  // of these objects is in use.
  void Later(float seconds, std::function<void()> answer);
  void ContinueRescue(int32_t targetUid, engine::Vector3 place, double endsAt);

  engine::Component& m_Host;
  battle::client::OwnInventory& m_Inventory;
  battleground::ControlsHud& m_Controls;
  battleground::MatchCharacters& m_Characters;
  net::InventoryData m_Carried;
  battle::Backpack m_Backpack{m_Carried};
  OwnCarrier m_Carrier{*this};
};

}  // namespace tutorial
