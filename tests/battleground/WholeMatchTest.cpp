/*
 * Plays matches on simulated phones by tapping, dragging and pressing keys, and compares what the
 * phones show with what the inventory and the server hold. The fixture enters two phones and
 * offers the stages of one long match as methods; the first test calls them in order, and later
 * stages build on earlier ones, as the fight needs a player who is still at level 1. The other
 * tests start a match of their own, on an empty map or a small world, and bring about a single
 * situation. Some of them delay the network through m_Network.Weather to let an action overlap
 * with the answer to the one before.
 */
#include "BattleTest.h"
#include "SmallWorld.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/client/aiming/SkillAiming.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battleground/MatchView.h"
#include "data/tables/ShopTables.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/navigation/NavAgent.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "presentation/effects/EffectShape.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "ui/hud/controls/PreviewClassButton.h"
#include "ui/hud/items/LootCell.h"
#include "ui/hud/items/ShopItemUI.h"
#include "ui/hud/notices/VornLayerKillAnnouncement.h"
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"
#include "ui/widgets/items/BridgeUI.h"

namespace battleground {
namespace {

using battle::client::SkillAiming;
using battle::client::VornSpawnManager;
using net::ItemGroupType;

// The first three are ids of a weapon and of items; the last two serve as SpawnKeyValue of a spawn
// point and so decide what appears there.
constexpr int32_t Ruler = 101, Milk = 1001, Plasters = 1003, LostAndFound = 2, SportsCrate = 3002;

class WholeMatchTest : public BattleTest {
 protected:
  // The class follows from the weapon, so the choice has arrived once ann holds something other
  // than the Ruler. The checks at the end compare her own inventory with the server's record,
  // because the two could differ after the change.
  void ChooseClassAndLand() {
    Await(ann, "the loading screen stays", [&] { return ann.CanTap("Attack"); });
    const auto buttons =
        ann.Find("PreviewClassButtonContainer")->GetComponentsInChildren<ui::PreviewClassButton>();
    engine::Object& fencer = buttons.at(1)->GetObject();
    Slide(ann, fencer, [&] { return MiddleOf(*fencer.Find("SubClasses/First")); });
    Await(
        ann, "the class stays", [&] { return Self(ann).UserDetail->WeaponId != Ruler; }, 2);
    Picture("match-01-waiting");
    ann.Tap("DropArea");
    Picture("match-02-drop");
    Await(ann, "no warp", [&] { return !ann.Shows("DropArea"); });
    Picture("match-03-warp");
    AwaitLanding(ann);
    AwaitLanding(bob);
    EXPECT_LT((Self(ann).Position() - engine::Vector3(120, 0, 120)).Length(), 3);
    EXPECT_EQ(Inventory(ann).EquippedId(net::EquipmentSubType::Weapon),
              OnServer(ann).UserDetail->WeaponId);
    // Takes bob out of the way of the stages that ann goes through alone.
    Place(bob, 100, 100);
    Picture("match-04-landed");
  }

  void Loot() {
    Place(ann, 116, 119.2F);
    Picture("match-05-box");
    ann.Tap("OpenBoxButton");
    Picture("match-06-opening");
    // What the box holds is not fixed: money and items may go straight to ann, or a list of loot
    // may open. Each of these counts as a result.
    Await(
        ann, "the box gives nothing",
        [&] {
          return Inventory(ann).Money() > 0 || Inventory(ann).BackpackItemList.Count() > 0 ||
                 Shown<ui::LootCell>(ann);
        },
        10);
    ann.Wait(1);
    Picture("match-07-loot");
    EXPECT_FALSE(ann.Shows("CountDownRoot"));

    Place(ann, 124, 115.6F);
    // The shirt may be put on without a tap. The list is touched just if it is there, and the wait
    // below accepts both ways.
    if (Shown<ui::LootCell>(ann) != nullptr) Tap<ui::LootCell>(ann);
    Await(
        ann, "the shirt is not worn",
        [&] { return Inventory(ann).EquippedId(net::EquipmentSubType::UpperBody) != 0; }, 5);
  }

  // Attacks until the level rises, for at most 60 rounds; the third round uses a skill instead.
  // The reference to the monster is taken before the fight, so that its death can still be checked
  // afterwards.
  void FightMonster() {
    Place(ann, 120, 148.5F);
    battle::MonsterRef monster = Shown<battle::VornActorMonster>(ann);
    ASSERT_TRUE(monster);
    ASSERT_EQ(Self(ann).Dynamic().Level, 1);
    for (int round = 0; round < 60 && Self(ann).Dynamic().Level == 1; ++round) {
      ann.Tap(round == 2 ? "Skill3" : "SkillButtons/Attack");
      if (round == 2) Picture("match-08-monster");
      ann.Wait(0.5);
    }
    EXPECT_GT(Self(ann).Dynamic().Level, 1);
    EXPECT_TRUE(monster->GetIsDead());
    Picture("match-09-level");
  }

  void DrinkPotion() {
    Give(ann, Milk, ItemGroupType::Item, 3);
    ann.Wait(2);  // The monster may have left another carton.
    Strike(ann, nullptr, 400);
    // Both values are read after the gift and the blow, so the checks at the end see just the
    // effect of drinking.
    const int32_t hurt = Self(ann).Dynamic().HitPoint;
    const int32_t cartons = CountOf(ann, Milk);
    ann.Tap("BackpackButton");
    Tap<ui::BridgeUI>(ann, [](ui::BridgeUI& cell) { return cell.GetObject().Name() == "Weapon"; });
    Picture("match-10-backpack");
    ann.Tap("VornLayerInventory/CloseButton");
    // Earlier loot may have taken the first quick slots, so the slot of the milk is unknown. Tries
    // them one after the other and stops as soon as a carton is gone; the 4 seconds let the
    // drinking finish.
    for (int slot = 1; slot <= 5 && CountOf(ann, Milk) == cartons; ++slot) {
      ann.Tap("QuickSlot" + std::to_string(slot));
      ann.Wait(4);
    }
    EXPECT_EQ(CountOf(ann, Milk), cartons - 1);
    EXPECT_GT(Self(ann).Dynamic().HitPoint, hurt);
  }

  void AddMoney(int32_t amount) {
    // Read before the call of Server(), which turns from ann's phone to the server.
    const int32_t userId = IdOf(ann);
    battle::server::ServerMatch& server = Server();
    server.Items.AddMoney(*server.Users.Find(userId), amount);
  }

  void BuyAndSell() {
    AddMoney(1000);
    Place(ann, 120, 104.9F);
    const int32_t money = Inventory(ann).Money();
    const int32_t owned = CountOf(ann, Plasters);
    ann.Tap("OpenShopBtn");
    // The same item can have two rows, one to buy and one to sell. IsProduct tells them apart:
    // true here, false for the sale below.
    Tap<ui::ShopItemUI>(ann, [](ui::ShopItemUI& row) {
      return row.Entry().IsProduct() && row.Entry().ItemId == Plasters;
    });
    Picture("match-11-shop");
    ann.Tap("GroupBuy2");
    Await(
        ann, "nothing is bought", [&] { return CountOf(ann, Plasters) == owned + 1; }, 2);
    const int32_t left = Inventory(ann).Money();
    // Compares directions, not amounts, so prices in the tables may change: less money after
    // buying, more than that again after selling.
    EXPECT_LT(left, money);
    Tap<ui::ShopItemUI>(ann, [](ui::ShopItemUI& row) {
      return !row.Entry().IsProduct() && row.Entry().ItemId == Plasters;
    });
    ann.Tap("GroupSell");
    Await(
        ann, "nothing is sold", [&] { return CountOf(ann, Plasters) == owned; }, 2);
    EXPECT_GT(Inventory(ann).Money(), left);
    ann.Tap("VornLayerShop/CloseButton");
  }

  // Follows the schedule of the match: the airdrop is announced, it comes, then the zone is
  // announced. Each wait allows 120 seconds and begins where the last one ended, so the order of
  // these steps has to match the order of the events.
  void SeeAirdropAndZone() {
    Place(ann, 120, 120);
    Await(
        ann, "no airdrop is announced", [&] { return ann.Shows("AirdropText"); }, 120);
    Picture("match-12-airdrop-due");
    Await(
        ann, "no airdrop comes",
        [&] { return bool(VornSpawnManager::I().FindSpawnObjectById(Airdrop)); }, 120);
    ann.Wait(4);
    Picture("match-13-airdrop");

    Await(
        ann, "no zone is announced", [&] { return ann.Shows("VornLayerZoneWarning"); }, 120);
    ann.Tap("VornLayerMinimap/ZoomButton");
    Picture("match-14-map");
    // One press has to close the map and do no more; the same key must not bring up the
    // ResumeButton as well.
    ann.Press(engine::Key::Escape);
    EXPECT_FALSE(ann.Shows("PingMenu")) << "the map stays open";
    EXPECT_FALSE(ann.Shows("ResumeButton"));
    EXPECT_FALSE(SeesZoneEdge(ann));
    // Far outside the zone, while 120, 120 was inside, as the check before shows. The hit points
    // are read after the move, so that just a loss out here counts.
    Place(ann, 20, 20);
    const int32_t healthy = Self(ann).Dynamic().HitPoint;
    Await(
        ann, "the zone does not hurt",
        [&] { return SeesZoneEdge(ann) && Self(ann).Dynamic().HitPoint < healthy; }, 120);
    Picture("match-15-zone");
    RunIntoTheZone();
    Place(ann, 120, 120);
  }

  // Steers along a path to the safe zone.
  void RunIntoTheZone() {
    const engine::Vector3 middle = Session(ann)->View.PlayZone().CurrentCircle->Position();
    for (int stretch = 0; stretch < 200 && SeesZoneEdge(ann); ++stretch) {
      engine::NavAgent& agent = *Self(ann).Agent();
      // The agent serves to find the path and must not walk it. With a speed of 0 it still names
      // the next corner to steer for.
      agent.Speed = 0;
      agent.SetDestination(middle);
      ann.Wait(0.05);
      const engine::Vector2 way = (agent.SteeringTarget() - Self(ann).Position()).XZ();
      // Ends the agent's own movement before the thumb takes over. The drag has a fixed length of
      // 80 whatever the distance: a way of (100, 100) becomes about (57, 57).
      Self(ann).StopMoveAgent(true);
      ann.Drag("ControllerBackground", way.Normalized() * 80, 0.5);
    }
    EXPECT_FALSE(SeesZoneEdge(ann));
  }

  Phone& ann = Enter();
  Phone& bob = Enter();
};

TEST_F(WholeMatchTest, APlayerGoesFromTheRegistrationToTheResult) {
  OpenMatch({.Parties = {{&ann}, {&bob}}, .Configure = SmallWorld});
  ChooseClassAndLand();
  Loot();
  FightMonster();
  DrinkPotion();
  BuyAndSell();
  SeeAirdropAndZone();

  // One unit from ann, within reach of her attack. The strike takes all but 20 of his hit points,
  // so that few blows are needed; the loop ends early once the attack button can no longer be
  // tapped.
  Place(bob, 121, 120);
  Strike(bob, nullptr, Self(bob).Dynamic().HitPoint - 20);
  for (int blow = 0; blow < 20 && ann.CanTap("SkillButtons/Attack"); ++blow) {
    ann.Tap("SkillButtons/Attack");
    ann.Wait(1);
  }
  Await(
      ann, "no victory", [&] { return ann.Shows("Victory"); }, 5);
  EXPECT_TRUE(bob.Shows("Defeat"));
  EXPECT_TRUE(Shown<ui::VornLayerKillAnnouncement>(bob)->IsShowing()) << "Who has beaten him?";
  Picture("match-16-banner");
  LeaveResult(ann);
}

TEST_F(WholeMatchTest, APotionOnTheGroundIsTakenByItselfButNotOneThatWasJustDropped) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Give(ann, Milk, ItemGroupType::Item, 3);
  // Two of three cartons are dropped. The one left after 3 seconds shows that ann does not pick up
  // at once what she has just thrown away.
  for (int carton = 0; carton < 2; ++carton) {
    Slide(ann, *ann.Find("QuickSlot1"),
          [&] { return MiddleOf(*ann.Find("VornLayerQuickSlot/DropArea")); });
  }
  ann.Wait(3);
  EXPECT_EQ(CountOf(ann, Milk), 1);
  Tap<ui::LootCell>(ann);
  ann.Wait(3);
  EXPECT_EQ(CountOf(ann, Milk), 2) << "She has taken only one of them back.";
  EXPECT_NE(Shown<ui::LootCell>(ann), nullptr);
  Picture("dropped");
  // The first tap opens the map, which hides the list of loot; the second closes it, and the list
  // has to return.
  for (const bool isMapOpen : {true, false}) {
    ann.Tap("VornLayerMinimap/ZoomButton");
    EXPECT_TRUE(ann.WaitFor([&] { return (Shown<ui::LootCell>(ann) == nullptr) == isMapOpen; }, 1));
  }

  // For bob the carton is not one he has dropped, so he takes it without a tap, and it vanishes
  // from ann's list.
  Place(bob, 120, 120);
  EXPECT_TRUE(bob.WaitFor([&] { return CountOf(bob, Milk) == 1; }, 5));
  EXPECT_TRUE(ann.WaitFor([&] { return Shown<ui::LootCell>(ann) == nullptr; }, 1));

  // Reports a drop without a carton that ann could find. She still holds 2, and this report must
  // not keep her from taking the one that bob drops next, which makes 3.
  Inventory(ann).OnDropped(Milk);  // It lands out of reach.
  ann.Wait(4);
  Inventory(bob).OnWantsDrop(Inventory(bob).BackpackItemList[0]);
  EXPECT_TRUE(ann.WaitFor([&] { return CountOf(ann, Milk) == 3; }, 5));

  Place(bob, 100, 100);
  Give(bob, Milk, ItemGroupType::Item);
  Inventory(bob).OnWantsDrop(Inventory(bob).BackpackItemList[0]);
  bob.Wait(0.5);
  Place(bob, 140, 140);
  // Drops the whole stack of 3. The single carton that she then has is the one bob left at 100,
  // 100, so her own recent drop elsewhere does not stop her from taking it.
  Inventory(ann).OnWantsDrop(Inventory(ann).BackpackItemList[0]);
  ann.Wait(0.5);
  Place(ann, 100, 100);
  EXPECT_TRUE(ann.WaitFor([&] { return CountOf(ann, Milk) == 1; }, 3)) << "She has walked on.";
}

TEST_F(WholeMatchTest, AClosedListOfLootOpensWithEverythingForNewThingsAndOnComingBack) {
  constexpr int32_t Curry = 1002;
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  // Expects an empty backpack, because it drops whatever comes first in the list. Returns how many
  // things the open list offers, which is 0 if the list is closed.
  const auto offeredAfterDropping = [&](int32_t item) {
    Give(ann, item, ItemGroupType::Item);
    Inventory(ann).OnWantsDrop(Inventory(ann).BackpackItemList[0]);
    ann.Wait(1);
    return engine::FindAll<ui::LootCell>().size();
  };
  EXPECT_EQ(offeredAfterDropping(Milk), 1U);
  ann.Tap("VornLayerDropList/CloseWindowButton");
  // Opens the map and closes it again. A list that ann has closed herself must not come back
  // through this.
  for (int tap = 0; tap < 2; ++tap) ann.Tap("VornLayerMinimap/ZoomButton");
  ann.Wait(1);
  EXPECT_EQ(Shown<ui::LootCell>(ann), nullptr);
  // The new thing opens the list again, and the milk from before is in it too, hence 2.
  EXPECT_EQ(offeredAfterDropping(Curry), 2U);
  // By leaving and returning, ann loses the mark of having just dropped these things, and the milk
  // is picked up by itself.
  Place(ann, 110, 120);
  Place(ann, 120, 120);
  EXPECT_TRUE(ann.WaitFor([&] { return CountOf(ann, Milk) == 1; }, 5));
}

TEST_F(WholeMatchTest, OneBagAfterTheOtherIsOfferedAndItsListStaysWhateverOthersTake) {
  constexpr int32_t Curry = 1002;
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Give(bob, GymShirt, ItemGroupType::Equipment);
  // Both bags lie on the same spot with the same contents, one shirt each, so just one button can
  // be offered at a time.
  for (int bag = 0; bag < 2; ++bag) {
    const net::InventoryData& belongings = *OnServer(bob).UserDetail->Inventory;
    battle::server::VornSpawnManager::I().SpawnBackpack(belongings, net::Position({120, 0, 120}));
  }
  Place(ann, 120, 120);
  Give(ann, Curry, ItemGroupType::Item);
  Inventory(ann).OnWantsDrop(Inventory(ann).BackpackItemList[0]);
  ann.Tap("OpenBoxButton");
  // Closing the list without taking anything has to bring the button back, as the next tap needs
  // it.
  ann.Tap("VornLayerDropList/CloseWindowButton");
  ann.Tap("OpenBoxButton", 1);
  // Bob takes the loose curry while ann reads the bag. The tap that follows finds a cell just if
  // her list has survived this.
  Place(bob, 120, 120);
  ASSERT_TRUE(bob.WaitFor([&] { return CountOf(bob, Curry) == 1; }, 5));
  Tap<ui::LootCell>(ann);
  ann.Wait(0.5);
  // The first bag is empty now, so the button has to stand for the second. Once that is empty too,
  // neither phone may offer it.
  ann.Tap("OpenBoxButton", 1);
  Tap<ui::LootCell>(ann);
  ann.Wait(0.5);
  for (Phone* phone : {&ann, &bob}) EXPECT_FALSE(phone->Shows("OpenBoxButton"));
}

TEST_F(WholeMatchTest, AnOpenBagStaysOpenUntilItsReaderLeavesWhateverHappensToTheNextOne) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Give(bob, Milk, ItemGroupType::Item);
  // Without automatic pickup, the milk stays in the bags until somebody taps it. The loop ends
  // with ann, which leaves her phone in use for the subscription below.
  for (Phone* phone : {&bob, &ann}) {
    phone->Use();
    framework::Settings()->Data.ConsumablePickupType = framework::PickUpType::Manual;
  }
  engine::Ref<battle::client::VornSpawnObject> last;  // The button opens the first.
  VornSpawnManager::I().OnObjectSpawned.Add(&ann, [&](auto& bag) { last = &bag; });
  for (int bag = 0; bag < 2; ++bag) {
    const net::InventoryData& belongings = *OnServer(bob).UserDetail->Inventory;
    battle::server::VornSpawnManager::I().SpawnBackpack(belongings, net::Position({120, 0, 120}));
  }
  Place(bob, 120, 120);
  // Asks for the bag that was spawned last by a direct request, since the button would choose the
  // other one.
  const auto open = [&] {
    Place(ann, 120, 120);
    VornSpawnManager::I().PlayerOpenBoxRequest(*last);
    ann.Wait(0.5);
  };
  open();
  ASSERT_NE(Shown<ui::LootCell>(ann), nullptr);
  Place(ann, 110, 120);
  EXPECT_EQ(Shown<ui::LootCell>(ann), nullptr) << "She has left both bags at once.";
  open();
  // Bob empties the first bag beside the one that ann is reading. He then has 2 cartons, his own
  // and the one from the bag, and her list has to stay.
  bob.Tap("OpenBoxButton");
  Tap<ui::LootCell>(bob);
  bob.Wait(0.5);
  EXPECT_EQ(CountOf(bob, Milk), 2);
  EXPECT_NE(Shown<ui::LootCell>(ann), nullptr);
}

TEST_F(WholeMatchTest, ALockerCanBeOpenedAlsoBesideABagThatIsLeftFull) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = SmallWorld});
  Give(bob, Milk, ItemGroupType::Item);
  ann.Use();
  // Keeps the milk in the bag, so the bag goes on competing with the locker for the button.
  framework::Settings()->Data.ConsumablePickupType = framework::PickUpType::Manual;
  const net::InventoryData& belongings = *OnServer(bob).UserDetail->Inventory;
  battle::server::VornSpawnManager::I().SpawnBackpack(belongings, net::Position({116, 0, 118.2F}));
  // The bag lies at 118.2. Ann is first 1.2 units from it and opens it, then 1.0 unit from it on
  // the other side, where the locker is; the second tap must go to the locker although the bag is
  // just as near.
  for (const float z : {117.0F, 119.2F}) {
    Place(ann, 116, z);
    ann.Tap("OpenBoxButton");
  }
  EXPECT_TRUE(
      ann.WaitFor([] { return VornSpawnManager::I().FindSpawnObjectById(Locker)->IsOpened(); }, 5));
}

TEST_F(WholeMatchTest, WhoeverOpensABoxIsOfferedTheNextOneAsSoonAsSomebodyHasOpenedIt) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          SmallWorld(config, map);
          // A copy of the first spawn point puts a second locker on the same spot, which is the
          // next one to be offered.
          map.SpawnPoints.Add(map.SpawnPoints[0].Clone());
          data::FindRow<data::Reward>(Locker)->DelayTime = 3;
        }});
  for (Phone* phone : {&bob, &ann}) Place(*phone, 116, 119.2F);
  // Bob begins at least half a second before ann, so the locker opens through him while she is
  // still busy with it.
  for (Phone* phone : {&bob, &ann}) {
    phone->Tap("OpenBoxButton");
    phone->Wait(0.5);
  }
  EXPECT_FALSE(ann.Shows("OpenBoxButton"));
  ASSERT_TRUE(
      ann.WaitFor([] { return VornSpawnManager::I().FindSpawnObjectById(Locker)->IsOpened(); }, 3));
  // The limit of 0.3 seconds is shorter than bob's lead. If ann had to wait for the end of her own
  // opening, the button would come too late.
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("OpenBoxButton"); }, 0.3));
}

TEST_F(WholeMatchTest, WornThingsAreTradedInAtTheShopAndThrownAwayFromTheBackpack) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          SmallWorld(config, map);
          map.SpawnPoints[3]->SpawnKeyValue = LostAndFound;
        }});
  Give(ann, GymShirt, ItemGroupType::Equipment);
  // The shop only asks what to do with the old shirt if the backpack is full.
  for (int32_t item = Milk; Inventory(ann).HasRoom(); ++item) Give(ann, item, ItemGroupType::Item);
  AddMoney(1000);
  Place(ann, 120, 104.9F);
  const auto worn = [&] { return Inventory(ann).EquippedId(net::EquipmentSubType::UpperBody); };
  ASSERT_EQ(worn(), GymShirt);

  ann.Tap("OpenShopBtn");
  ann.Wait(1);
  // Looks for something else to wear in the same place as the shirt. The test for Item comes first
  // because a row need not have one.
  ui::ShopItemUI* jacket = Shown<ui::ShopItemUI>(ann, [](ui::ShopItemUI& row) {
    return row.Entry().IsProduct() && row.Entry().Item &&
           row.Entry().Item->SubType == net::EquipmentSubType::UpperBody &&
           row.Entry().ItemId != GymShirt;
  });
  ASSERT_NE(jacket, nullptr);
  // A copy, so the later checks do not depend on what the row shows after the purchase.
  const ui::ShopEntry product = jacket->Entry();
  // The item may be hidden below the lower edge of the list.
  if (ann.TextOf("ItemTitleText") != product.ItemName) jacket->Validate();
  ann.Tap(ann.Shows("GroupBuy1") ? "GroupBuy1" : "GroupBuy2");
  ann.Reach("SellCurrentItemButton");
  Picture("shop-trade-in");
  // The question has to outlast this key, as the next tap still needs its button.
  ann.Press(engine::Key::Escape);
  ann.Tap("SellCurrentItemButton");
  Await(
      ann, "the shirt stays on", [&] { return worn() == product.ItemId; }, 2);
  ann.Wait(0.5);
  // The shirt brings in some money, but less than the jacket costs. At a price of 300, the rest
  // must lie above 700 and below 1000.
  EXPECT_GT(Inventory(ann).Money(), 1000 - product.Price);
  EXPECT_LT(Inventory(ann).Money(), 1000);
  ann.Tap("VornLayerShop/CloseButton");

  // With this setting, things on the ground are put on by themselves. That makes the 3 seconds of
  // waiting below a real test for the jacket that was thrown away.
  framework::Settings()->Data.EquipmentPickupType = framework::PickUpType::AutoThenEquip;
  ann.Tap("BackpackButton");
  ann.Wait(0.5);
  Slide(ann, *ann.Find("EquipItemButtons/UpperBody"),
        [&] { return MiddleOf(*ann.Find("TrashArea")); });
  Await(
      ann, "the jacket stays on", [&] { return worn() == 0; }, 2);
  ann.Tap("VornLayerInventory/CloseButton");
  ann.Wait(3);
  EXPECT_EQ(worn(), 0) << "It is put on again by itself.";
  Tap<ui::LootCell>(ann);
  Await(
      ann, "the jacket cannot be picked up", [&] { return worn() == product.ItemId; }, 2);
}

TEST_F(WholeMatchTest, ABoxIsOfferedAgainWhenItsOpeningIsBrokenOff) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          SmallWorld(config, map);
          // Makes the opening last long enough for the blow, which comes after 0.2 seconds, to
          // fall into it.
          data::FindRow<data::Reward>(Locker)->DelayTime = 3;
        }});
  Place(ann, 116, 119.2F);
  ann.Tap("OpenBoxButton");
  ann.Wait(0.2);
  ASSERT_FALSE(ann.Shows("OpenBoxButton"));
  Strike(ann, nullptr, 10);
  // The button has to return soon after the blow, and the second attempt must run to its end
  // without being disturbed.
  ann.Tap("OpenBoxButton", 1);
  EXPECT_TRUE(ann.WaitFor(
      [] { return VornSpawnManager::I().FindSpawnObjectById(Locker)->IsOpened(); }, 10));
}

TEST_F(WholeMatchTest, WhoeverUsesPlastersOrOpensABoxWhileWalkingStandsStillForItAndWalksOn) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          SmallWorld(config, map);
          map.SpawnPoints[0]->SpawnKeyValue = SportsCrate;
        }});
  // Finger 0 holds the stick the whole time while finger 1 taps the button. Ann has to stand
  // almost still for the first 0.4 seconds and must have moved on after 2 more, without a new
  // touch of the stick.
  const auto tapWhileWalking = [&](const char* button) {
    const engine::Vector2 target = MiddleOf(*ann.Find(button));
    const engine::Vector2 stick = ann.Reach("ControllerBackground");
    const auto touch = [&](int finger, engine::TouchPhase phase, engine::Vector2 point) {
      engine::Input::Current().FeedTouch(finger, phase, point);
      ann.Wait(0.1);
    };
    touch(0, engine::TouchPhase::Began, stick);
    touch(0, engine::TouchPhase::Moved, stick + engine::Vector2(0, 80));
    touch(1, engine::TouchPhase::Began, target);
    touch(1, engine::TouchPhase::Ended, target);
    const engine::Vector3 place = Self(ann).Position();
    ann.Wait(0.4);
    EXPECT_LT((Self(ann).Position() - place).Length(), 0.5F) << button;
    ann.Wait(2);
    EXPECT_GT((Self(ann).Position() - place).Length(), 1) << "the thumb is still on the stick";
    touch(0, engine::TouchPhase::Ended, stick);
  };
  m_Network.Weather = {.Delay = 0.1};
  Give(ann, Plasters, ItemGroupType::Item, 2);
  Place(ann, 120, 130);
  tapWhileWalking("QuickSlot1");
  // One of two is used up, so standing still has really protected the action from being broken off
  // by the walk.
  EXPECT_EQ(CountOf(ann, Plasters), 1);

  Place(ann, 116, 119.2F);
  tapWhileWalking("OpenBoxButton");
  EXPECT_TRUE(VornSpawnManager::I().FindSpawnObjectById(SportsCrate)->IsOpened());

  const engine::Vector2 stick = ann.Reach("ControllerBackground");
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, stick - engine::Vector2(0, 80));
  engine::Vector3 place;
  // Asks to stand still after 0.7 and again after 1.4 seconds. The check comes at 2.1 seconds, 1.4
  // after the first request but 0.7 after the second, so the end of the first must not release the
  // second.
  for (int action = 0; action < 2; ++action) {
    ann.Wait(0.7);
    Session(ann)->Controls.StandStill();
    place = Self(ann).Position();
  }
  ann.Wait(0.7);
  EXPECT_LT((Self(ann).Position() - place).Length(), 0.5F) << "The first action has long ended.";
}

TEST_F(WholeMatchTest, WhoeverIsHurtWhileHealingReadsWhyItEndsButNotOneWhoWalksAway) {
  constexpr int32_t FirstAid = 1004;
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Give(ann, FirstAid, ItemGroupType::Item);
  const auto isTold = [&] { return ann.Shows(data::LocalizeSystem::Get("HUD_HARMED")); };
  // Waits into the treatment and makes sure that the countdown runs; otherwise the blows below
  // would not interrupt anything.
  const auto beginToHeal = [&] {
    ann.Tap("QuickSlot1");
    ann.Wait(0.5);
    ASSERT_TRUE(ann.Shows("CountDownRoot"));
  };
  beginToHeal();
  // Walking ends the treatment here, so the blow after it has nothing to interrupt and no reason
  // to give.
  ann.Drag("ControllerBackground", {80, 0}, 0.5);
  ASSERT_FALSE(ann.Shows("CountDownRoot"));
  Strike(ann, nullptr, 10);
  EXPECT_FALSE(isTold());
  beginToHeal();
  Strike(ann, nullptr, 10);
  EXPECT_FALSE(ann.Shows("CountDownRoot"));
  EXPECT_TRUE(isTold());
  // Lets the notice from the last blow disappear, or the final check would still see it.
  ann.Wait(5);
  beginToHeal();
  // Without an amount, the blow fells her, and this ends the match.
  Strike(ann);
  EXPECT_FALSE(isTold()) << "The end of the match says enough.";
}

// Adds nothing to the fixture, but gives the test below a suite name of its own by which it can be
// selected.
class QuickTapsTest : public WholeMatchTest {};

TEST_F(QuickTapsTest, EachBuysTakesOrUsesSomethingHoweverQuickTheFingerIs) {
  constexpr int32_t Curry = 1002, SportsDrink = 1005;
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          SmallWorld(config, map);
          // Leaves just the shops, so no box, monster or other spawned thing can add to the loot
          // that is counted.
          std::erase_if(map.SpawnPoints.Items(), [](const auto& each) {
            return each->ObjectType != framework::ObjectType::Shop;
          });
          data::Tables().ForEachRow<data::ShopProduct>(
              [](const auto& product) { product->MaxLimit = -1; });
        }});
  // Takes fixed points, not controls, because a quick finger does not wait for the layout to
  // settle. The last second lets pending answers arrive.
  const auto tapEach = [&](const std::vector<engine::Vector2>& places, double interval) {
    for (const engine::Vector2 place : places) {
      ann.TapAt(place);
      ann.Wait(interval);
    }
    ann.Wait(1);
  };
  float z = 120;  // away from what is left of the last round
  // Pairs of the time between taps and the delay of the network. With 0.05 and 0.3, all three taps
  // are made before the first answer can be there.
  for (const auto& [interval, delay] :
       {std::pair(0.05, 0.0), {0.05, 0.3}, {0.2, 0.1}, {0.8, 0.3}}) {
    SCOPED_TRACE(engine::Format("a tap every {0} s, {1} s to the server", interval, delay));
    m_Network.Weather = {.Delay = delay};
    AddMoney(100);
    Place(ann, 120, 104.9F);
    ann.Tap("OpenShopBtn");
    // Three taps on one point without choosing a row, so this relies on milk being the product
    // that the shop shows first.
    tapEach(std::vector(3, ann.Reach("GroupBuy2")), interval);
    EXPECT_EQ(CountOf(ann, Milk), 3);
    ann.Tap("VornLayerShop/CloseButton");

    Place(ann, 120, z += 10);
    for (const int32_t item : {Curry, SportsDrink}) Give(ann, item, ItemGroupType::Item);
    // Drops one stack after the other: three cartons as one, the curry and the drink. That gives
    // the three cells that are collected below.
    while (Inventory(ann).BackpackItemList.Count() > 0) {
      Inventory(ann).OnWantsDrop(Inventory(ann).BackpackItemList[0]);
      ann.Wait(1);
    }
    std::vector<engine::Vector2> loot;
    // The middles are noted before the first tap, since the cells move while things are taken.
    for (const auto& cell : engine::FindAll<ui::LootCell>())
      loot.push_back(MiddleOf(cell->GetObject()));
    // From below, because the others move up.
    std::ranges::sort(loot, {}, &engine::Vector2::y);
    tapEach(loot, interval);
    EXPECT_EQ(Inventory(ann).BackpackItemList.Count(), 3);

    std::vector<engine::Vector2> slots;
    for (const char* slot : {"QuickSlot1", "QuickSlot2", "QuickSlot3"})
      slots.push_back(MiddleOf(*ann.Find(slot)));
    tapEach(slots, interval);
    ann.Wait(4 * delay);  // Each waits for the answer to the one before.
    // One tap on each slot uses one of each kind: 3 cartons become 2, and the single curry and
    // drink are gone.
    EXPECT_EQ(CountOf(ann, Milk), 2);
    EXPECT_EQ(CountOf(ann, Curry) + CountOf(ann, SportsDrink), 0);
    // Ends the round with an empty backpack, because the next one counts its purchases from zero.
    ann.Wait(15);
    Inventory(ann).OnWantsDrop(Inventory(ann).BackpackItemList[0]);
    ann.Wait(0.5);
  }
}

TEST_F(WholeMatchTest, TheKeyForLootTakesTheBestForEachPlaceAndATapTakesAnything) {
  constexpr int32_t LabCoat = 2004, Raincoat = 2003, GoldenFoil = 104, Broom = 105;
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  // Each of them replaces the one before, which falls to the ground.
  for (const int32_t shirt : {LabCoat, Raincoat, GymShirt})
    Give(ann, shirt, ItemGroupType::Equipment);
  for (const int32_t weapon : {Broom, GoldenFoil}) Give(ann, weapon, ItemGroupType::Weapon);
  // The foil is put on when it is given. Taking it off leaves the weapon's place empty, so the key
  // has something to fill.
  net::UnequipItemRequest nothing;
  nothing.SubType = net::EquipmentSubType::Weapon;
  ann.Use();
  battle::PlayerCommands::Current()->UnequipItem(nothing);
  ann.Wait(1);
  const auto worn = [&](net::EquipmentSubType place) { return Inventory(ann).EquippedId(place); };
  ASSERT_EQ(worn(net::EquipmentSubType::Weapon), 0);
  Picture("loot-for-a-freshman");
  // The first press has to find the best pieces. The two others must not swap them for the worse
  // ones that still lie there.
  for (int press = 0; press < 3; ++press) {
    ann.Press(engine::Key::F);
    ann.Wait(0.5);
    EXPECT_EQ(worn(net::EquipmentSubType::UpperBody), LabCoat);
    EXPECT_EQ(worn(net::EquipmentSubType::Weapon), GoldenFoil);
  }
  // A tap on a certain entry is a choice and is followed even though the weapon in hand is the
  // better one.
  ann.Tap("Broom and Lid");
  ann.Wait(0.5);
  EXPECT_EQ(worn(net::EquipmentSubType::Weapon), Broom);
}

TEST_F(WholeMatchTest, TheKeyForLootTellsIfOnlyRoomIsMissing) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  const auto isTold = [&] { return ann.Shows(data::LocalizeSystem::Get("INVENTORY_FULL")); };
  Give(ann, Milk, ItemGroupType::Item, 100);
  ASSERT_FALSE(Inventory(ann).HasRoom());
  // The gift may itself have brought up the notice. It has to be gone first, or the check after
  // the key would pass because of the old one.
  ASSERT_TRUE(ann.WaitFor([&] { return !isTold(); }, 10));
  ann.Press(engine::Key::F);
  EXPECT_TRUE(ann.WaitFor(isTold, 1));
}

TEST_F(WholeMatchTest, WhoeverFallsToAMonsterOrTheZoneIsToldSo) {
  Phone& observer = Enter();
  // Four parties, so two still remain after bob and ann have fallen and the match does not end in
  // between.
  Play({.Parties = {{&ann}, {&bob}, {&Enter()}, {&Enter()}},
        .Observers = {&observer},
        .Configure = SmallWorld});
  // Gives the name of the killer on the banner, or "nothing" while no banner is showing, so both
  // cases can be compared as text.
  const auto told = [](Phone& phone) {
    const auto banner = Shown<ui::VornLayerKillAnnouncement>(phone);
    if (banner == nullptr || !banner->IsShowing()) return std::string("nothing");
    const auto name = banner->GetObject().Find("Entry/Body/Killer/Name");
    return name->GetComponent<engine::Label>()->Text;
  };
  // Applies the damage to the victim's character on the server, which has to pass the news on to
  // the phones.
  const auto defeat = [&](Phone& victim, const battle::Hit& hit) {
    battle::CombatSystem::I().PerformApplyDamage(&OnServer(victim), hit);
    victim.Wait(1);
    return told(victim);
  };
  EXPECT_EQ(defeat(bob, {.Net = 1'000'000, .DeadBy = net::ZarnExtendedDeadByEnvironment::AreaZone}),
            "The Zone");
  EXPECT_EQ(told(observer), "The Zone");
  observer.Wait(1.5);
  EXPECT_EQ(told(observer), "nothing") << "One fall is told once.";
  Place(ann, 120, 148.5F);
  // Called for its effect of turning to the server: the search below names no place to look in,
  // and the hit needs the monster that lives there.
  Server();
  const auto monster = engine::FindFirst<battle::VornActorMonster>();
  EXPECT_EQ(defeat(ann, {.Caster = monster.Get(), .Net = 1'000'000}), "Chalk Blob");
  Picture("fallen-to-a-monster");
}

TEST_F(WholeMatchTest, TheSignOfARelicIsHiddenWithItsCarrier) {
  constexpr int32_t Relic = 2051;
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  for (Phone* phone : {&ann, &bob}) Place(*phone, 120, 120);
  Give(bob, Relic, ItemGroupType::Equipment);
  const int32_t bobId = IdOf(bob);
  // Shown, hidden, shown again: the last round makes sure that the sign returns.
  for (const bool isHiding : {false, true, false}) {
    ann.Use();
    // Changes bob as he exists on ann's phone, where the sign is then looked for.
    battle::FindCharacter(bobId)->SetHiding(isHiding);
    ann.Wait(0.1);
    const auto isSign = [](presentation::EffectShape& shape) {
      return shape.IsEnabled() && shape.GetObject().Parent()->Name() == "P_Relic";
    };
    EXPECT_EQ(Shown<presentation::EffectShape>(ann, isSign) == nullptr, isHiding);
  }
}

TEST_F(WholeMatchTest, ADoubleTapOnAShopBuysNothing) {
  ann.Use();
  engine::Window::Current().SetSize(1280, 720);
  Play({.Parties = {{&ann}, {&bob}}, .Configure = SmallWorld});
  AddMoney(1000);
  Place(ann, 120, 104.9F);
  ann.Reach("OpenShopBtn");
  // On this display, the button to buy the first product appears behind the lower edge.
  const auto corners = engine::RectOf(*ann.Find("OpenShopBtn")).WorldCorners();
  // Halfway between the left and right edge and 4 above the lower one: corners at x 600 and 760
  // with y 100 give the point (680, 104).
  const engine::Vector2 edge{(corners[0].x + corners[2].x) / 2, corners[0].y + 4};
  // The first tap opens the shop, and the second hits the same point 0.15 seconds later, where the
  // button to buy has appeared.
  for (int tap = 0; tap < 2; ++tap) {
    ann.TapAt(edge);
    ann.Wait(0.15);
  }
  ann.Wait(0.5);
  ASSERT_TRUE(ann.CanTap("GroupBuy2"));
  EXPECT_EQ(Inventory(ann).Money(), 1000);
  // The same point buys after a pause. This proves that the second tap did land on the button and
  // was ignored because of its haste.
  ann.TapAt(edge);
  ann.Wait(0.5);
  EXPECT_LT(Inventory(ann).Money(), 1000);
}

TEST_F(WholeMatchTest, WhatIsDraggedOverTheButtonOfAShopIsDiscarded) {
  ann.Use();
  engine::Window::Current().SetSize(1280, 720);
  Play({.Parties = {{&ann}, {&bob}}, .Configure = SmallWorld});
  Give(ann, Milk, ItemGroupType::Item);
  Place(ann, 120, 104.9F);
  const engine::Vector2 button = ann.Reach("OpenShopBtn");
  // The slot's content is let go right on the button, which must not keep the drop from counting.
  Slide(ann, *ann.Find("QuickSlot1"), [&] { return button; });
  EXPECT_TRUE(ann.WaitFor([&] { return CountOf(ann, Milk) == 0; }, 1));
}

TEST_F(WholeMatchTest, OneWhoCrawlsAwayFromAShopLeavesItsButtonBehind) {
  // Both are in one party, since ann needs somebody who can rescue her; the third phone provides
  // the opponent.
  Play({.Parties = {{&ann, &bob}, {&Enter()}}, .Configure = SmallWorld});
  Place(ann, 120, 104.9F);
  ASSERT_TRUE(ann.Shows("OpenShopBtn"));
  Strike(ann);
  // About 7 units from the shop. She gets here while she is down, so the button has to notice the
  // distance even in this state.
  Place(ann, 120, 112);
  Place(bob, 120.6F, 112);
  bob.Tap("RescueButton");
  Await(
      ann, "nobody is rescued", [&] { return !Self(ann).GetIsIncapacitated(); }, 10);
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("OpenShopBtn"));
}

TEST_F(WholeMatchTest, AfterTheDropARivalCanBeSelectedAndAnAttackLetsGoOfOneWhoHasLeft) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(bob, 121, 120);
  ann.Tap("SkillButtons/Attack");
  ann.Wait(1);
  // Now more than 5 units away. The attack must let go of him and not carry ann after him, so she
  // may move by less than 0.3.
  Place(bob, 125, 122);
  const engine::Vector3 place = Self(ann).Position();
  ann.Tap("SkillButtons/Attack");
  ann.Wait(1);
  EXPECT_LT((Self(ann).Position() - place).Length(), 0.3F);

  const int32_t bobId = IdOf(bob);
  ann.Use();
  const battle::ActorRef rival = battle::FindCharacter(bobId);
  const auto& targets = framework::ZarnFramework::GetSystem<SkillAiming>()->Targets();
  ann.TapAt(targets.Camera->WorldToScreen(rival->GetCenter()).XY());
  EXPECT_EQ(targets.SelectedActor(), rival.Get());
  Picture("selected");

  // The new weapon changes his class, but he stays the same character, so the selection has to
  // survive it.
  Give(bob, 120, ItemGroupType::Weapon);
  ann.Wait(1);
  EXPECT_EQ(targets.SelectedActor(), rival.Get()) << "He has only changed his class.";
  EXPECT_TRUE(ann.Shows("SelectIndicatorEnemy"));
  // Here he first walks off for 3 seconds. Coming back and changing again must not restore the
  // selection.
  bob.Drag("ControllerBackground", {80, 0}, 3);
  Place(bob, 125, 122);
  Give(bob, 101, ItemGroupType::Weapon);
  EXPECT_EQ(targets.SelectedActor(), nullptr) << "He had left.";
}

TEST_F(WholeMatchTest, AThumbMovesTheCharacterInTheSameFrameAndKeysWalkAndFightAtOnce) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(bob, 121, 121);
  const int32_t healthy = Self(bob).Dynamic().HitPoint;
  const engine::Vector2 stick = ann.Reach("ControllerBackground");
  const float start = Self(ann).Position().x;
  // The thumb comes down 60 to the right of the middle, so this first touch alone already gives a
  // direction. A single step of one frame has to move ann.
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Began, stick + engine::Vector2(60, 0));
  ann.Step(m_Frame);
  EXPECT_GT(Self(ann).Position().x, start);
  engine::Input::Current().FeedTouch(0, engine::TouchPhase::Ended, stick);
  ann.Wait(0.2);

  // Both keys are held together for 2 seconds. The checks below need both effects: ann has walked
  // to a greater z, and bob has lost hit points.
  for (const auto key : {engine::Key::W, engine::Key::Space})
    engine::Input::Current().FeedKey(key, true);
  ann.Wait(2);
  for (const auto key : {engine::Key::Space, engine::Key::W})
    engine::Input::Current().FeedKey(key, false);
  ann.Wait(1);
  EXPECT_FALSE(OnServer(ann).IsMoving);
  EXPECT_GT(OnServer(ann).Position().z, 121);
  EXPECT_LT(Self(bob).Dynamic().HitPoint, healthy);
}

TEST_F(WholeMatchTest, TheNextSkillIsAimedWhileTheAttackIsStillOnItsWay) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  const engine::Vector2 skill = ann.Reach("Skill1");
  const engine::Vector2 attack = ann.Reach("SkillButtons/Attack");
  // Set after the places have been looked up. From now on the answer to the attack is still under
  // way when the skill is touched.
  m_Network.Weather = {.Delay = 0.1};
  const auto isDrawn = [&] {
    ann.Use();
    return framework::ZarnFramework::GetSystem<SkillAiming>()->Shapes().IsAreaShown;
  };
  const auto touch = [&](engine::TouchPhase phase, engine::Vector2 point) {
    engine::Input::Current().FeedTouch(0, phase, point);
    ann.Wait(0.05);
  };
  ann.TapAt(attack);
  touch(engine::TouchPhase::Began, skill);
  ann.Wait(0.5);
  EXPECT_TRUE(isDrawn());
  // Giving up the skill has to remove the drawn area at once, although the finger is still down.
  Self(ann).AbandonSkills();
  ann.Wait(0.1);
  EXPECT_FALSE(isDrawn());
  touch(engine::TouchPhase::Ended, skill);
}

TEST_F(WholeMatchTest, ASkillThatTakesEffectBehindTheBackpackStillHasItsCooldown) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  const auto isLoading = [&] {
    return ann.Find("SkillButtons/Skill1")
        ->GetComponent<ui::InteractiveSkillComboButton>()
        ->IsCooldown();
  };
  ASSERT_TRUE(ann.WaitFor([&] { return !isLoading(); }));
  // The answer arrives after the backpack has covered the button. The cooldown must be there when
  // the button is seen again, although it began out of sight.
  m_Network.Weather = {.Delay = 0.4};
  ann.Tap("SkillButtons/Skill1");
  ann.Tap("BackpackButton");
  ann.Wait(1.5);
  ann.Tap("VornLayerInventory/CloseButton");
  EXPECT_TRUE(isLoading());
}

TEST_F(WholeMatchTest, OneWhosePhoneShowsTheDropLateSeesWhoIsLeft) {
  OpenMatch({.Parties = {{&ann}, {&bob}}, .Bots = 2, .Configure = EmptyMap});
  Await(ann, "nobody drops",
        [] { return data::UserCache()->TimeState == net::MatchTimeState::MatchStart; });
  // Two players and two bots make four; the last entry is one of the bots. It dies before ann has
  // landed, and the count on her phone still has to come to 3.
  const int32_t botId = std::prev(Server().Users.Cache().ActorDict.end())->first;
  battle::CombatSystem::I().PerformDead(battle::FindCharacter(botId), nullptr);
  AwaitLanding(ann);
  EXPECT_EQ(ann.TextOf("VornLayerMatchInformation/Survivors"), "3");
}

TEST_F(WholeMatchTest, AStrongSkillShakesTheCameraUnlessTheSettingsForbidIt) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  constexpr int32_t Lantern = 117;
  Give(ann, Lantern, ItemGroupType::Weapon);
  const engine::Object& camera =
      framework::ZarnFramework::GetSystem<SkillAiming>()->Targets().Camera->GetObject();
  const engine::Vector3 home = camera.Position();
  // Without permission, the wait has to run out and return false; with it, the camera must leave
  // its place within 2 seconds. In both cases it has to be back home a second later.
  for (const bool isAllowed : {false, true}) {
    framework::Settings()->Data.CameraShake = isAllowed;
    ann.Wait(15);  // the skill's cooldown
    ann.Tap("Skill3");
    EXPECT_EQ(ann.WaitFor([&] { return Distance(camera.Position(), home) > 0.01F; }, 2), isAllowed);
    ann.Wait(1);
    EXPECT_LT(Distance(camera.Position(), home), 0.001F);
  }
}

TEST_F(WholeMatchTest, AStickThatIsHeldWhenTheDropBeginsIsReleased) {
  OpenMatch({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Await(ann, "the loading screen stays", [&] { return ann.CanTap("ControllerBackground"); });
  // Holds the stick for 6 seconds, long enough for the drop to begin under the thumb, which the
  // next line confirms.
  ann.Drag("ControllerBackground", {80, 0}, 6);
  ASSERT_TRUE(ann.Shows("DropArea"));
  AwaitLanding(ann);
  const engine::Vector3 place = OnServer(ann).Position();
  ann.Wait(2);
  // The server's place must not change at all after the landing, while the phone's own may differ
  // from it a little.
  EXPECT_LT((OnServer(ann).Position() - place).Length(), 0.01F);
  EXPECT_LT((Self(ann).Position() - place).Length(), 0.3F);
}

}  // namespace
}  // namespace battleground
