/*
 * Checks the hall's inventory pages against the shared VornInventoryManager. Receive puts items
 * into the manager, Show opens a page on them, and taps or spending then have to change the page,
 * the list of new items and the stacks together. The manager and the user cache are reached
 * through global accessors, so a test fills them before it opens a page that reads them.
 */
#include <gmock/gmock.h>

#include "../hud/HudScene.h"
#include "economy/inventory/Filing.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/shop/CraftRecords.h"
#include "ui/inventory/VornHallInventoryUtility.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/PanelPlayerStat.h"

namespace ui {
namespace {

using engine::New;
using testing::ElementsAre;

// The order of the ids matters: Receive files those below Megaphone as materials and the others as
// utilities.
constexpr int32_t Chalk = 1101, Paper = 1102, Megaphone = 1201, ExtraLessons = 1204;

class HallPagesTest : public testing::Test, public HudScene {
 protected:
  // The canvas already exists here, because members are initialised before the body of the
  // constructor runs.
  HallPagesTest() : HudScene(true) {
    m_Canvas->AddComponent<engine::CanvasScaler>();
    m_Canvas->AddComponent<engine::Canvas>();
    engine::Object::Create("Camera")->AddComponent<engine::Camera>();
  }
  ~HallPagesTest() override { EXPECT_THAT(Problems, testing::IsEmpty()); }

  // Receives a new item. Its uid is its id plus 100.
  static void Receive(int32_t itemId, int32_t amount) {
    const auto item = New<net::UserItem>();
    // Uids and item ids overlap in value: the chalk's uid, 1201, is also the item id of the
    // megaphone. Mixing the two up can therefore hit a different item.
    item->Id = itemId + 100, item->ItemId = itemId, item->ObjectType = "Item";
    item->Amount = amount, item->Status = 1;
    net::UserInventory inventory;
    inventory.InventoryType = itemId < Megaphone ? "Material" : "Utility";
    inventory.Capacity = 10;
    inventory.BackpackItemList = {item};
    economy::VornInventoryManager::I().UpdateInventory(inventory, false);
  }

  template <class Page>
  Page& Show(const std::string& name) {
    // The copy is placed under the canvas before it is set up, and set up before the backpack
    // opens. The Step gives the page one frame to settle.
    const auto original = engine::Assets::Current().LoadTemplate("Prefab/Ui/Items/" + name);
    Page& page = *engine::Object::Copy(original, m_Canvas)->GetComponent<Page>();
    page.Setup();
    page.OpenBackpack();
    Step();
    return page;
  }

  engine::Ref<engine::Object> m_Canvas = engine::Object::Create("Canvas");
};

TEST_F(HallPagesTest, AMaterialIsNewUntilItHasBeenLookedAt) {
  Receive(Paper, 4);
  Receive(Chalk, 2);
  auto& page = Show<VornHallInventoryMaterial>("HallMaterialPage");
  TakePicture("hall-materials");
  EXPECT_EQ(TextOf(page, "ItemName"), "Chalk Stub");
  EXPECT_EQ(TextOf(page, "SlotAmountText"), "2/10");
  // The page opens with the chalk selected, which counts as looking at it. The paper, in cell 0,
  // remains new.
  EXPECT_THAT(economy::NewItems(), ElementsAre(Paper + 100));
  EXPECT_TRUE(page.Cells()[0]->NewObject->IsActive());

  // Cell 9 is the last of ten and is empty. Tapping it must do no harm before the paper is looked
  // at.
  Tap(page.Cells()[9]->GetObject());
  Tap(page.Cells()[0]->GetObject());
  EXPECT_THAT(economy::NewItems(), testing::IsEmpty());
  EXPECT_FALSE(page.Cells()[0]->NewObject->IsActive());
}

TEST_F(HallPagesTest, OnlyAnOpenPageFollowsWhatIsSpent) {
  const auto spend = [](int32_t itemId) {
    economy::VornInventoryManager::I().DecreaseItemAmount(net::ItemGroupType::Material, itemId,
                                                          itemId + 100, 1);
  };
  Receive(Paper, 1);
  auto& page = Show<VornHallInventoryMaterial>("HallMaterialPage");
  spend(Paper);
  // Spending the single sheet removes the stack, so its slot is free again. The open page shows
  // this without being reopened.
  EXPECT_EQ(TextOf(page, "SlotAmountText"), "0/10");

  page.Close();
  Receive(Chalk, 2);
  spend(Chalk);
  // One of two pieces is spent, so the chalk is still owned. It must stay new, since a closed page
  // that reacted would mark it as seen.
  EXPECT_THAT(economy::NewItems(), ElementsAre(Chalk + 100));
}

TEST_F(HallPagesTest, APanelOfStatisticsShowsTheCharacter) {
  const auto original = engine::Assets::Current().LoadTemplate("Prefab/Ui/PlayerStat");
  const auto panel = engine::Object::Copy(original, m_Canvas)->GetComponent<PanelPlayerStat>();
  auto& page = Show<VornHallInventoryMaterial>("HallMaterialPage");
  page.PlayerStat = panel;
  Own->Dynamic().HitPoint = 17;
  Own->Static().Dodge = 5.75F;
  page.UpdatePlayerStat(*Own, 1);
  // Only the beginning of the maximum is compared, so the test does not depend on its exact value.
  EXPECT_THAT(panel->HPText->Text, testing::StartsWith("17/1"));
  EXPECT_EQ(panel->DodgeText->Text, "5.75%") << "A card may add less than one percent.";
  EXPECT_EQ(panel->MoveSpeedText->Text, "3.37");
  EXPECT_EQ(panel->ASPDText->Text, "100%");
  EXPECT_EQ(panel->ClassText->Text, "Fencer");
}

TEST_F(HallPagesTest, UsingABoosterLowersItsStackAndRenewsTheOneThatRuns) {
  // The booster that runs is recorded in this account, so it has to be in place before anything is
  // used.
  const auto account = New<net::UserFullData>();
  account->Data = New<net::UserData>();
  data::UserCache()->SetCurrentCharacterFullData(account);
  Receive(Megaphone, 1);
  Receive(ExtraLessons, 2);
  auto& owned = economy::VornInventoryManager::I();
  // The stack for mail is a clone, so lowering the one in the backpack does not lower it by
  // itself. Both have to be updated.
  owned.MailInventoryList.Items() = {owned.BackpackUtilityList[1]->Clone()};
  auto& page = Show<VornHallInventoryUtility>("HallUtilityPage");
  TakePicture("hall-utility");
  int32_t uses = 0;
  // Stands in for the server and answers at once. The remaining time is 100 after the first use
  // and 200 after the second, which tells a renewed booster from an old one.
  page.m_OnUseBooster = [&](const IVornInventory::Slot& booster) {
    net::UseBoosterResponse response;
    response.Data = New<net::BoosterData>();
    response.Data->RemainingTime = ++uses * 100;
    page.OnUseBooster(response, booster);
  };

  const engine::Vector2 cell = MiddleOf(page.Cells()[1]->GetObject());
  // The finger goes down on a cell but moves 40 pixels before it is lifted. This is scrolling, not
  // a tap.
  Touch(engine::TouchPhase::Began, cell);
  for (const auto phase : {engine::TouchPhase::Moved, engine::TouchPhase::Ended}) {
    Touch(phase, cell + engine::Vector2(0, 40));
  }
  Tap(Find(page, "ButtonActionUseItem"));
  EXPECT_EQ(page.Cells()[1]->QuantityTextMesh->Text, "1") << "scrolling changes no selection";
  EXPECT_EQ(owned.MailInventoryList[0]->Quantity, 1) << "what is used cannot be given away";
  Tap(Find(page, "ButtonActionUseItem"));
  // The second use empties the stack and leaves the megaphone alone. The selection must vanish
  // with it, so that a further tap cannot use another item.
  EXPECT_EQ(TextOf(page, "SlotAmountText"), "1/10");
  EXPECT_FALSE(Find(page, "ItemName").IsActiveInScene())
      << "whoever goes on tapping uses nothing else";
  // Two uses of the same booster must leave one entry with the later time, not two entries.
  ASSERT_EQ(account->Data->UserBoosterList.Count(), 1);
  EXPECT_EQ(account->Data->UserBoosterList[0]->RemainingTime, 200);
}

TEST_F(HallPagesTest, ABoosterThatWorksByBeingOwnedCannotBeUsed) {
  // Changes the loaded row itself, so it has to happen before the page is opened.
  data::FindRow<data::Item>(Megaphone)->ItemSubType = net::ItemSubType::None;
  Receive(Megaphone, 1);
  auto& page = Show<VornHallInventoryUtility>("HallUtilityPage");
  page.m_OnUseBooster = [](const auto&) { ADD_FAILURE(); };
  EXPECT_FALSE(Find(page, "ButtonActionUseItem").IsActiveInScene());
  // Besides the missing button, repeated taps on the cell must not trigger a use either.
  for (int tap = 0; tap < 2; ++tap) Tap(page.Cells()[0]->GetObject());
}

}  // namespace
}  // namespace ui
