/*
 * Follows loot through a running match: who may take things, how boxes, backpacks and shops
 * answer, what the dead leave behind, and when monsters and airdrops appear. Players act by
 * sending the same requests as a client, and the tests look at the server's shared cache, the
 * inventories and the messages that each client received. The fixture keeps Ann and Bob together
 * and puts Cho and Dan in far corners, so that distance decides many of the results. Later tests
 * feed rows to the spawner and let match time pass.
 */
#include "../Match.h"
#include "Spawning.h"
#include "battle/server/loot/Drops.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"

namespace battle {
namespace {

using net::ItemGroupType;
using net::PlayerFinishOpenBoxBroadcast;

class Loot : public testing::Test {
 protected:
  // Things placed at 51, 50 are within reach of Ann and Bob. Cho belongs to Bob's party but is far
  // away, which separates rules about parties from rules about distance.
  Loot() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    match.Place(Cho, 10, 90);
    match.Place(Dan, 90, 10);
    match.PlaceBeside(Ann, Bob);
  }

  // A parent uid of 0 stands for a thing lying loose. For something in a box, the uid of the box
  // is passed.
  void Take(int32_t userId, const InstanceData& thing, int32_t parentUid = 0) {
    net::PlayerLootItemRequest request;
    request.UID = thing.UID;
    request.ObjectType = thing.ObjectType;
    request.SpecialDropType = thing.SpecialDropType;
    request.ParentUID = parentUid;
    match.Client(userId).Send(request);
    match.Run(0.1);
  }

  // Only the uid of the request is correct.
  void Open(int32_t userId, const InstanceData& box) {
    net::ItemSearchRequest request;
    request.UID = box.UID;
    match.Client(userId).Send(request);
    match.Run(0.1);
  }

  int32_t Carried(int32_t userId, int32_t itemId) {
    // Adds up quantities, because one slot can hold several of an item.
    int32_t count = 0;
    for (const auto& slot : match.Inventory(userId).BackpackList)
      count += slot->ItemId == itemId ? slot->Quantity : 0;
    return count;
  }

  // Counts items and equipment on the ground. Boxes and bags are kept in another dictionary and
  // are not included.
  int32_t LooseThings() const { return cache.ItemDict.Count() + cache.EquipmentDict.Count(); }

  void Generate(engine::List<VornSpawnerSystem::Row> rows) {
    // Lets the normal spawn delay pass first and then sets it to 0, so that the new rows take
    // effect at once.
    match.Run(data::GameConfigModel::I().DelaySpawnTime);
    data::GameConfigModel::I().DelaySpawnTime = 0;
    Spawner().GenerateSpawnPoint(rows);
    match.Run(0.2);
  }

  Match match{{.Parties = {{Ann}, {Bob, Cho}, {Dan}}}};
  data::VornUserCache& cache = *data::UserCache();
};

TEST_F(Loot, AnItemIsGivenOnceAndOnlyToWhoIsUpAndNear) {
  const auto milk = Spawn(match, ObjectType::Item, Milk, 51, 50);
  Take(Dan, *milk);
  match.Strike(Bob);
  Take(Bob, *milk);
  // Dan was too far away and Bob was down, so the milk is still there.
  EXPECT_EQ(LooseThings(), 1);

  Take(Ann, *milk);
  Take(Ann, *milk);
  EXPECT_EQ(Carried(Ann, Milk), 1);
  EXPECT_EQ(LooseThings(), 0);
  // The second request for the same milk gets no response at all.
  EXPECT_EQ(match.Client(Ann).Received<net::PlayerLootItemResponse>().size(), 1U);
  EXPECT_EQ(match.Client(Bob).Await<net::PlayerLootItemBroadcast>().UID, milk->UID);

  const auto prize = Spawn(match, ObjectType::Item, Milk, 51, 50);
  // With an owner set, the thing goes to him even though he was refused before.
  prize->Owner = &match.Actor(Bob);
  Take(Bob, *prize);
  EXPECT_EQ(Carried(Bob, Milk), 1) << "It flies to him although he is down.";
}

TEST_F(Loot, ASearchDescribesWhatIsNearAndDestroysNothing) {
  net::PlayerSearchItemRequest request;
  for (float x : {51.0F, 90.0F}) {
    const auto asked = engine::New<net::ItemSearchRequest>();
    asked->UID = Spawn(match, ObjectType::Item, Milk, x, 50, true)->UID;
    // The request names a wrong type on purpose. The answer must come from the uid alone.
    asked->ObjectType = ObjectType::Trap;
    asked->DropItemType = net::ZarnDropItemType::Trap;
    request.Items.Add(asked);
  }
  match.Client(Ann).Send(request);

  const auto found = match.Client(Ann).Await<net::PlayerSearchItemResponse>();
  // Only the milk at 51 is described. The one at 90 is out of range, yet both still exist
  // afterwards.
  ASSERT_EQ(found.Items.Count(), 1);
  EXPECT_EQ(found.Items[0]->Id, Milk);
  EXPECT_EQ(LooseThings(), 2);
}

TEST_F(Loot, ASlowBoxOpensOnceForWhoStandsStill) {
  const auto desk = Spawn(match, ObjectType::Reward, TeachersDesk, 51, 50);
  Open(Ann, *desk);
  // A short move breaks off the opening, so the box is still closed 4 seconds later.
  match.Client(Ann).Move(-1, 0);
  match.Run(0.1);
  match.Client(Ann).Move(0, 0);
  match.Run(4);
  EXPECT_FALSE(desk->IsOpened);

  Open(Ann, *desk);
  match.Run(1);
  // Bob starts a second later than Ann. When she finishes, he is told, his own attempt ends and no
  // chest is counted for him.
  Open(Bob, *desk);
  EXPECT_TRUE(match.Server().Actions.IsInteracting(Bob));
  const auto opened = match.Client(Bob).Await<PlayerFinishOpenBoxBroadcast>();
  EXPECT_TRUE(opened.IsComplete);
  EXPECT_EQ(opened.UserId, Ann);
  EXPECT_FALSE(match.Server().Actions.IsInteracting(Bob));
  EXPECT_GT(LooseThings(), 0);
  EXPECT_EQ(match.Actor(Bob).Dynamic().ChestAmount.size(), 0U);
  EXPECT_TRUE(match.Client(Dan).Received<PlayerFinishOpenBoxBroadcast>().empty());
}

TEST_F(Loot, TheDeadLeaveABackpackAndTheirKillerGetsTheirMoney) {
  data::GameConfigModel::I().PlayerDropItemOnDead = 2;
  match.Give(Bob, Milk, ItemGroupType::Item, 3);
  match.Inventory(Bob).Currency = 70;
  const int32_t money = match.Inventory(Ann).Currency;
  match.Strike(Bob, Ann);
  // The first blow only brings Bob down; the second one kills him.
  match.Strike(Bob, Ann);
  match.Run(0.1);
  EXPECT_EQ(match.Inventory(Ann).Currency, money + 70);

  ASSERT_EQ(cache.RewardDict.Count(), 1);
  const Shared<InstanceData> bag = cache.RewardDict.begin()->second;
  Open(Ann, *bag);
  const auto listed = match.Client(Ann).Await<net::PlayerSearchItemResponse>().Items;
  // The milk given to Bob is the last entry, still as one stack of 3.
  EXPECT_EQ(listed.Items().back()->Quantity, 3);
  for (const auto& entry : Instances(bag->InstanceList)) Take(Ann, *entry, bag->UID);
  EXPECT_EQ(Carried(Ann, Milk), 3);
  // Taking the last entry with the uid of the bag reports the bag as empty.
  EXPECT_TRUE(match.Client(Ann).Received<net::PlayerLootItemResponse>().back().IsBoxEmpty);
}

TEST_F(Loot, APurchaseIsNewsOnlyForThoseAtTheSameStand) {
  const auto here = Spawn(match, ObjectType::Shop, SnackStand, 50, 50, true);
  const auto there = Spawn(match, ObjectType::Shop, SnackStand, 10, 90, true);
  // Ann and Bob open the same stand, while Cho opens another.
  for (const auto& [userId, stand] : {std::pair(Ann, here), {Bob, here}, {Cho, there}}) {
    net::ShopOpenRequest open;
    open.UID = stand->UID;
    match.Client(userId).Send(open);
  }
  match.Give(Ann, -1, ItemGroupType::Currency, 100);
  match.Client(Ann).Send(Buy(here->UID, Milk, ItemGroupType::Item));
  match.Run(0.2);
  const auto news = [&](int32_t userId) {
    // The broadcast uses the type of the normal response, so it can only be told apart by its
    // message id.
    constexpr auto id = net::Gameplay::MessageId::PlayerPurchaseBroadcast;
    return match.Client(userId).Received<net::PlayerPurchaseItemResponse>(GameplayId(id)).size();
  };
  // The buyer is not sent the news of her own purchase.
  EXPECT_EQ(news(Ann), 0U);
  EXPECT_EQ(news(Bob), 1U);
  EXPECT_EQ(news(Cho), 0U);
}

TEST_F(Loot, WhoWatchesALooterSeesEachThingGoOnce) {
  // Two blows kill Cho, who can then watch Bob from afar.
  for (int blow = 0; blow < 2; ++blow) match.Strike(Cho);
  net::SpectatorRequest watch;
  watch.TargetId = Bob;
  match.Client(Cho).Send(watch);
  match.Give(Ann, Milk, ItemGroupType::Item);
  server::VornSpawnManager::I().SpawnBackpack(match.Inventory(Ann), {51, 50});
  constexpr int32_t relic = 2051;
  Take(Bob, *Spawn(match, ObjectType::Item, Milk, 51, 50));
  Take(Bob, *Spawn(match, ObjectType::Equipment, relic, 51, 50, true));
  const Shared<InstanceData> bag = cache.RewardDict.begin()->second;
  Take(Bob, *bag->InstanceList.at(0), bag->UID);
  // One loose item, one piece of equipment and one item out of a bag make three messages. A fourth
  // would mean that something was reported twice.
  EXPECT_EQ(match.Client(Cho).Received<net::PlayerLootItemBroadcast>().size(), 3U);
}

TEST_F(Loot, APointsMonstersAreFoundByItsCellAndClearedWithIt) {
  const auto row = SpawnRow(ObjectType::Monster, ChalkBlob, 53, 50);
  // All three monsters belong to a single spawn point.
  row->SpawnAmount = 3;
  const int32_t pointUid = Spawn(match, row)->SpawnPointUID;
  const auto map = framework::ZarnFramework::GetSystem<VornMapSystem>();
  const int32_t cells[] = {map->GetCellFromPosition(53, 50)->UID};
  server::VornSpawnManager& spawns = server::VornSpawnManager::I();
  EXPECT_EQ(spawns.FindMonstersInArea(cells).size(), 3U);
  spawns.RemoveAllObjectsInSpawnPoint(pointUid, true);
  EXPECT_EQ(cache.MonsterDict.Count(), 0);
  // The point itself must leave the cell too, not only its monsters.
  EXPECT_TRUE(map->GetCellByID(cells[0]).Ids(GridKind::SpawnPoint).empty());
}

TEST_F(Loot, ASummonThatDiesLastLeavesThePointForItsSummonersReturn) {
  const auto row = SpawnRow(ObjectType::Monster, ChalkBlob, 53, 50);
  row->RespawnTime = 3;
  const auto summoner = Spawn(match, row);
  const auto summon = engine::New<InstanceData>();
  summon->ID = ChalkBlob;
  summon->UID = Spawner().InstanceUniqueID();
  summon->ObjectType = ObjectType::Monster;
  // The owner marks this instance as a summon, although it shares the spawn point and kind of its
  // summoner.
  summon->Owner = FindMonster(summoner->UID);
  summoner->GetSpawnObjectPoint()->AddInstances({summon});
  ASSERT_TRUE(match.RunUntil([&] { return summon->IsSpawn; }, 2));
  // The summoner dies first and the summon last, so the final death at the point is not that of
  // its regular monster.
  for (const auto& instance : {summoner, summon}) Hurt(FindMonster(instance->UID), nullptr);
  EXPECT_EQ(cache.MonsterDict.Count(), 0);
  match.Run(4.2);
  // After the respawn time of 3 seconds exactly one is back: the summoner returns and the summon
  // does not.
  EXPECT_EQ(cache.MonsterDict.Count(), 1);
}

TEST_F(Loot, AMonstersKillPaysNoPlayerWhoHasItsNumber) {
  const MonsterRef killer = SpawnMonster(match, ChalkBlob, 53, 50);
  // The test depends on a monster and a player having the same number, so that is confirmed first.
  ASSERT_TRUE(FindCharacter(killer->UID()));
  Hurt(SpawnMonster(match, ProfessorOwl, 47, 50), killer);
  EXPECT_EQ(match.Inventory(killer->UID()).Currency, 0);
}

TEST_F(Loot, BossesDropOneRelicAMatchAndBlessTheKillersParty) {
  const std::size_t statuses = match.Actor(Cho).ActorStatusEffect().Tinkers().size();
  const int32_t money = match.Inventory(Bob).Currency;
  // Two bosses fall to the same killer, which makes a second relic possible if the limit fails.
  for (int i = 0; i < 2; ++i) Hurt(SpawnMonster(match, ProfessorOwl, 53, 50), &match.Actor(Bob));
  match.Run(0.1);

  EXPECT_EQ(cache.EquipmentDict.Count(), 1);
  EXPECT_EQ(cache.RewardDict.Count(), 2);
  // Each of the two bosses pays 200.
  EXPECT_EQ(match.Inventory(Bob).Currency, money + 400);
  // Cho is far from the fight and gains a status only as a member of Bob's party.
  EXPECT_GT(match.Actor(Cho).ActorStatusEffect().Tinkers().size(), statuses);
  const auto seenFromAfar = match.Client(Dan).Received<net::SpawnObjectBroadcast>();
  // Dan is far away as well and still learns of the relic, exactly once.
  EXPECT_EQ(std::ranges::count_if(seenFromAfar,
                                  [](const auto& seen) {
                                    return seen.SpawnObject->ObjectType == ObjectType::Equipment;
                                  }),
            1);
}

TEST_F(Loot, DropRatesGrowWithTheKillersLuck) {
  const struct {
    // Both rates are percentages that are added before they are applied: 0.2 * (1 + 0.5) = 0.3.
    // The result stays between 0 and 1, so 0.8 * 2 gives 1 and 0.5 * (1 - 3) gives 0.
    float Chance, DropRate, Booster, Expected;
  } cases[] = {{0.2F, 0, 0, 0.2F}, {0.2F, 30, 20, 0.3F}, {0.8F, 100, 0, 1}, {0.5F, -300, 0, 0}};
  for (const auto& [chance, dropRate, booster, expected] : cases) {
    data::MonsterReward row;
    row.Chance = chance;
    match.Actor(Ann).Static().DropRate = dropRate;
    match.Actor(Ann).Static().BoosterDropRate = booster;
    EXPECT_FLOAT_EQ(server::CalculateDropRate(row, &match.Actor(Ann)), expected);
    // Without a killer the chance of the row is used unchanged.
    EXPECT_FLOAT_EQ(server::CalculateDropRate(row, nullptr), chance);
  }
}

TEST_F(Loot, LuckWithMaterialsFindsNoMoreClothes) {
  match.Actor(Ann).ActorStatistics().AddBonusStatistic(
      {.RefAttribute = data::RefAttribute::Material,
       .EffectKey = data::EffectKey::DropRate,
       .ValueType = net::EffectValueType::Percent,
       .Value = 50});
  data::MonsterReward row;
  row.Chance = 0.4F;
  // The bonus of 50 percent applies to a row whose reward kind was left at its default: 0.4 * 1.5
  // = 0.6.
  EXPECT_FLOAT_EQ(server::CalculateDropRate(row, &match.Actor(Ann)), 0.6F);
  row.RewardObject = data::RewardObject::Equipment;
  EXPECT_FLOAT_EQ(server::CalculateDropRate(row, &match.Actor(Ann)), 0.4F);
}

TEST_F(Loot, MonstersAppearForWhoComesNearAndRestWhileNobodyIs) {
  const auto blob = Spawn(match, ObjectType::Monster, ChalkBlob, 20, 20);
  // Ann is still in the middle of the map, too far away for the monster to appear.
  EXPECT_FALSE(blob->IsSpawn);
  // Approaching, leaving and coming back must wake the same instance again, because its object is
  // checked each time.
  for (const auto& [x, isAwake] : {std::pair{22.0F, true}, {70.0F, false}, {22.0F, true}}) {
    match.Place(Ann, x, 20);
    match.Run(1.1);
    EXPECT_EQ(blob->RefferenceObject->IsActive(), isAwake);
  }
  Hurt(FindMonster(blob->UID), &match.Actor(Ann));
  EXPECT_EQ(match.Actor(Ann).Dynamic().PveKillAmount.at(ChalkBlob), 1);
}

TEST_F(Loot, AMonsterComesBackAsWhatTheLatestDueRowSays) {
  const auto home = SpawnRow(ObjectType::Monster, ChalkBlob, 53, 50);
  home->RespawnTime = 3;
  engine::List<VornSpawnerSystem::Row> rows{home};
  for (const auto& [time, id] :
       {std::pair{1.0F, DustBunny}, {2.0F, SnackMachine}, {600.0F, Sprinkler}}) {
    rows.Add(SpawnRow(ObjectType::Monster, id, 53, 50));
    // The rows refer to the first one and so offer replacements for its monster, due after 1, 2
    // and 600 seconds.
    rows.Items().back()->RefId = home->Id;
    rows.Items().back()->ElapseTime = time;
  }
  Generate(rows);
  Hurt(cache.MonsterDict.begin()->second.As<VornActorBase>(), nullptr);
  match.Run(2.9);
  EXPECT_EQ(cache.MonsterDict.Count(), 0);
  match.Run(1.3);
  ASSERT_EQ(cache.MonsterDict.Count(), 1);
  // When the respawn time of 3 seconds is over, the rows for 1 and 2 seconds are due and the later
  // one wins. The row for 600 seconds is not due yet.
  EXPECT_EQ(cache.MonsterDict.begin()->second->ActorID(), SnackMachine);
}

TEST_F(Loot, ABossThatWouldReplaceAMonsterAlreadyThereIsNotAnnounced) {
  // At x = 53 players are near and the ordinary monster is already there, so no notice is sent. At
  // x = 10 nobody is close enough and the boss is announced.
  for (const auto& [x, notices] : {std::pair{53.0F, 0U}, {10.0F, 1U}}) {
    const auto home = SpawnRow(ObjectType::Monster, ChalkBlob, x, 50);
    const auto boss = SpawnRow(ObjectType::Monster, ProfessorOwl, x, 50);
    boss->RefId = home->Id;
    boss->IsAlert = true;
    // With ten seconds of warning, the notice falls about one second after the start, within the
    // two seconds that are run.
    boss->ElapseTime = 11;
    Generate({home, boss});
    match.Run(2);
    EXPECT_EQ(match.Client(Dan).Received<net::NotificationMonsterBroadcast>().size(), notices);
  }
}

TEST_F(Loot, AMatchHasOneBossAndItsAirdropsAreAnnouncedTenSecondsAhead) {
  const auto parcel = SpawnRow(ObjectType::Reward, Parcel, 30, 30);
  parcel->IsAlert = true;
  parcel->ElapseTime = 12;
  engine::List<VornSpawnerSystem::Row> rows{parcel};
  for (float x : {10.0F, 30.0F, 90.0F})
    rows.Add(SpawnRow(ObjectType::Monster, ProfessorOwl, x, 70));
  // These rows have to work without a player nearby.
  for (const auto& row : rows) row->AlwaysActive = true;
  Generate(rows);
  // Three rows ask for a boss and only one of them gets it.
  EXPECT_EQ(cache.MonsterDict.Count(), 1);

  EXPECT_EQ(match.Client(Dan).Await<net::NotificationAirdropBroadcast>().ID, Parcel);
  const double announced = engine::Time::Now();
  const auto landed = match.Client(Dan).Await<net::SpawnObjectBroadcast>().SpawnObject;
  // Due after 12 seconds, the parcel is announced at about 2, and the gap between the messages
  // must be ten seconds.
  EXPECT_NEAR(engine::Time::Now() - announced, 10, 0.2);
  EXPECT_EQ(landed->DropItemType, net::ZarnDropItemType::AirDropBox);
  // The landed copy is marked as an airdrop, but the row it was made from must keep its own type.
  EXPECT_EQ(parcel->ObjectType, ObjectType::Reward) << "the table's own row has changed";
}

}  // namespace
}  // namespace battle
