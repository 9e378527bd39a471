/*
 * Feeds server broadcasts, built by hand, to the client's replay and checks what becomes of the
 * actors. Each record goes straight into its handler, and the result is read from the actor's
 * statistics, position or events. The broadcasts often contradict what the client has worked out,
 * as the server's values have to win. Own is the local player and Other a second one, told apart
 * in the records by id and type.
 */
#include "battle/client/replay/CombatReplay.h"

#include "../ArenaTest.h"
#include "battle/world/movement/NavigationSystem.h"

namespace battle::client {
namespace {

using testing::ElementsAre;

class CombatReplayTest : public ArenaTest {
 protected:
  // The replay service has to be requested by name here, because the member Replay dereferences it
  // as soon as the base is built.
  CombatReplayTest()
      : ArenaTest({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Combat.CombatReplay"}}) {}

  // Damage and remaining hit points are independent, so a record can disagree with the client's
  // own arithmetic. The verdict flags are left for the caller to set.
  static net::HitBroadcast HitOn(const VornActorBase& target, int32_t damage, int32_t left,
                                 int32_t maximum = 100) {
    net::HitBroadcast record;
    record.TargetType = uint8_t(target.ActorType());
    record.TargetId = target.UID();
    record.Damage = damage;
    record.CurrentHp = left;
    record.MaxHp = maximum;
    return record;
  }

  CombatReplay& Replay = *framework::ZarnFramework::GetSystem<CombatReplay>();
  VornActorCharacter& Own =
      AddPlain(1, 1, {.HitPoint = 100, .SpareHitPoint = 40, .MovementSpeed = 3});
  VornActorCharacter& Other = AddPlain(2, 2, {.HitPoint = 100, .SpareHitPoint = 40}, {55, 0, 50});
};

TEST_F(CombatReplayTest, TheServersHitPointsWinAndNobodyFallsEarly) {
  // With 10 points left a damage of 30 would bring Other down locally. The server says 70, so no
  // knock-down may happen even in passing.
  Other.Dynamic().HitPoint = 10;
  Replay.OnHitBroadcast(HitOn(Other, 30, 70));
  EXPECT_EQ(Other.Dynamic().HitPoint, 70);
  EXPECT_FLOAT_EQ(Other.UserDetail->HpRatio, 0.7f);
  EXPECT_EQ(Other.Dynamic().Down, 0);
}

TEST_F(CombatReplayTest, AKnockDownAndADeathComeOnceWhateverTheClientThought) {
  int deaths = 0;
  Other.OnDead.Add(this, [&](ActorRef, ActorRef) { ++deaths; });
  // One point of damage out of 100 would not knock anybody down, so the flag has to do it. The
  // maximum then becomes the spare 40 from the record.
  net::HitBroadcast hit = HitOn(Other, 1, 40, 40);
  hit.IsIncapacitated = true;
  Replay.OnHitBroadcast(hit);
  EXPECT_TRUE(Other.GetIsIncapacitated());
  EXPECT_EQ(std::pair(Other.Dynamic().HitPoint, Other.Static().HitPoint), std::pair(40, 40));
  hit.CurrentHp = 0;
  hit.IsDead = true;
  Replay.OnHitBroadcast(hit);
  // The same death is reported twice but may be announced only once.
  Replay.OnHitBroadcast(hit);
  EXPECT_EQ(deaths, 1);
}

TEST_F(CombatReplayTest, AMonsterWithAPlayersNumberLeavesThatPlayersBarAlone) {
  // The monster shares id 2 with Other, so only the type in the record keeps them apart.
  VornActorMonster& blob = AddMonster(2, {50, 0, 52});
  Replay.OnHitBroadcast(HitOn(blob, 30, 70));
  EXPECT_EQ(blob.Dynamic().HitPoint, 70);
  EXPECT_EQ(Other.UserDetail->HpRatio, 1);

  std::vector<std::string> texts;
  blob.ActorStatusEffect().OnShowTextStatus.Add(
      this, [&](const StatusText& status) { texts.push_back(status.Text); });
  // An immune hit shows its text and nothing else: the 5 hit points it carries are not taken over.
  net::HitBroadcast hit = HitOn(blob, 0, 5);
  hit.IsImmune = true;
  Replay.OnHitBroadcast(hit);
  EXPECT_THAT(texts, ElementsAre("Immune Damage"));
  EXPECT_EQ(blob.Dynamic().HitPoint, 70);
}

TEST_F(CombatReplayTest, StatusesComeAndGoAndUnknownIdsAreSkipped) {
  MakeEffect(900, data::EffectKey::MSPD, 50);
  net::ApplyStatusBroadcast applied;
  applied.ActorId = 2, applied.CasterId = 1, applied.ActorType = applied.CasterType = 1;
  // Applied to self means the caster, so the effect lands on Own (1) although the record names
  // actor 2.
  applied.IsApplySelf = true;
  applied.OriginType = net::EffectOriginType::Skill;
  // No row has the id 64000. It must not keep 900 behind it from taking effect, which makes the
  // speed 3 * 1.5 = 4.5.
  applied.SkillEffectIdList = {64000, 900};
  Replay.OnApplyStatusBroadcast(applied);
  EXPECT_EQ(Own.Static().MovementSpeed, 4.5f);

  net::CancelStatusBroadcast cancelled;
  cancelled.ActorId = cancelled.ActorType = 1;
  cancelled.EffectOriginType = net::EffectOriginType::Skill;
  cancelled.SkillEffectIdList = {900};
  Replay.OnCancelStatusBroadcast(cancelled);
  Run(0.1);
  EXPECT_EQ(Own.Static().MovementSpeed, 3);
}

TEST_F(CombatReplayTest, APlayerWhoRoseOutOfSightGetsTheNumbersOfTheNewLevel) {
  VornActorCharacter& fencer = AddCharacter(3, 3, {50, 0, 55});
  net::LevelUpBroadcast level;
  level.UserId = 3, level.Level = 4;
  Replay.OnLevelUpBroadcast(level);
  // Levels count from 1 and the list from 0, so level 4 is entry 3.
  EXPECT_EQ(fencer.Static().HitPoint, data::FindRow<data::Equipment>(102)->EquipmentLevels[3]->Hp);
}

TEST_F(CombatReplayTest, APushLastsUntilTheServerEndsItWhateverStatusEndsMeanwhile) {
  // The knockback lasts 0.2 seconds and runs out while the dash is under way.
  MakeEffect(900, data::EffectKey::Knockback, -3)->Duration = 0.2F;
  net::ApplyStatusBroadcast knockback;
  knockback.ActorId = 1, knockback.CasterId = 2;
  knockback.ActorType = knockback.CasterType = 1;
  knockback.OriginType = net::EffectOriginType::Skill;
  knockback.SkillEffectIdList = {900};
  Replay.OnApplyStatusBroadcast(knockback);

  net::PushBroadcast dash;
  // No target actor is named, so the dash goes to the point.
  dash.ActorUID = dash.ActorType = 1, dash.TargetUID = -1;
  dash.TargetPosition = Shared<net::Position>::New(70.0F, 60.0F);
  dash.Speed = 24;
  Replay.OnPushBroadcast(dash);
  // The way is about 22.4 metres, or 0.93 seconds at speed 24, so the dash is still running. Had
  // the end of the knockback stopped it, the server's stop would find no push and leave Own short
  // of the point.
  Run(0.4);
  net::StopPushBroadcast stop;
  stop.UserId = stop.UserType = 1;
  stop.TargetPosition = dash.TargetPosition;
  Replay.OnStopPushBroadcast(stop);
  EXPECT_EQ(Own.Position().XZ(), engine::Vector2(70, 60));
}

TEST_F(CombatReplayTest, AnotherActorsWarpDoesNotStopThePlayer) {
  // Sets the local player walking, so that a halt caused by the other actor's warp would be seen.
  framework::ZarnFramework::GetSystem<NavigationSystem>()->Navigate({0, 1}, false);
  net::PushBroadcast warp;
  warp.ActorUID = 2, warp.ActorType = 1, warp.TargetUID = -1;
  warp.TargetPosition = Shared<net::Position>::New(70.0f, 60.0f);
  // No speed is set, which makes this a warp: Other is at the point, 18 metres away, within 0.2
  // seconds.
  Replay.OnPushBroadcast(warp);
  Run(0.2);
  EXPECT_EQ(Other.Position().XZ(), engine::Vector2(70, 60));
  EXPECT_TRUE(Own.IsMoving);
}

}  // namespace
}  // namespace battle::client
