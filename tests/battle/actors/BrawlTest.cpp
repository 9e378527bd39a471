/*
 * Lets twelve players and a handful of monsters fight at random for ten simulated minutes, as
 * server and as standalone game. Each step first refills the arena, then lets one random player
 * act, advances the time and checks the rules that hold for each player. The fixture is also the
 * host for summons, so skills that call monsters end up in its Summon and Dismiss. In the end
 * everybody is removed, and neither monsters nor projectiles may remain.
 */
#include "../ArenaTest.h"
#include "battle/actors/ObjectManager.h"
#include "battle/skills/casting/SummonHost.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"

namespace battle {
namespace {

constexpr int32_t FirstWeapon = 101, Weapons = 37, Players = 12, Monsters = 6;

// All actors act at random: they cast skills, walk, are pushed, change their class, die, and are
// replaced from the pool.
class BrawlTest : public ArenaTest,
                  public SummonHost,
                  public engine::Tracked,
                  public testing::WithParamInterface<Role> {
 protected:
  BrawlTest() : ArenaTest({.Plays = GetParam(), .Walls = {{{50, 1, 50}, {3, 3, 1}}}}) {
    // Registers the fixture as the host that receives the summons.
    Plug(this);
    // The index is 0 for a player and 1 for a monster.
    Combat().OnActorDead.Add(this,
                             [this](ActorRef victim, ActorRef) { ++Deaths[victim->IsMonster()]; });
    data::Tables().ForEachRow<data::Item>(
        [this](const auto& item) { m_Items.push_back(item->Id); });
  }

  std::vector<int32_t> Summon(const SummonOrder& order) override {
    // Summons and ordinary monsters draw from the same counter, so no two of them share a number.
    VornActorMonster& summon = AddMonster(++m_LastUid, order.Position, order.MonsterId);
    summon.SetAssistActor(&order.Caster);
    summon.MonsterDetail->MonsterPartyId = order.PartyId;
    summon.SetDuration(order.Duration);
    summon.ResetState();
    return {summon.UID()};
  }
  void Dismiss(int32_t uid) override {
    // The monster may be gone already, in which case there is nothing to do.
    if (const MonsterRef summon = FindMonster(uid)) Remove(*summon);
  }

  void Refill() {
    for (int32_t userId = 1; userId <= Players; ++userId) {
      const CharacterRef player = FindCharacter(userId);
      // A living player stays, except for a chance of 1 in 3000 per call. This way actors also
      // return to the pool in the middle of a cast or a push. The dead are replaced at once, so
      // Act and the checks find a player under each number.
      if (player && !player->GetIsDead() && m_Dice.NextInt(0, 3000) != 0) continue;
      if (player) Remove(*player);
      // The remainder spreads the twelve players over four parties of three.
      AddCharacter(userId, userId % 4, Somewhere(), NextWeapon(), uint8_t(m_Dice.NextInt(1, 11)));
    }
    const auto monsters = data::UserCache()->MonsterDict;
    for (const auto& [uid, entry] : monsters) {
      const MonsterRef monster = FindMonster(uid);
      if (monster && (monster->GetIsDead() || !monster->IsActiveInScene())) Remove(*monster);
    }
    // At most one monster joins per call, so losses are made up over several steps.
    if (monsters.Count() < Monsters)
      AddMonster(++m_LastUid, Somewhere(), m_Dice.NextInt(1, 9)).ResetState();
  }

  void Act(VornActorCharacter& player) {
    const ActorRef foe = ObjectManager::GetClosestObjectRange(
        &player, player.Position(), 8,
        {.Type = data::TargetType::Enemy, .Status = AnyLivingTarget});
    // This can be a friend, an enemy or the player itself, so pulls, items and rescues also meet
    // unsuitable targets.
    const CharacterRef anybody = FindCharacter(m_Dice.NextInt(1, Players + 1));
    const Vector3 way = (Somewhere() - player.Position()).Normalized();
    // Of 100 rolls, 60 cast a skill, 30 walk, 3 push, 2 drag, 3 use an item, 1 rescues and 1
    // changes the weapon. The parity of the roll picks the variant of a push or a drag: 93 drags
    // with a distance of 5 and 94 with 0.
    const int32_t roll = m_Dice.NextInt(0, 100);
    if (roll < 60) {
      if (player.IsReady() && !player.GetIsIncapacitated())
        Use(player, m_Dice.NextInt(1, 5), foe.Get());
    } else if (roll < 90) {
      player.SmoothMove(way.x, way.z);
    } else if (roll < 93) {
      player.PushTo(way, 8, 0.4f, roll % 2 == 0);
    } else if (roll < 95) {
      player.DragToTarget(anybody, float(roll % 2) * 5, 0.5f, true, false);
    } else if (roll < 98) {
      Combat().ApplyItem(m_Items[std::size_t(m_Dice.NextInt(0, int32_t(m_Items.size())))], &player,
                         way, anybody->UID());
    } else if (roll < 99) {
      anybody->ApplyRescue(&player, 0);
    } else {
      player.EquipEquipment(player.UserDetail->WeaponId = NextWeapon());
    }
  }

  void Brawl(double seconds) {
    // Stops at the first logged problem or failed check, so that later trouble does not bury it.
    for (double time = 0; time < seconds && Problems.empty() && !HasFailure(); time += Frame) {
      Refill();
      Act(*FindCharacter(m_Dice.NextInt(1, Players + 1)));
      Step();
      for (int32_t userId = 1; userId <= Players; ++userId) {
        VornActorCharacter& player = *FindCharacter(userId);
        player.UpdatePosition();
        ASSERT_TRUE(player.Dynamic().HitPoint >= 0 &&
                    player.Dynamic().HitPoint <= player.Static().HitPoint);
        // Zero hit points are allowed for the dead alone. A knocked-down player still has some.
        ASSERT_TRUE(player.GetIsDead() || player.Dynamic().HitPoint > 0);
        // Pushes and drags must not carry anybody far away from the fight in the centre.
        ASSERT_LT(Distance(player.Position(), {50, 0, 50}), 75);
      }
    }
  }

  int Deaths[2] = {};

 private:
  // A square of 12 by 12 metres around the wall keeps the actors within reach of each other.
  Vector3 Somewhere() { return {m_Dice.NextFloat(44, 56), 0, m_Dice.NextFloat(44, 56)}; }
  // Goes through the weapons in turn, from 101 to 137, and then starts again at 101. Thus each
  // weapon gets used, which random choice would not ensure.
  int32_t NextWeapon() { return FirstWeapon + m_Equipped++ % Weapons; }

  // The fixed seed repeats the same sequence of rolls in each run.
  engine::Random m_Dice{7};
  std::vector<int32_t> m_Items;
  int32_t m_LastUid = 0;
  int32_t m_Equipped = 0;
};

TEST_P(BrawlTest, TenMinutesOfAllClassesLeaveNoErrorAndNothingBehind) {
  Brawl(600);
  // Without enough deaths on both sides, the run would prove little about reuse from the pool.
  EXPECT_GT(Deaths[0], 30);
  EXPECT_GT(Deaths[1], 30);
  for (int32_t userId = 1; userId <= Players; ++userId) Remove(*FindCharacter(userId));
  // The numbers are collected first, because Dismiss takes entries out of the dictionary that this
  // loop walks through.
  std::vector<int32_t> monsterUids;
  for (const auto& [uid, monster] : data::UserCache()->MonsterDict) monsterUids.push_back(uid);
  for (const int32_t uid : monsterUids) Dismiss(uid);
  Run(1);
  EXPECT_EQ(data::UserCache()->MonsterDict.Count(), 0);
  EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
}

INSTANTIATE_TEST_SUITE_P(Rules, BrawlTest, testing::Values(Role::Server, Role::Standalone));

}  // namespace
}  // namespace battle
