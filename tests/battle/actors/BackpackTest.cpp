/*
 * Checks how a backpack merges, splits, removes, swaps and equips stacks of items. The backpack
 * works on an inventory that the fixture owns, so the tests change it through one and read the
 * lists of the other. Quantities turns the list into plain numbers and is used after nearly each
 * step.
 */
#include "battle/actors/inventory/Backpack.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/core/Application.h"

namespace battle {
namespace {

using net::EquipmentSubType;
using net::InventorySource;
using net::ItemGroupType;

class BackpackTest : public testing::Test {
 protected:
  // Appends each quantity as a stack of its own, without the merging that PickUp does. This allows
  // starts such as {7, 4}.
  void Fill(const std::vector<int>& quantities, int itemId = Potion) {
    for (const int quantity : quantities) {
      m_Backpack.Append(InventorySource::Backpack,
                        Backpack::Stack::New(InventorySource::Backpack, 0, itemId,
                                             ItemGroupType::Item, quantity, 0.0F));
    }
  }
  // Also checks that every stack knows its own position.
  std::vector<int> Quantities() const {
    std::vector<int> quantities;
    for (const Backpack::Stack& stack : m_Inventory.BackpackList) {
      EXPECT_EQ(stack->SlotId, int(quantities.size()));
      quantities.push_back(stack->Quantity);
    }
    return quantities;
  }

  static constexpr int Potion = 7;
  engine::Application m_Application;
  // The scope makes the application current before the inventory and the backpack are built, and
  // lasts until both are gone.
  engine::Application::Scope m_Scope{m_Application};
  net::InventoryData m_Inventory;
  Backpack m_Backpack{m_Inventory};
};

TEST_F(BackpackTest, StacksAndSplitsWithoutLosingAUnit) {
  // Room limits the total number of stacks, including those already there. With {7}, 5 picked and
  // a room of 1, three units fill the stack to 10 and two are left over. With {7, 4} and 5 picked,
  // the first stack is filled and the other two units start a new stack, while the 4 stays as it
  // is. A negative quantity changes nothing.
  const struct {
    std::vector<int> Before;
    int Picked;
    int Room;
    std::vector<int> After;
    int LeftOver;
  } cases[] = {
      {{}, 25, 10, {10, 10, 5}, 0},   {{7}, 3, 10, {10}, 0},
      {{7}, 5, 10, {10, 2}, 0},       {{7}, 5, 1, {10}, 2},
      {{7, 4}, 5, 10, {10, 4, 2}, 0}, {{7, 4}, 15, 10, {10, 10, 4, 2}, 0},
      {{}, 25, 2, {10, 10}, 5},       {{}, 45, 1, {10}, 35},
      {{10}, 4, 0, {10}, 4},          {{7}, -3, 10, {7}, 0},
  };
  for (const auto& test : cases) {
    m_Inventory.BackpackList.Clear();
    Fill(test.Before);
    const auto pickup = m_Backpack.PickUp(Potion, ItemGroupType::Item, test.Picked,
                                          {.StackSize = 10, .Room = test.Room});
    EXPECT_EQ(Quantities(), test.After) << test.Picked;
    EXPECT_EQ(pickup.LeftOver, test.LeftOver) << test.Picked;
  }
}

TEST_F(BackpackTest, KeepsMaterialsApart) {
  const auto pickup = m_Backpack.PickUp(9, ItemGroupType::Material, 2, {5, 1});
  EXPECT_EQ(pickup.Changes.at(0).Changed, m_Backpack.At(InventorySource::Material, 0));
  EXPECT_TRUE(m_Inventory.BackpackList.IsEmpty());
}

TEST_F(BackpackTest, RenumbersWhatStays) {
  Fill({5, 3, 4, 1});
  // Finds the smallest stack that holds at least 3, so the stack of 1 does not qualify. Taking all
  // 3 removes the stack, and those behind it move up.
  m_Backpack.Take(
      m_Backpack.FindSmallest(InventorySource::Backpack, Potion, ItemGroupType::Item, 3), 3);
  EXPECT_EQ(Quantities(), (std::vector{5, 4, 1}));
  // Three stacks remain, so position 3 is just past the end.
  EXPECT_FALSE(m_Backpack.Swap(0, 3));
  EXPECT_TRUE(m_Backpack.Swap(0, 2));
  EXPECT_EQ(Quantities(), (std::vector{1, 4, 5}));

  // Holds on to the stack itself, because its place in the list is about to go. Using it up
  // removes it from the list, yet the leg slot still returns the same stack.
  const Backpack::Stack worn = m_Inventory.BackpackList[0];
  m_Backpack.Equip(EquipmentSubType::Leg, m_Inventory.BackpackList[0]);
  m_Backpack.Take(worn, 1);
  EXPECT_EQ(Quantities(), (std::vector{4, 5}));
  EXPECT_EQ(m_Backpack.Unequip(EquipmentSubType::Leg), worn);
  EXPECT_FALSE(m_Backpack.Equipped(EquipmentSubType::Leg));
}

}  // namespace
}  // namespace battle
