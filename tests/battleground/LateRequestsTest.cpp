/*
 * Runs pairs of a player's request and a disturbance over a delayed network and checks that the
 * server, both phones and Ann's inventory agree afterwards. Try() resets Ann, slows the line,
 * asks, disturbs, waits until things settle and then compares; the tables m_Requests and
 * m_Troubles feed it. A second test covers what is refused while an item is being applied. The
 * managers and caches belong to whichever side is current, so the calls of Server() and Use()
 * decide whose state the following lines touch, and their order matters.
 */
#include "BattleTest.h"
#include "Facts.h"
#include "SmallWorld.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/combat/Push.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/client/items/QuickSlots.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "data/tables/ShopTables.h"
#include "ui/hud/items/LootCell.h"
#include "ui/hud/items/ShopItemUI.h"

namespace battleground {
namespace {

using battle::server::VornSpawnManager;
using engine::Vector2;
using engine::Vector3;
using net::EquipmentSubType;
using net::ItemGroupType;

// FirstAid is neither handed out by Reset() nor given a short cooldown, so a test that needs it
// has to give it to Ann itself.
constexpr int32_t Milk = 1001, Curry = 1002, Plasters = 1003, FirstAid = 1004, SportsDrink = 1005;
// Jacket serves both as the product id in the purchase and as the id expected on Ann's upper body
// afterwards.
constexpr int32_t LostAndFound = 2, Jacket = 2002;
// Home is 0.9 units from the shop, Away about 11.3 (8 on both axes) and Elsewhere 15, so that the
// last two are out of its reach.
constexpr Vector3 Shop(120, 0, 120), Home(120, 0, 120.9F), Away(112, 0, 128),
    Elsewhere(120, 0, 135);

// On a slow line, something happens to Ann while her request or its answer is on the way.
// Whatever it is, she loses nothing but what she has asked to give, and everything works
// afterwards.
class LateRequestsTest : public BattleTest {
 protected:
  // Ask runs when the line is already slow. If nothing disturbs the request, Try() expects none of
  // the Given items to be left, so an item belongs there only if the request surely uses up the
  // single one Ann has.
  struct Request {
    const char* Name;
    std::function<void()> Ask;
    std::set<int32_t> Given;  // what she may have less of afterwards
  };
  // Begin runs at the tested moment and End 1.5 seconds later. Try() recognizes the undisturbed
  // run by the address of the first element of m_Troubles, so that entry must stay in front.
  struct Trouble {  // the first one is none
    const char* Name;
    std::function<void()> Begin, End;
  };

  static void Configure(data::GameConfigModel& config, data::WorldMap& map) {
    SmallWorld(config, map);
    config.BehaviorIdleTime1 = 1e6F;  // Bob only watches
    // Only shops remain, and the first of them is then moved to the place Shop. The indexing below
    // needs the small world to have at least one.
    std::erase_if(map.SpawnPoints.Items(),
                  [](const auto& each) { return each->ObjectType != framework::ObjectType::Shop; });
    map.SpawnPoints[0]->SpawnKeyValue = LostAndFound;
    map.SpawnPoints[0]->PositionX = Shop.x;
    map.SpawnPoints[0]->PositionY = Shop.z;
    map.SafeZones.Clear();
    // The jacket is bought again and again within the same match, so no product may keep a limit
    // that would run out.
    data::Tables().ForEachRow<data::ShopProduct>(
        [](const auto& product) { product->MaxLimit = -1; });
    CoolDownQuickly();
  }
  // Changes the tables of the current side. Configure() calls it, and the first test calls it
  // again after ann.Use(), so that her phone counts with the same cooldown.
  static void CoolDownQuickly() {
    for (const int32_t item : {Milk, Curry, Plasters, SportsDrink})
      data::FindRow<data::Item>(item)->CooldownTime = 1;
  }

  void Warp(Vector3 place) {
    battle::VornActorCharacter& actor = OnServer(ann);
    // The direction is the way from the old position to the new one, so it has to be worked out
    // before WarpTo() moves the actor.
    battle::CombatSystem::I().PerformPush(
        &actor, {.TargetPosition = place, .Direction = place - actor.Position()});
    actor.WarpTo(place, {.TowardsActor = true});
  }
  // Applies the effects of the skill's first level directly, with Bob as the caster, so that no
  // blow of his has to hit.
  void Stun() {
    battle::VornActorCharacter& target = OnServer(ann);
    const int32_t bobId = IdOf(bob);
    // IdOf() may have made Bob's phone current, but the character and the combat system needed
    // here are the server's.
    Server();
    battle::CombatSystem::I().PerformApplyStatus(
        {.Caster = battle::FindCharacter(bobId).Get(), .Target = &target},
        battle::VornSkillManager::GetSkillData(2504)->SkillLevelList[0]->SkillEffects.Items());
  }
  // Things land near the place where they are dropped.
  void StandBesideTheLast(data::VornUserCache::InstanceDict data::VornUserCache::*things) {
    ann.Wait(0.2);
    Server();
    const auto& all = (*data::UserCache()).*things;
    // Throws, because a fatal gtest assertion would only leave this helper, and std::prev() on an
    // empty dictionary is undefined.
    if (all.Count() == 0) throw std::runtime_error("nothing was dropped");
    // Takes the last entry for the thing just dropped, which holds as long as newer things are
    // placed behind older ones.
    const net::Position landed = std::prev(all.end())->second->Position();
    Place(ann, landed.X, landed.Z);
  }
  // Ann ends up where the carton has landed, wherever she was before, which may be a little off
  // the given place.
  void DropMilk(Vector3 place) {
    Server();
    VornSpawnManager::I().SpawnPlayerItem(
        {net::InventorySource::Backpack, 0, Milk, ItemGroupType::Item, 1, 0}, net::Position(place));
    StandBesideTheLast(&data::VornUserCache::ItemDict);
  }
  // Finds the slot by its content, because it is not fixed which item is in which slot. The names
  // on the screen count from 1, so index 0 is QuickSlot1.
  void Use(int32_t itemId) {
    battle::client::QuickSlots& slots = Inventory(ann).Shortcuts();
    for (int index = 0; index < battle::client::QuickSlots::Count; ++index) {
      if (slots.At(index) && slots.At(index)->ItemId == itemId)
        return ann.TapAt(MiddleOf(*ann.Find("QuickSlot" + std::to_string(index + 1))));
    }
    ADD_FAILURE() << "no quick slot has " << itemId;
  }
  void ThrowAway(int32_t itemId) {
    // Walks through a copy, since a drop may change the list during the loop.
    for (const auto& stack : Inventory(ann).BackpackItemList.Clone()) {
      if (stack->ItemId == itemId) Inventory(ann).OnWantsDrop(stack);
    }
  }
  // Sends the purchase without opening the shop's window. The shop's uid comes from the server's
  // cache; then Ann's phone must be current, because the command has to be hers.
  void BuyJacket() {
    Server();
    net::PlayerPurchaseItemRequest request;
    request.ShopUid = data::UserCache()->ShopDict.begin()->first;
    request.ProductId = Jacket;
    request.ItemGroupType = ItemGroupType::Equipment;
    request.TransactionState = net::TransactionState::BuyAndEquip;
    ann.Use();
    battle::PlayerCommands::Current()->Purchase(request);
  }

  // Gives Ann one of each, and removes what lies around.
  void Reset() {
    const int32_t userId = IdOf(ann);
    battle::server::ServerMatch& match = Server();
    const battle::server::Player player = match.Users.Find(userId).value();
    // Empties the upper body, so that the gym shirt given below is worn again. Try() expects it
    // there whenever nothing was bought.
    match.Items.Unequip(player, EquipmentSubType::UpperBody, battle::Carrier::Leaving::Sold, false);
    // Not dropped, because what was dropped is not picked up again by itself.
    const auto backpack = player.Detail->Inventory->BackpackList.Items();
    for (const auto& stack : backpack) {
      // Remembered because Take() reduces the stack, and the phone's inventory must lose the same
      // number as the server's.
      const int32_t quantity = stack->Quantity;
      battle::Backpack(*player.Detail->Inventory).Take(stack, quantity);
      Inventory(ann).RemoveSold(stack->ItemId, stack->ItemType, quantity);
    }
    Server();
    data::VornUserCache& cache = *data::UserCache();
    for (const auto* things : {&cache.ItemDict, &cache.EquipmentDict, &cache.RewardDict}) {
      // A copy, because RemoveInstance() takes things out of the dictionary while the loop runs.
      const auto all = *things;
      for (const auto& [uid, thing] : all) {
        // Each turn removes the thing from the server and then from Ann's scene, so the current
        // side changes twice. The reference to the server's cache stays valid for both.
        Server();
        VornSpawnManager::I().RemoveInstance(thing, true);
        ann.Use();
        auto& shown = battle::client::VornSpawnManager::I();
        if (const auto object = shown.FindSpawnObject(uid)) shown.Dispose(*object);
      }
    }
    Server();
    for (const int32_t item : {Plasters, Milk, Curry, SportsDrink})
      match.Items.GeneratePickupItemRequest(
          {net::InventorySource::Backpack, 0, item, ItemGroupType::Item, 1, 0}, userId);
    match.Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, GymShirt, ItemGroupType::Equipment, 1, 0}, userId);
    // Brings the money to exactly 200, for example by adding 150 to 50. Try() takes any lower
    // amount as the sign of a purchase.
    match.Items.AddMoney(player, 200 - player.Detail->Inventory->Currency);
    Place(ann, Home.x, Home.z);
  }

  // Compares three views with the server's: Ann as Bob's phone shows her, Ann on her own phone,
  // and the money and backpack her inventory believes in. An empty result means that all of them
  // agree.
  std::vector<std::string> Disagreements() {
    const int32_t annId = IdOf(ann);
    Facts truth = FactsOf(OnServer(ann));
    const net::InventoryData& inventory = *OnServer(ann).UserDetail->Inventory;
    Facts carried{{"money", {double(inventory.Currency)}}};
    AddStacks(carried, "backpack", inventory.BackpackList);
    // Only now, because the facts above are the server's and FindCharacter() below has to search
    // Bob's phone.
    bob.Use();
    std::vector<std::string> all = Differences(FactsOf(*battle::FindCharacter(annId)), truth);
    const std::vector<std::string> own = Differences(FactsOf(Self(ann)), truth);
    all.insert(all.end(), own.begin(), own.end());
    Facts believed{{"money", {double(Inventory(ann).Money())}}};
    AddStacks(believed, "backpack", Inventory(ann).BackpackItemList);
    const std::vector<std::string> lost = Differences(believed, carried);
    all.insert(all.end(), lost.begin(), lost.end());
    return all;
  }

  // The moment counts from the end of Ask. With a delay of 0.35 seconds, the request is still on
  // its way at 0.0, while at 0.4 it has arrived and the answer is travelling.
  void Try(const Request& request, const Trouble& trouble, double moment) {
    SCOPED_TRACE(engine::Format("{0}, {1} after {2} s", request.Name, trouble.Name, moment));
    Reset();
    m_Network.Weather = {.Delay = 0.35};
    request.Ask();
    // Read after Ask, which may itself have moved Ann. The end of a push brings her back to this
    // place.
    m_Place = OnServer(ann).Position();
    ann.Wait(moment);
    trouble.Begin();
    ann.Wait(1.5);
    trouble.End();
    ann.Wait(2);
    // The line becomes fast again before the checks, and the wait lets delayed messages arrive, so
    // that only lasting differences count.
    m_Network.Weather = {};
    ann.Wait(2);

    for (const int32_t item : {Plasters, Milk, Curry, SportsDrink}) {
      // A disturbance may rightly prevent the request, so a given item may or may not be left
      // then. It must be gone only in the undisturbed run.
      if (!request.Given.contains(item)) EXPECT_GE(CountOf(ann, item), 1) << item;
      if (request.Given.contains(item) && &trouble == &m_Troubles[0])
        EXPECT_EQ(CountOf(ann, item), 0) << item;
    }
    // The second call is for the failure message, which then lists the differences.
    if (!ann.WaitFor([&] { return Disagreements().empty(); }, 2))
      EXPECT_THAT(Disagreements(), testing::IsEmpty());
    // Milk within 1 unit of Ann should have been picked up by itself, so a carton that stays there
    // shows that picking up has stalled.
    const auto isClean = [this] {
      const Vector3 place = OnServer(ann).Position();
      return std::ranges::none_of(data::UserCache()->ItemDict, [&](const auto& thing) {
        return thing.second->ID == Milk &&
               (thing.second->Position().ToVector2() - place.XZ()).Length() < 1;
      });
    };
    EXPECT_TRUE(ann.WaitFor(isClean, 3)) << "no auto-loot at this place";

    // What a purchase replaces is left on the way from the shop.
    for (const Vector3 place : {Away, Elsewhere}) Place(ann, place.x, place.z);
    // Whether the purchase succeeds is left open, but money and clothes must tell the same story:
    // less than 200 goes with the jacket, otherwise she still wears the gym shirt.
    const bool hasPaid = Inventory(ann).Money() < 200;
    m_Purchases += hasPaid;
    EXPECT_EQ(Inventory(ann).EquippedId(EquipmentSubType::UpperBody), hasPaid ? Jacket : GymShirt);
    EXPECT_EQ(Shown<ui::LootCell>(ann), nullptr) << "a list of what is out of reach";
    const int32_t cartons = CountOf(ann, Milk);
    DropMilk(Elsewhere);
    EXPECT_TRUE(ann.WaitFor([&] { return CountOf(ann, Milk) > cartons; }, 5)) << "no auto-loot";
  }

  int m_Purchases = 0;
  // Set by the test once the match shows the controls. The lambdas below read it when they run,
  // not when the lists are built.
  Vector2 m_Stick;
  Vector3 m_Place;  // where Ann was when the trouble began
  Phone& ann = Enter();
  Phone& bob = Enter();

  const std::vector<Request> m_Requests{
      {"milk and curry",
       [this] {
         Use(Milk);
         Use(Curry);
       },
       {Milk, Curry}},
      {"plasters, and the curry thrown away just before their end",
       [this] {
         Use(Plasters);
         ann.Wait(0.95);
         ThrowAway(Curry);
       },
       {Plasters, Curry}},
      {"milk, and the curry thrown away",
       [this] {
         Use(Milk);
         ThrowAway(Curry);
       },
       {Milk, Curry}},
      {"milk sold, and curry used",
       [this] {
         ann.Tap("OpenShopBtn");
         Tap<ui::ShopItemUI>(ann, [](ui::ShopItemUI& row) {
           return !row.Entry().IsProduct() && row.Entry().ItemId == Milk;
         });
         // Both places are looked up before the first tap, so that the shop closes right after the
         // sale, while its answer is still on the way.
         const Vector2 sell = ann.Reach("GroupSell");
         const Vector2 close = ann.Reach("VornLayerShop/CloseButton");
         ann.TapAt(sell);
         ann.TapAt(close);
         ann.Wait(0.1);
         Use(Curry);
       },
       {Milk, Curry}},
      {"a carton from the ground",
       [this] {
         DropMilk(Home);
         ann.Wait(0.7);  // until it is picked up by itself
       },
       {}},
      {"a look into a bag",
       [this] {
         Server();
         VornSpawnManager::I().SpawnBackpack(*OnServer(ann).UserDetail->Inventory,
                                             net::Position(Home));
         StandBesideTheLast(&data::VornUserCache::RewardDict);
         ann.Tap("OpenBoxButton", 1);
       },
       {}},
      {"a jacket", [this] { BuyJacket(); }, {}},
      {"a jacket, with a full backpack",
       [this] {
         // Counts up from the first id after SportsDrink, so that each gift is a different item
         // and needs a place of its own.
         for (int32_t item = 1006; Inventory(ann).HasRoom(); ++item)
           Give(ann, item, ItemGroupType::Item);
         BuyJacket();
       },
       {}},
  };
  const std::vector<Trouble> m_Troubles{
      {"nothing", [] {}, [] {}},
      {"a stun", [this] { Stun(); }, [] {}},
      {"a push", [this] { Warp(Away); }, [this] { Warp(m_Place); }},
      {"a walk",
       [this] {
         ann.DragFrom(m_Stick, {0, 80}, 1.5);
       },
       [] {}},
      {"a lost connection", [this] { ann.SetPlugged(false); },
       [this] {
         // Together with the 1.5 seconds in Try(), the phone is cut off for about 6.5 seconds.
         ann.Wait(5);
         ann.SetPlugged(true);
       }},
  };
};

TEST_F(LateRequestsTest, NothingIsLostAndEverythingWorksAfterwards) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = Configure});
  ann.Use();
  CoolDownQuickly();
  data::GameConfigModel::I().PickUpDelay = 2;
  // Bob stands 2 units from Ann's place, because Disagreements() looks her up on his phone.
  Place(bob, Home.x + 2, Home.z);
  m_Stick = ann.Reach("ControllerBackground");
  for (const Request& request : m_Requests) {
    for (const Trouble& trouble : m_Troubles) {
      for (const double moment : {0.0, 0.4}) Try(request, trouble, moment);
    }
  }
  // Two requests buy a jacket, each with five troubles at two moments. That makes 20 attempts, and
  // more than half of them must succeed.
  EXPECT_GT(m_Purchases, 10);
}

// The plasters are tried right after the first aid and again a second later, and both times they
// must stay in the backpack. Throwing the curry away in between works at once. The first aid is
// still there after 1.5 seconds and used up after 5.5.
TEST_F(LateRequestsTest, DuringATreatmentOnlyAnotherOneIsRefused) {
  Play({.Parties = {{&ann}, {&bob}}, .Configure = Configure});
  Reset();
  Give(ann, FirstAid, ItemGroupType::Item);
  ann.Wait(1);
  Use(FirstAid);
  Use(Plasters);
  ann.Wait(1);
  Use(Plasters);
  ThrowAway(Curry);
  ann.Wait(0.5);
  EXPECT_EQ(CountOf(ann, Curry), 0);
  EXPECT_EQ(CountOf(ann, FirstAid), 1);
  ann.Wait(4);
  EXPECT_EQ(CountOf(ann, FirstAid), 0);
  EXPECT_EQ(CountOf(ann, Plasters), 1);
}

}  // namespace
}  // namespace battleground
