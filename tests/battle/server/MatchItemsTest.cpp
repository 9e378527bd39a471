/*
 * Checks on one player, Ann, how the server handles stacks, worn equipment, money and shops. The
 * fixture brings a match to its start, puts two shops where she stands and records what OnDrop
 * reports. A test gives her goods, sends requests as her client and compares inventory, replies
 * and recorded drops. The inventory is read directly from the match, so time has to pass between a
 * request and a check: Ask lets it run, and Purchase waits for the answer.
 */
#include <gmock/gmock.h>

#include "../Match.h"
#include "Requests.h"

namespace battle {
namespace {

using net::EquipmentSubType;
using net::InventorySource;
using net::ItemGroupType;
using net::PurchaseState;
using net::TransactionState;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

class MatchItemsTest : public testing::Test {
 protected:
  MatchItemsTest() {
    // This comes first because Ann's place after the start decides where the shops stand. They
    // stay there when a test moves her later.
    m_Match.RunUntil(net::MatchTimeState::MatchStart);
    m_Match.Server().Items.OnDrop.Add(this,
                                      [this](const net::SlotData& stack, const net::Position&) {
                                        m_Dropped.emplace_back(stack.ItemId, stack.Quantity);
                                      });
    const net::Position here(m_Match.Actor(Ann).Position());
    m_Match.Server().Shops.AddShopProducts(SnackStand, SnackStand, here);
    m_Match.Server().Shops.AddShopProducts(LostAndFound, LostAndFound, here);
  }

  void Give(int32_t itemId, ItemGroupType group, int32_t quantity = 1) {
    m_Match.Give(Ann, itemId, group, quantity);
  }
  // Does not wait for a reply, so it also suits requests that the server ignores or refuses.
  template <class Request>
  void Ask(const Request& request) {
    m_Ann.Send(request);
    m_Match.Run(0.1);
  }
  PurchaseState Purchase(const net::PlayerPurchaseItemRequest& request) {
    m_Ann.Send(request);
    return m_Ann.Await<net::PlayerPurchaseItemResponse>().PurchaseState;
  }
  // Lists the quantities in the order of the slots, so a comparison also shows how stacks move up.
  std::vector<int32_t> Stacks() {
    std::vector<int32_t> quantities;
    for (const auto& stack : m_Match.Inventory(Ann).BackpackList)
      quantities.push_back(stack->Quantity);
    return quantities;
  }
  std::vector<int32_t> Worn() { return m_Match.Inventory(Ann).GetEquipmentsById().Items(); }
  int32_t Money() { return m_Match.Inventory(Ann).Currency; }

  // Must be declared before m_Ann, which refers to a client inside it, since members are
  // initialised in the order of their declaration.
  Match m_Match{{.Parties = {{Ann, Cho}, {Bob}}}};
  ScriptedClient& m_Ann = m_Match.Client(Ann);
  std::vector<std::pair<int32_t, int32_t>> m_Dropped;  // item and quantity
};

TEST_F(MatchItemsTest, ItemsWithoutAFreeSlotAreDroppedOnTheMap) {
  Give(Milk, ItemGroupType::Item, 38);
  Give(Milk, ItemGroupType::Item, 5);
  m_Match.Run(0.1);
  // The 38 make seven stacks of 5 and one of 3 in 8 slots. Of the next 5, two fill the last stack
  // and three fall to the ground. The collected amount is still 38 + 5 = 43.
  EXPECT_EQ(Stacks(), std::vector(8, 5));
  EXPECT_THAT(m_Dropped, ElementsAre(Pair(Milk, 3)));
  EXPECT_EQ(m_Ann.Received<net::PickupItemResponse>().back().Code,
            net::InventoryResponseCode::InventoryFull);
  EXPECT_EQ(m_Match.Actor(Ann).Dynamic().CollectAmount[ItemGroupType::Item][Milk], 43);
}

TEST_F(MatchItemsTest, DropsAPartOfAStackOrAllOfIt) {
  Give(Milk, ItemGroupType::Item, 14);
  net::DropItemRequest destroy = Drop(2, 3);
  destroy.IsSpawn = false;
  Ask(destroy);
  // The stacks were 5, 5 and 4, and the first request left 5, 5 and 1. A quantity of 0 means the
  // whole stack, and 7 is cut to the 5 that are there. After each of these the next stack moves up
  // to slot 0. The request without IsSpawn is reported like the others.
  Ask(Drop(0, 0));
  Ask(Drop(0, 7));
  EXPECT_THAT(Stacks(), ElementsAre(1));
  EXPECT_THAT(m_Dropped, ElementsAre(Pair(Milk, 3), Pair(Milk, 5), Pair(Milk, 5)));
}

TEST_F(MatchItemsTest, TheWeaponDecidesClassAndBackpackOfItsHolderAlone) {
  Give(CartWeapon, ItemGroupType::Weapon);
  Give(Milk, ItemGroupType::Item, 46);
  EXPECT_EQ(m_Match.Inventory(Ann).BackpackUnlockCapacity, 12);
  EXPECT_EQ(m_Match.Inventory(Bob).BackpackUnlockCapacity, 8);
  EXPECT_EQ(net::InventoryData().BackpackUnlockCapacity,
            data::GameConfigModel::I().BackpackCapacity);
  Give(Foil, ItemGroupType::Weapon);
  // The 46 took ten slots, nine of 5 and one of 1. Back at a capacity of 8, the last two are
  // dropped from the end, so the single one goes first.
  EXPECT_THAT(m_Dropped, ElementsAre(Pair(CartWeapon, 1), Pair(Milk, 1), Pair(Milk, 5)));
  EXPECT_THAT(Worn(), ElementsAre(Foil));

  Ask(DropWorn(EquipmentSubType::Weapon, Foil));
  EXPECT_THAT(Worn(), IsEmpty());
  EXPECT_EQ(m_Match.Client(Bob).Received<net::ChangeClassBroadcast>().back().WeaponId, Ruler);
}

TEST_F(MatchItemsTest, AWeaponThatIsTakenOffIsGoneEvenIfItsHolderClaimsToReplaceIt) {
  Give(GoldenFoil, ItemGroupType::Weapon);
  net::UnequipItemRequest request;
  request.SubType = EquipmentSubType::Weapon;
  request.IsReplace = true;
  Ask(request);
  EXPECT_THAT(m_Dropped, ElementsAre(Pair(GoldenFoil, 1)));
  // The claim to replace the weapon changes nothing: it falls to the ground, and Ann is left with
  // Ruler.
  EXPECT_EQ(m_Match.Actor(Ann).UserDetail->WeaponId, Ruler);
}

TEST_F(MatchItemsTest, EverybodySeesWhoHoldsARelicUntilItFallsWithItsHolder) {
  m_Match.Place(Ann, 10, 10);
  m_Match.Place(Bob, 90, 90);
  m_Match.Run(0.2);
  m_Match.Client(Bob).Forget();
  Give(Relic, ItemGroupType::Equipment);
  // Bob is far away and has forgotten earlier messages, so only the relic can have made Ann appear
  // to him.
  EXPECT_EQ(m_Match.Client(Bob).Await<net::EnterAreaBroadcast>().UserGameDetail->Data->UserId, Ann);
  m_Match.Strike(Ann);
  m_Match.Strike(Ann);
  EXPECT_THAT(m_Dropped, ElementsAre(Pair(Relic, 1)));
}

TEST_F(MatchItemsTest, AnItemCoolsDownAfterItsUse) {
  Give(Milk, ItemGroupType::Item, 3);
  Ask(Use(0));
  Ask(Use(0));
  // The second use comes too early and takes nothing, so 3 becomes 2 and not 1. Milk works at
  // once, without a StartUseItemBroadcast.
  EXPECT_THAT(Stacks(), ElementsAre(2));
  EXPECT_THAT(m_Ann.Received<net::StartUseItemBroadcast>(), IsEmpty());
  m_Match.Run(8);
  Ask(Use(0));
  EXPECT_THAT(Stacks(), ElementsAre(1));
}

TEST_F(MatchItemsTest, ADelayedUseFollowsItsOwnStack) {
  Give(Milk, ItemGroupType::Item);
  Give(FirstAidKit, ItemGroupType::Item, 3);
  m_Match.Give(Bob, Milk, ItemGroupType::Item, 10);
  Ask(Use(1));
  Ask(Sell(FirstAidKit, ItemGroupType::Item, 1));
  m_Match.Run(3.2);
  // The sale takes one of the 3 kits and also ends the use in progress. If both had counted, only
  // 1 would be left.
  EXPECT_THAT(Stacks(), ElementsAre(1, 2));

  Ask(Use(1));
  m_Match.Client(Bob).Send(Drop(1, 0));
  // Dropping the milk moves the kits from slot 1 to slot 0 while one is being used. The use must
  // still take from the kits, 2 to 1, and Bob's drop from his own slot 1 must not disturb it.
  Ask(Drop(0, 0));
  m_Match.Run(3.2);
  EXPECT_THAT(Stacks(), ElementsAre(1));
  EXPECT_EQ(m_Ann.Received<net::FinishUseItemBroadcast>().size(), 1U);
  EXPECT_EQ(m_Ann.Received<net::CancelInteractBroadcast>().size(), 2U);
}

TEST_F(MatchItemsTest, MaterialsMoveBetweenPouchAndBackpackButNothingIntoTheCart) {
  Give(Material, ItemGroupType::Material, 4);
  Ask(Move(InventorySource::Material, 0, InventorySource::Backpack));
  EXPECT_THAT(Stacks(), ElementsAre(4));
  Ask(Move(InventorySource::Backpack, 0, InventorySource::Cart));
  EXPECT_EQ(m_Ann.Received<net::MoveItemResponse>().back().Code,
            net::InventoryResponseCode::InventoryFull);
  Ask(Move(InventorySource::Backpack, 0, InventorySource::Material));
  EXPECT_EQ(m_Match.Inventory(Ann).BackpackMaterialList[0]->Quantity, 4);
  EXPECT_THAT(Stacks(), IsEmpty());
}

TEST_F(MatchItemsTest, MoneyNeverBecomesNegative) {
  Give(-1, ItemGroupType::Currency, 30);
  Give(-1, ItemGroupType::Currency, -50);
  m_Match.Run(0.1);
  // Only the 30 that Ann has can be taken, so both the reported income and the spent amount stop
  // there instead of at 50.
  EXPECT_EQ(m_Ann.Received<net::PickupCurrencyResponse>().back().Income, -30);
  EXPECT_EQ(m_Match.Actor(Ann).Dynamic().UseCurrencyAmount[1], 30);
}

TEST_F(MatchItemsTest, AShopTestsStockThenMoneyThenRoom) {
  const auto milk = Buy(SnackStand, Milk, ItemGroupType::Item);
  m_Match.Actor(Ann).Static().DiscountRate = 10;  // the price of 13.5 is rounded down to 13
  Give(-1, ItemGroupType::Currency, 12);
  EXPECT_EQ(Purchase(milk), PurchaseState::NotEnoughMoney);
  // The money is now 12 + 53 = 65, which is five times 13. The 39 milk leave room for exactly one
  // more, so the second purchase fails and costs nothing.
  Give(-1, ItemGroupType::Currency, 53);
  Give(Milk, ItemGroupType::Item, 39);
  EXPECT_EQ(Purchase(milk), PurchaseState::Completed);
  EXPECT_EQ(Purchase(milk), PurchaseState::InventoryFull);
  EXPECT_EQ(Money(), 4 * 13);

  Ask(Drop(0, 0));
  for (int left = 4; left > 0; --left) EXPECT_EQ(Purchase(milk), PurchaseState::Completed);
  // Five have been sold and the money is down to 0, so this answer also shows that the stock is
  // tested before the money.
  EXPECT_EQ(Purchase(milk), PurchaseState::OutOfStock);

  m_Match.Actor(Ann).Static().OverchargeRate = 25;
  Ask(Sell(Milk, ItemGroupType::Item, 2));
  EXPECT_EQ(Money(), 7);
  EXPECT_EQ(Stacks().back(), 2);
}

TEST_F(MatchItemsTest, AShopSellsWhatALargerStackTakes) {
  Give(-1, ItemGroupType::Currency, 50);
  Give(Milk, ItemGroupType::Item, 40);
  const auto milk = Buy(SnackStand, Milk, ItemGroupType::Item);
  EXPECT_EQ(Purchase(milk), PurchaseState::InventoryFull);
  // All 8 slots hold 5, so nothing fits until the limit of a stack grows to 6. The purchase has to
  // respect the limit of this player.
  m_Match.Actor(Ann).Static().ItemMaxStack = 1;
  EXPECT_EQ(Purchase(milk), PurchaseState::Completed);
  EXPECT_THAT(m_Dropped, IsEmpty());
}

TEST_F(MatchItemsTest, AnItemThatCannotBeWornIsDeliveredAtOnce) {
  Give(-1, ItemGroupType::Currency, 15);
  EXPECT_EQ(Purchase(Buy(SnackStand, Milk, ItemGroupType::Item, TransactionState::BuyAndEquip)),
            PurchaseState::Completed);
  EXPECT_THAT(Stacks(), ElementsAre(1));
}

TEST_F(MatchItemsTest, APurchaseForAnOccupiedSlotIsDeliveredOnce) {
  Give(-1, ItemGroupType::Currency, 100);
  Give(OldShirt, ItemGroupType::Equipment);
  // The shirt is paid for but not handed over, because the old one occupies its slot and Ann has
  // yet to decide.
  EXPECT_EQ(
      Purchase(Buy(LostAndFound, Shirt, ItemGroupType::Equipment, TransactionState::BuyAndEquip)),
      PurchaseState::CompletedWithKeepItem);
  EXPECT_THAT(Worn(), ElementsAre(OldShirt));

  auto sale = Sell(OldShirt, ItemGroupType::Equipment, 1, EquipmentSubType::UpperBody);
  sale.IsSellCondition = true;
  sale.PurchaseProductId = Shirt;
  sale.PurchaseItemGroupType = ItemGroupType::Equipment;
  Ask(sale);
  // The sale has already delivered the shirt, so this second decision must be refused. Otherwise
  // she would get it twice.
  Ask(Keep(Shirt, ItemGroupType::Equipment));
  EXPECT_EQ(m_Ann.Await<net::PlayerPurchaseCompletedWithConditionResponse>().PurchaseState,
            PurchaseState::Incomplete);
  EXPECT_THAT(Worn(), ElementsAre(Shirt));
  EXPECT_THAT(m_Dropped, IsEmpty());
  EXPECT_EQ(Money(), 100 - 80 + 10);
}

TEST_F(MatchItemsTest, WhoeverCanNoLongerDecideAtTheShopGetsWhatHeHasPaidFor) {
  DynamicStatistics& state = m_Match.Actor(Ann).Dynamic();
  const std::pair<const char*, std::function<void()>> troubles[] = {
      {"a push", [&] { m_Match.Place(Ann, 60, 50); }},
      {"a stun", [&] { state.IsStun = true; }},
      {"a lost connection", [&] { m_Ann.Disconnect(); }},
      {"a fall", [&] { m_Match.Strike(Ann); }}};
  for (const auto& [name, begin] : troubles) {
    SCOPED_TRACE(name);
    // Each round undoes the previous trouble: Ann returns, is no longer stunned and joins again if
    // needed. The fall has to be last, as nothing here would raise her again.
    m_Match.Place(Ann, 50, 50);
    m_Match.Server().Shops.AddShopProducts(LostAndFound, LostAndFound, {50, 50});
    state.IsStun = false;
    if (!m_Ann.IsConnected()) m_Match.Join(Ann);
    Give(OldShirt, ItemGroupType::Equipment);
    Give(-1, ItemGroupType::Currency, 80);
    EXPECT_EQ(
        Purchase(Buy(LostAndFound, Shirt, ItemGroupType::Equipment, TransactionState::BuyAndEquip)),
        PurchaseState::CompletedWithKeepItem);
    // As long as nothing happens, the purchase stays undecided and the old shirt stays on.
    m_Match.Run(1);
    EXPECT_THAT(Worn(), ElementsAre(OldShirt));
    begin();
    m_Match.Run(0.1);
    EXPECT_THAT(Worn(), ElementsAre(Shirt));
  }
}

TEST_F(MatchItemsTest, WhoeverTakesUpAWeaponIsSeen) {
  constexpr int32_t ChalkDust = 1009, Bow = 120;
  const DynamicStatistics& state = m_Match.Actor(Ann).Dynamic();
  CombatSystem::I().ApplyItem(ChalkDust, &m_Match.Actor(Ann), {}, 0);
  m_Match.Run(0.1);
  // Without this check the test could pass although Ann had never become invisible.
  ASSERT_TRUE(state.IsInvisibility);
  Give(Bow, ItemGroupType::Weapon);
  m_Match.Run(0.1);
  EXPECT_FALSE(state.IsInvisibility);
}

}  // namespace
}  // namespace battle
