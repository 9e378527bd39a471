/*
 * Checks the backpack, the quick slot bar and the shop by touching them and comparing what they
 * ask for. The fixture copies a screen's prefab onto a canvas, connects it to the inventory and
 * replaces its callbacks with ones that write a line of text. Gestures are built from single touch
 * events with time running between them, since holding, lingering and pausing decide what a
 * gesture means. TakeWishes returns the recorded lines and empties the list, so each check covers
 * what happened since the one before.
 */
#include <gtest/gtest.h>
#include <string>
#include <string_view>
#include <tuple>
#include <utility>
#include <vector>

#include "../../battle/client/ItemsTest.h"
#include "engine/content/Assets.h"
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/device/Window.h"
#include "engine/input/Input.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Shared.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/RectTransform.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "ui/hud/items/ShopItemUI.h"
#include "ui/hud/items/VornInventory.h"
#include "ui/hud/items/VornLayerInventory.h"
#include "ui/hud/items/VornLayerShop.h"
#include "ui/hud/items/VornQuickSlot.h"
#include "ui/widgets/buttons/CooldownUI.h"
#include "ui/widgets/items/BridgeUI.h"

namespace ui {
namespace {

using engine::Ref;
using engine::TouchPhase;
using engine::Vector2;
using Wishes = std::vector<std::string>;

// One item screen, operated by touch on a display where a unit of the interface is not a pixel. Its
// requests are recorded as texts.
class ItemScreensTest : public battle::client::ItemsTest {
 protected:
  ItemScreensTest()
      : ItemsTest({.ContentFolders = {"content"}, .WindowWidth = 1920, .WindowHeight = 1080}) {
    m_Canvas->AddComponent<engine::CanvasScaler>();
    m_Canvas->AddComponent<engine::Canvas>();
    // In the backpack, cell 0 then holds Milk (1001), cell 1 SportsDrink (1005) and cell 2
    // Raincoat (2003). The worn CommonFoil is item 102.
    for (const int32_t item : {Milk, SportsDrink, Raincoat}) PickUp(item, item == Raincoat ? 1 : 3);
    Wear(CommonFoil);
  }

  template <class Screen>
  Screen& Show(const std::string& name) {
    const auto original =
        engine::Assets::Current().LoadTemplate("Prefab/Layer/BattleGround/" + name);
    return *engine::Object::Copy(original, m_Canvas)->GetComponent<Screen>();
  }
  VornInventory& OpenBackpack() {
    auto& screen = Show<VornLayerInventory>("VornLayerInventory");
    screen.SetSystem(*m_Inventory);
    VornInventory& page = *screen.Inventory;
    // These callbacks note the request and leave the inventory as it is. That is why a test can
    // drop or swap the same cell repeatedly and still find the same item there.
    page.m_OnUseItem = [this](Slot item) { Note("use {0}", item->ItemId); };
    page.m_OnEquip = [this](Slot item, int, int) { Note("equip {0}", item->ItemId); };
    page.m_OnUnEquip = [this](Slot item, int) { Note("unequip {0}", item->ItemId); };
    page.m_OnDrop = [this](Slot item, int count) { Note("drop {0} x{1}", item->ItemId, count); };
    page.m_OnSortItem = [this](int a, int b) { Note("swap {0} {1}", a, b); };
    screen.OpenBackpackItem();
    Run(0.04);
    return page;
  }

  void Note(std::string_view format, const auto&... values) {
    m_Wishes.push_back(engine::Format(format, values...));
  }
  Wishes TakeWishes() { return std::exchange(m_Wishes, {}); }

  static Vector2 At(engine::Object& element) {
    const auto corners = engine::RectOf(element).WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
  }
  static Vector2 At(const Ref<BridgeUI>& cell) { return At(cell->GetObject()); }
  void Touch(TouchPhase phase, Vector2 point, int finger = 0) {
    engine::Input::Current().FeedTouch(finger, phase, point);
    // Each event costs 0.02 seconds, so a Tap takes 0.04. This counts towards the waits in the
    // tests.
    Run(0.02);
  }
  void Tap(Vector2 point) {
    Touch(TouchPhase::Began, point);
    Touch(TouchPhase::Ended, point);
  }
  void Carry(Vector2 from, Vector2 to, double hold = 0.4, double linger = 0) {
    Touch(TouchPhase::Began, from);
    // The default hold is long enough to lift an item, while a hold of 0 makes the same movement a
    // scroll. The first small move starts the drag close to the item before the finger jumps to
    // its target, and linger is the time it rests there before letting go.
    Run(hold);
    // Barely a drag.
    const float start = 3 * engine::Window::Current().PixelsPerMillimetre();
    Touch(TouchPhase::Moved, from + Vector2{0, start});
    Touch(TouchPhase::Moved, to);
    Run(linger);
    Touch(TouchPhase::Ended, to);
  }

  // Created before the constructor's body runs, which already adds components to it.
  Ref<engine::Object> m_Canvas = engine::Object::Create("Canvas");
  Wishes m_Wishes;
};

TEST_F(ItemScreensTest, OnlyTwoQuickTapsOnTheSameCellUseOrEquip) {
  const auto& cells = OpenBackpack().Cells();
  // Nothing is asked for here: the first two taps hit different cells, and the third comes 0.6
  // seconds after the second.
  Tap(At(cells[0]));
  Tap(At(cells[2]));
  Run(0.6);
  Tap(At(cells[2]));
  EXPECT_EQ(TakeWishes(), Wishes{});
  // The tap on 2 pairs with the one just before the check and equips. The next two on 0 make a
  // pair and use the Milk; the last tap on 0 begins a new pair, so it asks for nothing.
  for (const int cell : {2, 0, 0, 0}) Tap(At(cells[cell]));
  EXPECT_EQ(TakeWishes(), (Wishes{"equip 2003", "use 1001"}));
}

TEST_F(ItemScreensTest, WhereAnItemIsLetGoDecidesWhatBecomesOfIt) {
  VornInventory& page = OpenBackpack();
  const auto& cells = page.Cells();
  const Vector2 weapon = At(page.EquipmentCells()[0]);
  const Vector2 outside{20, 300};
  const Vector2 trash = At(*page.GetObject().Find("TrashArea"));
  // A count of 0 stands for the whole stack. Letting go on the starting cell does nothing, and
  // neither does dragging the weapon onto the Milk. The Raincoat dragged to cell 7, beyond the
  // three stacks picked up, is equipped and not moved.
  for (const auto& [from, to, wishes] : {std::tuple{At(cells[0]), outside, Wishes{"drop 1001 x0"}},
                                         {At(cells[1]), trash, {"drop 1005 x0"}},
                                         {At(cells[0]), At(cells[0]), {}},
                                         {At(cells[0]), At(cells[1]), {"swap 0 1"}},
                                         {At(cells[2]), At(cells[7]), {"equip 2003"}},
                                         {weapon, At(cells[0]), {}},
                                         {weapon, trash, {"drop 102 x0"}},
                                         {weapon, outside, {"drop 102 x0"}}}) {
    Carry(from, to);
    EXPECT_EQ(TakeWishes(), wishes);
  }
  // A quick slot is filled without any of the recorded callbacks, so the shortcut list is checked.
  Carry(At(cells[0]), At(page.QuickSlotCells()[4]));
  EXPECT_EQ(Shortcuts()[4], Milk);
}

TEST_F(ItemScreensTest, WhileAFingerCarriesAnItemAnotherOneDoesNothing) {
  VornInventory& page = OpenBackpack();
  const auto& cells = page.Cells();
  const Vector2 outside{20, 300};
  using enum TouchPhase;
  // The other finger rests on an item, taps it, or has dragged something to where items are
  // dropped.
  for (const auto& [place, hold, end] : {std::tuple{At(cells[1]), 0.4, At(cells[1])},
                                         {At(cells[1]), 0.0, At(cells[1])},
                                         {At(cells[1]), 0.0, outside}}) {
    Touch(Began, At(cells[0]), 1);
    Run(0.2);
    Touch(Began, place, 2);
    // Even with no extra hold, finger 1 has been down for 0.44 seconds by now, enough to lift the
    // item, and finger 2 for 0.22. With the extra 0.4, finger 2 has also waited long enough to
    // lift one.
    Run(0.2 + hold);
    Touch(Moved, At(cells[0]) + Vector2(0, 80), 1);
    Touch(Moved, end, 2);
    Touch(Ended, end, 2);
    EXPECT_EQ(TakeWishes(), Wishes{});
    // The first finger's drag must have survived the other's release, so it can still drop its
    // item.
    Touch(Moved, outside, 1);
    Touch(Ended, outside, 1);
    EXPECT_EQ(TakeWishes(), Wishes{"drop 1001 x0"});
  }
}

TEST_F(ItemScreensTest, WhileRearrangingTapsSwapInPairsAndNothingIsUsedOrLifted) {
  VornInventory& page = OpenBackpack();
  const auto& cells = page.Cells();
  Tap(At(*page.GetObject().Find("SortToggle")));
  // Cell 2 is picked first. The tap on cell 7 does not complete the pair, but the one on 0 does,
  // giving swap 2 0. Tapping 1 repeatedly swaps nothing until 2 follows, giving swap 1 2.
  for (const int cell : {2, 7, 0, 1, 1, 1, 2}) Tap(At(cells[cell]));
  Carry(At(cells[0]), {20, 300});
  EXPECT_EQ(TakeWishes(), (Wishes{"swap 2 0", "swap 1 2"}));

  // Reopening the page ends rearranging, so the same drag drops the item again.
  page.Close();
  page.Open();
  Run(0.04);
  Carry(At(cells[0]), {20, 300});
  EXPECT_EQ(TakeWishes(), Wishes{"drop 1001 x0"});
}

TEST_F(ItemScreensTest, AFingerThatMovesAtOnceScrollsInsteadOfLifting) {
  const auto& cells = OpenBackpack().Cells();
  const Vector2 before = At(cells[1]);
  // With no hold the finger moves up by 90 pixels and rests for half a second while the list
  // follows. At least 30 of them must show in the cell's position.
  Carry(before, before + Vector2{-700, 90}, 0, 0.5);
  EXPECT_GT(At(cells[1]).y, before.y + 30);
  EXPECT_EQ(TakeWishes(), Wishes{});
}

TEST_F(ItemScreensTest, TheQuickSlotBarUsesDropsOneOrAfterAWaitDropsAll) {
  VornQuickSlot& bar = *Show<VornLayerQuickSlot>("VornLayerQuickSlot").m_QuickSlot;
  bar.Setup(*m_Inventory);
  bar.m_OnUseItem = [this](Slot item) { Note("use {0}", item->ItemId); };
  bar.m_OnDrop = [this](Slot item, int count) { Note("drop {0} x{1}", item->ItemId, count); };
  Run(0.04);
  const Vector2 discard = At(*bar.GetObject().Find("DropArea"));
  Tap(At(bar.Buttons[0]));
  Tap(At(bar.Buttons[3]));
  Touch(TouchPhase::Began, discard, 1);  // The other thumb throws nothing away.
  // The three carries give three drops. The first lingers 2.1 seconds but ends on its own button,
  // so it asks for one, although another finger rests on the discard area. The second waits 1.8
  // seconds over that area and still asks for one; the third waits 2.1 and asks for 0, the whole
  // stack.
  Carry(At(bar.Buttons[1]), At(bar.Buttons[1]), 0.4, 2.1);
  Touch(TouchPhase::Ended, discard, 1);
  Carry(At(bar.Buttons[1]), discard, 0.4, 1.8);
  Carry(At(bar.Buttons[1]), discard, 0.4, 2.1);
  // The finished use starts the cooldown, so the tap that follows asks for nothing.
  m_Inventory->OnInventoryFinishUseItem(*Stack(Milk, 2));
  Tap(At(bar.Buttons[0]));
  EXPECT_EQ(TakeWishes(), (Wishes{"use 1001", "drop 1005 x1", "drop 1005 x1", "drop 1005 x0"}));
}

TEST_F(ItemScreensTest, AQuickFingerDoesNotUseWhatRefillsAQuickSlot) {
  VornQuickSlot& bar = *Show<VornLayerQuickSlot>("VornLayerQuickSlot").m_QuickSlot;
  bar.Setup(*m_Inventory);
  bar.m_OnUseItem = [this](Slot item) { Note("use {0}", item->ItemId); };
  for (const int32_t item : {Whistle, Curry, FirstAid, Plasters}) PickUp(item);
  m_Inventory->OnInventoryFinishUseItem(*Stack(Milk, 0));
  // The taps come about 0.34 seconds apart and span 1.7 seconds in all, yet none uses the new
  // item. After a pause of 0.6 seconds one does, so it is the time since the last tap that counts,
  // not the time since the refill.
  for (int tap = 0; tap < 5; ++tap) {
    Run(0.3);
    Tap(At(bar.Buttons[0]));
  }
  EXPECT_EQ(TakeWishes(), Wishes());
  Run(0.6);
  Tap(At(bar.Buttons[0]));
  EXPECT_EQ(TakeWishes(), (Wishes{"use 1003"}));
}

TEST_F(ItemScreensTest, ACooldownOnTheQuickSlotBarRunsOnWhileTheBarIsHidden) {
  VornQuickSlot& bar = *Show<VornLayerQuickSlot>("VornLayerQuickSlot").m_QuickSlot;
  bar.Setup(*m_Inventory);
  m_Inventory->OnInventoryFinishUseItem(*Stack(Milk, 2));
  Run(0.04);
  const auto left = [&] { return std::stoi(bar.Buttons[0]->Cooldown->CooldownText->Text); };
  const int before = left();
  bar.GetObject().SetActive(false);
  // No frame updates the visible text during these two seconds, but the number must be 2 lower
  // once the bar is back.
  Run(2);
  bar.GetObject().SetActive(true);
  Run(0.04);
  EXPECT_EQ(left(), before - 2);
}

TEST_F(ItemScreensTest, ShopPricesRoundDown) {
  // 99 less 25% is 74.25 and becomes 74. A discount above 100% stops at 0 instead of going
  // negative, and 55 plus 10% is 60.5 and becomes 60.
  EXPECT_EQ(VornLayerShop::DiscountedPrice(99, 25), 74);
  EXPECT_EQ(VornLayerShop::DiscountedPrice(99, 120), 0);
  EXPECT_EQ(VornLayerShop::OverchargedPrice(55, 10), 60);
}

TEST_F(ItemScreensTest, TheShopSellsOnlyWhatIsInStockAndAffordable) {
  auto& shop = Show<VornLayerShop>("VornLayerShop");
  shop.Init(*m_Inventory);
  shop.OnPurchase = [this](const ShopEntry& entry, auto) { Note("buy {0}", entry.ItemId); };
  const auto product = engine::New<net::ShopDetail>();
  product->Id = Plasters;
  product->ItemGroupType = net::ItemGroupType::Item;
  product->Price = 20;
  product->CurrentAmount = 1;
  shop.CreateShopItem({product});
  Run(0.04);
  const Vector2 buy =
      At(*shop.GetObject().Find("Window/Body/Details/TextBoxContainer/AlertPopUp/GroupBuy2"));
  Tap(buy);
  EXPECT_EQ(TakeWishes(), Wishes{});
  // Exactly the price is enough. The callback takes no money, so the refusal at the end comes from
  // the sold-out reply and not from an empty purse.
  m_Inventory->SetMoney(20);
  Tap(buy);
  EXPECT_EQ(TakeWishes(), Wishes{"buy 1003"});

  net::PlayerPurchaseItemResponse soldOut;
  soldOut.ProductId = Plasters;
  soldOut.ItemGroupType = net::ItemGroupType::Item;
  shop.UpdateItemShop(soldOut);
  Tap(buy);
  EXPECT_EQ(TakeWishes(), Wishes{});
}

}  // namespace
}  // namespace ui
