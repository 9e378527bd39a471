/*
 * Opens capsule machines on simulated phones and checks that tickets, prizes and the hall itself
 * come out right. The usual path is to set the tickets, enter, tap the machine in the scene,
 * confirm a roll, open the capsule and collect. What the lobby has given and what the phone
 * believes it owns are counted separately, because a lost or late answer makes the two differ. A
 * machine takes over the camera and hides parts of the hall, so several tests read the culling
 * mask first and compare the hall with it at the end. One test leaves the screens after reading
 * the promised rates and draws from the lobby's own code.
 */
#include <cmath>

#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Capsules.h"
#include "../../peers/lobby/Tables.h"
#include "HallTest.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/graphics/Camera.h"
#include "hall/features/GachaFeature.h"
#include "hall/gacha/VornGachaManager.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "presentation/overhead/WorldSpaceUISystem.h"
#include "ui/shop/gacha/GachaSelected.h"
#include "ui/shop/gacha/GachaUI.h"

namespace hall {
namespace {

using net::ItemRarity;
using net::ZarnCurrency;

constexpr int32_t Machine = 1, CapsuleTicket = 201;

// The id has to be one from the Equipment table, as the row is used without a check.
ItemRarity RarityOf(int32_t prizeId) {
  return peer::FindRow<data::Equipment>(prizeId)->Rarity;
}

class GachaTest : public HallTest {
 protected:
  int32_t PriceOf(int32_t offerId) {
    // Called for its effect alone, before the tables are read.
    Lobby();
    return peer::FindRow<data::GachaponContainerTicket>(offerId)->NetAmount;
  }
  Phone& EnterWith(int32_t tickets) {
    // Set before the phone enters, so that it learns the number while signing in.
    Lobby().ProfileOf(1).Tickets = tickets;
    return Enter();
  }
  peer::CapsuleLuck& Luck() { return Lobby().GetBooks().Edit<peer::CapsuleLuck>(1); }
  int32_t Tickets() { return Lobby().Read(1).Tickets; }
  // Returns the ids of the prizes that the lobby has given.
  std::vector<int32_t> Won() {
    std::vector<int32_t> won;
    // Looks at fashion only, so other belongings do not count as prizes. The kind is compared
    // before the row is used, as the id of another kind of thing need not stand in the Equipment
    // table.
    for (const auto& thing : Lobby().Read(1).Items) {
      const auto row = peer::FindRow<data::Equipment>(thing.ItemId);
      if (thing.ObjectType == "Equipment" && row->Type == net::EquipmentType::Fashion)
        won.push_back(thing.ItemId);
    }
    return won;
  }
  // Counts what the phone has been told, while Won() counts what the lobby has given. The
  // inventory is a global of the current phone, so Use() has to come first.
  static int OwnedOn(Phone& phone) {
    phone.Use();
    return economy::VornInventoryManager::I().BackpackFashionList.Count();
  }

  static void TapMachine(Phone& phone, const char* part = "Star") {
    const HallScene& scene = phone.GetHall().Scene;
    // While the camera is still on a machine, the place worked out from it below would not hold
    // until the tap.
    ASSERT_TRUE(phone.WaitFor([&] { return !scene.CameraFollow->IsFocus; }, 5));
    // The machine is an object in the scene and not a button, so its position is projected through
    // the camera to find the point to tap.
    phone.TapAt(scene.Camera->WorldToScreen(phone.Find(part)->Position()).XY());
    phone.Reach("TicketUIArray/One");
  }
  static void Roll(Phone& phone, const std::string& button) {
    phone.Tap("TicketUIArray/" + button);
    phone.Tap("ConfirmBuyUI/ConfirmButton");
  }
  static void OpenCapsule(Phone& phone) {
    ASSERT_TRUE(phone.WaitFor([&] { return phone.Shows("TapHint"); }, 15)) << phone.Log;
    phone.TapAt({640, 360});
  }
  // Checks everything that the capsule machines change.
  static void ExpectHallAsBefore(Phone& phone, uint32_t cameraMask) {
    // Gives the closing screen a second to hand everything back. The mask has to be read before a
    // machine is opened, because afterwards it may already be changed.
    phone.Wait(1);
    const HallScene& scene = phone.GetHall().Scene;
    EXPECT_EQ(scene.Camera->CullingMask, cameraMask);
    EXPECT_FALSE(scene.CameraFollow->IsFocus);
    EXPECT_TRUE(scene.WorldSpaceUISystem->IsShowUI());
    EXPECT_FALSE(phone.Shows("VornLayerGachapon"));
    EXPECT_FALSE(phone.Shows("VornLayerLoadingInGame"));
    EXPECT_TRUE(phone.Shows("GachaModelExportGroup"));
    EXPECT_FALSE(phone.Shows("GachaEffect"));
    EXPECT_TRUE(phone.CanTap("ShopButton"));
    EXPECT_TRUE(phone.Shows("VornLayerCurrencyButton"));
  }

  // Worked out when the fixture is built, after its base, so the prices are ready before a test
  // body runs. Offer 1 is a single capsule and offer 2 is ten.
  const int32_t PriceOfOne = PriceOf(1), PriceOfTen = PriceOf(2);
};

TEST_F(GachaTest, ATapOnTheMachineLeadsToACapsuleAndItsPrize) {
  Phone& ann = EnterWith(PriceOfOne);
  const uint32_t cameraMask = ann.GetHall().Scene.Camera->CullingMask;
  Picture("gacha-1-hall");
  TapMachine(ann);
  ann.Wait(1);
  Picture("gacha-2-machine");
  ann.Tap("ItemInfo/PreviewButton");
  ann.Tap("VornLayerFashionPreview/OkButton");
  ann.Tap("TicketUIArray/One");
  ann.Reach("ConfirmBuyUI/ConfirmButton");
  Picture("gacha-3-question");
  ann.Tap("ConfirmBuyUI/ConfirmButton");
  ann.Wait(0.5);
  Picture("gacha-4-knob");
  ann.Wait(0.7);
  Picture("gacha-5-launch");
  ann.Wait(0.5);
  Picture("gacha-6-up");
  ann.Reach("SkipButton");
  ann.Wait(0.7);
  Picture("gacha-7-sky");
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("TapHint"); }, 15)) << ann.Log;
  Picture("gacha-8-capsule");
  const engine::Object& camera = ann.GetHall().Scene.CameraFollow->GetObject();
  // The camera is held by reference and its position is copied. The copy is what shows that the
  // camera creeps towards the closed capsule by more than 0.3, and that it is back in its place
  // when the prize is shown.
  const engine::Vector3 capsule = ann.Find("GachaBall")->Position(), before = camera.Position();
  ann.Wait(2);
  EXPECT_LT(Distance(camera.Position(), capsule), Distance(before, capsule) - 0.3);
  ann.TapAt({640, 360});
  ann.Reach("CollectButton");
  EXPECT_LT(Distance(camera.Position(), before), 0.1);
  Picture("gacha-9-prize");

  ASSERT_EQ(Won().size(), 1U);
  const int32_t prize = Won().front();
  const std::string name = ann.TextOf("ShowItemPanel/ItemNameText");
  EXPECT_EQ(name, battle::InventoryHelper::GetEquipment(prize)->Name);
  // The player had exactly the price of one capsule, so nothing is left and the next roll has to
  // fail.
  EXPECT_EQ(Tickets(), 0);
  EXPECT_EQ(OwnedOn(ann), 1);
  ann.Tap("CollectButton");
  Roll(ann, "One");
  EXPECT_TRUE(Reads(ann, "NOT_ENOUGH_TICKET"));
  ann.Reach("VornLayerInsufficientMoneyPopup/CloseButton");
  Picture("gacha-10-poor");
  ann.Tap("VornLayerInsufficientMoneyPopup/CloseButton");
  EXPECT_EQ(Won().size(), 1U);
  ann.Tap("VornLayerGachapon/CloseButton");
  ExpectHallAsBefore(ann, cameraMask);
}

TEST_F(GachaTest, TenCapsulesAreShownOneByOneAndPatienceIsRewarded) {
  Phone& ann = EnterWith(2 * PriceOfTen);
  const int32_t patience = peer::FindRow<data::GachaponContainer>(Machine)->GuaranteeCount;
  // Puts the counter at the point where a big prize is due. It has to happen before the machine is
  // opened, which then shows 100.00%.
  Luck().Unlucky.Set(Machine, patience);
  TapMachine(ann);
  EXPECT_EQ(ann.TextOf("PercentageText"), "100.00%");
  Picture("gacha-guaranteed");
  Roll(ann, "Ten");
  ann.Tap("SkipButton");
  const engine::Object& camera = ann.GetHall().Scene.CameraFollow->GetObject();
  EXPECT_NEAR(camera.Forward().y, 0, 0.1) << "It no longer follows the flight.";
  ann.Wait(2.3);
  Picture("gacha-ten-1");
  ann.Reach("Collect10Button");
  Picture("gacha-ten-2");

  const std::vector<int32_t> won = Won();
  ASSERT_EQ(won.size(), 10U);
  // The guarantee is used up by the first of the ten. That sets the counter back, and the other
  // nine can raise it to 9 at most.
  EXPECT_GE(RarityOf(won.front()), ItemRarity::Epic);
  EXPECT_LT(peer::UnluckyCapsules(Luck(), Machine), 10);
  const auto shown = ann.Find("RewardContainer")->GetComponentsInChildren<ui::GachaSelected>();
  ASSERT_EQ(shown.size(), 10U);
  for (const auto& cell : shown) {
    // The prizes are not shown in the order in which they were drawn: the rarest comes last,
    // though a big one was won first.
    EXPECT_LE(cell->ItemData()->Rarity, shown.back()->ItemData()->Rarity);
  }

  ann.Tap("RollAgain10TicketUI");
  ann.Tap("ConfirmBuyUI/ConfirmButton");
  OpenCapsule(ann);
  ann.Tap("Collect10Button");
  // The display has to match the lobby's counter. A counter of 5 with a patience of 50 would read
  // 10.00%.
  const float percent = 100 * float(peer::UnluckyCapsules(Luck(), Machine)) / float(patience);
  EXPECT_TRUE(ann.WaitFor(
      [&] { return ann.TextOf("PercentageText") == engine::Format("{0:0.00}%", percent); }, 5));
  EXPECT_EQ(Tickets(), 0);
  StartServers();
  EXPECT_EQ(Won().size(), 20U);
  // Both sides come from the same calculation, so they can be compared exactly, and the counter
  // must have survived the restart.
  EXPECT_EQ(100 * float(peer::UnluckyCapsules(Luck(), Machine)) / float(patience), percent);
}

TEST_F(GachaTest, NobodyPaysTwiceOrLosesAPrizeWhateverTheLobbyAnswers) {
  Phone& ann = EnterWith(4 * PriceOfOne);
  const uint32_t cameraMask = ann.GetHall().Scene.Camera->CullingMask;
  TapMachine(ann);
  Lobby().Make({.Status = peer::Refusal::Maintenance});
  Roll(ann, "One");
  ann.Wait(1);
  Lobby().Make({});
  // A refused roll must not cost a ticket.
  EXPECT_EQ(Tickets(), 4 * PriceOfOne);
  EXPECT_TRUE(ann.Shows("VornLayerCurrencyButton"));

  // The answer arrives after the player has closed the screen.
  ann.Tap("VornLayerGachapon/CloseButton");
  TapMachine(ann);
  Lobby().Make({.Delay = 12});
  Roll(ann, "One");
  // The phone stops waiting before the answer is sent at 12 seconds. The screen is closed at 10.5,
  // the answer arrives during the next three seconds, and the prize still has to reach the
  // inventory.
  ann.Wait(10.5);
  EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame"));
  ann.Tap("VornLayerGachapon/CloseButton");
  ann.Wait(3);
  Lobby().Make({});
  EXPECT_EQ(OwnedOn(ann), 1);
  ExpectHallAsBefore(ann, cameraMask);

  // The answer never arrives, and the player tries again.
  TapMachine(ann);
  ann.Tap("TicketUIArray/One");
  ann.Reach("ConfirmBuyUI/ConfirmButton");
  // The lobby falls silent only when the question is open. It carries out the purchase but does
  // not say so, which is why it counts two prizes and the phone only one.
  Lobby().Make({.IsSilent = true});
  ann.Tap("ConfirmBuyUI/ConfirmButton");
  ann.Wait(11);
  Lobby().Make({});
  EXPECT_EQ(Won().size(), 2U);
  EXPECT_EQ(OwnedOn(ann), 1);
  ann.Tap("VornLayerGachapon/CloseButton");
  TapMachine(ann);
  // After an unanswered purchase, the first confirmation buys nothing. The phone first learns what
  // it owns, which brings its count to two while the lobby's stays the same.
  Roll(ann, "One");
  EXPECT_TRUE(ann.WaitFor([&] { return OwnedOn(ann) == 2; }, 10))
      << "the lobby tells what is owned";
  EXPECT_EQ(Won().size(), 2U) << "nothing is paid in doubt";

  // The question is still open, as nothing was sent.
  const auto confirm = ann.Reach("ConfirmBuyUI/ConfirmButton");
  // Three quick taps may buy one capsule only. Three of the four prices have then been paid: one
  // late, one unanswered and this one.
  for (int tap = 0; tap < 3; ++tap) ann.TapAt(confirm);
  OpenCapsule(ann);
  ann.Tap("CollectButton");
  ann.Wait(1);
  EXPECT_EQ(Won().size(), 3U);
  EXPECT_EQ(Tickets(), PriceOfOne);
  ann.Tap("VornLayerGachapon/CloseButton");
  ExpectHallAsBefore(ann, cameraMask);
}

TEST_F(GachaTest, ALobbyThatBreaksDownDuringARollTakesNothing) {
  Phone& ann = EnterWith(2 * PriceOfOne);
  TapMachine(ann);
  Roll(ann, "One");
  OpenCapsule(ann);
  ann.Tap("RollAgainTicketUI");
  // The lobby vanishes after the question was opened and before it is confirmed, so the roll never
  // reaches it. After the restart one price is left and one prize is owned, and the same ticket
  // still buys the second.
  Lobby().Make({.IsGone = true});
  ann.Tap("ConfirmBuyUI/ConfirmButton");
  ann.Wait(1);
  StartServers();
  ann.Reach("TicketUIArray/One", 60);
  EXPECT_TRUE(ann.Shows("VornLayerCurrencyButton"));
  EXPECT_EQ(Tickets(), PriceOfOne);
  EXPECT_EQ(Won().size(), 1U);
  Roll(ann, "One");
  OpenCapsule(ann);
  ann.Tap("CollectButton");
  EXPECT_EQ(Won().size(), 2U);
}

TEST_F(GachaTest, AMachineThatWasOpenedOnADeadLineIsReadyAfterTheNap) {
  Phone& ann = EnterWith(0);
  const HallScene& scene = ann.GetHall().Scene;
  ann.SetPlugged(false);
  ann.TapAt(scene.Camera->WorldToScreen(ann.Find("Star")->Position()).XY());
  ann.Wait(1);
  // The camera's place in front of the machine while the line is dead. It has to be the same after
  // the nap, when the machine has become usable.
  const engine::Vector3 place = scene.CameraFollow->GetObject().Position();
  ann.Sleep(12);
  ann.Reach("TicketUIArray/One");
  EXPECT_LT(Distance(scene.CameraFollow->GetObject().Position(), place), 0.1);
}

TEST_F(GachaTest, ASearchEndsTheShowButLeavesThePrize) {
  Phone& ann = EnterWith(0);
  Phone& bob = Enter();
  const uint32_t cameraMask = bob.GetHall().Scene.Camera->CullingMask;
  peer::Give(Lobby().ProfileOf(2), "Item", CapsuleTicket, 2);
  // The tickets were given after Bob had entered, so he has to connect again to learn of them.
  bob.LoseConnection();
  FormParty(ann, bob);
  for (const char* button : {"SubMenuButton", "GachaButton"}) bob.Tap(button);
  Roll(bob, "Third");
  bob.Reach("SkipButton");
  // The search starts while Bob's capsule is still in flight. It closes his screen, but the prize
  // is already his and one of his two tickets is spent.
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  EXPECT_TRUE(bob.WaitFor([&] { return !bob.Shows("VornLayerGachapon"); }, 5));
  bob.Wait(1);
  EXPECT_TRUE(bob.Shows("ItemToast")) << "names the prize";
  EXPECT_EQ(bob.GetHall().Scene.Camera->CullingMask, cameraMask);
  EXPECT_EQ(OwnedOn(bob), 1);
  EXPECT_EQ(peer::CountOf(Lobby().Read(2), peer::Goods("Item", CapsuleTicket)), 1);
}

TEST_F(GachaTest, CapsulesKeepWhatTheScreenPromises) {
  constexpr int Capsules = 100'000;
  Phone& ann = EnterWith(0);
  TapMachine(ann, "GachaButton");
  std::map<ItemRarity, double> promised;
  std::map<int32_t, double> chances;  // by the id of the prize
  for (const ItemRarity rarity : {ItemRarity::Common, ItemRarity::Uncommon, ItemRarity::Rare,
                                  ItemRarity::Epic, ItemRarity::Legendary}) {
    const auto panel = ann.Find("GachaPoolUIs")->Find(engine::EnumText(rarity));
    const std::string text = panel->Find("Head/Rate")->GetComponent<engine::Label>()->Text;
    // Takes the number behind the first space, and stod stops at the percent sign. A text like
    // "Rare 12.5%" gives 0.125.
    promised[rarity] = std::stod(text.substr(text.find(' '))) / 100;
    const auto prizes = panel->GetComponentsInChildren<ui::GachaSelected>();
    for (const auto& prize : prizes) {
      // Prizes of one rarity share its chance equally: 0.6 among 12 prizes is 0.05 for each.
      chances[prize->ItemData()->Id] = promised[rarity] / double(prizes.size());
    }
  }

  Lobby();
  std::map<int32_t, int> won;
  peer::CapsuleLuck luck;
  for (int opened = 0; opened < Capsules;) {
    // Asked before the capsule is opened, as opening it changes the counter. Guaranteed capsules
    // are checked for their rarity but left out of the count, because the promised rates do not
    // describe them. That is why the loop header has no step.
    const bool isExtra = peer::IsGuaranteed(luck, Machine);
    const peer::Profile::Item prize = peer::OpenCapsule(luck, Machine);
    if (isExtra) {
      EXPECT_GE(RarityOf(prize.ItemId), ItemRarity::Epic);
    } else {
      ++won[prize.ItemId];
      ++opened;
    }
  }
  // Each prize on the screen was won at least once, unless one that is not shown took its place in
  // the count.
  EXPECT_EQ(won.size(), chances.size());
  for (const auto& [prizeId, chance] : chances) {
    // The standard deviation of a binomial distribution. For a chance of 0.01, 1000 wins are
    // expected with a deviation of about 31.5, so results up to about 157 away pass.
    const double deviation = std::sqrt(Capsules * chance * (1 - chance));
    EXPECT_NEAR(won[prizeId], Capsules * chance, 5 * deviation) << prizeId;
  }

  // Tables without a big prize stop the machine, and not the lobby.
  for (const auto& pool : peer::RowsOf<data::GachaponContainerPool>()) {
    pool->IsGuaranteeCount = false;
  }
  // Makes a big prize due when the pool no longer has one. It comes last, since the table rows
  // have been changed for good by now.
  luck.Unlucky.Set(Machine, 1000);
  EXPECT_THROW(peer::OpenCapsule(luck, Machine), peer::Refusal);
}

TEST_F(GachaTest, ANewcomersFirstCapsuleCanBeOpenedAgainUntilItIsKept) {
  Phone& ann = EnterWith(0);
  VornGachaManager& machines = ann.GetHall().Get<GachaFeature>().Machines();
  const uint32_t cameraMask = ann.GetHall().Scene.Camera->CullingMask;
  // The prize is made up here and does not come from the lobby, so the player needs no tickets.
  const auto won = net::New<net::UserItem>();
  won->ItemId = 2201;
  won->ObjectType = "Equipment";
  won->ReceivedAmount = 1;
  int rerolls = 0, collected = 0;
  // Stands in for the answer to a roll: when the animation ends, it hands over the prize and lets
  // it be rolled again.
  machines.OnRollAnimationFinished.Add(this, [&] {
    machines.SetOnRerolled([&] { ++rerolls; });
    machines.PreviewRewardItem(Machine, 1, {won}, true);
  });
  machines.OnCollected.Add(this, [&] { ++collected; });
  // The first pass rolls again and the second keeps the prize, so each counter ends at one. A
  // button that triggered both callbacks would raise one of them to two.
  for (const char* button : {"RollAgainTicketUI", "CollectButton"}) {
    machines.DoGachaSequence(machines.GetFirstGachaData(), true);
    OpenCapsule(ann);
    ann.Reach(button);
    Picture(std::string("gacha-first-") + button);
    ann.Tap(button);
    machines.OnLayerClose();
    machines.SetOnRerolled(nullptr);
    ann.Wait(1);
  }
  EXPECT_EQ(rerolls, 1);
  EXPECT_EQ(collected, 1);
  ExpectHallAsBefore(ann, cameraMask);
  // The handlers refer to local variables of this test, so they have to be removed before those go
  // out of scope.
  machines.OnRollAnimationFinished.RemoveAll(this);
  machines.OnCollected.RemoveAll(this);
}

}  // namespace
}  // namespace hall
