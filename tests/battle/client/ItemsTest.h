/*
 * Gives item tests one OwnInventory that runs on the game's master data and receives server
 * answers without a network. The constructor starts the services, loads the tables through Load,
 * initializes localization and creates the inventory last. Tests change it through PickUp and
 * Wear, let time pass with Run, and read the result through Carried and Shortcuts.
 */
#pragma once

#include <gtest/gtest.h>
#include <cstdint>
#include <optional>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "../../../peers/web/MasterData.h"
#include "../../framework/Services.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/items/QuickSlots.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "data/tables/SkillTables.h"
#include "engine/core/Application.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"

namespace battle::client {

// The player's inventory with the game's real tables, and the answers of a server.
class ItemsTest : public testing::Test {
 protected:
  using Slot = engine::Shared<net::SlotData>;
  static constexpr int32_t Milk = 1001, Curry = 1002, Plasters = 1003, FirstAid = 1004,
                           SportsDrink = 1005, Whistle = 1011, Chalk = 1101;
  static constexpr int32_t CommonFoil = 102, RareFoil = 103, CommonBroom = 105, GymShirt = 2001,
                           Raincoat = 2003;

  explicit ItemsTest(engine::ApplicationOptions options = {.ContentFolders = {"content"}})
      : m_Game(std::move(options)) {
    framework::StartServices(
        {"Zarn.Core.Cache.ZarnCacheSystem", "Zarn.Core.Resource.ZarnResourceSystem",
         "Zarn.Core.Database.DatabaseSystem", "Zarn.Vorn.Localize.LocalizeSystem"});
    Load<data::Item>("Item");
    Load<data::Equipment>("Equipment");
    Load<data::CharacterClass>("CharacterClass");
    Load<data::VirtualCurrency>("VirtualCurrency");
    Load<data::Skill>("Skill");
    Load<data::Localization>("Localization");
    framework::ZarnFramework::GetSystem<data::LocalizeSystem>()->Initialize();
    m_Inventory.emplace();
  }

  // Steps are 20 ms, so Run(0.4) makes 20 of them. The limit of 0.001 instead of 0 keeps the
  // rounding error of the repeated subtraction from adding another step.
  void Run(double seconds) {
    for (; seconds > 0.001; seconds -= 0.02) {
      m_Game.Step(0.02);
      m_Inventory->Update();
    }
  }

  // The kind follows from the range of the id: 105 is a Weapon, 1001 an Item, 1101 a Material and
  // 2001 Equipment. The upper bounds are exclusive, so 1099 is still an Item and 1100 a Material.
  static net::ItemGroupType GroupOf(int32_t itemId) {
    using enum net::ItemGroupType;
    return itemId < 1000 ? Weapon : itemId < 1100 ? Item : itemId < 2000 ? Material : Equipment;
  }
  static Slot Stack(int32_t itemId, int quantity = 1, int slotId = 0) {
    const bool isMaterial = GroupOf(itemId) == net::ItemGroupType::Material;
    return engine::New<net::SlotData>(
        isMaterial ? net::InventorySource::Material : net::InventorySource::Backpack, slotId,
        itemId, GroupOf(itemId), quantity, 0.0f);
  }
  // The answer names slot 0 however much is carried. Carried() expects consecutive numbers, so the
  // inventory has to number a new stack itself.
  void PickUp(int32_t itemId, int quantity = 1) {
    net::PickupItemResponse response;
    response.Code = net::InventoryResponseCode::Success;
    response.Item = Stack(itemId, quantity);
    m_Inventory->OnInventoryPickupItemResponse(response);
  }
  // The item need not have been picked up before; slot -1 names no place in the backpack.
  void Wear(int32_t itemId) {
    net::EquipItemResponse response;
    response.Item = Stack(itemId, 1, -1);
    m_Inventory->OnInventoryEquipItemResponse(response);
  }
  // Also checks on each call that every stack's SlotId equals its position, so a removal that
  // forgets to renumber fails here.
  std::vector<int32_t> Carried() const {
    std::vector<int32_t> ids;
    for (const Slot& stack : m_Inventory->BackpackItemList) {
      EXPECT_EQ(stack->SlotId, int(ids.size()));
      ids.push_back(stack->ItemId);
    }
    return ids;
  }
  // 0 stands for an empty slot.
  std::vector<int32_t> Shortcuts() {
    std::vector<int32_t> ids;
    for (int index = 0; index < QuickSlots::Count; ++index) {
      const Slot item = m_Inventory->Shortcuts().At(index);
      ids.push_back(item ? item->ItemId : 0);
    }
    return ids;
  }

  engine::Application m_Game;
  // Declared between the application and the inventory: members are destroyed in reverse order, so
  // the inventory goes first, while the scope still exists, and the application last.
  engine::Application::Scope m_Scope{m_Game};
  std::optional<OwnInventory> m_Inventory;

 private:
  template <class Row>
  void Load(const std::string& table) {
    // Each row type has its own instantiation and thus its own static copy, which later fixtures
    // in the same process reuse.
    static const auto published = peer::PublishMasterData("content/MasterData");
    const auto database = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
    for (const auto& [path, rows] : published) {
      if (!path.ends_with("/en/" + table + ".json")) continue;
      const auto reading = database->StartRoutine(database->ReadMasterDataFromString<Row>(rows));
      // Steps of 0 let the reading routine go on without game time passing, and the yield gives
      // other threads a turn.
      for (; reading.IsRunning(); std::this_thread::yield()) m_Game.Step(0);
    }
  }
};

}  // namespace battle::client
