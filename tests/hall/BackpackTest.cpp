/*
 * Opens, uses, sells and salvages a player's belongings with taps, and compares the game's
 * inventory with the lobby's. A test puts items into the profile before the phone signs in, opens
 * a page of the inventory and presses its buttons. The lobby can be told to answer late, with an
 * error or not at all, so that the tests see whether an item is lost or used twice. The tests of
 * packs go further into the screen that turns over the cards.
 */
#include "../../peers/Clock.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Progress.h"
#include "../../peers/lobby/Tables.h"
#include "HallTest.h"
#include "data/tables/ShopTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "hall/features/PackFeature.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/shop/PremiumShopRecords.h"
#include "ui/shop/packs/VornLayerOpenPack.h"
#include "ui/widgets/items/BridgeUI.h"

namespace hall {
namespace {

using economy::VornInventoryManager;

constexpr int32_t StrawHat = 2201, PartyHat = 2202, OwlCard = 2101, Fluff = 1103,
                  CardPackTicket = 202;
constexpr int32_t ChalkStub = 1101, ExtraLessons = 1204, FourLeafClover = 1205, Megaphone = 1201;
constexpr int32_t BronzeLunchbox = 3101, GoldenLunchbox = 3103, CardPack = 3105;

class HallBackpackTest : public HallTest {
 protected:
  // Kind is the name of the item's category that peer::Give expects: "Item", "Reward" or
  // "Equipment".
  struct Thing {
    const char* Kind;
    int32_t Id;
    int32_t Amount = 1;
  };

  // Signs in a new player who owns exactly these items.
  Phone& EnterWith(std::initializer_list<Thing> things) {
    // The new player's id is worked out before the phone exists: with no phones yet it is 1, with
    // one phone 2. The items have to be in the profile before Enter, because the game shows what
    // it gets on signing in.
    peer::Profile& profile = Lobby().ProfileOf(int32_t(m_Phones.size()) + 1);
    for (const Thing& each : things) peer::Give(profile, each.Kind, each.Id, each.Amount);
    return Enter();
  }
  static void OpenPage(Phone& phone, const char* toggle) {
    // The inventory is opened only if it isn't there yet, so this also serves for changing from
    // one page to another.
    if (!phone.Shows("VornLayerHallInventory")) phone.Tap("HallInventoryButton");
    phone.Tap(toggle);
    phone.Wait(0.5);
  }
  // Holds a finger on an item until it can be dragged, and drops it on the salvage area.
  static void ChooseForSalvage(Phone& phone, int32_t itemId) {
    const engine::Vector2 to = phone.Reach("DragAreaTargetDrop");
    const auto cells = engine::FindAll<ui::BridgeUI>();
    // Empty cells have no item and are passed over. The name is checked as well, since the same
    // kind of cell is used elsewhere. If nothing fits, ASSERT_NE leaves only this method and the
    // calling test goes on.
    const auto cell = std::ranges::find_if(cells, [&](const auto& each) {
      return each->BridgeItem && each->BridgeItem->Id == itemId &&
             each->GetObject().Name() == "SalvageCell";
    });
    ASSERT_NE(cell, cells.end()) << itemId;
    // Corners 0 and 2 lie opposite each other, so their mean is the middle of the cell, where the
    // finger is put down.
    const auto corners = engine::RectOf((*cell)->GetObject()).WorldCorners();
    phone.Carry({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2}, to);
  }
};

TEST_F(HallBackpackTest, ThingsAreSoldUsedAndOpened) {
  Phone& ann = EnterWith({{"Item", ChalkStub, 120},
                          {"Item", ExtraLessons, 2},
                          {"Item", Megaphone},
                          {"Reward", BronzeLunchbox, 3},
                          {"Equipment", StrawHat}});
  OpenPage(ann, "LootBoxToggle");
  Picture("backpack-1-boxes");
  EXPECT_FALSE(ann.Shows("SellButton")) << "a lunchbox has no price";
  ann.Tap("ButtonActionUseItem");
  ann.Reach("VornLayerOpenPack/CloseButton");
  EXPECT_TRUE(ann.Shows("Boxes/Common"));
  Picture("backpack-2-box");
  ExpectInStep(ann);
  ann.Tap("VornLayerOpenPack/CloseButton");

  OpenPage(ann, "MaterialToggle");
  Picture("backpack-3-materials");
  ann.Tap("SellButton");
  // The typed 5 is overruled: the minimum sets the amount to 1 and the next tap makes it 2. The
  // cost of 4 is then the price of two pieces. Had the minimum button done nothing, the amount
  // would be 6.
  ann.Type("AmountInputField", "5");
  ann.Tap("MinAmountButton");
  ann.Tap("IncreaseAmountButton");
  EXPECT_EQ(ann.TextOf("CostText"), "4");
  Picture("backpack-4-sell");
  ann.Tap("ConfirmButton");
  ann.Wait(0.5);
  EXPECT_FALSE(ann.Shows("SellButton")) << "whoever goes on tapping sells nothing else";
  ExpectInStep(ann);

  OpenPage(ann, "UtilityToggle");
  Picture("backpack-5-boosters");
  ann.Tap("ButtonActionUseItem");
  EXPECT_TRUE(Reads(ann, "BOOSTER_ACTIVATED"));
  ExpectInStep(ann);
  ann.Tap("VornLayerHallInventory/CloseButton");
  EXPECT_TRUE(ann.Shows("ExpBoosterItem"));
  Picture("backpack-6-booster-runs");
}

TEST_F(HallBackpackTest, WhoeverGoesOnTappingUsesOneBooster) {
  Phone& ann = EnterWith({{"Item", FourLeafClover, 9}});
  OpenPage(ann, "UtilityToggle");
  // The finger rests on the label with the amount, 9. Tapping the same point again and again hits
  // whatever lies there, as a real finger would.
  const engine::Vector2 place = ann.Reach("9");
  Lobby().Make({.Delay = 0.5});  // the busy screen takes some of the taps
  // 15 taps, 0.16 seconds apart, last 2.4 seconds, while each answer takes half a second. So some
  // taps fall into the wait and some come after the answer, and still only one booster may go.
  for (int taps = 0; taps < 15; ++taps) {
    ann.TapAt(place);
    ann.Wait(0.16);
  }
  Lobby().Make({});
  // Gives late answers time to arrive before the books are read: 9 - 1 = 8.
  ann.Wait(2);
  EXPECT_EQ(Lobby().Read(1).Items.back().Amount, 8);
}

TEST_F(HallBackpackTest, ABoosterForMatchesRunsOutWithThem) {
  Phone& ann = EnterWith({{"Item", FourLeafClover, 2}});
  OpenPage(ann, "UtilityToggle");
  for (int uses = 0; uses < 2; ++uses) {
    ann.Tap("ButtonActionUseItem");
    ann.Wait(0.5);
  }
  // A booster that has run out may be gone from the list, so an empty list counts as 0 matches.
  const auto matchesLeft = [&] {
    const auto running = peer::DescribeProfile(Lobby().Read(1))->UserBoosterList;
    return running.IsNoneOrEmpty() ? 0 : running[0]->RemainingTime;
  };
  // Two boosters of the same kind add up to one that lasts 10 matches, 5 for each. The ten results
  // credited below use them up exactly.
  EXPECT_EQ(matchesLeft(), 10);
  net::UserEndMatchData result;
  result.UserId = 1;
  for (int match = 0; match < 10; ++match) Lobby().Get<peer::Progress>().Credit(result, false);
  EXPECT_EQ(matchesLeft(), 0);
}

TEST_F(HallBackpackTest, CardsOfAPackAreTurnedOverOneByOneOrAllTogether) {
  Phone& ann = Enter();
  const auto contents = net::New<net::UserInventory>();
  for (const int32_t card : {2102, 2104, 2101, 2114}) {
    contents->BackpackItemList.Add(peer::DescribeGoods(peer::Goods("Equipment", card)));
  }
  const auto price = net::New<net::ItemPrice>();
  price->Price = 6;
  price->CurrencyId = net::ZarnCurrency::Ticket;
  PackFeature& packs = ann.GetHall().Get<PackFeature>();
  // The contents are handed to the screen directly, without a purchase, so which cards come and in
  // which order is known.
  packs.Open(contents, price);
  ann.Wait(1);
  Picture("pack-1-opens");
  ann.Reach("OpenAllButton");
  Picture("pack-2-dealt");
  ann.Tap("CardObjects/Card");
  // The first card in the list, 2102, is turned over alone. The third, 2101, must still be hidden
  // at this point.
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("Cap Card"); }, 2));
  EXPECT_FALSE(ann.Shows("Owl Card"));
  Picture("pack-3-one");
  ann.Tap("OpenAllButton");
  // While the cards are being turned the screen can't be closed. Reaching the button for another
  // draw shows that this is over.
  EXPECT_FALSE(ann.Shows("VornLayerOpenPack/CloseButton"));
  ann.Reach("DrawAgainButton");
  for (const char* name : {"Cap Card", "Glove Card", "Owl Card", "Headmaster Card"}) {
    EXPECT_TRUE(ann.Shows(name)) << name;
  }
  Picture("pack-4-all");

  int draws = 0;
  // The callback only counts, so nothing is drawn or paid here. ShowDrawAgain then brings back the
  // button that the tap has hidden.
  packs.Screen().DrawAgainCallback = [&] { ++draws; };
  ann.Tap("DrawAgainButton");
  EXPECT_EQ(draws, 1);
  EXPECT_FALSE(ann.Shows("DrawAgainButton")) << "a second tap would pay twice";
  packs.Screen().ShowDrawAgain();
  ann.Tap("VornLayerOpenPack/CloseButton");
  EXPECT_TRUE(ann.CanTap("HallInventoryButton"));
}

TEST_F(HallBackpackTest, ABoxOpensWithTheAnimationOfItsRarity) {
  Phone& ann = EnterWith({{"Reward", GoldenLunchbox}});
  OpenPage(ann, "LootBoxToggle");
  ann.Tap("ButtonActionUseItem");
  ann.Reach("VornLayerOpenPack/CloseButton");
  // The golden box has to open as "Epic", while the bronze one in the first test opens as
  // "Common".
  EXPECT_TRUE(ann.Shows("Boxes/Epic"));
  Picture("backpack-golden");
}

TEST_F(HallBackpackTest, ABoxOfCardsIsOpenedAsAPack) {
  Phone& ann = EnterWith({{"Reward", CardPack}});
  OpenPage(ann, "LootBoxToggle");
  ann.Tap("ButtonActionUseItem");
  ann.Tap("CardObjects/Card");
  ann.Tap("VornLayerOpenPack/CloseButton");
  ExpectInStep(ann);
}

TEST_F(HallBackpackTest, ATicketOpensItsPackAlsoWhenThatIsNoLongerSold) {
  constexpr int32_t OnePack = 3;
  Phone& ann = EnterWith({{"Item", CardPackTicket}});
  Lobby();
  // The pack is taken off sale in the lobby's table after the player has signed in. Her ticket
  // must still open it, but the screen may not offer another draw.
  peer::FindRow<data::GachaponContainerTicket>(OnePack)->IsActive = 0;
  OpenPage(ann, "LootBoxToggle");
  ann.Tap("ButtonActionUseItem");
  ann.Tap("OpenAllButton");
  ann.Reach("VornLayerOpenPack/CloseButton");
  EXPECT_FALSE(ann.Shows("DrawAgainButton"));
  ExpectInStep(ann);
  EXPECT_EQ(VornInventoryManager::I().BackpackCardList.Count(), 3);
}

TEST_F(HallBackpackTest, ThingsAreTakenApart) {
  Lobby();
  // Rewrites the recipe of the straw hat before anyone signs in: all parts except the fluff become
  // coins. Salvaging it then has to handle a currency beside an item.
  for (const auto& part : peer::RowsOf<data::AlchemyDetail>()) {
    if (part->AlchemyId != StrawHat || part->ItemId == Fluff) continue;
    part->MaterialType = data::MaterialType::VirtualCurrency;
    part->ItemId = int32_t(net::ZarnCurrency::Coin);
  }
  Phone& ann = EnterWith({{"Equipment", StrawHat},
                          {"Equipment", PartyHat},
                          {"Equipment", OwlCard},
                          {"Item", Fluff, 120}});
  ann.Tap("SubMenuButton");
  ann.Tap("ForgeButton");
  ann.Wait(0.6);
  Picture("salvage-1-open");
  EXPECT_FALSE(ann.Shows("SalvageButton"));
  ChooseForSalvage(ann, StrawHat);
  ChooseForSalvage(ann, PartyHat);
  Picture("salvage-2-chosen");
  ann.LoseConnection();
  ann.Wait(1);
  // The drop in the connection must clear the choice, and both hats must still be there, since
  // they are chosen again below.
  EXPECT_FALSE(ann.Shows("SalvageButton")) << "the lobby has taken nothing";
  ExpectInStep(ann);

  ChooseForSalvage(ann, PartyHat);
  ChooseForSalvage(ann, StrawHat);
  // Of the two hats chosen again, one is taken back before salvaging, so this also tries the
  // cancel button.
  ann.Tap("SalvageItemCancelButton");
  ann.Tap("SalvageButton");
  const auto tellsOfFluff = [] {
    return std::ranges::any_of(engine::FindAll<engine::Label>(), [](const auto& label) {
      return label->Text.find("Fluff x4") != std::string::npos;
    });
  };
  // She owned 120 pieces of fluff before. The message has to name the 4 she gains, not an amount
  // taken from how the new total is split into stacks.
  EXPECT_TRUE(ann.WaitFor(tellsOfFluff, 3)) << "and not 124 - 99";
  Picture("salvage-3-done");
  ExpectInStep(ann);
  ann.Tap("VornLayerSalvage/CloseButton");
  EXPECT_TRUE(ann.CanTap("HallInventoryButton"));
}

TEST_F(HallBackpackTest, NothingIsLostOrDoubledWhateverTheLobbyAnswers) {
  Phone& ann = EnterWith({{"Reward", BronzeLunchbox, 10}, {"Item", ChalkStub, 9}});
  OpenPage(ann, "LootBoxToggle");
  // Counts the boxes as the game sees them, not as the lobby does. The right phone has to be
  // chosen first, because the manager is reached through a global instance.
  const auto boxes = [&] {
    ann.Use();
    return VornInventoryManager::I().BackpackLootBoxList[0]->Quantity;
  };
  const auto collect = [&] { ann.Tap("VornLayerOpenPack/CloseButton"); };
  // An error answer must not cost a box. The count of 9 after the next opening confirms it, as
  // there were 10.
  Lobby().Make({.Status = 503});
  ann.Tap("ButtonActionUseItem");
  ann.Tap("VornLayerErrorPanel/Buttons");
  ExpectInStep(ann);

  Lobby().Make({.Delay = 12});
  ann.Tap("ButtonActionUseItem");
  // After 11 of the 12 seconds the button has to work again. The answer then comes late and still
  // opens the box, which collect() closes.
  ann.Wait(11);
  EXPECT_TRUE(ann.CanTap("ButtonActionUseItem")) << "still busy";
  collect();
  EXPECT_EQ(boxes(), 9);
  ExpectInStep(ann);

  Lobby().Make({.IsSilent = true});
  ann.Tap("ButtonActionUseItem");
  ann.Wait(11);
  EXPECT_EQ(boxes(), 9) << "nobody has said that one is gone";
  Lobby().Make({});
  // The silent request did take a box in the lobby, though the game still shows 9. The next tap
  // reveals the difference: the game checks its items and goes to 8, without opening a further
  // box.
  ann.Tap("ButtonActionUseItem");
  EXPECT_TRUE(Reads(ann, "ITEMS_CHECKING"));
  EXPECT_TRUE(ann.WaitFor([&] { return boxes() == 8; })) << "but the lobby knows";
  ann.Wait(1);
  ExpectInStep(ann);

  const auto point = ann.Reach("ButtonActionUseItem");
  // Two taps on one point without a pause may open one box only, so 8 becomes 7.
  for (int tap = 0; tap < 2; ++tap) ann.TapAt(point);
  collect();
  EXPECT_EQ(boxes(), 7);
  ExpectInStep(ann);
}

}  // namespace
}  // namespace hall
