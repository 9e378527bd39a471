/*
 * Checks how items sent by the server are filed into backpack, mail and loadout lists, how new
 * ones are marked, and how balances and toasts follow. The fixture registers a few table rows and
 * builds items and inventories from them; the tests then feed these to the inventory manager,
 * either directly or through GoodsReceiver, and compare the resulting slots. GoodsReceiver files
 * into the same manager that m_Owned refers to, without being handed it. The wallet's balances
 * belong to the current character in the user cache, which therefore has to be set first.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "../battle/Arena.h"
#include "data/cache/VornUserCache.h"
#include "economy/GoodsReceiver.h"
#include "economy/inventory/Filing.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/inventory/Wearing.h"
#include "framework/cache/VornDailyLoginLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/player/UserFullData.h"

namespace economy {
namespace {

using engine::New;
using engine::Shared;
using net::EquipmentPart;
using net::ItemGroupType;
using testing::ElementsAre;
using testing::IsEmpty;

// The order carries meaning: Item() takes rows before Hat as items, those from Hat up to Hair as
// equipment, and VipBox as a reward. A new row has to go into its own range.
enum Row { Chalk = 9001, Ticket, Booster, Hat, Card, Hair, VipBox };

class HallInventoryTest : public testing::Test {
 protected:
  // All items can be sent as gifts, but only the hat's postage has a currency.
  HallInventoryTest() {
    for (const auto& [id, type] : {std::pair(Chalk, net::ItemType::Material),
                                   {Ticket, net::ItemType::GachaTicket},
                                   {Booster, net::ItemType::Booster}}) {
      data::Item item;
      item.Type = type;
      // Small enough to show splitting: 25 pieces of Chalk become stacks of 10, 10 and 5.
      item.MaxStack = 10;
      item.IsGift = true;
      m_Arena.Put(id, item);
    }
    for (const auto& [id, type] : {std::pair(Hat, net::EquipmentType::Fashion),
                                   {Card, net::EquipmentType::Card},
                                   {Hair, net::EquipmentType::Skin}}) {
      data::Equipment equipment;
      equipment.Type = type;
      equipment.SubType = net::EquipmentSubType::UpperHead;
      equipment.IsGift = true;
      // Of the three pieces of equipment only the hat has a currency, which is why it alone turns
      // up in the mail list.
      equipment.CurrencyId = id == Hat ? 2 : 0;
      m_Arena.Put(id, equipment);
    }
    data::Reward box;
    box.Type = data::RewardType::VIP;
    m_Arena.Put(VipBox, box);
  }

  // The unique id of the item is that of its row plus 100.
  static Shared<net::UserItem> Item(Row row, int32_t amount = 1) {
    const auto item = New<net::UserItem>();
    item->Id = row + 100;
    item->ItemId = row;
    // Relies on the order of Row; for example Card lies between Hat and VipBox and becomes
    // "Equipment".
    item->ObjectType = row < Hat ? "Item" : row < VipBox ? "Equipment" : "Reward";
    item->Amount = amount;
    item->SlotId = 103;
    item->Status = 1;
    return item;
  }
  static Shared<net::UserInventory> Inventory(const char* type, Items items) {
    const auto inventory = New<net::UserInventory>();
    inventory->InventoryType = type;
    // Together with stacks of ten, 30 pieces of Chalk fill such an inventory exactly.
    inventory->Capacity = 3;
    inventory->BackpackItemList = items;
    return inventory;
  }
  // Reads one number from each slot in list order, so a test can compare a whole list at once.
  static std::vector<int32_t> Each(const Slots& slots, int32_t net::SlotData::*member) {
    std::vector<int32_t> values;
    for (const SlotRef& slot : slots) values.push_back(*slot.*member);
    return values;
  }
  static auto Amounts(const Slots& slots) { return Each(slots, &net::SlotData::Quantity); }
  static auto Rows(const Slots& slots) { return Each(slots, &net::SlotData::ItemId); }

  battle::Arena m_Arena{{.Plays = battle::Role::Client}};
  VornInventoryManager& m_Owned = VornInventoryManager::I();
};

TEST_F(HallInventoryTest, AReceivedAmountIsTheNewTotalAndIsSpentAcrossItsStacks) {
  m_Owned.AddItem(Item(Chalk, 12));
  m_Owned.AddItem(Item(Chalk, 25));
  m_Owned.AddItem(Item(Booster, 2));
  // Taken before the next AddItem, which must change this very slot and not put another in its
  // place.
  const SlotRef selected = m_Owned.GetItemSlot(*Item(Booster));
  m_Owned.AddItem(Item(Booster, 25));
  EXPECT_EQ(selected->Quantity, 25) << "a page may hold the slot";
  // The second amount replaces the first: 25 in total, not 12 + 25 = 37.
  EXPECT_THAT(Amounts(m_Owned.BackpackMaterialList), ElementsAre(10, 10, 5));
  // Boosters stay in one slot of 25 although their row has the same MaxStack as Chalk.
  EXPECT_THAT(Amounts(m_Owned.BackpackUtilityList), ElementsAre(25));

  m_Owned.DecreaseItemAmount(ItemGroupType::Material, Chalk, Chalk + 100, 12);
  // Of 10, 10 and 5, taking 12 uses up one stack of ten and 2 from the other. The emptied stack
  // leaves the list.
  EXPECT_THAT(Amounts(m_Owned.BackpackMaterialList), ElementsAre(8, 5));
}

TEST_F(HallInventoryTest, WholeInventoriesAndSingleItemsHaveTheirOwnRulesForGifts) {
  const Items all = {Item(Chalk), Item(Ticket), Item(Booster), Item(Hat), Item(Card), Item(VipBox)};
  for (const auto& item : all) m_Owned.AddItem(item);
  // Added one by one, Chalk and Booster do not reach the mail list although their rows allow
  // gifts.
  EXPECT_THAT(Rows(m_Owned.MailInventoryList), ElementsAre(Ticket, Hat));
  EXPECT_THAT(Rows(m_Owned.BackpackLootBoxList), ElementsAre(Ticket, VipBox));
  for (int i = 0; i < 2; ++i) m_Owned.AddItem(Item(Hair));
  // A hairstyle that is already owned is not listed a second time.
  EXPECT_EQ(m_Owned.HairstyleList.Count(), 1);

  m_Owned.Clear();
  m_Owned.UpdateInventory(*Inventory("Utility", all), true);
  // As part of a whole inventory Chalk does become a gift, while the VipBox is no longer filed
  // among the loot boxes.
  EXPECT_THAT(Rows(m_Owned.MailInventoryList), ElementsAre(Chalk, Ticket, Hat));
  EXPECT_THAT(Rows(m_Owned.BackpackLootBoxList), ElementsAre(Ticket));
  // Neither the ticket nor the card is marked as new here.
  EXPECT_THAT(NewItems(), testing::UnorderedElementsAre(Chalk + 100, Booster + 100, Hat + 100));

  m_Owned.UpdateInventory(*Inventory("LootBox", {Item(Ticket, 4)}), true);
  // The ticket's earlier entry is replaced by one at the end, and the gifts from the other
  // inventory stay.
  EXPECT_THAT(Rows(m_Owned.MailInventoryList), ElementsAre(Chalk, Hat, Ticket));
}

TEST_F(HallInventoryTest, MarksOfNewItemsAreSavedAtOnce) {
  const auto saved = [] {
    // Overwrites the marks in memory before loading, so what comes back was really saved. A
    // leftover 404 would show that loading changed nothing.
    NewItems() = {404};
    framework::ZarnCacheSystem::GetCacheLocal<framework::VornNewItemsLocalCache>()->Load();
    return NewItems();
  };
  m_Owned.AddItem(Item(Hat));
  EXPECT_THAT(saved(), ElementsAre(Hat + 100));
  RemoveNewItem(Hat + 100);
  EXPECT_THAT(saved(), IsEmpty());
}

TEST_F(HallInventoryTest, AnItemWithoutAmountHasGoneToTheMailbox) {
  int told = 0;
  m_Owned.OnSendItemToMailBox.Add(this, [&](const std::string&) { ++told; });
  m_Owned.AddItem(Item(Chalk, 0));
  m_Owned.AddItem(nullptr);
  // An amount of zero and a null item are both announced as sent to the mailbox, and neither is
  // filed.
  EXPECT_EQ(told, 2);
  EXPECT_THAT(Rows(m_Owned.BackpackMaterialList), IsEmpty());
}

TEST_F(HallInventoryTest, LoadoutsWearWhatTheyNameAndTheNextAccountStartsEmpty) {
  const auto bare = New<net::UserLoadout>(), dressed = New<net::UserLoadout>();
  bare->ClassId = 1;
  dressed->ClassId = 5;
  // Loadouts name unique ids, which are row + 100, so these must match the items in the account
  // below.
  dressed->FashionUids = {Hat + 100};
  dressed->CardUids = {Card + 100};
  dressed->SkinUids = {Hair + 100};
  net::UserFullData account;
  account.InventoryList = {Inventory("Equipment", {Item(Hat), Item(Card)}),
                           Inventory("Appearance", {Item(Hair)}), Inventory("Fashion", {Item(Hat)}),
                           Inventory("Material", {Item(Chalk, 30)})};
  const auto record = m_Owned.SetupPlayerInventory(account, {bare, dressed});

  const auto worn = &HallInventory::WornBy;
  EXPECT_EQ(worn(record->EquipmentFashionDict, EquipmentPart::UpperHead, 5)->ItemId, Hat);
  // The slot comes from the loadout and not from the table, where the card's SubType is UpperHead.
  EXPECT_EQ(worn(record->EquipmentCardDict, EquipmentPart::LegL_1, 5)->ItemId, Card);
  EXPECT_EQ(worn(m_Owned.SkinLoadoutDict, EquipmentPart::UpperHead, 5)->ItemId, Hair);
  // Class 1 has a loadout that names nothing, so the lookup gives an empty result.
  EXPECT_FALSE(worn(m_Owned.EquipmentLoadoutDict, EquipmentPart::UpperHead, 1));
  EXPECT_EQ(record->BackpackUnlockMaterialCapacity, 3);
  // 30 pieces of Chalk at 10 to a stack take three slots, which equals the capacity. Fashion holds
  // one hat in three.
  EXPECT_TRUE(m_Owned.IsFull(ItemGroupType::Material));
  EXPECT_FALSE(m_Owned.IsFull(ItemGroupType::Fashion));
  m_Owned.MailInventoryOnRemoveItem();
  // The hat, worn by class 5, is not in the mail list.
  EXPECT_THAT(Rows(m_Owned.MailInventoryList), ElementsAre(Chalk));

  // An empty account with no loadouts at all must still clear what the previous one left.
  m_Owned.SetupPlayerInventory({}, nullptr);
  EXPECT_THAT(Rows(m_Owned.BackpackMaterialList), IsEmpty());
  EXPECT_TRUE(m_Owned.HairstyleList.IsEmpty());
}

TEST_F(HallInventoryTest, ARentalIsExtendedWhereverItIsWornButNoOtherPieceOfItsKind) {
  const auto rental = Item(Hat), other = Item(Hat);
  rental->ExpireDate = other->ExpireDate = 100;
  // Same row but another unique id: 9205, where the rental has 9204. The extension has to go by
  // the unique id.
  other->Id += 1;
  const auto fashion = Inventory("Fashion", {rental, other});
  Worn& worn = m_Owned.EquipmentLoadoutDict;
  // Dresses a class in a slot of its own and returns that slot, so the test sees whether it is
  // changed in place.
  const auto wear = [&](int32_t classId, const net::UserItem& item) {
    const auto slot = New<net::SlotData>();
    slot->UID = item.Id;
    slot->ItemId = item.ItemId;
    slot->ExpireDate = item.ExpireDate;
    worn[EquipmentPart::UpperHead].Set(classId, slot);
    return slot;
  };
  const auto first = wear(1, *other), second = wear(2, *rental), third = wear(3, *rental);
  rental->ExpireDate = 200;
  // Only the expiry has changed. Both classes wearing 9204 move to 200, the other hat stays at
  // 100, and nothing is added to the backpack.
  m_Owned.AddItem(rental);
  EXPECT_THAT(Rows(m_Owned.BackpackFashionList), IsEmpty());
  EXPECT_THAT((std::vector{first->ExpireDate, second->ExpireDate, third->ExpireDate}),
              ElementsAre(100, 200, 200));
  // Now 9206, which no class wears, so it is a new piece and goes to the backpack.
  rental->Id += 2;
  m_Owned.AddItem(rental);
  EXPECT_THAT(Rows(m_Owned.BackpackFashionList), ElementsAre(Hat)) << "a new one is filed";
}

TEST_F(HallInventoryTest, GoodsAreFiledAndAnnouncedAsTheirReplyMeansThem) {
  const auto account = New<net::UserFullData>();
  account->Data = New<net::UserData>();
  const auto news = New<net::Currency>();
  news->CurrencyId = net::ZarnCurrency::Coin;
  data::UserCache()->SetCurrentCharacterFullData(account);

  const auto money = Item(Chalk, 30);
  // Still a Chalk row by its id, but the type makes it money: it gets a toast of 30 and must not
  // add to the Chalk stacks.
  money->ObjectType = "VirtualCurrency";
  const Wallet wallet;
  GoodsReceiver goods(wallet);
  std::vector<int32_t> toasts;
  goods.OnToast.Add(this, [&](const net::UserItem&, int32_t amount) {
    EXPECT_EQ(wallet.AmountOf(net::ZarnCurrency::Coin), news->Amount)
        << "the balances come before the toasts";
    toasts.push_back(amount);
  });

  // Amounts are the Chalk items sent, Toasts the amounts announced, and Held the stacks
  // afterwards. The stacks carry over from row to row, so the rows cannot be reordered.
  struct Case {
    Filing How;
    Toasts Announce;
    ToastAmount Shown;
    std::vector<int32_t> Amounts;
    std::vector<int32_t> Toasts;
    std::vector<int32_t> Held;
  };
  using enum ToastAmount;
  // The first row leaves 13, so the second, ending at 16, announces a gain of 3, and the third
  // gains nothing and stays silent. The fourth sums two received amounts, 7 + 7 = 14. With Gains,
  // 2 is added to 18 and the toast shows that 2, not the 7. Replace drops the old stacks, even for
  // an empty reply.
  for (const Case& each : std::initializer_list<Case>{
           {Filing::NewTotals, Toasts::EachItem, Received, {12, 13}, {30, 7, 7}, {10, 3}},
           {Filing::NewTotals, Toasts::SumOfKind, Gain, {15, 16}, {30, 3}, {10, 6}},
           {Filing::NewTotals, Toasts::EachItem, Gain, {16}, {30}, {10, 6}},
           {Filing::NewTotals, Toasts::SumOfKind, Received, {17, 18}, {30, 14}, {10, 8}},
           {Filing::Gains, Toasts::EachItem, Received, {2}, {30, 2}, {10, 10}},
           {Filing::Replace, Toasts::None, Received, {4}, {}, {4}},
           {Filing::Replace, Toasts::None, Received, {}, {}, {}}}) {
    toasts.clear();
    // Raised for each row so that a stale balance cannot pass.
    ++news->Amount;
    // A reply may bring no list at all, or null entries within it; both must be tolerated.
    Items items = each.Amounts.empty() ? nullptr : Items{nullptr, money};
    for (const int32_t amount : each.Amounts) {
      items.Add(Item(Chalk, amount));
      // Differs from the amounts sent, so the toast tells which of the two numbers was used.
      items[items.Count() - 1]->ReceivedAmount = 7;
    }
    goods.Receive({.Inventories = {nullptr, Inventory("Material", items)},
                   .Balances = {nullptr, news},
                   .How = each.How,
                   .Announce = each.Announce,
                   .Shown = each.Shown});
    EXPECT_EQ(toasts, each.Toasts);
    EXPECT_EQ(Amounts(m_Owned.BackpackMaterialList), each.Held);
    EXPECT_EQ(wallet.AmountOf(net::ZarnCurrency::Coin), news->Amount);
  }
}

TEST_F(HallInventoryTest, ABalanceThatTheLobbyDoesNotListIsZero) {
  const auto account = New<net::UserFullData>();
  account->Data = New<net::UserData>();
  data::UserCache()->SetCurrentCharacterFullData(account);
  Wallet wallet;
  // Starts at 5 because reading a missing key would give 0 by itself. Only an announcement can
  // bring it down.
  std::map<net::ZarnCurrency, int32_t> shown = {{net::ZarnCurrency::Ticket, 5}};
  wallet.OnChanged.Add(this,
                       [&](const net::Currency& money) { shown[money.CurrencyId] = money.Amount; });
  wallet.Announce();
  EXPECT_EQ(shown[net::ZarnCurrency::Ticket], 0);
}

}  // namespace
}  // namespace economy
