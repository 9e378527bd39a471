/*
 * Opens the fitting room for a small account and checks what its pages show and what they ask for.
 * A test adds inventories first, then calls OpenRoom, which hands the account to the inventory
 * manager, connects the callbacks and shows the room. The callbacks change nothing and only note
 * each request as text, which TakeWishes returns and clears. Because of this, several gestures can
 * be tried in a row on the same unchanged item.
 */
#include <gmock/gmock.h>

#include "../hud/HudScene.h"
#include "economy/inventory/ClassLooks.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "net/protocol/player/UserFullData.h"
#include "ui/wardrobe/VornAppearance.h"
#include "ui/wardrobe/VornCard.h"
#include "ui/wardrobe/VornHairStyle.h"
#include "ui/wardrobe/VornLayerCharacterCustomize.h"
#include "ui/wardrobe/VornUniform.h"
#include "ui/widgets/items/BridgeUI.h"

namespace ui {
namespace {

using engine::New;
using engine::TouchPhase;
using testing::IsEmpty;
using Item = engine::Shared<net::UserItem>;
using Slot = IVornInventory::Slot;
using Wishes = std::vector<std::string>;

constexpr int32_t StrawHat = 2201, PartyHat = 2202, Glasses = 2203, Bag = 2206;
// These ids serve as both row ids and uids here, so the tests can name an item by one number in
// the wishes, in the loadouts and in CellOf.
constexpr int32_t OwlCard = 2101, Armband = 2103, Glove = 2104;
constexpr int32_t Bob = 2304, Pigtails = 2305, FencerUniform = 2351, FreshmanUniform = 2355;
constexpr int32_t Fencer = 1, Freshman = 5;
constexpr int64_t Hour = 3600, Day = 24 * Hour;

// A girl who wears the clothes of a freshman. The uid of each item is the id of its row.
class FittingRoomTest : public testing::Test, public HudScene {
 protected:
  // Both loadouts wear the hair Bob, each with the uniform of its class, and the account's current
  // class is Freshman. These items must also be in the inventory, because the loadouts refer to
  // them only by uid.
  FittingRoomTest() : HudScene(true) {
    m_Account->Data = New<net::UserData>();
    m_Account->Data->Gender = uint8_t(net::CharacterGender::Female);
    m_Account->Data->UnlockedSlot = New<net::AccountUnlocked>();
    m_Account->Data->UnlockedSlot->CardSlot = 3;  // unlocks both slots of the left arm, 0 and 6
    data::UserCache()->SetCurrentCharacterFullData(m_Account);
    Own->UserDetail->UserAppearance = New<net::UserAppearance>();
    Own->UserDetail->UserAppearance->LoadoutClassId = Freshman;
    m_Freshman->ClassId = Freshman;
    m_Freshman->SkinUids = {Bob, FreshmanUniform};
    m_Fencer->ClassId = Fencer;
    m_Fencer->SkinUids = {Bob, FencerUniform};
    // The arguments after the id are the seconds left and the colour, so the 0 stands for an item
    // without an end.
    Add("Appearance", {Thing(Bob, 0, 1), Thing(Pigtails, 0, 1), Thing(FreshmanUniform, 0, 5),
                       Thing(FencerUniform, 0, 8)});
  }
  ~FittingRoomTest() override { EXPECT_THAT(Problems, IsEmpty()); }

  // With secondsLeft at 0 the expiry date is left unset, which marks an item that is kept for
  // good. Other values are counted from the current time: 3600 gives a date one hour ahead.
  static Item Thing(int32_t id, int64_t secondsLeft = 0, int32_t colorId = 0) {
    const Item item = New<net::UserItem>();
    item->Id = item->ItemId = id;
    item->ObjectType = "Equipment";
    item->Amount = 1;
    item->ColorId = colorId;
    if (secondsLeft != 0) item->ExpireDate = int32_t(engine::Time::UnixSeconds() + secondsLeft);
    return item;
  }
  // Appends a new inventory with 100 places, the number behind the slash in the amount text. A
  // second call with the same type would add another inventory instead of filling the first.
  void Add(const char* type, const economy::Items& items) {
    const auto inventory = New<net::UserInventory>();
    inventory->InventoryType = type;
    inventory->Capacity = 100;
    inventory->BackpackItemList = items;
    m_Account->InventoryList.Add(inventory);
  }
  VornLayerCharacterCustomize& OpenRoom() {
    // The manager is set up from the account here, so a test adds its items before it opens the
    // room.
    Owned().SetupPlayerInventory(*m_Account, {m_Freshman, m_Fencer});
    auto& room = Open<VornLayerCharacterCustomize>("CommunityHall/VornLayerCharacterCustomize");
    room.Init(Owned(), m_Looks);
    room.Card().OnMessage = [this](const std::string& text) { Note("{0}", text); };
    room.OnSelectLoadout = [this](int32_t classId) { Note("show {0}", classId); };
    // The casts give both pages one common type, without which the list in braces could not be
    // deduced.
    for (WornPage* page :
         {static_cast<WornPage*>(&room.Appearance()), static_cast<WornPage*>(&room.Card())}) {
      page->m_OnEquip = [this](const Slot& item, int slot, int classId) {
        Note("equip {0} {1} {2}", item->ItemId, slot, classId);
      };
      page->m_OnUnEquip = [this](const Slot& item, int classId) {
        Note("take off {0} {1}", item->ItemId, classId);
      };
    }
    // Skins are asked for by uid, while the pages above pass the whole item and, for putting on, a
    // slot.
    for (SkinPage* page :
         {static_cast<SkinPage*>(&room.Uniform()), static_cast<SkinPage*>(&room.HairStyle())}) {
      page->OnEquipSkin = [this](int32_t uid, int32_t classId) {
        Note("wear {0} {1}", uid, classId);
      };
      page->OnCraft = [this](const economy::Recipe& recipe, const std::string& name,
                             const std::string&) { Note("craft {0} for {1}", name, recipe.Coins); };
    }
    room.DialogShow();
    // Lets the room run for a moment after it is shown, before a test reads or touches it.
    Play(0.1);
    return room;
  }

  static economy::VornInventoryManager& Owned() { return economy::VornInventoryManager::I(); }
  void Note(std::string_view format, const auto&... values) {
    m_Wishes.push_back(engine::Format(format, values...));
  }
  // Leaves an empty list behind, so each expectation sees only the wishes since the last call. A
  // gesture that must do nothing is proved by the absence of an extra entry.
  Wishes TakeWishes() { return std::exchange(m_Wishes, {}); }
  static engine::Object& CellOf(const IVornInventory& page, int32_t itemId) {
    for (const auto& cell : page.Cells()) {
      // A page may hold empty places, so both the cell and its item are checked before the uid is
      // compared.
      if (cell && cell->BridgeItem && cell->BridgeItem->Id == itemId) return cell->GetObject();
    }
    throw std::out_of_range("no cell shows " + std::to_string(itemId));
  }
  // The index counts the equipment cells from 0 and is not checked. It differs from the slot
  // number in the wishes: index 4 is slot 5 for fashion, and index 2 is slot 102 for cards.
  static engine::Object& SlotOf(const IVornInventory& page, int index) {
    return page.EquipmentCells()[std::size_t(index)]->GetObject();
  }
  // No time is played between the taps, so they count as one double tap. The pause afterwards
  // keeps the next touch from joining them.
  void TapTwice(engine::Object& element) {
    Tap(element);
    Tap(element);
    Play(0.6);
  }
  // The finger rests before it moves, which sets a drag apart from a tap. The last move and the
  // release share one point, so the item is dropped where it was last seen.
  void Carry(engine::Object& from, engine::Object& to) {
    Touch(TouchPhase::Began, MiddleOf(from));
    Play(0.4);
    Touch(TouchPhase::Moved, MiddleOf(to) + engine::Vector2(0, 4));
    Touch(TouchPhase::Moved, MiddleOf(to));
    Touch(TouchPhase::Ended, MiddleOf(to));
  }
  static bool Shows(const engine::Component& screen, const char* name) {
    return Find(screen, name).IsActiveInScene();
  }

  // Filled by a lambda, because the constructor body already adds an inventory and needs the list
  // to exist.
  engine::Shared<net::UserFullData> m_Account = [] {
    const auto account = New<net::UserFullData>();
    account->InventoryList = engine::List<engine::Shared<net::UserInventory>>::New();
    return account;
  }();
  engine::Shared<net::UserLoadout> m_Freshman = New<net::UserLoadout>();
  engine::Shared<net::UserLoadout> m_Fencer = New<net::UserLoadout>();
  // Built from the actors of the scene, which exist by then because base classes are constructed
  // before members.
  economy::ClassLooks m_Looks{Owned(), Actors().Editor()};
  Wishes m_Wishes;
};

TEST_F(FittingRoomTest, FashionIsPutOnAndTakenOffByButtonDoubleTapAndDrag) {
  const Item bag = Thing(Bag);
  // The bag is worn from the start and fills the cell with index 4, which is used below both as a
  // target and as something to take off.
  m_Freshman->FashionUids = {Bag};
  Add("Equipment", {bag});
  Add("Fashion", {Thing(StrawHat), Thing(PartyHat), Thing(Glasses)});
  auto& room = OpenRoom();
  Tap(Find(room, "AppearanceToggle"));
  const VornAppearance& page = room.Appearance();
  TakePicture("wardrobe-fashion");
  EXPECT_EQ(TextOf(page, "ItemName"), "Party Hat") << "the rarest of the first kind";

  // The button and the double tap name no slot, hence -1, while the drag names the slot it ends
  // on. The last drag ends on another cell of the backpack and asks for nothing.
  Tap(Find(page, "ButtonActionUseItem"));
  TapTwice(CellOf(page, StrawHat));
  Carry(CellOf(page, Glasses), SlotOf(page, 4));
  Carry(CellOf(page, Glasses), CellOf(page, StrawHat));
  EXPECT_EQ(TakeWishes(), (Wishes{"equip 2202 -1 5", "equip 2201 -1 5", "equip 2203 5 5"}));

  Tap(SlotOf(page, 4));
  EXPECT_EQ(TextOf(page, "ItemName"), "School Bag");
  EXPECT_FALSE(Shows(page, "SellButton"));
  // Three ways to take off the same bag. It stays in its slot because the wish is only noted, so
  // each way gives the same text.
  Tap(Find(page, "ButtonActionUseItem"));
  TapTwice(SlotOf(page, 4));
  Carry(SlotOf(page, 4), CellOf(page, StrawHat));
  EXPECT_EQ(TakeWishes(), Wishes(3, "take off 2206 5"));

  Tap(Find(page, "TypeToggle/MiddleHead"));
  EXPECT_EQ(TextOf(page, "ItemName"), "Round Glasses");
  Tap(Find(page, "TypeToggle/Tail"));
  EXPECT_EQ(TextOf(page, "GuideText"), data::LocalizeSystem::Get("WARDROBE_FILTER_EMPTY"));
  // With an empty filter the mark of the earlier selection must not remain on a cell that is used
  // again.
  for (const auto& cell : page.Cells()) {
    EXPECT_FALSE(cell && cell->SlotSelected && cell->SlotSelected->IsActive());
  }
  // Opening the room again resets the filter to all kinds and the selection to the first item.
  room.DialogHide();
  room.DialogShow();
  Tap(Find(room, "AppearanceToggle"));
  EXPECT_TRUE(Shows(page, "TypeToggle/All/On"));
  EXPECT_EQ(TextOf(page, "ItemName"), "Party Hat");
}

TEST_F(FittingRoomTest, TheTimeThatARentalHasLeftDecidesWhatCanBeDoneWithIt) {
  // Only the largest units are shown: 2 days and 5 hours give "2 d". The extra 30 seconds in the
  // third case keep the text at 20 minutes while the test runs. The last case shows that a very
  // long rental can be converted but not used.
  const struct {
    int64_t SecondsLeft;
    const char* Text;
    bool IsUsable, IsConvertible, IsSellable;
  } cases[] = {{0, "", true, false, true},
               {2 * Day + 5 * Hour, "2 d", true, false, false},
               {3 * Hour + 20 * 60 + 30, "3 h 20 min", true, false, false},
               {366 * Day, "366 d", false, true, false}};
  for (const auto& each : cases) {
    // Removes the inventory of the case before, and the hair and uniforms from the constructor
    // with it.
    m_Account->InventoryList.Clear();
    // The Party Hat would be selected first for its rarity, but with 30 seconds left it already
    // counts as over. It still takes up a place, hence 2 of 100.
    Add("Fashion", {Thing(StrawHat, each.SecondsLeft), Thing(PartyHat, 30)});
    const auto& page = [&]() -> VornAppearance& {
      auto& room = OpenRoom();
      room.OpenAppearance(true);
      return room.Appearance();
    }();
    EXPECT_EQ(TextOf(page, "ItemName"), "Straw Hat") << "the other one is over";
    EXPECT_EQ(TextOf(page, "SlotAmountText"), "2/100");
    // A hidden rental label counts as empty text, so old text in it does not matter.
    EXPECT_EQ(Shows(page, "RentalObj") ? TextOf(page, "RentalText") : "", each.Text);
    EXPECT_EQ(Shows(page, "ButtonActionUseItem"), each.IsUsable);
    EXPECT_EQ(Shows(page, "ButtonActionConvertItem"), each.IsConvertible);
    EXPECT_EQ(Shows(page, "SellButton"), each.IsSellable);
    // An expiry date of 0 means no end and not a date long past.
    EXPECT_FALSE(VornAppearance::IsExpire(0));
  }
}

TEST_F(FittingRoomTest, ACardGoesWhereItFitsAndTheLevelAllows) {
  constexpr int32_t LegCard = 2110;
  Add("Card", {Thing(OwlCard), Thing(Armband), Thing(Glove), Thing(LegCard)});
  auto& room = OpenRoom();
  Tap(Find(room, "CardToggle"));
  const VornCard& page = room.Card();
  TakePicture("wardrobe-cards");
  const std::string locked = data::LocalizeSystem::Get("CARD_LOCK");
  const std::string unfit = data::LocalizeSystem::Get("CARD_INVALID_SLOT");

  // A double tap picks a fitting slot by itself. Card slots are numbered from 100, so index 0
  // appears as 100.
  TapTwice(CellOf(page, Armband));
  EXPECT_EQ(TakeWishes(), (Wishes{"equip 2103 100 5"}));
  Tap(CellOf(page, OwlCard));
  Tap(Find(page, "ButtonActionUseItem"));
  TakePicture("wardrobe-card-choice");
  EXPECT_TRUE(SlotOf(page, 2).Find("HighLight")->IsActive());
  EXPECT_FALSE(SlotOf(page, 8).Find("HighLight")->IsActive()) << "locked";
  Tap(CellOf(page, Armband));  // out of reach at this moment
  // Slot 0 does not fit, slot 8 is locked and slot 2 takes the card. The two refusals leave the
  // choice open, or the third tap would have no effect. The tap on the Armband adds no wish.
  for (const int slot : {0, 8, 2}) Tap(SlotOf(page, slot));
  EXPECT_EQ(TakeWishes(), (Wishes{unfit, locked, "equip 2101 102 5"}));
  Tap(Find(page, "ButtonActionCancel"));
  // A drag needs no choice beforehand and follows the same rules: index 1 gives slot 101, and
  // index 11 is locked.
  Carry(CellOf(page, OwlCard), SlotOf(page, 1));
  Carry(CellOf(page, OwlCard), SlotOf(page, 11));
  EXPECT_EQ(TakeWishes(), (Wishes{"equip 2101 101 5", locked}));
  Tap(CellOf(page, LegCard));
  Tap(Find(page, "ButtonActionUseItem"));
  EXPECT_EQ(TakeWishes(), (Wishes{locked})) << "no slot would light up";
}

TEST_F(FittingRoomTest, HairAndUniformsAreWornWhereOwnedAndCraftedWhereThereIsARecipe) {
  auto& room = OpenRoom();
  TakePicture("wardrobe-uniform");
  EXPECT_EQ(TextOf(room, "ClassTitle"), "Freshman's Uniform");
  EXPECT_FALSE(Shows(room.Uniform(), "Submit")) << "she wears it already";
  // The second uniform is not owned but has a recipe, so the same button crafts it instead of
  // putting it on.
  Tap(*Find(room, "Uniforms").Children()[1]);
  EXPECT_TRUE(Shows(room.Uniform(), "PleaseUnlockBar"));
  Tap(Find(room.Uniform(), "Submit"));
  EXPECT_EQ(TakeWishes(), (Wishes{"craft Freshman (Paper) for 300"}));

  Tap(Find(room, "HairStyleToggle"));
  TakePicture("wardrobe-hair");
  EXPECT_EQ(TextOf(room.HairStyle(), "Title"), "Bob");
  EXPECT_FALSE(Shows(room.HairStyle(), "Submit")) << "she wears it already";
  // The second hair style is owned, so here the button asks to wear it, with the uid 2305 and the
  // class shown.
  Tap(*Find(room, "HairStyles").Children()[1]);
  Tap(Find(room.HairStyle(), "Submit"));
  EXPECT_EQ(TakeWishes(), (Wishes{"wear 2305 5"}));
  room.DialogHide();
}

TEST_F(FittingRoomTest, TheMirrorShowsTheClassAndOnlyTheLobbyChangesTheOneInTheHall) {
  auto& room = OpenRoom();
  std::vector<int32_t> uniforms;
  // The list serves as a counter: one entry for each update of the figure in the mirror.
  m_Looks.OnUpdateActorUserAppearance.Add(this, [&](auto&) { uniforms.push_back(1); });
  Tap(Find(room, "ClassMenuToggles/Fencer"));
  EXPECT_EQ(room.CurrentClassId(), Fencer);
  EXPECT_EQ(TextOf(room, "ClassTitle"), "Fencer's Uniform");
  EXPECT_EQ(uniforms.size(), 1U);
  // The room only asks for the class here. The toggle stays off and the mark stays at Freshman
  // until the account itself has changed.
  Tap(Find(room, "MyLoadoutToggle"));
  EXPECT_EQ(TakeWishes(), (Wishes{"show 1"}));
  EXPECT_FALSE(Shows(room, "MyLoadoutToggle/Box/On"));
  EXPECT_TRUE(Shows(room, "Freshman/CurrentClass"));

  // Stands in for the answer from outside: the account gets the new class first, then OnDressed
  // makes the room read it.
  Own->UserDetail->UserAppearance->LoadoutClassId = Fencer;
  room.OnDressed();
  EXPECT_TRUE(Shows(room, "MyLoadoutToggle/Box/On"));
  EXPECT_TRUE(Shows(room, "Fencer/CurrentClass"));
  // Tapping the class that is already worn neither switches the toggle off nor asks again.
  Tap(Find(room, "MyLoadoutToggle"));
  EXPECT_TRUE(Shows(room, "MyLoadoutToggle/Box/On"));
  EXPECT_EQ(TakeWishes(), Wishes());
}

}  // namespace
}  // namespace ui
