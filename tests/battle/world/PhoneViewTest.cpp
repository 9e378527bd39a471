/*
 * Compares what a connected client shows with the state of the server that feeds it. The cases
 * change the match on the server, let time pass so that messages arrive, and look up the same id
 * on the phone. A plain FindMonster or match.Actor reaches the server's object, while a lookup
 * inside Shown or phone->Do reaches the client's copy. The phone plays Ann, so moving her changes
 * what comes into view.
 */
#include "Phone.h"
#include "Spawning.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "battle/world/hiding/HidingArea.h"
#include "engine/core/Layers.h"
#include "engine/physics/BoxCollider.h"

namespace battle {
namespace {

using client::VornSpawnObject;

class PhoneView : public testing::Test {
 protected:
  PhoneView() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    match.Place(Ann, 50, 50);
    match.Place(Bob, 10, 90);
    match.Place(Cho, 90, 90);
    // The phone joins after the placing, so it starts with Ann in the middle and both opponents
    // out of her view.
    phone.emplace(match, Ann);
    spawns = phone->Do([] { return &client::VornSpawnManager::I(); });
  }
  // Each case also fails if the arena has collected a problem on the way.
  ~PhoneView() override { EXPECT_EQ(phone->Problems(), std::vector<std::string>()); }

  template <class Find>
  auto Shown(Find find, int32_t id) {
    // Gives the server's news time to arrive; without the wait the phone could still show the old
    // state.
    match.Run(0.2);
    return phone->Do([&] { return find(id); });
  }

  Match match{{.Parties = {{Ann}, {Bob}, {Cho}}}};
  std::optional<Phone> phone;
  Ref<client::VornSpawnManager> spawns;
};

TEST_F(PhoneView, ACharacterComesIntoViewAsHurtAsItIsAndLeavesAgain) {
  // Bob is hurt while out of view, so the phone has to learn his hit points when he enters.
  Hurt(&match.Actor(Bob), nullptr, match.Actor(Bob).Static().HitPoint / 2);
  match.Place(Bob, 55, 50);
  const CharacterRef bob = Shown(FindCharacter, Bob);
  EXPECT_EQ(bob->CharacterType, framework::ZarnCharacterType::Enemy);
  EXPECT_NEAR(bob->Position().x, 55, 0.02);
  EXPECT_NEAR(bob->ActorStatistics().HitPointRatio(), 0.5, 0.02);

  match.Place(Bob, 70, 50);
  EXPECT_FALSE(Shown(FindCharacter, Bob));
}

TEST_F(PhoneView, WhoIsPushedIntoViewStandsWhereThePushEnds) {
  match.Place(Bob, 70, 50);
  ASSERT_FALSE(Shown(FindCharacter, Bob));
  // The push starts 20 units away, where the phone does not show Bob. His copy is thus created in
  // the middle of a movement and must still end at the server's position.
  match.Actor(Bob).PushTo({-1, 0, 0}, 30, 0.5F, false);
  match.Run(1);
  EXPECT_LT(Distance(Shown(FindCharacter, Bob)->Position(), match.Actor(Bob).Position()), 0.1F);
}

TEST_F(PhoneView, WhoIsInABushIsHiddenUntilHeWarpsOut) {
  // The bush belongs to the server, because it is created outside Do. The short run afterwards
  // lets its trigger notice Bob, who already stands in it.
  const Ref<engine::Object> bush = engine::Object::Create("Bush");
  bush->SetLayer(engine::LayerIndex("HidingArea"));
  bush->SetPosition(match.Actor(Bob).Position());
  bush->AddComponent<engine::BoxCollider>()->SetTrigger(true);
  bush->AddComponent<HidingArea>();
  match.Run(0.1);
  match.Place(Ann, 15, 90);
  EXPECT_TRUE(Shown(FindCharacter, Bob)->Dynamic().IsHiding);
  match.Place(Ann, 50, 50);
  // Bob must be gone from the phone first, so that the warp makes him enter anew.
  ASSERT_FALSE(Shown(FindCharacter, Bob));
  match.Place(Bob, 55, 50);
  EXPECT_FALSE(Shown(FindCharacter, Bob)->Dynamic().IsHiding);
}

TEST_F(PhoneView, ASnapshotRemovesTheCharactersThatItLeavesOut) {
  match.Place(Bob, 55, 50);
  ASSERT_TRUE(Shown(FindCharacter, Bob));
  // Sends Cho's surroundings to Ann's address. Bob is not near Cho and drops out, while the
  // phone's own character stays although it is not near her either.
  framework::ZarnFramework::GetSystem<VornMapSystem>()->ActiveCellRequest(
      match.Actor(Cho), data::UserCache()->UserAddress.at(Ann));
  EXPECT_FALSE(Shown(FindCharacter, Bob));
  EXPECT_TRUE(Shown(FindCharacter, Ann));
}

TEST_F(PhoneView, ASnapshotReplacesLootAndMonsters) {
  const int32_t milk = Spawn(match, ObjectType::Item, Milk, 54, 50)->UID;
  const int32_t owl = Spawn(match, ObjectType::Monster, ProfessorOwl, 85, 85, true)->UID;
  const auto find = [&](int32_t uid) { return spawns->FindSpawnObject(uid); };
  ASSERT_TRUE(Shown(find, milk));
  // The snapshot for Bob follows only 0.1 seconds after this crowd is spawned. The two seconds
  // after it would reveal blobs that turn up late, and the owl alone may be counted.
  const auto crowd = SpawnRow(ObjectType::Monster, ChalkBlob, 54, 50);
  crowd->SpawnAmount = 30;
  Spawn(match, crowd);
  const auto show = [&](int32_t userId) {
    framework::ZarnFramework::GetSystem<VornMapSystem>()->ActiveCellRequest(
        match.Actor(userId), data::UserCache()->UserAddress.at(Ann));
  };
  show(Bob);
  match.Run(2);
  EXPECT_FALSE(Shown(find, milk));
  EXPECT_EQ(phone->Do([] { return data::UserCache()->MonsterDict.Count(); }), 1);
  EXPECT_TRUE(Shown(FindMonster, owl)) << "It is always shown.";
  show(Ann);
  EXPECT_TRUE(Shown(find, milk));
}

TEST_F(PhoneView, AMonsterWalksWhereTheServersDoesAndGoesWhenThatDies) {
  const MonsterRef original = SpawnMonster(match, DustBunny, 54.5F, 50);
  // The id is kept because the last lookup takes place after the monster's death.
  const int32_t uid = original->UID();
  match.Run(3);
  EXPECT_LT(original->Position().x, 52);
  EXPECT_LT(Distance(Shown(FindMonster, uid)->Position(), original->Position()), 0.3F);

  Hurt(original, nullptr);
  EXPECT_FALSE(Shown(FindMonster, uid));
}

TEST_F(PhoneView, ThoseWhoAreAlwaysShownComeIntoViewAsHurtAsTheyAre) {
  const int32_t uid = Spawn(match, ObjectType::Monster, ProfessorOwl, 85, 85, true)->UID;
  framework::ZarnFramework::GetSystem<VornMapSystem>()->SetAlwaysActive(GridKind::User, Bob, true);
  const MonsterRef boss = Shown(FindMonster, uid);
  const CharacterRef bob = Shown(FindCharacter, Bob);
  // Both are hurt while Ann is far from them. The copies in boss and bob were fetched before that,
  // so the comparisons also show that the phone updates the same objects when she comes near,
  // instead of replacing them.
  Hurt(FindMonster(uid), nullptr, 5000);
  Hurt(&match.Actor(Bob), nullptr, 500);
  match.Place(Ann, 82, 82);
  match.Run(0.2);
  EXPECT_EQ(boss->Dynamic().HitPoint, FindMonster(uid)->Dynamic().HitPoint);
  int removals = 0;
  phone->Do([] { return framework::ZarnFramework::GetSystem<VornMapSystem>(); })
      ->OnRemoveActor.Add(this, [&](int32_t) { ++removals; });
  match.Place(Ann, 12, 88);
  match.Run(0.2);
  EXPECT_EQ(bob->Dynamic().HitPoint, match.Actor(Bob).Dynamic().HitPoint);
  EXPECT_EQ(removals, 0) << "whoever has selected him keeps his target";
}

TEST_F(PhoneView, ABossIsAnnouncedOnceEvenToAPlayerWhoReturns) {
  int announcements = 0;
  spawns->OnMVPMonsterAppear.Add(spawns.Get(), [&](const auto&) { ++announcements; });
  const int32_t uid = Spawn(match, ObjectType::Monster, ProfessorOwl, 85, 85, true)->UID;
  ASSERT_TRUE(Shown(FindMonster, uid));
  // Empties the phone's view as for a returning player. The snapshot then brings the same boss
  // back, and the count must stay at one.
  phone->Do([&] { spawns->ForgetSurroundings(true); });
  ASSERT_FALSE(phone->Do([&] { return FindMonster(uid); }));
  framework::ZarnFramework::GetSystem<VornMapSystem>()->ActiveCellRequest(
      match.Actor(Ann), data::UserCache()->UserAddress.at(Ann));
  ASSERT_TRUE(Shown(FindMonster, uid));
  EXPECT_EQ(announcements, 1);
}

TEST_F(PhoneView, AMonsterThatIsGoneBeforeItWasBuiltLeavesNothing) {
  const auto crowd = SpawnRow(ObjectType::Monster, ChalkBlob, 54, 50);
  crowd->SpawnAmount = 30;
  Spawn(match, crowd);
  // Ann leaves 0.1 seconds after the crowd was spawned and goes over 50 units away. Monsters that
  // were still to be built must not appear afterwards.
  match.Place(Ann, 90, 10);
  match.Run(1);
  EXPECT_EQ(phone->Do([] { return data::UserCache()->MonsterDict.Count(); }), 0);
}

TEST_F(PhoneView, TheBoxTappedLastIsWalkedToOfferedOpenedAndItsLootTaken) {
  int offers = 0;
  // These handlers take the place of the screens: a box is opened as soon as it is offered, and an
  // item is requested by its UID alone.
  spawns->OnTriggerToOpenBox.Add(this, [&](VornSpawnObject& box, const auto& open) {
    ++offers;
    open(box);
  });
  std::vector<int32_t> taken;
  spawns->OnTriggerToSearchItem.Add(this, [&](VornSpawnObject& item) {
    net::SlotData slot;
    slot.UID = item.UID();
    spawns->LootItemRequest(slot);
  });
  spawns->OnLootItem.Add(this, [&](int32_t uid, auto...) { taken.push_back(uid); });
  const auto tap = [&](int32_t uid) {
    phone->Do([&] {
      Steering().NavigateByNavmesh(&phone->Own(), &spawns->FindSpawnObject(uid)->GetObject(), 1,
                                   false);
    });
    match.Run(3);
  };

  const int32_t other = Spawn(match, ObjectType::Reward, Locker, 44, 50)->UID;
  const int32_t uid = Spawn(match, ObjectType::Reward, Locker, 55, 52)->UID;
  const Ref<VornSpawnObject> locker = spawns->FindSpawnObject(uid);
  EXPECT_EQ(offers, 0);
  // The second tap follows after 0.1 seconds, while Ann is still on her way to the first box, 6
  // units off. It replaces the first goal, so there is a single offer, and the box that opens is
  // locker.
  for (const Ref<VornSpawnObject>& box : {spawns->FindSpawnObject(other), locker}) {
    phone->Do([&] { box->MoveToBoxCallback(*box); });
    match.Run(0.1);
  }
  match.Run(3);
  EXPECT_EQ(offers, 1);
  EXPECT_TRUE(locker->IsOpened());

  // Ann has walked to the locker by now, so the milk in the middle is again something she must
  // walk to.
  const int32_t milk = Spawn(match, ObjectType::Item, Milk, 50, 50)->UID;
  tap(milk);
  EXPECT_EQ(taken.back(), milk);
  EXPECT_FALSE(spawns->FindSpawnObject(milk));
}

TEST_F(PhoneView, AMaterialFliesToItsKillerAndIsTakenWithoutATap) {
  match.Actor(Ann).Static().BoosterDropRate = 1000;
  Hurt(SpawnMonster(match, ChalkBlob, 54, 50), &match.Actor(Ann));
  // Half a second after the kill the material is still on its way; one more second brings it into
  // the server's inventory.
  match.Run(0.5);
  EXPECT_TRUE(match.Inventory(Ann).BackpackMaterialList.IsEmpty());
  match.Run(1);
  EXPECT_EQ(match.Inventory(Ann).BackpackMaterialList.Count(), 1);
}

}  // namespace
}  // namespace battle
