/*
 * Plays skills in a simulated battle and compares what happens with the data rows that describe
 * them. ExpectItWorks is the shared check: it adds a second actor, uses one skill, records hits
 * and statuses for 125 frames and then holds them against the level row. The tests of weapon and
 * monster skills call it in a loop on one reused arena, so it has to clean up after itself. The
 * Summons tests follow a summoned monster from its call to its removal, on a battle server and in
 * a standalone game. The last test lets twelve characters fight at random for ten simulated
 * minutes.
 */
#include "../Match.h"
#include "../world/Spawning.h"
#include "SkillTest.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/skills/casting/SummonHost.h"

namespace battle {
namespace {

constexpr int32_t SnackMachineSkill = 3104;

// Stands in for the host that creates summoned actors. It adds up the ordered amounts and returns
// no ids, so skills can be checked without monsters entering the arena.
struct SummonWatch : engine::Tracked, SummonHost {
  std::vector<int32_t> Summon(const SummonOrder& order) override {
    Count += order.Count;
    return {};
  }
  int32_t Count = 0;
};

// Uses the skill at its full reach and checks everything that its rows promise: damage to an enemy,
// healing for a friend, each status, and each summoned actor.
void ExpectItWorks(Arena& arena, VornActorBase& caster, const SkillRows& rows) {
  const data::Skill& skill = *rows.Skill;
  SCOPED_TRACE(skill.Name);
  // Decides the other actor's party: an enemy in party 2 for a harmful skill, otherwise a friend
  // in the caster's own party.
  const bool isHarmful = HasAny(skill.TargetType, Combine(TargetType::Enemy, TargetType::Enemies));
  // Rows with an area distance below 1 are treated as reaching 1 m, so the two actors do not stand
  // inside each other.
  const float reach = std::max(rows.Level->AreaDistance, 1.0f);
  // The other actor stands at 85 percent of the reach, along the same z direction in which the
  // skill is cast. A distance of 4 puts it 3.4 m away, near the limit but within it.
  VornActorCharacter& other =
      arena.AddCharacter(2, isHarmful ? 2 : caster.PartyId(),
                         caster.Position() + Vector3(0, 0, reach * 0.85f), 102, 9);
  // Statuses of a skill on oneself are looked for on the caster. Hits are still counted on the
  // other actor.
  VornActorBase& receiver = skill.TargetType == TargetType::Self ? caster : other;
  // At half health there is room for a heal to show up as a gain.
  other.Dynamic().HitPoint /= 2;
  // A dodge this far below zero keeps a lucky dodge from hiding the damage.
  other.ActorStatistics().SetBaseStatistics(net::EquipmentSubType::Costume, {.Dodge = -100});
  SummonWatch summons;
  SummonHost::Plug(&summons);

  // Only active skills are used by hand. One of another type that has conditions gets a caster
  // with a single hit point instead, which can fulfil a condition on low health.
  if (skill.Type == data::SkillType::Active) {
    caster.ActorSkill().UseSkill(&other, net::EquipmentSubType::None, skill.Id, rows.Level->Level,
                                 {0, 0, 1}, nullptr, 1);
  } else if (!rows.Level->SkillConditionList.IsEmpty()) {
    caster.Dynamic().HitPoint = 1;
  }
  std::set<int32_t> statuses;
  int32_t healed = 0, damaged = 0;
  // Only hits by this caster count, sorted into healing and damage by the flag of the hit.
  other.OnTakeDamage.Add(&arena, [&](const Hit& hit) {
    if (hit.Caster == &caster) (hit.IsHeal ? healed : damaged) += hit.Net;
  });
  // Statuses are collected in each frame, because one that ends before the last frame would be
  // missed by a single look afterwards.
  for (int frame = 0; frame < 125; ++frame) {
    for (const auto& tinker : receiver.ActorStatusEffect().Tinkers())
      statuses.insert(tinker->RefSkillEffect->Id);
    arena.Step();
  }

  const bool hasPower =
      rows.Level->PhysicalAttackMultiplier + rows.Level->MagicAttackMultiplier > 0;
  if (hasPower) EXPECT_GT(isHarmful ? damaged : healed, 0);
  // A row without attack power must at least have effects or enhance other skills. Otherwise the
  // skill does nothing and the test fails.
  EXPECT_TRUE(hasPower || !rows.Level->SkillEffects.IsEmpty() || !skill.SkillEnhances.IsEmpty());
  for (const Shared<data::SkillEffect>& effect : rows.Level->SkillEffects) {
    const data::Effect& kind = Duel::KindOf(effect);
    // A summon is proved by the count of the watch. Charge effects and effects with a duration of
    // 0 are not expected among the statuses.
    if (kind.Type == EffectType::Summon) {
      EXPECT_EQ(summons.Count, 1);
    } else if (kind.Type != EffectType::Charge && effect->Duration != 0) {
      EXPECT_TRUE(statuses.contains(effect->Id)) << kind.Name;
    }
  }
  // The skill must have released its caster by now; one that still blocks acting or moving fails
  // here.
  EXPECT_TRUE(caster.IsReady() && caster.IsMoveable());
  // Taking the problems out of the arena empties its list, so the next skill is not blamed for
  // those of this one.
  EXPECT_EQ(std::exchange(arena.Problems, {}), std::vector<std::string>());
  // Frees id 2, which the next call gives to its own second actor.
  arena.Remove(other);
}

TEST(WeaponSkills, EverySkillOfEveryWeaponDoesWhatItsRowsPromise) {
  Arena arena;
  const server::PlayableWeapons weapons;
  for (const int32_t weaponId : weapons.All()) {
    const Shared<data::Equipment> weapon = VornSkillManager::GetEquipmentData(weaponId);
    SCOPED_TRACE(weapon->Name);
    ASSERT_GE(weapon->Skills.Count(), 4);
    for (const Shared<data::Skill>& skill : weapon->Skills) {
      // Each skill gets a new caster, so cooldowns and statuses of the previous skill cannot
      // disturb it.
      VornActorCharacter& caster = arena.AddCharacter(1, 1, {50, 0, 50}, weaponId);
      const auto held =
          caster.ActorSkill().GetEquipmentSkill(net::EquipmentSubType::Weapon, skill->Id);
      // Stops here when the weapon does not grant the skill, because the level used below comes
      // from this entry.
      ASSERT_FALSE(held.IsEmpty()) << skill->Name;
      ExpectItWorks(arena, caster, {skill, skill->GetSkillLevelData(held.Level)});
      arena.Remove(caster);
    }
  }
}

TEST(WeaponSkills, EverySkillOfAMonsterDoesWhatItsRowsPromise) {
  Arena arena;
  int tried = 0;
  data::Tables().ForEachRow<data::Skill>([&](const Shared<data::Skill>& skill) {
    // Monster skills are recognised by the folder in their asset path.
    if (skill->AssetPath.find("/Monster/") == std::string::npos) return;
    VornActorCharacter& caster = arena.AddCharacter(1, 1, {50, 0, 50});
    // No weapon supplies a level here, so the first row of the list is used.
    ExpectItWorks(arena, caster, {skill, skill->SkillLevelList[0]});
    arena.Remove(caster);
    ++tried;
  });
  // Without this minimum, a filter that matches no path would let the test pass with nothing
  // tried.
  EXPECT_GT(tried, 10);
}

// Summons a snack machine and returns it after it has fed its owner.
template <class Game>
MonsterRef CallSnackMachine(Game& game, VornActorBase& cook) {
  // The game type only needs a Step method, so a Match and a Duel both fit. The owner starts with
  // one hit point and the loop ends at the first frame in which a Blessing timer of 0 or more is
  // found, after 200 frames at the latest.
  cook.Dynamic().HitPoint = 1;
  cook.ActorSkill().UseSkill(nullptr, net::EquipmentSubType::None, SnackMachineSkill, 1, {1, 0, 0});
  bool isFed = false;
  for (int frame = 0; frame < 200 && !isFed; ++frame) {
    game.Step();
    isFed = cook.ActorStatusEffect().GetEffectTinkerLastTimer(EffectGroup::Blessing) >= 0;
  }
  EXPECT_TRUE(isFed);
  const auto& summons = cook.ActorSkill().SummonDict;
  // Anything but exactly one entry in the owner's summons gives null, which the caller's assertion
  // catches.
  return summons.Count() == 1 ? FindMonster(summons.begin()->second.SummonUids.back()) : nullptr;
}

// Calls the machine twice and expects one monster after each call, so machines must not pile up.
// Both the world's list and the owner's own list have to be empty at the end.
template <class Game>
void ExpectSnackMachinesComeAndGo(Game& game, VornActorBase& cook) {
  for (int call = 0; call < 2; ++call) {
    const MonsterRef machine = CallSnackMachine(game, cook);
    game.Run(1.5);
    // Checked after another 1.5 seconds, so the machine must also have stayed that long.
    ASSERT_TRUE(machine);
    EXPECT_EQ(machine->PartyId(), cook.PartyId());
    // The skill is cast along x, and the machine is expected 2.5 m that way from its owner.
    EXPECT_NEAR(machine->Position().x - cook.Position().x, 2.5f, 0.3f);
    EXPECT_EQ(data::UserCache()->MonsterDict.Count(), 1);
  }
  game.Run(12);
  EXPECT_EQ(data::UserCache()->MonsterDict.Count(), 0);
  EXPECT_EQ(cook.ActorSkill().SummonDict.Count(), 0);
}

TEST(Summons, ComeAndGoOnTheBattleServer) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(net::MatchTimeState::MatchStart);
  match.Place(Ann, 50, 50);
  match.Run(0.5);
  ExpectSnackMachinesComeAndGo(match, match.Actor(Ann));
}

TEST(Summons, FeedMoreWithEachLevel) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(net::MatchTimeState::MatchStart);
  match.Place(Ann, 50, 50);
  VornActorCharacter& cook = match.Actor(Ann);
  int32_t food = 0;
  cook.OnTakeDamage.Add(&match.Server(), [&](const Hit& hit) {
    // Hits without a caster are left out of the sum.
    if (hit.Caster) food += hit.Net;
  });
  int32_t before = 0;
  for (int32_t level = 1; level <= 5; ++level) {
    cook.Dynamic().HitPoint = 1;
    cook.ActorSkill().UseSkill(nullptr, net::EquipmentSubType::None, SnackMachineSkill, level,
                               {1, 0, 0});
    match.Run(13);
    EXPECT_GT(food, before) << level;
    // Keeps this level's amount for the next comparison and starts the sum again at 0. Level 1 is
    // compared with 0, so it must feed something as well.
    before = std::exchange(food, 0);
  }
}

TEST(Summons, OfAMonsterShareItsLairAndGoWithIt) {
  // The summoner dies once with its summon already in the world, and once after the summon was
  // ordered but before it has appeared.
  for (const bool hasAppeared : {true, false}) {
    Match match({.Parties = {{Ann}, {Bob}}});
    match.RunUntil(net::MatchTimeState::MatchStart);
    match.Place(Ann, 50, 50);
    const MonsterRef blob = SpawnMonster(match, ChalkBlob, 52, 50);
    blob->ActorSkill().UseSkill(nullptr, net::EquipmentSubType::None, SnackMachineSkill, 1,
                                {1, 0, 0});
    // The summoner's own list is filled before the monster exists, and that gap is what the second
    // round needs.
    ASSERT_TRUE(match.RunUntil([&] { return blob->ActorSkill().SummonDict.Count() == 1; }, 3));
    const auto& monsters = data::UserCache()->MonsterDict;
    if (hasAppeared) {
      match.Run(1.5);
      const auto cells =
          framework::ZarnFramework::GetSystem<VornMapSystem>()->GetCellsFromArea(52, 50, 1);
      const auto found = server::VornSpawnManager::I().FindMonstersInArea(cells);
      // A search by cell finds both, the summoner first and its summon second.
      ASSERT_EQ(found.size(), 2u);
      EXPECT_EQ(found[1]->MonsterId, SnackMachine);
      EXPECT_EQ(found[1]->MonsterAssistId, blob->UID());
      EXPECT_EQ(match.Client(Ann).Received<net::SpawnMonsterBroadcast>().size(), 2u);
    }
    // In the second round only the summoner is in the world so far, which proves that the summon
    // is still pending.
    ASSERT_EQ(monsters.Count(), hasAppeared ? 2 : 1);
    Hurt(blob, &match.Actor(Ann));
    match.Run(1.5);
    // Zero covers both: a summon that was present is removed, and a pending one must not turn up
    // later.
    EXPECT_EQ(monsters.Count(), 0) << hasAppeared;
  }
}

TEST(Summons, GoWithASummonerWhoLeavesBeforeTheMatch) {
  // The players join by hand and the match start is not awaited, so the skill is used before the
  // fighting begins.
  Match match({.Parties = {{Ann, Bob}, {Cho}}, .Joins = false});
  for (const int32_t userId : {Ann, Bob, Cho}) match.Join(userId);
  match.Actor(Ann).ActorSkill().UseSkill(nullptr, net::EquipmentSubType::None, SnackMachineSkill, 1,
                                         {1, 0, 0});
  const auto& monsters = data::UserCache()->MonsterDict;
  ASSERT_TRUE(match.RunUntil([&] { return monsters.Count() == 1; }, 3));
  match.Remove(Ann);
  ASSERT_TRUE(match.RunUntil([] { return !FindCharacter(Ann); }, 1));
  // No further step is run once the character is gone, so its summon must have left no later than
  // it did.
  EXPECT_EQ(monsters.Count(), 0);
}

TEST(Summons, ComeAndGoInAnOfflineGame) {
  Duel duel({.Plays = Role::Standalone,
             .MoreServices = {"Zarn.Vorn.Controller.Spawn.VornSpawnerSystem"}});
  // The returned manager is not used. The call comes before the first skill so that the client's
  // manager is there for the summon.
  client::VornSpawnManager::I();
  ExpectSnackMachinesComeAndGo(duel, duel.Ann);
  EXPECT_EQ(duel.Problems, std::vector<std::string>());
}

TEST(Summons, GoWithTheirSummonerInAnOfflineGame) {
  // Crosses two questions: whether the summon is already visible, and whether its owner dies or is
  // removed.
  for (const auto& [hasAppeared, dies] :
       {std::pair(true, true), {true, false}, {false, true}, {false, false}}) {
    Duel duel({.Plays = Role::Standalone,
               .MoreServices = {"Zarn.Vorn.Controller.Spawn.VornSpawnerSystem"}});
    client::VornSpawnManager::I();
    const auto& monsters = data::UserCache()->MonsterDict;
    bool isGone = false;
    const auto leave = [&] {
      isGone = true;
      dies ? duel.Ann.ApplyDead(nullptr) : duel.Remove(duel.Ann);
    };
    const auto hasSummoned = [&] { return duel.Ann.ActorSkill().SummonDict.Count() > 0; };
    // A summon appears later in the frame in which it was made.
    engine::Application::Current().AddStep(engine::Phase::FixedStep, [&] {
      // Testing isGone first matters: after a removal the owner must not be asked for its summons.
      // The loop below keeps the same order.
      if (!hasAppeared && !isGone && hasSummoned()) leave();
    });
    duel.Ann.ActorSkill().UseSkill(nullptr, net::EquipmentSubType::None, SnackMachineSkill, 1,
                                   {1, 0, 0});
    for (int i = 0; i < 100 && !isGone && !hasSummoned(); ++i) duel.Step();
    if (hasAppeared) {
      duel.Run(1);
      ASSERT_EQ(monsters.Count(), 1);
      leave();
    }
    // Fails when no summon was ever made, a case in which the final count of 0 would prove
    // nothing.
    ASSERT_TRUE(isGone);
    duel.Run(1);
    EXPECT_EQ(monsters.Count(), 0) << hasAppeared << dies;
  }
}

// Everybody presses random buttons. Dead actors are replaced, and sometimes one leaves in the
// middle of an action.
TEST(WeaponSkills, ABrawlOfAllClassesRunsForTenMinutes) {
  constexpr int32_t Fighters = 12;
  Arena arena;
  engine::Random dice(5);
  int falls = 0;
  const std::vector<int32_t> weapons = server::PlayableWeapons().All();
  const auto enter = [&](int32_t id) {
    // The remainder by 4 makes four parties of three, such as 1, 5 and 9. The upper bound of
    // NextInt is exclusive, so each weapon index is valid and the level lies between 1 and 5.
    arena.AddCharacter(id, id % 4, {dice.NextFloat(46, 54), 0, dice.NextFloat(46, 54)},
                       weapons[std::size_t(dice.NextInt(0, int32_t(weapons.size())))],
                       uint8_t(dice.NextInt(1, 6)));
  };
  for (int32_t id = 1; id <= Fighters; ++id) enter(id);

  while (engine::Time::Now() < 600) {
    const int32_t id = dice.NextInt(1, Fighters + 1);
    // The reference can be taken without a check because an id that is removed is entered again at
    // once.
    VornActorCharacter& actor = *FindCharacter(id);
    if (actor.GetIsDead() || dice.NextInt(0, 150) == 0) {
      // Only the dead count as falls, not those who are pulled out alive by the roll of 1 in 150.
      falls += actor.GetIsDead();
      arena.Remove(actor);
      enter(id);
    } else if (actor.GetIsIncapacitated()) {
      if (dice.NextInt(0, 10) == 0) actor.ApplyRescue(nullptr, 0);
    } else if (actor.IsReady()) {
      // Nobody has id 0, so one roll in 13 uses the skill without a target.
      arena.Use(actor, dice.NextInt(1, 5), FindCharacter(dice.NextInt(0, Fighters + 1)).Get());
    }
    // Uneven frame lengths make skills and projectiles end at varying points within a frame.
    arena.Step(dice.NextFloat(0.01f, 0.06f));
  }
  EXPECT_GT(falls, 20);
  for (int32_t id = 1; id <= Fighters; ++id) arena.Remove(*FindCharacter(id));
  arena.Run(1);
  // One second after all fighters have left, no projectile may still be registered.
  EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
  EXPECT_EQ(arena.Problems, std::vector<std::string>());
}

}  // namespace
}  // namespace battle
