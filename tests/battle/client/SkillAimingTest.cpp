/*
 * Checks how presses, pulls and touches turn into skill requests on a client, and that skills work
 * without a server too. Input goes through Combat() to SkillAiming, which picks a target, draws an
 * area, and uses the skill, refuses it or walks to the target first. The fixture itself receives
 * the requests and records them in Sent and Last, while Targeting's events keep Marked up to date.
 * Walking, charging and remembered targets need time, so tests call Step or Run between the input
 * and what they expect.
 */
#include "battle/client/aiming/SkillAiming.h"

#include "../ArenaTest.h"
#include "battle/client/aiming/TargetSearch.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/world/movement/NavigationSystem.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"

namespace battle::client {
namespace {

using framework::AutoTargetPriority;
using framework::TargetConditionPriority;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

// Weapons, and the buttons of the skills that are used in the tests.
constexpr int32_t Ruler = 101, Flask = 108, Bell = 114, Bow = 120;
// These are button numbers, counted from 0 for the attack; the skill's sequence is one higher. The
// weapon in hand decides which skill a button uses, so different names share a number.
constexpr int Attack = 0, RulerSweep = 1, RulerJab = 2, RulerCharge = 3, FlaskCircle = 1,
              BellPlaster = 1, BowCharge = 3;

class SkillAimingTest : public ArenaTest, public PlayerCommands, public engine::Tracked {
 protected:
  explicit SkillAimingTest(Role role = Role::Client)
      : ArenaTest({.Plays = role, .MoreServices = {"Zarn.Vorn.Combat.SkillAiming"}}) {
    // Makes the fixture the receiver of player commands; the overrides below see nothing
    // otherwise.
    Current() = this;
    Combat().IsOnBattle = true;
    Targets.OnTarget.Add(this, [this](ActorRef actor) { Marked.insert(actor.Get()); });
    Targets.OnUntarget.Add(this, [this](ActorRef actor) { Marked.erase(actor.Get()); });
  }

  // Last is set here and not by the charge commands, so after a charge it still describes the
  // latest use.
  void UseSkill(const net::SkillCommandRequest& request) override {
    Sent.push_back("use");
    Last = request;
  }
  void StartCharge(const net::SkillCommandRequest&) override { Sent.push_back("charge"); }
  void ChangeChargeDirection(const net::SkillCommandRequest&) override { Sent.push_back("turn"); }
  void CancelCharge(const net::SkillCommandRequest&) override { Sent.push_back("cancel"); }

  void Press(int index) { Combat().OnSkillStart(index, 1, false, {}); }
  void Drag(int index, engine::Vector2 pull) { Combat().OnSkillDrag(index, 1, pull); }
  void Release(int index) { Combat().OnSkillUse(index, 1, nullptr); }
  // The step in between gives the aiming one frame while the button is held, as a real tap would.
  void Tap(int index) {
    Press(index);
    Step();
    Release(index);
  }
  // Takes x and z relative to the start of Own at (50, 0, 50), so distances can be read directly
  // from the arguments. The enemy belongs to party 2, Own to party 1.
  VornActorCharacter& AddEnemy(int32_t userId, float x, float z) {
    return AddPlain(userId, 2, {.HitPoint = 1000}, {50 + x, 0, 50 + z});
  }

  SkillAiming& Aiming = *framework::ZarnFramework::GetSystem<SkillAiming>();
  // Refers into Aiming and so has to be declared after it, since members are initialized in the
  // order of their declaration.
  Targeting& Targets = Aiming.Targets();
  VornActorCharacter& Own = AddCharacter(1, 1, {50, 0, 50}, Ruler);
  std::vector<std::string> Sent;
  net::SkillCommandRequest Last;
  std::set<VornActorBase*> Marked;
};

// The second enemy is nearer, at 1 instead of 1.5, yet the attack stays with the first. Once
// AutoTargetTime has passed, the mark disappears and the nearest enemy is chosen.
TEST_F(SkillAimingTest, AnAttackStaysOnItsTargetForAWhile) {
  VornActorCharacter& first = AddEnemy(2, 1.5f, 0);
  Tap(Attack);
  EXPECT_EQ(Last.TargetId, 2);
  EXPECT_NEAR(Last.Direction->X, 1, 0.01);
  AddEnemy(3, -1, 0);
  Tap(Attack);
  EXPECT_EQ(Last.TargetId, 2);
  EXPECT_THAT(Marked, ElementsAre(&first));
  Run(data::GameConfigModel::I().AutoTargetTime + 0.1);
  EXPECT_THAT(Marked, IsEmpty());
  Tap(Attack);
  EXPECT_EQ(Last.TargetId, 3);
}

TEST_F(SkillAimingTest, ASkillCanBeTappedAlsoIfNoTargetIsRemembered) {
  // With 0 the target is forgotten at once, so the release cannot rely on a remembered one.
  data::GameConfigModel::I().AutoTargetTime = 0;
  AddEnemy(2, 1, 0);
  Tap(RulerJab);
  EXPECT_EQ(Last.TargetId, 2);
}

// Three taps give two requests without a target, marked by the id -1, and one OnInvalidTarget. The
// jab is the one that needs somebody to hit.
TEST_F(SkillAimingTest, WithoutATargetOnlyAttacksAndAreasAreUsed) {
  int refusals = 0;
  Own.OnInvalidTarget.Add(this, [&] { ++refusals; });
  for (const int button : {Attack, RulerSweep, RulerJab}) Tap(button);
  EXPECT_THAT(Sent, ElementsAre("use", "use"));
  EXPECT_EQ(Last.TargetId, -1);
  EXPECT_EQ(refusals, 1);
}

TEST_F(SkillAimingTest, AFingerUsesNoSkillButThatOfItsOwnButton) {
  AddEnemy(2, 1, 0);
  // The second press takes over the aim. The pull and the release of the first button then have to
  // be ignored: its pull towards +z would otherwise turn the jab away from the enemy in the east.
  Press(RulerSweep);
  Press(RulerJab);
  Drag(RulerSweep, {0, 1});
  Release(RulerSweep);
  EXPECT_THAT(Sent, IsEmpty());
  Release(RulerJab);
  EXPECT_THAT(Sent, ElementsAre("use"));
  EXPECT_EQ(Last.Sequence, RulerJab + 1);
  EXPECT_GT(Last.Direction->X, 0.99f);
}

TEST_F(SkillAimingTest, WhoSteersAttacksFromWhereHeStandsInsteadOfWalkingToTheTarget) {
  auto& navigation = *framework::ZarnFramework::GetSystem<NavigationSystem>();
  const float reach = Own.ActorSkill().GetSkillDataFullEnhanceBySequence(1, 1).Level->AreaDistance;
  // Half a unit beyond reach, so that an attack has to walk first.
  AddEnemy(2, reach + 0.5f, 0);
  Tap(Attack);
  EXPECT_TRUE(navigation.IsOnAutoNavigate());
  EXPECT_THAT(Sent, IsEmpty());
  // The player now steers south. The same tap no longer starts a walk but attacks on the spot,
  // still towards the enemy in the east.
  navigation.Navigate({0, -1}, false);
  Tap(Attack);
  EXPECT_FALSE(navigation.IsOnAutoNavigate());
  EXPECT_THAT(Sent, ElementsAre("use"));
  EXPECT_GT(Last.Direction->X, 0.9f) << "towards the target";
}

// The mate stands 6 away and is hidden, so he is aimed at explicitly. Releasing the button starts
// the walk, and the heal is sent on arrival, within the 2 seconds.
TEST_F(SkillAimingTest, AFriendInABushIsWalkedToBeforeHeIsHealed) {
  Own.EquipEquipment(Bell);
  VornActorCharacter& mate = AddCharacter(2, 1, {50, 0, 56});
  mate.SetHiding(true);
  Press(BellPlaster);
  Aiming.AimAt(&mate);
  Release(BellPlaster);
  EXPECT_THAT(Sent, IsEmpty());
  Run(2);
  EXPECT_THAT(Sent, ElementsAre("use"));
}

// Pulled east, the heal passes over the nearer friend at 1.5, who is incapacitated, and goes to
// the one at 3, who stands slightly off the line. Pulled west, where nobody is, it goes to the
// healer.
TEST_F(SkillAimingTest, AHealIsPulledToAFriendWhoStandsThereAndOtherwiseHealsTheHealer) {
  Own.EquipEquipment(Bell);
  AddCharacter(2, 1, {51.5f, 0, 50}).ApplyIncapacitated(true);
  AddCharacter(3, 1, {53, 0, 50.5f});
  for (const auto& [pull, healed] : {std::pair(engine::Vector2(1, 0), 3), {{-1, 0}, 1}}) {
    Press(BellPlaster);
    Drag(BellPlaster, pull);
    Step();
    Release(BellPlaster);
    EXPECT_EQ(Last.TargetId, healed);
  }
}

TEST_F(SkillAimingTest, WhoeverWalksToATargetKeepsTheSkillIfItDiesOrHidesMeanwhile) {
  int32_t enemies = 1;
  // The plus turns each lambda into a plain function pointer; without it the two would have
  // different types and could not share a list.
  for (const auto lose : {+[](VornActorCharacter& enemy) { enemy.ApplyDead(nullptr); },
                          +[](VornActorCharacter& enemy) { enemy.SetHiding(true); }}) {
    VornActorCharacter& enemy = AddEnemy(++enemies, 0, 6);
    Targets.OnSelectActor(enemy);
    Tap(RulerJab);
    Run(0.2);
    // Shows that the walk has really begun. Otherwise an empty Sent at the end would prove
    // nothing.
    EXPECT_TRUE(framework::ZarnFramework::GetSystem<NavigationSystem>()->IsOnAutoNavigate());
    lose(enemy);
    Run(3);
  }
  EXPECT_THAT(Sent, IsEmpty());
}

TEST_F(SkillAimingTest, WhoSteersKeepsASkillThatWouldMissItsTarget) {
  int refusals = 0;
  Own.OnInvalidTarget.Add(this, [&] { ++refusals; });
  framework::ZarnFramework::GetSystem<NavigationSystem>()->Navigate({0, -1}, false);
  // Puts the enemy half a unit beyond the reach of the button's skill and moves him far away
  // afterwards, so that he is no target for the next tap. The reach is read on each call, so after
  // the change of weapon it is that of the flask.
  const auto tapBeyondReach = [&](int button) {
    const auto rows = Own.ActorSkill().GetSkillDataFullEnhanceBySequence(button + 1, 1);
    const ActorRef enemy = &AddEnemy(2, rows.Level->AreaDistance + 0.5f, 0);
    Tap(button);
    enemy->WarpTo({90, 0, 90});
  };
  tapBeyondReach(RulerSweep);
  tapBeyondReach(RulerJab);
  EXPECT_THAT(Sent, IsEmpty());
  EXPECT_EQ(refusals, 2);
  Own.EquipEquipment(Flask);
  tapBeyondReach(FlaskCircle);
  EXPECT_THAT(Sent, ElementsAre("use")) << "The splash still reaches him.";
}

// While silenced, the sweep is held back and the attack goes through; once provoked as well, the
// attack is held back too. That leaves one use in total. The refused taps may not leave an aim
// behind either.
TEST_F(SkillAimingTest, TheSilencedMayOnlyAttackAndTheProvokedNothing) {
  Own.Dynamic().IsSilence = true;
  Tap(RulerSweep);
  EXPECT_THAT(Sent, IsEmpty());
  Tap(Attack);
  Own.Dynamic().IsProvoked = true;
  Tap(Attack);
  EXPECT_THAT(Sent, ElementsAre("use"));
  EXPECT_FALSE(Aiming.CurrentAim().IsAimSkill);
}

TEST_F(SkillAimingTest, ThePullPlacesACircleAndMarksWhoIsInIt) {
  Own.EquipEquipment(Flask);
  VornActorCharacter& east = AddEnemy(2, 2.5f, 0);
  VornActorCharacter& lurker = AddEnemy(3, 2.5f, 1);
  AddEnemy(4, -2, 0);
  Press(FlaskCircle);
  Drag(FlaskCircle, {0.5f, 0});
  // A pull of zero does not bring the circle back to the character: the request below still
  // carries 0.5 to the east.
  Drag(FlaskCircle, {});
  Step();
  EXPECT_THAT(Marked, UnorderedElementsAre(&east, &lurker));
  // Marks follow the state of each frame, so the enemy loses his as soon as he cannot be seen,
  // while the button is still held.
  lurker.SetInvisibility(true);
  Step();
  EXPECT_THAT(Marked, ElementsAre(&east));
  Release(FlaskCircle);
  EXPECT_EQ(Last.Direction->ToVector2(), engine::Vector2(0.5f, 0));
  EXPECT_THAT(Marked, IsEmpty());
}

// Both pulls point east, the second just less far, so they count as one turn. The area grows while
// the charge is held. Abandoning the second charge sends the cancel, and releasing the button
// afterwards sends nothing more.
TEST_F(SkillAimingTest, AChargeGrowsTellsOnlyRealTurnsAndEndsWhenThePlayerFalls) {
  Own.EquipEquipment(Bow);
  const int32_t skillId = Own.ActorSkill().GetSkillSequence(BowCharge + 1).SkillId;
  VornSkillManager::GetSkillObject(skillId)->Charge.IsMoveable = false;
  Press(BowCharge);
  const float length = Aiming.Shapes().Area.Height;
  Drag(BowCharge, {1, 0});
  Drag(BowCharge, {0.5f, 0});
  Run(5);
  EXPECT_GT(Aiming.Shapes().Area.Height, length);
  Release(BowCharge);
  Press(BowCharge);
  Own.AbandonSkills();
  Release(BowCharge);
  EXPECT_THAT(Sent, ElementsAre("charge", "turn", "use", "charge", "cancel"));
}

TEST_F(SkillAimingTest, ATouchedEnemyOutOfReachIsWalkedToAndThenAttacked) {
  VornActorCharacter& far = AddEnemy(2, 0, 6);
  AddEnemy(3, 1, 0);
  // The camera stands above and behind the character, so that the enemy's position can be
  // converted into the screen point that a finger touches.
  const auto eye = engine::Object::Create("Camera");
  eye->SetPosition({50, 10, 45});
  eye->LookAt(Own.Position());
  Targets.Camera = eye->AddComponent<engine::Camera>();
  engine::Input& input = engine::Input::Current();
  const auto touch = [&](int finger) {
    input.FeedTouch(finger, engine::TouchPhase::Began,
                    Targets.Camera->WorldToScreen(far.GetCenter()).XY());
    Step();
  };
  // Finger 1 is taken by this listener as soon as touches are read, so its touch on the enemy
  // selects nobody. Finger 0 is left alone and selects him.
  input.TouchesRead.Add(this, [&] { input.TakeFinger(1); });
  touch(1);
  EXPECT_FALSE(Targets.SelectedActor()) << "That finger holds the stick.";
  touch(0);
  ASSERT_EQ(Targets.SelectedActor(), &far);
  // The touched enemy at 6 is preferred to the other at 1, so the attack walks first instead of
  // hitting the nearer one.
  Tap(Attack);
  EXPECT_THAT(Sent, IsEmpty());
  Run(3);
  EXPECT_THAT(Sent, ElementsAre("use"));
  EXPECT_EQ(Last.TargetId, 2);

  far.SetHiding(true);
  Step();
  EXPECT_FALSE(Targets.SelectedActor());
}

// The monster is nearest, at 1. Among the characters hale is nearest at 2, hurt has the lowest
// share with 100 of 1000, and frail has the lowest amount with 5. Each case has a different
// winner, so a wrong order of criteria shows. MonsterFirst beats even the hurt character, although
// the condition favours her.
TEST_F(SkillAimingTest, TargetsAreRankedByKindThenConditionThenDistance) {
  VornActorMonster& near = AddMonster(1, {51, 0, 50});
  VornActorCharacter& hale = AddEnemy(2, 2, 0);
  VornActorCharacter& hurt = AddEnemy(3, 3, 0);
  VornActorCharacter& frail = AddPlain(4, 2, {.HitPoint = 5}, {54, 0, 50});
  hurt.Dynamic().HitPoint = 100;
  framework::Settings()->Data.AutoTargetPriority = AutoTargetPriority::PlayerFirst;
  const std::pair<TargetRanking, VornActorBase*> cases[] = {
      {{}, &hale},
      {{AutoTargetPriority::MonsterFirst, TargetConditionPriority::LowestHPPercent}, &near},
      {{.Condition = TargetConditionPriority::LowestHPPercent}, &hurt},
      {{.Condition = TargetConditionPriority::LowestHPAmount}, &frail}};
  for (const auto& [ranking, best] : cases) {
    EXPECT_EQ(GetTargetInRange(Own, 5, {.Type = data::TargetType::Enemy}, ranking), best);
  }
}

// Where the area is drawn, as a request would name it.
Vector3 PlaceOf(const Aim& aim) {
  // A placed circle is requested as a fraction of the skill's AreaDistance: 2 away with a distance
  // of 5 gives a length of 0.4. Other areas are named by their direction.
  return aim.IsPlacedCircle() ? aim.AreaOffset / aim.Level().AreaDistance : aim.Direction;
}

TEST_F(SkillAimingTest, AnAreaGoesWhereItIsDrawnAndThatIsWhereTheTargetIsNow) {
  VornActorCharacter& enemy = AddEnemy(2, 2, 0);
  int areas = 0;
  const server::PlayableWeapons weapons;
  for (const int32_t weapon : weapons.All()) {
    Own.EquipEquipment(weapon);
    for (const int button : {1, 2, 3}) {
      for (const double held : {0.0, 0.3, 1.0}) {
        Sent.clear();
        double angle = 0;
        // Moves the enemy along a circle of radius 2, by 1.3 radians per second, so an aim that
        // keeps an old position soon points elsewhere.
        const auto runAround = [&] {
          angle += Frame * 1.3;
          enemy.WarpTo(Own.Position() + Vector3(std::cos(angle), 0, std::sin(angle)) * 2);
        };
        runAround();
        Press(button);
        // A reference, so it shows the aim as it changes during the frames below.
        const Aim& aim = Aiming.CurrentAim();
        // Skips buttons without a skill or a drawn area, charges, and skills that are not meant
        // for enemies. The press is cancelled so that no aim stays open, and the other holding
        // times are skipped as well.
        if (!aim.HasSkill() || !Aiming.Shapes().IsAreaShown || aim.IsCharge ||
            !HasAny(aim.Skill().TargetType, data::TargetType::Enemies)) {
          Combat().OnSkillCancel(button);
          break;
        }
        SCOPED_TRACE(aim.Skill().Name + " after " + std::to_string(held));
        // With a time of 0 there is no step at all, so the press alone must already have aimed.
        for (double time = 0; time < held; time += Frame) {
          runAround();
          Step();
        }
        const Vector3 drawn = PlaceOf(aim);
        const Vector3 way = enemy.Position() - Own.Position();
        // 0.999 allows about 2.5 degrees between the drawn direction and the enemy. A placed
        // circle has to lie within 0.1 of him.
        if (!aim.Is(data::AreaType::Circle)) EXPECT_GT(Dot(drawn, way.Normalized()), 0.999f);
        if (aim.IsPlacedCircle()) EXPECT_LT(Distance(aim.AreaOffset, way), 0.1f);
        Release(button);
        EXPECT_THAT(Sent, ElementsAre("use"));
        EXPECT_LT(Distance(Last.Direction->ToVector3(), drawn), 0.01f);
        ++areas;
      }
    }
  }
  // Each skill that is checked counts three times, once per holding time, so this demands more
  // than ten of them and notices if the filter above skips nearly everything.
  EXPECT_GT(areas, 30);
}

// While the first enemy is in reach, the aim stays with him although another arrives. Once he is
// 20 away, the same press turns to the other in the south.
TEST_F(SkillAimingTest, ATargetThatGetsOutOfReachIsDroppedForOneThatIsNot) {
  VornActorCharacter& first = AddEnemy(2, 1, 0);
  Press(RulerSweep);
  AddEnemy(3, 0, -1.5f);
  Run(0.1);
  EXPECT_GT(Aiming.CurrentAim().Direction.x, 0.99f);
  first.WarpTo({70, 0, 50});
  Run(0.1);
  EXPECT_LT(Aiming.CurrentAim().Direction.z, -0.99f);
  Release(RulerSweep);
  EXPECT_EQ(Last.TargetId, 3);
}

class OfflineAimingTest : public SkillAimingTest {
 protected:
  // In this role the skills take effect in the same process, so tests look at damage and state
  // instead of requests.
  OfflineAimingTest() : SkillAimingTest(Role::Standalone) {}
};

TEST_F(OfflineAimingTest, SkillsHitWithoutAServerAndAFullChargeHitsHarder) {
  VornActorCharacter& enemy = AddEnemy(2, 0, 2);
  const int32_t skillId = Own.ActorSkill().GetSkillSequence(RulerCharge + 1).SkillId;
  // The wait of 30 seconds lets the charge that the previous round used up come back. Position and
  // hit points are reset too, so that the rounds differ in the holding time alone.
  const auto damageAfterHolding = [&](double seconds) {
    Run(30);
    enemy.WarpTo({50, 0, 52}, {.TowardsActor = true, .KeepTargeting = true});
    enemy.Dynamic().HitPoint = 1000;
    Press(RulerCharge);
    Run(seconds);
    Release(RulerCharge);
    Run(1.5);
    EXPECT_EQ(Own.ActorSkill().CalculateSkillAmmo(skillId), 0);
    return 1000 - enemy.Dynamic().HitPoint;
  };
  const int32_t weak = damageAfterHolding(Frame);
  EXPECT_GT(weak, 0);
  EXPECT_GT(damageAfterHolding(3), weak);
  // No command went out: the damage came about without the interface that the client uses for its
  // requests.
  EXPECT_THAT(Sent, IsEmpty());
  EXPECT_TRUE(Own.IsMoveable());
}

TEST_F(OfflineAimingTest, WhoeverIsBeatenWhileCastingFallsAlsoIfHeHasCancelledTheNextAim) {
  AddEnemy(2, 0, 1);
  VornActorSkill& skills = Own.ActorSkill();
  const int32_t skillId = skills.GetSkillSequence(RulerSweep + 1).SkillId;
  // A cast of one second is still running when the next aim is begun and cancelled. Cancelling
  // that aim must not end the cast, as the assertion below makes sure before the blow falls.
  skills.GetEquipmentSkill(net::EquipmentSubType::Weapon, skillId).Rows().Level->CastTime = 1;
  Tap(RulerSweep);
  Press(RulerJab);
  Combat().OnSkillCancel(RulerJab);
  ASSERT_TRUE(skills.IsCasting());
  Hurt(Own, 100'000);
  EXPECT_TRUE(Own.GetIsIncapacitated());
}

}  // namespace
}  // namespace battle::client
