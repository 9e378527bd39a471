/*
 * Casts skills in small duels and checks who is hit, when, and what is left behind. Most tests
 * follow one pattern: NewSkill creates the rows and the asset of a skill, the test changes them,
 * Cast uses the skill, and Run or Step lets time pass before hits, statuses or projectiles are
 * counted. Changes therefore have to come before the cast they are meant for. Larger tables of
 * cases start a new Duel for each row, while tests on the Casting fixture keep one duel, in which
 * hits add up from cast to cast.
 */
#include "SkillTest.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/casting/SkillVisuals.h"
#include "battle/skills/casting/SummonHost.h"
#include "battle/skills/projectiles/Projectile.h"
#include "engine/core/Scene.h"

namespace battle {
namespace {

using Casting = SkillTest;

// Searches the scene itself, so it also finds a projectile object that ProjectileRegistry no
// longer counts.
std::vector<Vector3> ProjectilePositions() {
  std::vector<Vector3> positions;
  for (const Ref<Projectile>& projectile : engine::FindAll<Projectile>()) {
    positions.push_back(projectile->GetObject().Position());
  }
  return positions;
}

// Bob stands 4 metres north of Ann, Cho 6 metres north, and Dan 2 metres south. Ann aims at Bob.
struct FlightCase {
  const char* Name;
  AreaType Area;
  // Where the cast is aimed, as a part of the 8 metres that the skill reaches: 0.5 is Bob's place
  // at 4 metres, 0.75 is Cho's at 6.
  float ShareOfReach;
  // A plain function pointer, so the lambdas cannot capture anything. They can still write through
  // the const TestSkill, because it only refers to the rows and the asset.
  void (*Prepare)(const TestSkill&, ProjectileInfo&);
  std::array<int, 3> Hits;  // on Bob, Cho and Dan
  // A projectile flies 8 metres a second unless its case says otherwise, so it needs 0.5 seconds
  // to Bob and 0.75 to Cho. A release time for the hit is added on top: 0.5 + 0.3 = 0.8.
  float FirstHit;           // seconds after the cast
  bool HasWall = false;     // between Bob and Cho
};

// The caster dashes 6 metres in 0.6 seconds. The projectile is attached and can hit the same target
// again after a second.
template <SkillMoveType Move>
void Accompany(const TestSkill& skill, ProjectileInfo& projectile) {
  skill.Asset.IsMove = true;
  skill.Asset.MoveType = Move;
  skill.Asset.MoveSpeed = 10;
  skill.Asset.MoveDuration = 0.6f;
  // This replaces the whole struct, so whatever is not named here falls back to its default,
  // whatever NewSkill had set. The cases below that assign to p work the same way.
  projectile = {.Type = ProjectileType::Attach,
                .AttachType = ProjectileAttachType::Caster,
                .DurationType = ProjectileDurationType::UntilMoveEnd,
                .HitTargetResetTime = 1,
                .AlwayCheckHit = true,
                .HitTargetReset = true};
}

// clang-format off
const FlightCase FlightCases[] = {
    {"homing", AreaType::Single, 1, [](const TestSkill&, ProjectileInfo&) {}, {1, 0, 0}, 0.5f},
    {"late hit", AreaType::Single, 1, [](const TestSkill& s, ProjectileInfo&) { s.Asset.SkillHitReleaseTime = 0.3f; }, {1, 0, 0}, 0.8f},
    {"volley", AreaType::Single, 1, [](const TestSkill& s, ProjectileInfo&) { s.Level.ProjectileCount = 3; s.Row.HitDelay = 0.2f; }, {3, 0, 0}, 0.5f},
    {"lob", AreaType::Circle, 0.75f, [](const TestSkill&, ProjectileInfo& p) { p.TangentA.MinOffset.y = p.TangentB.MinOffset.y = 2; }, {0, 1, 0}, 0.75f},
    {"strike from above", AreaType::Circle, 0.5f, [](const TestSkill& s, ProjectileInfo& p) { s.Row.OriginType = data::OriginType::Ground; p.MoveEase = engine::Easing::Immediately; }, {1, 0, 0}, 0},
    {"spray", AreaType::Cone, 1, [](const TestSkill& s, ProjectileInfo& p) { s.Level.AreaAngle = 60; p.MoveEase = engine::Easing::Immediately; }, {1, 1, 0}, 0},
    {"line on arrival", AreaType::Linear, 1, [](const TestSkill&, ProjectileInfo&) {}, {1, 1, 0}, 0.95f},
    {"piercing", AreaType::Linear, 1, [](const TestSkill&, ProjectileInfo& p) { p.AlwayCheckHit = true; }, {1, 1, 0}, 0.36f},
    {"piercing within a frame", AreaType::Linear, 1, [](const TestSkill& s, ProjectileInfo& p) { p.AlwayCheckHit = true; p.Velocity = 110; s.Level.AreaRadius = 0; }, {1, 1, 0}, 0},
    {"piercing one", AreaType::Linear, 1, [](const TestSkill&, ProjectileInfo& p) { p.AlwayCheckHit = true; p.MaxHitTarget = 1; }, {1, 0, 0}, 0.36f},
    {"stopped by a wall", AreaType::Linear, 1, [](const TestSkill& s, ProjectileInfo& p) { p.AlwayCheckHit = p.HitHighObstacle = true; s.Level.AreaRadius = 0; }, {1, 0, 0}, 0.42f, true},
    {"orbit", AreaType::Circle, 1, [](const TestSkill& s, ProjectileInfo& p) {
       // 360 degrees a second for 2 seconds make two turns. At a distance of 2 metres the
       // projectile passes only Dan, who is half a turn away, and OutOfAreaReset lets it hit him
       // again on the second turn. It touches him shortly before the half turn at 0.5 seconds,
       // because it has a radius.
       p = {.Type = ProjectileType::Orbit, .AttachType = ProjectileAttachType::Caster, .DurationType = ProjectileDurationType::SkillDuration, .Velocity = 360, .AlwayCheckHit = true, .OutOfAreaReset = true};
       s.Level.AreaDistance = 2; s.Level.Duration = 2; }, {0, 0, 2}, 0.42f},
    {"stuck to the target", AreaType::Circle, 1, [](const TestSkill& s, ProjectileInfo& p) {
       // With a reset every 0.5 seconds and a life of 1.3, the hits fall at 0, 0.5 and 1.
       p = {.Type = ProjectileType::Attach, .AttachType = ProjectileAttachType::Target, .DurationType = ProjectileDurationType::SkillDuration, .HitTargetResetTime = 0.5f, .AlwayCheckHit = true, .HitTargetReset = true};
       s.Level.Duration = 1.3f; }, {3, 0, 0}, 0},
    {"field on the ground", AreaType::Circle, 0.75f, [](const TestSkill& s, ProjectileInfo& p) {
       // Without a reset the field hits Cho only once, although she stands in it for the whole
       // second.
       p = {.Type = ProjectileType::Attach, .AttachType = ProjectileAttachType::Ground, .DurationType = ProjectileDurationType::SkillDuration, .AlwayCheckHit = true};
       s.Level.Duration = 1; }, {0, 1, 0}, 0},
    {"as long as its particle", AreaType::Circle, 1, [](const TestSkill&, ProjectileInfo& p) {
       // The particle lasts 0.7 seconds and the reset takes 0.4, which leaves room for hits at 0
       // and 0.4.
       p = {.Type = ProjectileType::Attach, .AttachType = ProjectileAttachType::Target, .DurationType = ProjectileDurationType::ParticleDuration, .HitTargetResetTime = 0.4f, .AlwayCheckHit = true, .HitTargetReset = true, .MainEffect = {.Duration = 0.7f}}; }, {2, 0, 0}, 0},
    {"along with a dash", AreaType::Circle, 1, Accompany<SkillMoveType::MoveForward>, {1, 1, 0}, 0.28f},
    {"warp pair", AreaType::Circle, 0.5f, [](const TestSkill& s, ProjectileInfo& p) {
       p = {.Type = ProjectileType::Warp, .DurationType = ProjectileDurationType::SkillDuration, .MoveEase = engine::Easing::Immediately, .AlwayCheckHit = true};
       // Within 4.5 metres of Ann are Bob and Dan, and within 4.5 metres of the aimed point are
       // Bob and Cho, so neither end alone accounts for all three hits. Bob is in reach of both
       // and still counts once.
       s.Level.AreaRadius = 4.5f; s.Level.Duration = 1; }, {1, 1, 1}, 0},
};
// clang-format on

TEST(Projectiles, HitWhomTheyReachWhenTheyGetThereAndEnd) {
  for (const FlightCase& c : FlightCases) {
    SCOPED_TRACE(c.Name);
    ArenaOptions options;
    // The wall is 0.2 metres thick around z = 55.1, behind Bob at 54 and in front of Cho at 56.
    if (c.HasWall) options.Walls = {{{50, 1, 55.1f}, {6, 2, 0.2f}}};
    Duel duel(options);
    const VornActorBase& cho = duel.Add(3, 2, {50, 0, 56});
    const VornActorBase& dan = duel.Add(4, 2, {50, 0, 48});
    const TestSkill skill = duel.NewSkill(SkillObjectType::Projectile, c.Area);
    // Has to come before the cast and after NewSkill, whose settings it changes.
    c.Prepare(skill, skill.Asset.Projectile);
    const double start = engine::Time::Now();
    duel.Cast(skill, &duel.Bob, c.ShareOfReach);
    while (duel.Damage.empty() && engine::Time::Now() < start + 3) duel.Step();
    // The loop stops at the first damage to anyone, or after 3 seconds. The tolerance allows for
    // time passing in whole steps.
    EXPECT_NEAR(engine::Time::Now() - start, c.FirstHit, 0.07);
    // Outlasts the longest case, the orbit of 2 seconds, so that later hits are counted and each
    // projectile has had time to end.
    duel.Run(3);
    // The extra parentheses keep the macro from splitting its arguments at the commas inside the
    // braces.
    EXPECT_EQ((std::array{duel.Hits(duel.Bob), duel.Hits(cho), duel.Hits(dan)}), c.Hits);
    // A projectile has to leave the registry, the scene and the data that the caster keeps for the
    // skill. One that stays in any of these would pile up during a match.
    EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
    EXPECT_TRUE(ProjectilePositions().empty());
    EXPECT_FALSE(duel.Ann.ActorSkill().HasSkillObjectData(skill.Row.Id));
    EXPECT_EQ(duel.Problems, std::vector<std::string>());
  }
}

TEST_F(Casting, AProjectileDoesNotWaitForTheEndOfAMoveThatIsOver) {
  Bob.WarpTo({50, 0, 50.8f},
             {.TowardsActor = true,
              .KeepTargeting = true});  // so close that a dash reaches him in its first step
  // Both moves are over almost as soon as they begin. A projectile that lasts until the end of the
  // move must notice this and not wait for an end that has already passed.
  for (const auto prepare :
       {Accompany<SkillMoveType::MoveFollowTarget>, Accompany<SkillMoveType::Warp>}) {
    const TestSkill skill = NewSkill(SkillObjectType::Projectile, AreaType::Circle);
    prepare(skill, skill.Asset.Projectile);
    Cast(skill, &Bob);
    Run(1);
    EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
  }
}

TEST(Projectiles, LastAsLongAsTheirParticleWhereThereIsAScreen) {
  struct Particles : engine::Tracked, SkillVisuals {
    float DurationOf(const ShownEffect&) override { return Seconds; }
    float Seconds = 0;
  } particles;
  Duel duel({.Plays = Role::Standalone});
  SkillVisuals::Plug(&particles);
  const TestSkill skill = duel.NewSkill(SkillObjectType::Projectile);
  skill.Asset.Projectile.DurationType = ProjectileDurationType::ParticleDuration;
  // The flight to Bob takes 0.5 seconds. A particle of 0.3 seconds ends the projectile after about
  // 2.4 metres, one of 0.6 lets it arrive, and one without any length never gives it the time.
  for (const auto& [seconds, hits] : {std::pair(0.0f, 0), {0.3f, 0}, {0.6f, 1}}) {
    particles.Seconds = seconds;
    duel.Cast(skill, &duel.Bob);
    duel.Run(1);
    EXPECT_EQ(duel.Hits(duel.Bob), hits) << seconds;
  }
}

TEST_F(Casting, AKnockbackIsNotTheDashThatASkillWaitsFor) {
  const struct {
    float DashBegins;
    int Hits;
  } cases[] = {{0, 0}, {0.5f, 1}};  // the first dash is cut short, and the second has not begun yet
  for (const auto& c : cases) {
    const TestSkill skill = NewSkill(SkillObjectType::Attack, AreaType::Circle);
    // Wide enough to reach Bob wherever the dash and the push leave Ann, so that a missing hit can
    // only mean that the skill was not released.
    skill.Level.AreaRadius = 20;
    skill.Asset.IsMove = true;
    skill.Asset.MoveSpeed = skill.Asset.MoveDuration = 1;
    skill.Asset.MoveReleaseTime = c.DashBegins;
    skill.Asset.SkillReleaseType = SkillReleaseType::AfterMove;
    Cast(skill, nullptr);
    Run(0.1);
    // Comes 0.1 seconds after the cast: during the dash in the first case, and 0.4 seconds before
    // it in the second.
    Ann.PushTo({1, 0, 0}, 5, 0.2f, false);
    Run(1);
    // The second dash runs from 0.5 to 1.5 seconds, so at 1.1 the skill must still be waiting. A
    // hit by now would mean that it took the end of the push for the end of the dash.
    EXPECT_EQ(Hits(Bob), 0);
    Run(1);
    // At 2.1 seconds the second dash is over and the skill has hit. The skill whose dash was cut
    // short is never released.
    EXPECT_EQ(Hits(Bob), c.Hits);
  }
}

TEST_F(Casting, OnlyOneProjectileOfAVolleyMayCarryTheStatuses) {
  const TestSkill skill = NewSkill(SkillObjectType::Projectile);
  skill.Level.ProjectileCount = 3;
  using enum ProjectileApplyEffectType;
  for (const auto& [carrier, count] :
       {std::pair(EveryProjectile, 3), {FirstProjectile, 1}, {LastProjectile, 1}}) {
    // A new effect for each carrier, so that Count does not include the statuses of the previous
    // casts, which last 9 seconds and are still on Bob.
    skill.Level.SkillEffects = {NewEffect(EffectKey::HPRegen, 1, 9)};
    skill.Asset.Projectile.ApplyEffectType = carrier;
    Cast(skill, &Bob);
    Run(1);
    EXPECT_EQ(Count(Bob, skill.Level.SkillEffects[0]), count);
  }
}

TEST_F(Casting, AnAuraHoldsForThoseInsideAndEndsWithItsEquipment) {
  const TestSkill aura = NewSkill(SkillObjectType::Projectile, AreaType::Circle);
  aura.Row.Type = data::SkillType::PassiveAura;
  aura.Level.AreaRadius = 5;
  // A duration of -1 sets no end, so the status goes only when Bob leaves the aura or the aura
  // ends.
  aura.Level.SkillEffects.Add(NewEffect(EffectKey::HPRegen, 1, -1));
  aura.Asset.Projectile = {.Type = ProjectileType::Attach,
                           .AttachType = ProjectileAttachType::Caster,
                           .AlwayCheckHit = true,
                           .OutOfAreaReset = true};
  Ann.ActorSkill().AddEquipmentSkill(net::EquipmentSubType::Accessory,
                                     {{VornSkillManager::GetSkillData(aura.Row.Id), 1}});
  // Ann moves and Bob stays at z = 54. The distances are 4, 9 and 2 metres against a radius of 5,
  // so he is inside, outside and inside again. The last step shows that the aura can take hold of
  // the same target twice.
  for (const auto& [z, count] : {std::pair(50.0f, 1), {45.0f, 0}, {52.0f, 1}}) {
    Ann.WarpTo({50, 0, z}, {.KeepTargeting = true});
    Run(0.1);
    EXPECT_EQ(Count(Bob, aura.Level.SkillEffects[0]), count) << z;
  }
  // Nothing runs between this and the checks, so the removal itself has to end the projectile and
  // take the status from Bob.
  Ann.ActorSkill().RemoveEquipmentSkill(net::EquipmentSubType::Accessory);
  EXPECT_EQ(Count(Bob, aura.Level.SkillEffects[0]), 0);
  EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
}

TEST_F(Casting, AShieldOutlastsNewArmourAndEndsWithItsWeapon) {
  const TestSkill shield = NewSkill(SkillObjectType::Projectile), passive = NewSkill();
  shield.Row.Type = data::SkillType::Active;
  shield.Asset.Projectile = {.Type = ProjectileType::Attach,
                             .AttachType = ProjectileAttachType::Caster,
                             .DurationType = ProjectileDurationType::SkillDuration};
  shield.Level.Duration = 5;
  passive.Row.Type = data::SkillType::Passive;
  VornActorSkill& skills = Ann.ActorSkill();
  skills.AddEquipmentSkill(net::EquipmentSubType::Weapon,
                           {{VornSkillManager::GetSkillData(shield.Row.Id), 1}});
  skills.UseSkill(&Ann, net::EquipmentSubType::Weapon, shield.Row.Id, 1, {});
  // The armour brings a skill of its own, so the equipped skills change while the shield is up.
  // The shield belongs to the weapon and must not be ended by that.
  skills.AddEquipmentSkill(net::EquipmentSubType::UpperBody,
                           {{VornSkillManager::GetSkillData(passive.Row.Id), 1}});
  EXPECT_EQ(ProjectileRegistry::Current().Count(), 1);
  // No time has passed since the cast, so the shield still has its 5 seconds and only the loss of
  // the weapon can end it.
  skills.RemoveEquipmentSkill(net::EquipmentSubType::Weapon);
  EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
}

TEST(CasterMovement, EndsWhereItsTypeSaysAndReleasesThere) {
  using enum SkillMoveType;
  // Ann starts at z = 50 and Bob stands at 54. MoveForward covers 10 * 0.3 = 3 metres,
  // MoveForwardByAreaDistance covers the full reach of 8, and MoveFollowTarget stops just short of
  // Bob.
  const std::pair<SkillMoveType, float> cases[] = {{MoveForward, 53},
                                                   {MoveForwardByAreaDistance, 58},
                                                   {MoveFollowTarget, 53.2f},
                                                   {MoveToPositionBySpeed, 52.8f},
                                                   {MoveToPositionByDuration, 52.8f},
                                                   {Warp, 53}};
  for (const auto& [type, z] : cases) {
    SCOPED_TRACE(engine::EnumText(type));
    Duel duel;
    const TestSkill skill = duel.NewSkill();
    skill.Level.AreaRadius = 5;  // how far the skill follows a target
    skill.Asset.IsMove = true;
    skill.Asset.MoveType = type;
    skill.Asset.MoveSpeed = 10;
    skill.Asset.MoveDuration = 0.3f;
    skill.Asset.SkillReleaseType = SkillReleaseType::AfterMove;
    // Aims 0.39 * 8 = 3.12 metres ahead, which the moves to a position reach within the tolerance
    // of 0.4.
    duel.Cast(skill, &duel.Bob, 0.39f);
    duel.Run(1);
    EXPECT_NEAR(duel.Ann.Position().z, z, 0.4f);
    // The skill is released where the move ends. At 58 Ann is 4 metres past Bob and misses him,
    // while the other moves end about a metre in front of him.
    EXPECT_EQ(duel.Hits(duel.Bob), type == MoveForwardByAreaDistance ? 0 : 1)
        << duel.Ann.Position().z;
  }
}

TEST_F(Casting, ASkillWhoseTargetHasFallenHitsTheNearestInstead) {
  const VornActorBase& cho = Add(3, 2, {51, 0, 50});
  const TestSkill skill = NewSkill();
  skill.Level.CastTime = 0.5f;
  skill.Level.AreaRadius = 2;
  Cast(skill, &Bob);
  // Bob falls during the cast time of 0.5 seconds, so the target that was valid at the start is no
  // longer valid at the release.
  Combat().PerformDead(&Bob, nullptr);
  Run(1);
  EXPECT_EQ(Hits(cho), 1);

  // The server removes a beaten monster at once.
  VornActorMonster& monster = AddMonster(500, {52, 0, 50});
  Cast(skill, &monster);
  // Unlike Bob, who remains as a fallen actor, the monster is gone altogether when the skill looks
  // for its target. The reference must not be used after this.
  Remove(monster);
  Run(1);
  EXPECT_EQ(Hits(cho), 2);
}

// A skill that uses many random numbers: enhancements, hits that only the server rolls, and a
// random volley that follows. Before that, a cast ends early because it finds no target. On the
// server, Bob also answers the hit with a skill.
std::vector<Vector3> ProjectilesOfARandomSkill(Role role, int32_t seed) {
  Duel duel({.Plays = role});
  const TestSkill strike = duel.NewSkill(),
                  volley = duel.NewSkill(SkillObjectType::Projectile, AreaType::Circle);
  // RefValue names the skill that follows, so each strike that is released starts the volley.
  strike.Row.RefValue = volley.Row.Id;
  volley.Level.AreaWidth = 4;
  volley.Asset.Projectile.IsRandomTargetPosition = true;
  volley.Asset.Projectile.StartOffset =
      volley.Asset.Projectile.TangentA = {true, {-1, 0, -1}, {1, 2, 1}};
  const auto more = duel.NewEffect(EffectKey::ProjectileCount, 2, 0);
  more->RefValue = 40;
  duel.KindOf(more).Type = EffectType::Enhance;
  volley.Level.SkillEffects.Add(more);

  const TestSkill answer = duel.NewSkill();
  answer.Level.SkillConditionList = {engine::New<data::SkillCondition>()};
  answer.Level.SkillConditionList[0]->ConditionType = data::SkillConditionType::ReceiveDamage;
  duel.Bob.ActorSkill().AddCardSkill(net::EquipmentPart::Chest,
                                     {{VornSkillManager::GetSkillData(answer.Row.Id), 1}});

  // Seeds the shared dice differently for server and client. If the projectiles depended on them,
  // the two sides would no longer agree.
  RuleDice().Seed(int32_t(role));
  const engine::Random::State before = RuleDice().GetState();
  // This cast finds no target and ends early. It must not use up or leave behind anything that
  // shifts the numbers of the next cast, which has the same seed.
  duel.Cast(strike, nullptr, 1, seed);
  duel.Cast(strike, &duel.Bob, 1, seed);
  EXPECT_EQ(duel.Hits(duel.Ann), role == Role::Server ? 1 : 0);
  // The casts have to leave the shared dice exactly as they were, on both sides.
  EXPECT_EQ(RuleDice().GetState(), before);
  EXPECT_EQ(duel.Hits(duel.Bob), role == Role::Server ? 1 : 0);
  // Short enough for the volley to be still in the air, where its positions can be compared.
  duel.Run(0.3);
  return ProjectilePositions();
}

TEST(SeededCasts, GiveTheSameProjectilesOnServerAndClient) {
  const std::vector<Vector3> onServer = ProjectilesOfARandomSkill(Role::Server, 11);
  // Without this, two empty lists would count as equal and the test would prove nothing.
  EXPECT_GE(onServer.size(), 2u);
  EXPECT_EQ(onServer, ProjectilesOfARandomSkill(Role::Client, 11));
  // Another seed has to give other positions, or the match above could come from a skill that
  // ignores its seed.
  EXPECT_NE(onServer, ProjectilesOfARandomSkill(Role::Server, 12));
}

TEST_F(Casting, WhatAnActorBeganDoesNotReachIntoItsNextLife) {
  const TestSkill slow = NewSkill(), arrow = NewSkill(SkillObjectType::Projectile);
  slow.Asset.SkillReleaseTime = 0.3f;
  VornActorMonster& first = AddMonster(500, {52, 0, 50});
  const auto use = [&](const TestSkill& skill) {
    first.ActorSkill().UseSkill(&Bob, net::EquipmentSubType::None, skill.Row.Id, 1, {0, 0, 1});
  };
  // Four things are under way when the monster is removed: its arrow at Bob, its slow attack that
  // is released after 0.3 seconds, Ann's arrow at it, and a stun of 9 seconds. None of them is
  // over after the 0.1 seconds that follow.
  use(arrow);
  use(slow);
  Cast(arrow, &first);
  first.ActorStatusEffect().ApplyStatus(
      {.Caster = &Ann, .SkillEffect = NewEffect(EffectKey::Stun, 0, 9)});
  Run(0.1);
  Remove(first);
  VornActorMonster& next = AddMonster(500, {52, 0, 50});
  // The new monster has to be the same object as the old one. Only then can something that still
  // points to the first reach the second.
  ASSERT_EQ(&next, &first);
  CountHits(next);
  Run(2);
  EXPECT_TRUE(Hits(Bob) == 0 && Hits(next) == 0);
  // The stun would have lasted another 7 seconds, so it must have ended with the first life.
  EXPECT_TRUE(next.IsReady());
  EXPECT_EQ(ProjectileRegistry::Current().Count(), 0);
}

TEST(AbsurdRows, DisableTheirSkillOrEffectAndLogOneLine) {
  const struct {
    // A part of the one line that is expected in the log.
    const char* Logged;
    // With 2, each cast still hits and only the faulty effect or value is dropped. With 0, the
    // whole skill is disabled. A skill that names itself as its successor is cut off after 9 hits
    // per cast, hence 18.
    int Hits;  // the total of two casts
    void (*Spoil)(Duel&, const TestSkill&);
  } cases[] = {
      {"has no level", 0, [](Duel&, const TestSkill& s) { s.Row.SkillLevelList.Clear(); }},
      {"has no asset", 0,
       [](Duel&, const TestSkill& s) { VornSkillManager::I().SkillObjectDict.Remove(s.Row.Id); }},
      {"without speed", 0,
       [](Duel&, const TestSkill& s) {
         s.Asset.Type = SkillObjectType::Projectile;
         s.Asset.Projectile.Velocity = 0;
       }},
      {"no monster", 0, [](Duel&, const TestSkill& s) { s.Asset.Type = SkillObjectType::Summon; }},
      {"never stops", 18, [](Duel&, const TestSkill& s) { s.Row.RefValue = s.Row.Id; }},
      {"negative defence", 2,
       [](Duel& d, const TestSkill&) {
         data::FindRow<data::Equipment>(102)->EquipmentLevels[0]->PhysicalDefence = -150;
         for (VornActorCharacter* wearer : {&d.Ann, &d.Bob}) wearer->EquipEquipment(102);
         // The negative sum is held at 0 and does not become a weakness to damage.
         EXPECT_EQ(d.Bob.Static().PhysicalDefence, 0);
       }},
      {"has no row", 2,
       [](Duel& d, const TestSkill& s) {
         s.Level.SkillEffects = {d.NewEffect(EffectKey::Stun, 0, 1)};
         s.Level.SkillEffects[0]->EffectId = 8888;
       }},
      {"needs a duration", 2,
       [](Duel& d, const TestSkill& s) {
         s.Level.SkillEffects = {d.NewEffect(EffectKey::Knockback, -3, 0)};
       }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.Logged);
    Duel duel;
    const TestSkill skill = duel.NewSkill();
    c.Spoil(duel, skill);
    // The second cast meets the same faulty row again and must not log it again.
    for (int cast = 0; cast < 2; ++cast) {
      duel.Cast(skill, &duel.Bob);
      duel.Run(1.5);
    }
    EXPECT_EQ(duel.Hits(duel.Bob), c.Hits);
    // Has to stop the test on failure, because the next line reads the first entry.
    ASSERT_EQ(duel.Problems.size(), 1u) << testing::PrintToString(duel.Problems);
    EXPECT_NE(duel.Problems[0].find(c.Logged), std::string::npos) << duel.Problems[0];
  }
}

// Stands in for whatever places the summoned monsters, and only keeps account of them. Uids count
// up from 1 and are not used again after Dismiss, so the content of Out shows which casts the
// remaining summons come from.
struct CountingHost : engine::Tracked, SummonHost {
  std::vector<int32_t> Summon(const SummonOrder& order) override {
    std::vector<int32_t> uids;
    while (int32_t(uids.size()) < order.Count) uids.push_back(*Out.insert(++Last).first);
    return uids;
  }
  void Dismiss(int32_t uid) override { Out.erase(uid); }

  std::set<int32_t> Out;
  int32_t Last = 0;
};

TEST_F(Casting, SummonsKeepToTheirLimit) {
  const struct {
    RefAttribute Rule;
    // How many summons may be out at once. Without a rule, the oldest makes room for the new one,
    // and -1 sets no limit. Under MaxSummon the older ones stay and a further cast adds nothing,
    // and -1 then leaves just one.
    float Limit;
    std::set<int32_t> AfterThreeCasts;
  } cases[] = {{RefAttribute::None, 2, {2, 3}},
               {RefAttribute::None, -1, {1, 2, 3}},
               {RefAttribute::MaxSummon, 2, {1, 2}},
               {RefAttribute::MaxSummon, -1, {1}}};
  for (const auto& c : cases) {
    CountingHost host;
    SummonHost::Plug(&host);
    const TestSkill skill = NewSkill(SkillObjectType::Summon, AreaType::Circle);
    // The 9 seconds outlast the three casts, so a summon that is missing was dismissed because of
    // the limit and not because its time ran out.
    skill.Level.SkillEffects.Add(NewEffect(EffectKey::Summon, c.Limit, 9, c.Rule));
    skill.Level.SkillEffects[0]->RefValue = 1;
    for (int cast = 0; cast < 3; ++cast) {
      Cast(skill, nullptr, 0.1f);
      Run(0.3);
    }
    EXPECT_EQ(host.Out, c.AfterThreeCasts) << c.Limit;
    // Has to dismiss each summon through the host. It also clears Ann for the next case, which
    // plugs in a new host that starts again at 1.
    Ann.ActorSkill().RemoveAllSummon();
    EXPECT_TRUE(host.Out.empty());
  }
}

}  // namespace
}  // namespace battle
