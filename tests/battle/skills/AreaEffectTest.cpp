/*
 * Lays areas along one line, moves Bob between them and checks which effects he has at each stop.
 * The tests cover overlapping areas, the timing of repeated values, areas that expire, and linked
 * portals. The last test records what the server reports on entering and leaving, and replays it
 * to a client, so the order matters: the records must be complete before the client's duel begins.
 */
#include "SkillTest.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"

namespace battle {
namespace {

using net::ZarnAreaEffect;
using Value = net::ZarnAreaEffectValue;

struct Areas : SkillTest {
  // All areas lie at z = 20, the line on which Walk moves Bob, so only x decides who is inside.
  // The returned reference lets a test change Info afterwards.
  AreaEffect& Lay(ZarnAreaEffect kind, float x, AreaEffectValue value) {
    const Ref<AreaEffect> area = engine::Object::Create("Area")->AddComponent<AreaEffect>();
    area->GetObject().SetPosition({x, 0, 20});
    area->Info.EffectKey = kind;
    area->Info.EffectValues = {value};
    return *area;
  }
  void Walk(float x, double seconds = 0.1) {
    Bob.WarpTo({x, 0, 20}, {.KeepTargeting = true});
    Run(seconds);
  }
  static bool Has(const VornActorBase& actor, EffectGroup group) {
    return !actor.ActorStatusEffect().GetEffectTinker(group).empty();
  }

  // The value is a percentage: -50 halves the speed.
  const AreaEffectValue Mud{.EffectKey = Value::DecreaseMSPD, .EffectValue = -50};
  const AreaEffectValue SlowPoison{Value::Poison, EffectValueType::Point, -5, 2.5f, 1, 3};
};

TEST_F(Areas, OverlappingAreasOfAKindCountAsOne) {
  Lay(ZarnAreaEffect::MudField, 20, Mud);
  Lay(ZarnAreaEffect::MudField, 24, Mud);
  const float speed = Bob.Static().MovementSpeed;
  // The mud reaches 2.5 metres from its centre, so 17.4 is outside and 17.6 inside. At 22 both
  // areas hold Bob, and his speed is still halved only once.
  for (const auto& [x, share] :
       {std::pair(17.4f, 1.0f), {17.6f, 0.5f}, {22.0f, 0.5f}, {25.0f, 0.5f}, {27.0f, 1.0f}}) {
    Walk(x);
    EXPECT_NEAR(Bob.Static().MovementSpeed, speed * share, 0.1f) << x;
  }
}

TEST_F(Areas, ASwampInReachCountsAsPoisonAround) {
  Lay(ZarnAreaEffect::PosionSwamp, 20, SlowPoison);
  Lay(ZarnAreaEffect::MudField, 30, Mud);
  const auto thrive = NewEffect(EffectKey::PATK, 10, -1, RefAttribute::PoisonSurrounding);
  // The 3 metres count from the edge of the swamp: with its own 2.5 that makes 5.5, so Bob gains
  // the bonus at 5.4 metres from the centre and not at 5.6. The nearer mud does not count as
  // poison.
  thrive->RefValue = 3;
  const float plain = Bob.Static().PhysicalAttack;
  Afflict(thrive);
  for (const auto& [x, bonus] : {std::pair(25.4f, 10), {25.6f, 0}}) {
    Walk(x);
    EXPECT_FLOAT_EQ(Bob.Static().PhysicalAttack, plain + float(bonus)) << x;
  }
}

TEST_F(Areas, ATimedValueRepeatsUntilItsOwnAreaIsLeft) {
  Lay(ZarnAreaEffect::MudField, 20, Mud);
  Lay(ZarnAreaEffect::PosionSwamp, 24, SlowPoison);
  Walk(22, 2.8);
  EXPECT_EQ(Hits(Bob), 0);
  // Here Bob leaves the mud but stays in the swamp, for 6.4 seconds altogether. Both hits fall due
  // only if leaving one area does not restart the timing of the other.
  Walk(24, 3.6);
  EXPECT_EQ(Hits(Bob), 2);
  Walk(30, 7);
  EXPECT_EQ(Hits(Bob), 2);
  EXPECT_FALSE(Has(Bob, EffectGroup::Poison));
}

TEST_F(Areas, AnAreaThatRunsOutLetsItsVisitorsGo) {
  Lay(ZarnAreaEffect::Fog, 20, {Value::Hiding}).Info.AreaActiveTime = 1;
  Walk(20, 0.9);
  EXPECT_TRUE(Bob.Dynamic().IsHiding);
  // Bob has not moved, so after 1.1 seconds only the end of the area can reveal him.
  Run(0.2);
  EXPECT_FALSE(Bob.Dynamic().IsHiding);
}

TEST_F(Areas, APortalSendsOnOnceAndLeavesNoOtherAreaBehind) {
  AreaEffect& here =
      Lay(ZarnAreaEffect::WarpPortal, 20, {.EffectKey = Value::Teleport, .EffectValue = 1});
  AreaEffect& there =
      Lay(ZarnAreaEffect::WarpPortal, 70, {.EffectKey = Value::Teleport, .EffectValue = 1});
  here.Info.AreaConnect = {&there};
  there.Info.AreaConnect = {&here};
  Lay(ZarnAreaEffect::MudField, 20, Mud);
  Walk(20, 0.9);
  // BossAura4 is the group in which the status of the mud appears. The portal holds Bob in place
  // before it sends him on.
  EXPECT_TRUE(Has(Bob, EffectGroup::BossAura4) && !Bob.IsMoveable());
  // Long enough for the second portal to send Bob back, which it must not do before he has stepped
  // out and in again, as the next two walks do.
  Run(3);
  EXPECT_NEAR(Bob.Position().x, 70, 0.1f);
  EXPECT_FALSE(Has(Bob, EffectGroup::BossAura4));
  Walk(75);
  Walk(70, 1.2);
  EXPECT_NEAR(Bob.Position().x, 20, 0.1f);
}

TEST_F(Areas, AClientFollowsTheServersRecordsForEachAreaByItself) {
  std::vector<net::EnterAreaEffectResponse> entries;
  std::vector<net::ExitAreaEffectResponse> exits;
  VornAreaEffectSystem::I().OnEnterArea.Add(
      this, [&](VornActorBase&, const auto& record) { entries.push_back(record); });
  VornAreaEffectSystem::I().OnExitArea.Add(
      this, [&](VornActorBase&, const auto& record) { exits.push_back(record); });
  Lay(ZarnAreaEffect::MudField, 20, Mud);
  Lay(ZarnAreaEffect::Fog, 24, {Value::Hiding});
  Walk(22);
  Walk(20);
  // At 20 Bob is 4 metres from the fog but still in the mud, so the one exit belongs to the fog.
  ASSERT_EQ(exits.size(), 1u);

  Duel client({.Plays = Role::Client});
  // The immunity would keep the mud off if the client decided for itself. The server's record has
  // to win.
  client.Bob.ActorStatusEffect().AddImmunity(EffectImmunityType::Debuff,
                                             *client.NewEffect(EffectKey::Immunity, 100, -1));
  for (const auto& record : entries) VornAreaEffectSystem::I().OnEnterAreaResponse(record);
  EXPECT_TRUE(client.Bob.Dynamic().IsHiding);
  VornAreaEffectSystem::I().OnExitAreaResponse(exits[0]);
  client.Run(0.1);
  EXPECT_FALSE(client.Bob.Dynamic().IsHiding);
  EXPECT_TRUE(Has(client.Bob, EffectGroup::BossAura4));
}

}  // namespace
}  // namespace battle
