/*
 * Runs a two-party match on the server and checks how monsters start fights, answer blows, chase,
 * return home and choose skills. They are spawned near Ann, whose DamageReceive and received
 * broadcasts tell what they did, while Bob starts far off. The cases drive time by hand with Run
 * and RunUntil, and refill Ann's hit points where a fight is long, since a dead target would end
 * the behaviour under test.
 */
#include "../Match.h"
#include "Spawning.h"
#include "battle/server/loot/VornSpawnManager.h"

namespace battle {
namespace {

class Monsters : public testing::Test {
 protected:
  Monsters() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    match.Place(Ann, 50, 50);
    match.Place(Bob, 10, 90);
  }

  int32_t Harm() { return match.Actor(Ann).Dynamic().DamageReceive; }

  Match match{{.Parties = {{Ann}, {Bob}}}};
};

TEST_F(Monsters, EachKindFightsAsItsTemperSays) {
  const struct {
    int32_t Id;
    bool Starts, Answers, Walks;
  } cases[] = {{ChalkBlob, false, true, true},
               {DustBunny, true, true, true},
               {Sprinkler, true, true, false},
               {SnackMachine, false, false, false},
               {ProfessorOwl, true, true, true}};
  for (const auto& [id, starts, answers, walks] : cases) {
    SCOPED_TRACE(id);
    match.Place(Ann, 50, 50);
    match.Actor(Ann).Dynamic().HitPoint = match.Actor(Ann).Static().HitPoint;
    const auto instance = Spawn(match, ObjectType::Monster, id, 54, 50);
    const MonsterRef monster = FindMonster(instance->UID);
    // Ann first only stands four units away for up to 4 seconds, so harm in that time means that
    // the monster starts fights by itself.
    int32_t before = Harm();
    const auto isHurt = [&] { return Harm() > before; };
    EXPECT_EQ(match.RunUntil(isHurt, 4), starts);

    // A new baseline keeps hits from the first stage from counting as an answer to this blow.
    before = Harm();
    Hurt(monster, &match.Actor(Ann), 1);
    EXPECT_EQ(match.RunUntil(isHurt, 8), answers);
    EXPECT_EQ(Distance(monster->Position().XZ(), {54, 50}) > 0.1F, walks);
    server::VornSpawnManager::I().RemoveInstance(instance, true);
    match.Run(6);
  }
}

TEST_F(Monsters, AChaseEndsAtTheEdgeOfHomeAndClientsHearOfEveryWalk) {
  const MonsterRef bunny = SpawnMonster(match, DustBunny, 48, 50);
  float farthest = 0;
  for (float x = 52; x < 66; x += 1) {
    match.Place(Ann, x, 50);
    match.Run(0.4);
    farthest = std::max(farthest, bunny->Position().x);
  }
  EXPECT_GT(farthest, 52);
  // Bob stands 7.5 units from the bunny's home, but invisible, so he must not become its next
  // target.
  match.Place(Bob, 48, 57.5F);
  match.Actor(Bob).SetInvisibility(true);
  match.Run(6);

  EXPECT_EQ(bunny->TargetUID, -1);
  EXPECT_LT(Distance(bunny->TargetPosition.XZ(), {48, 50}), 5.1F);
  const auto walks = match.Client(Ann).Received<net::MonsterDetail>();
  // Stops here if too few walks arrived, because back() needs a filled list.
  ASSERT_GT(walks.size(), 3U);
  EXPECT_EQ(walks.back().MonsterAssistId, -1);
}

TEST_F(Monsters, ABossStaysNearItsPlaceInsteadOfFollowingTheSafeZone) {
  data::UserCache()->NextCirclePosition = engine::New<net::Position>(90, 90);
  data::UserCache()->NextCircleScale = 10;
  match.Actor(Ann).SetInvisibility(true);
  const MonsterRef boss = SpawnMonster(match, ProfessorOwl, 50, 50);
  // The next circle lies about 57 units away, so a boss drawn towards it for 30 seconds would
  // break the limit of 20.
  match.Run(30);
  EXPECT_LT(Distance(boss->Position().XZ(), {50, 50}), 20);
}

TEST_F(Monsters, NobodyLuresAMonsterFarFromItsHome) {
  VornActorCharacter& ann = match.Actor(Ann);
  for (const auto& [id, range] : {std::pair(ChalkBlob, 10), {DustBunny, 10}, {ProfessorOwl, 15}}) {
    SCOPED_TRACE(id);
    match.Place(Ann, 50, 50);
    const auto instance = Spawn(match, ObjectType::Monster, id, 50, 50);
    const MonsterRef monster = FindMonster(instance->UID);
    float farthest = 0;
    // Each round hurts the monster and puts Ann 4 units beside it again, which makes 100 times 0.3
    // or 30 seconds of luring. With a range of 15 it must get farther than 15 / 2 = 7, an integer
    // division, yet stay below 16.
    for (int time = 0; time < 100; ++time) {
      Hurt(monster, &ann, 1);
      match.Place(Ann, monster->Position().x + 4, 50);
      ann.Dynamic().HitPoint = ann.Static().HitPoint;
      match.Run(0.3);
      farthest = std::max(farthest, Distance(monster->Position().XZ(), {50, 50}));
    }
    EXPECT_GT(farthest, range / 2);
    EXPECT_LT(farthest, range + 1);
    server::VornSpawnManager::I().RemoveInstance(instance, true);
  }
}

TEST_F(Monsters, ABossKeepsItsLastSkillForWhenItIsHurtAndSilenceLeavesItTheNormalAttack) {
  const auto skillsUsed = [&](double seconds) {
    // Earlier broadcasts are dropped so that the set holds just the ids used in this period. A
    // skill used twice counts once.
    match.Client(Ann).Forget();
    for (double run = 0; run < seconds; run += 0.2) {
      match.Actor(Ann).Dynamic().HitPoint = match.Actor(Ann).Static().HitPoint;
      match.Run(0.2);
    }
    std::set<int32_t> ids;
    for (const auto& use : match.Client(Ann).Received<net::MonsterSkillCommandBroadcast>())
      ids.insert(use.SkillId);
    return ids;
  };
  constexpr int32_t lastSkill = 712;
  const MonsterRef owl = SpawnMonster(match, ProfessorOwl, 56, 50);
  EXPECT_FALSE(skillsUsed(8).contains(lastSkill));

  // About a third of the hit points remain, well under the three fifths used below, so it is the
  // silence that holds the skills back here.
  Hurt(owl, &match.Actor(Ann), owl->Static().HitPoint * 2 / 3);
  owl->Dynamic().IsSilence = true;
  EXPECT_EQ(skillsUsed(5).size(), 1U);
  owl->Dynamic().IsSilence = false;
  Hurt(owl, &match.Actor(Ann), 1);
  owl->Dynamic().HitPoint = owl->Static().HitPoint * 3 / 5;  // exactly its limit
  EXPECT_TRUE(skillsUsed(4).contains(lastSkill));
}

}  // namespace
}  // namespace battle
