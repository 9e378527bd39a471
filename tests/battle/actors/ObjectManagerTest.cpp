/*
 * Checks which actors a skill or a search may pick: by relation and state, by the shape of the
 * area, and by what stands in between. The relation test is called directly, while the area and
 * range searches fill a list or return one actor. Ann is always the one who searches. A wall
 * stands to her west and a low fence to her east, both 8 metres away, and actors are warped or
 * added around them.
 */
#include "battle/actors/ObjectManager.h"

#include "../ArenaTest.h"

namespace battle {
namespace {

using data::AreaType;
using data::TargetType;
using Status = data::TargetStatusDetectionType;
using testing::UnorderedElementsAre;

class ObjectManagerTest : public ArenaTest {
 protected:
  ObjectManagerTest()
      : ArenaTest({.Walls = {{{42, 1, 50}, {1, 3, 4}},
                             {{58, 0.5f, 50}, {1, 1.5f, 4}, engine::NavArea::LowObstacle}}}) {}

  VornActorCharacter& Ann = AddPlain(1, 1, {.HitPoint = 1});
  VornActorCharacter& Enemy = AddPlain(2, 2, {.HitPoint = 1});
};

TEST_F(ObjectManagerTest, WhoMayBeAffected) {
  VornActorCharacter& ally = AddPlain(3, 1, {.HitPoint = 1});
  using State = DynamicStatistics;
  const struct {
    VornActorBase& Target;
    // Names the one state to raise for the case; null leaves the target as it is.
    bool State::*Flag;
    TargetType Type;
    // Says which otherwise excluded states are still accepted. Detecting Hiding finds an invisible
    // enemy but not an incapacitated one, and no setting here finds a dead enemy, though Ann may
    // affect herself when dead.
    Status Detects;
    bool IsAffected;
  } cases[] = {{Ann, &State::IsDead, TargetType::SelfAllies, Status::Normal, true},
               {Ann, nullptr, TargetType::Allies, Status::Normal, false},
               {ally, nullptr, TargetType::Self, Status::Normal, false},
               {ally, nullptr, TargetType::Enemies, Status::Normal, false},
               {ally, &State::IsInvisibility, TargetType::Ally, Status::Normal, true},
               {Enemy, nullptr, TargetType::All, Status::Normal, true},
               {Enemy, &State::IsHiding, TargetType::Enemy, Status::Normal, false},
               {Enemy, &State::IsInvisibility, TargetType::Enemy, Status::Hiding, true},
               {Enemy, &State::IsIncapacitated, TargetType::Enemy, Status::Hiding, false},
               {Enemy, &State::IsIncapacitated, TargetType::Enemy, Status::Incapacitated, true},
               {Enemy, &State::IsDead, TargetType::Enemy, AnyLivingTarget, false}};
  for (const auto& c : cases) {
    if (c.Flag) c.Target.Dynamic().*c.Flag = true;
    EXPECT_EQ(ObjectManager::IsTargetObjectActive(&Ann, &c.Target, c.Type, c.Detects), c.IsAffected)
        << &c - cases;
    // The actors are shared by the cases, so a flag left up would spoil the ones that follow.
    if (c.Flag) c.Target.Dynamic().*c.Flag = false;
  }
}

TEST_F(ObjectManagerTest, AreasOfSkillsThatPointNorth) {
  // Length and range are 4 throughout. The circle's edge is exclusive: 3.9 is hit, 4 is not, and
  // 4.1 is only when the body's radius counts. A line of width 2 reaches 1 to each side, and one
  // of width 0 hits nobody. A cone of 90 degrees opens 45 to each side: (1.9, 2) lies at 43.5
  // degrees, (2.1, 2) at 46.4. Very close targets are hit outside the angle, as (0.65, 0.1) shows,
  // but not from behind.
  const struct {
    AreaType Area;
    float Width, Angle;
    engine::Vector2 Offset;
    bool CountsBody, IsHit;
  } cases[] = {{AreaType::Circle, 0, 0, {3.9f, 0}, false, true},
               {AreaType::Circle, 0, 0, {4, 0}, false, false},
               {AreaType::Circle, 0, 0, {4.1f, 0}, true, true},
               {AreaType::Linear, 2, 0, {-0.9f, 3.5f}, false, true},
               {AreaType::Linear, 2, 0, {0, 2}, false, true},  // on the diagonal
               {AreaType::Linear, 2, 0, {1.1f, 1}, false, false},
               {AreaType::Linear, 2, 0, {0, -0.1f}, false, false},
               {AreaType::Linear, 0, 0, {0, 1}, false, false},
               {AreaType::Cone, 0, 90, {1.9f, 2}, false, true},
               {AreaType::Cone, 0, 90, {2.1f, 2}, false, false},
               {AreaType::Cone, 2, 90, {0, 1}, false, false},
               {AreaType::Cone, 0, 20, {0.65f, 0.1f}, false, true},
               {AreaType::Cone, 0, 20, {0.65f, -0.1f}, false, false}};
  for (const auto& c : cases) {
    data::SkillLevel level;
    level.AreaWidth = c.Width, level.AreaHeight = 4, level.AreaAngle = c.Angle;
    // The offset's y becomes z, so positive values lie in front of a skill that points north.
    Enemy.WarpTo(Ann.Position() + Vector3(c.Offset.x, 0, c.Offset.y),
                 {.TowardsActor = true, .KeepTargeting = true});
    ActorList hit;
    ObjectManager::FindColliderObjects(
        hit, &Ann, level, c.Area, 4, Ann.Position(),
        c.Area == AreaType::Circle ? Ann.Position() : Vector3::Forward,
        {.Type = TargetType::Enemies, .IncludeActorRadius = c.CountsBody});
    // The bool compares as 0 or 1, so a hit must list the enemy exactly once and Ann not at all.
    EXPECT_EQ(hit.size(), c.IsHit) << &c - cases;
  }
}

TEST_F(ObjectManagerTest, WallsHideWhatFencesDoNotAndWardsCountOnlyWhenAskedFor) {
  Enemy.WarpTo({40, 0, 50}, {.TowardsActor = true, .KeepTargeting = true});
  VornActorMonster& blob = AddMonster(1, {60, 0, 50});
  VornActorMonster& ward = AddMonster(2, {50, 0, 53}, 8);
  const auto around = [&](TargetFilter filter) {
    // The filter is taken by value, so callers can leave the type out.
    filter.Type = TargetType::Enemies;
    ActorList found;
    // Enemy and blob are both 10 metres away, just inside the 10.1. The wall at x = 42 hides the
    // one, while the fence at x = 58 does not hide the other.
    ObjectManager::GetActorAround(found, &Ann, Ann.Position(), 10.1f, filter);
    return found;
  };
  EXPECT_THAT(around({}), UnorderedElementsAre(&blob));
  EXPECT_THAT(around({.IncludeWard = true, .IncludeBehindObstacle = true}),
              UnorderedElementsAre(&Enemy, &blob, &ward));
  // The ward at 3 metres beats the blob at 10 once wards are asked for.
  EXPECT_EQ(ObjectManager::GetClosestObjectRange(&Ann, Ann.Position(), 20,
                                                 {.Type = TargetType::Enemy, .IncludeWard = true}),
            &ward);
}

}  // namespace
}  // namespace battle
