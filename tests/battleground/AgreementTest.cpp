/*
 * Lets two complete phones play on the real battle server and checks that what they show agrees
 * with what the server knows. The tests steer with simulated touches, often over a line with delay
 * and loss, give late messages time to arrive, and then compare snapshots or single values. Server
 * and phones are separate applications of which one is current at a time, so the result of a
 * character lookup depends on which of them was used last. The last test plays several matches in
 * a row and compares the remaining objects and memory.
 */
#include <malloc.h>

#include "BattleTest.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "net/protocol/gameplay/SkillRecords.h"

// The address sanitizer replaces the memory allocator and has this function. It is null in other
// builds.
extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

namespace battleground {
namespace {

using engine::Vector2;
using engine::Vector3;
using net::ItemGroupType;

constexpr int32_t Milk = 1001, SportsDrink = 1005, Chilli = 1006;
constexpr int32_t QuietComfort = 3305;  // an aura

std::size_t BytesInUse() {
  if (__sanitizer_get_current_allocated_bytes != nullptr)
    return __sanitizer_get_current_allocated_bytes();
  // uordblks leaves out the large blocks that malloc maps separately. They are in hblkhd, so both
  // are needed.
  const auto heap = mallinfo2();
  return heap.uordblks + heap.hblkhd;
}

// The state of a character as one application knows it.
struct Belief {
  Vector3 Position;
  int32_t HitPoint = 0;
  int32_t Level = 0;
  // A multiset ignores the order of the effects but still notices when one is there twice.
  std::multiset<int32_t> Statuses;
  std::vector<float> Cooldowns;  // seconds left, by button
  bool HasAura = false;

  // Copies the values, so a snapshot can still be compared after another application has become
  // the current one.
  explicit Belief(battle::VornActorCharacter& actor)
      : Position(actor.Position()),
        HitPoint(actor.Dynamic().HitPoint),
        Level(actor.Dynamic().Level) {
    for (const auto& status : actor.ActorStatusEffect().Snapshot())
      Statuses.insert(status->SkillEffectId);
    battle::VornActorSkill& skills = actor.ActorSkill();
    HasAura = skills.HasSkillObjectData(QuietComfort);
    for (int32_t sequence = 2; sequence <= 4; ++sequence) {
      const int32_t skillId = skills.GetSkillSequence(sequence, 1).SkillId;
      const bool isReady = skills.CalculateSkillAmmo(skillId) > 0;
      const battle::DataUseSkill use = skills.GetDataUseSkill(skillId);
      // CurrentCooldown is the part that has passed: a cooldown of 8 with 3 passed leaves 5.
      Cooldowns.push_back(isReady ? 0 : use.Cooldown - use.CurrentCooldown);
    }
  }
};

std::vector<std::pair<int32_t, int32_t>> Stacks(
    const engine::List<engine::Shared<net::SlotData>>& slots) {
  std::vector<std::pair<int32_t, int32_t>> stacks;
  for (const auto& slot : slots) stacks.emplace_back(slot->ItemId, slot->Quantity);
  return stacks;
}

class AgreementTest : public BattleTest {
 protected:
  // Entering the phones during construction already leads here, while m_AfterStep is still empty,
  // hence the check.
  void Step() override {
    BattleTest::Step();
    if (m_AfterStep) m_AfterStep();
  }
  // The order matters: OnServer makes the server current for the first snapshot, and phone.Use
  // must come before FindCharacter, or the server would be compared with itself. The phone has to
  // know the player's character, because the result is dereferenced without a check.
  void ExpectToAgreeOn(Phone& phone, Phone& player) {
    const int32_t userId = IdOf(player);
    const Belief truth(OnServer(player));
    phone.Use();
    const Belief belief(*battle::FindCharacter(userId));
    EXPECT_LT((belief.Position - truth.Position).Length(), 0.5F);
    EXPECT_EQ(belief.HitPoint, truth.HitPoint);
    EXPECT_EQ(belief.Level, truth.Level);
    EXPECT_EQ(belief.Statuses, truth.Statuses);
    EXPECT_EQ(belief.HasAura, truth.HasAura);
    // Cooldowns and the backpack are compared only on the player's own phone. For others the check
    // ends with what is visible about them.
    if (&phone != &player) return;
    EXPECT_THAT(belief.Cooldowns, testing::Pointwise(testing::FloatNear(0.4F), truth.Cooldowns));
    // Stacks copies the slots, so the switch to the phone's application in the next line does not
    // matter. The order of the slots counts as well.
    const auto carried = Stacks(OnServer(player).UserDetail->Inventory->BackpackList);
    EXPECT_EQ(Stacks(Inventory(player).BackpackItemList), carried);
  }

  // Runs before the phones, because entering a match advances everybody.
  std::function<void()> m_AfterStep;
  Phone& ann = Enter();
  Phone& bob = Enter();
  const Lineup m_Duel{.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap};
};

TEST_F(AgreementTest, AfterABusyMinuteEveryPhoneBelievesWhatTheServerKnows) {
  Play(m_Duel);
  Place(ann, 120, 120);
  Place(bob, 121, 120);
  for (Phone* phone : {&ann, &bob}) {
    for (const int32_t item : {Milk, SportsDrink, Chilli})
      Give(*phone, item, ItemGroupType::Item, 5);
  }
  m_Network.Weather = {.Delay = 0.05, .Jitter = 0.02, .Loss = 0.02};

  engine::Random random(7);
  constexpr const char* Buttons[] = {"SkillButtons/Attack", "Skill1",     "Skill2",    "Skill3",
                                     "QuickSlot1",          "QuickSlot2", "QuickSlot3"};
  for (int round = 0; round < 100; ++round) {  // each takes a little more than half a second
    Phone& phone = random.NextFloat() < 0.5F ? ann : bob;
    // Heals everybody who is about to die.
    if (battle::VornActorCharacter& actor = OnServer(phone); actor.Dynamic().HitPoint < 500) {
      battle::CombatSystem::I().PerformApplyDamage(&actor, {.Net = 500, .IsHeal = true});
    }
    // Points from the character to the middle, so the fight does not drift apart. At (123, 118) it
    // is (-3, 2), and the random part shifts each axis by at most 1 before the scaling by 60.
    const Vector3 home = Vector3(120, 0, 120) - Self(phone).Position();
    phone.Drag(
        "ControllerBackground",
        Vector2(home.x + random.NextFloat() * 2 - 1, home.z + random.NextFloat() * 2 - 1) * 60,
        0.3);
    phone.Tap(Buttons[random.NextInt(0, int32_t(std::size(Buttons)))]);
  }
  // Gives the last messages time to arrive before the comparison.
  ann.Wait(1.5);

  EXPECT_GT(OnServer(ann).Dynamic().DamageReceive, 0);
  // Each of the three items was given five times, so fewer than 15 proves that some were used.
  // Without this and the damage check, two idle players would pass.
  EXPECT_LT(CountOf(ann, Milk) + CountOf(ann, SportsDrink) + CountOf(ann, Chilli), 15);
  for (Phone* phone : {&ann, &bob}) {
    for (Phone* player : {&ann, &bob}) ExpectToAgreeOn(*phone, *player);
  }
}

TEST_F(AgreementTest, EveryClassFightsAndBothSidesAgree) {
  Lobby().ProfileOf(IdOf(ann)).Skills = {{.Id = QuietComfort, .Level = 1}};
  Play(m_Duel);
  // Steps through twelve weapons, from 102 to 135, in a single match.
  for (int32_t weaponId = 102; weaponId <= 135; weaponId += 3) {
    SCOPED_TRACE(weaponId);
    Give(ann, weaponId, ItemGroupType::Weapon);
    ASSERT_EQ(Self(ann).UserDetail->WeaponId, weaponId);
    ann.Wait(30);
    const int32_t dealt = OnServer(ann).Dynamic().PvpDamage;
    for (const char* button : {"SkillButtons/Attack", "Skill1", "Skill2", "Skill3"}) {
      // Heals both before every attack, so that the damage of the earlier ones does not add up to
      // a death.
      for (Phone* phone : {&ann, &bob}) {
        battle::VornActorCharacter& actor = OnServer(*phone);
        battle::CombatSystem::I().PerformApplyDamage(&actor, {.Net = 5000, .IsHeal = true});
      }
      Place(ann, 120, 120);
      Place(bob, 121, 120);
      ann.Drag(button, {}, 0.3);
      ann.Wait(2);
    }
    // The damage counter runs on through the match, so it is compared with its value before this
    // weapon's attacks.
    EXPECT_GT(OnServer(ann).Dynamic().PvpDamage, dealt);
    // While values change over time, the server is ahead by the delay of one message.
    ann.Wait(15);
    for (Phone* phone : {&ann, &bob}) {
      for (Phone* player : {&ann, &bob}) ExpectToAgreeOn(*phone, *player);
    }
  }
}

// The second step must still be there one second after the level-up and be gone two seconds later.
// A level-up that reset the step would fail the middle check, and one that restarted its time
// could fail the last.
TEST_F(AgreementTest, ASecondStepEndsWithItsTimeAlsoAfterANewLevel) {
  constexpr int32_t foil = 102, lungeButton = 2;
  Play(m_Duel);
  Give(ann, foil, ItemGroupType::Weapon);
  Place(ann, 120, 120);
  Place(bob, 121, 120);
  ann.Wait(10);
  const auto step = [&] {
    return Self(ann).ActorSkill().GetSkillSequence(lungeButton).ComboSequence;
  };
  ann.Drag("Skill1", {}, 0.3);
  ann.Wait(1);
  EXPECT_EQ(step(), 2);
  battle::VornActorCharacter& actor = OnServer(ann);
  battle::CombatSystem::I().PerformLevelUp(&actor, 3);
  ann.Wait(1);
  EXPECT_EQ(step(), 2);
  ann.Wait(2);
  EXPECT_EQ(step(), 1);
}

TEST_F(AgreementTest, AChargedSkillHoldsItsCasterUntilItIsReleased) {
  using engine::TouchPhase;
  Play(m_Duel);
  Place(ann, 120, 120);
  Place(bob, 124, 124);
  m_Network.Weather = {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.02};
  const int32_t annId = IdOf(ann);
  // The short wait lets the phone process each phase before the next one is fed.
  const auto touch = [&](int finger, TouchPhase phase, Vector2 point) {
    ann.Use();
    engine::Input::Current().FeedTouch(finger, phase, point);
    ann.Wait(0.04);
  };
  // The same character as seen by her own phone, the server and Bob's phone, in this order.
  const auto positions = [&] {
    std::vector<Vector3> all{Self(ann).Position(), OnServer(ann).Position()};
    bob.Use();
    all.push_back(battle::FindCharacter(annId)->Position());
    return all;
  };

  const Vector2 button = ann.Reach("Skill3");  // Paper Plane
  const Vector2 stick = ann.Reach("ControllerBackground");
  touch(1, TouchPhase::Began, stick);
  touch(1, TouchPhase::Moved, stick + Vector2(80, 0));
  ann.Wait(0.5);
  touch(0, TouchPhase::Began, button);
  ann.Wait(0.5);  // until all phones have been informed
  const auto held = positions();
  // She started at 120, so this shows that the stick worked before the skill held her.
  EXPECT_GT(held[0].x, 121);
  EXPECT_FALSE(Self(ann).ActorSkill().ChargeParticleEffectList.empty());
  battle::VornActorCharacter& actor = OnServer(ann);
  battle::CombatSystem::I().PerformLevelUp(&actor, 3);
  ann.Wait(1.2);
  EXPECT_TRUE(ann.Shows("SuccessParticle")) << "The gauge is full.";
  // The finger on the stick is still pushing and she has gained levels, yet all three views must
  // be exactly where they were.
  for (std::size_t i = 0; i < held.size(); ++i) EXPECT_EQ(positions()[i], held[i]) << i;

  touch(0, TouchPhase::Ended, button);
  EXPECT_TRUE(ann.WaitFor([&] { return Self(ann).Position().x > held[0].x + 3; }, 4));
  EXPECT_TRUE(Self(ann).ActorSkill().ChargeParticleEffectList.empty());
  touch(1, TouchPhase::Ended, stick + Vector2(80, 0));
  ann.Wait(1);
  for (Phone* phone : {&ann, &bob}) ExpectToAgreeOn(*phone, ann);
}

TEST_F(AgreementTest, TheFirstSecondAfterTheLandingCounts) {
  m_Network.Weather = {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.02};
  OpenMatch(m_Duel);
  // AwaitLanding would also wait until the server knows of the landing. Here the test goes on as
  // soon as the phone has landed, so the first damage still has no effect.
  Await(ann, "nobody lands",
        [&] { return !Session(ann)->Visibility.IsAny(OutOfMatch | Sparring); });
  const Vector3 landed = OnServer(ann).Position();
  const int32_t full = OnServer(ann).Dynamic().HitPoint;
  battle::CombatSystem::I().PerformApplyDamage(&OnServer(ann), {.Net = 100});
  EXPECT_EQ(OnServer(ann).Dynamic().HitPoint, full);
  // Walks towards the middle of the map from either side. After this movement the same damage must
  // count.
  ann.Drag("ControllerBackground", {0, landed.z < 120 ? 80.0F : -80.0F}, 0.6);
  EXPECT_GT(Distance(OnServer(ann).Position(), landed), 0.5F);
  battle::CombatSystem::I().PerformApplyDamage(&OnServer(ann), {.Net = 100});
  ann.Wait(2);
  EXPECT_EQ(OnServer(ann).Dynamic().HitPoint, full - 100);
  ExpectToAgreeOn(ann, ann);
}

TEST_F(AgreementTest, OnASlowLineArrowsHitARunner) {
  constexpr int32_t Bow = 120;
  Play(m_Duel);
  Give(ann, Bow, ItemGroupType::Weapon);
  m_Network.Weather = {.Delay = 0.1, .Jitter = 0.02};
  for (const Vector2 way : {Vector2{0, 80}, {80, 0}, {-80, 0}, {0, -80}}) {
    SCOPED_TRACE(way.x);
    Place(ann, 112, 120);
    Place(bob, 115, 120);
    OnServer(bob).Static().Dodge = -100;
    const int32_t dealt = OnServer(ann).Dynamic().PvpDamage;
    // The arrow leaves while Bob runs.
    bob.Use();
    const Vector2 stick = bob.Reach("ControllerBackground");
    // Ann acts between Bob's touches, so each touch has to make his application current again.
    const auto touch = [&](engine::TouchPhase phase, Vector2 point) {
      bob.Use();
      engine::Input::Current().FeedTouch(1, phase, point);
    };
    touch(engine::TouchPhase::Began, stick);
    bob.Wait(0.04);
    touch(engine::TouchPhase::Moved, stick + way);
    bob.Wait(0.6);
    ann.Tap("SkillButtons/Attack");
    ann.Wait(0.2);
    // Bob lets go only now, so he was running both when Ann tapped and during the 0.2 seconds
    // after it.
    touch(engine::TouchPhase::Ended, stick + way);
    ann.Wait(1.5);
    EXPECT_GT(OnServer(ann).Dynamic().PvpDamage, dealt);
  }
}

TEST_F(AgreementTest, OnABadLineNobodyJumpsOrIsPulledBack) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          EmptyMap(config, map);
          config.FieldOfView = 20;  // They see each other wherever lost requests take them.
        }});
  Place(ann, 112, 120);
  Place(bob, 118, 122);
  m_Network.Weather = {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.05};
  const int32_t annId = IdOf(ann);
  const auto seenBy = [&](Phone& phone) {
    phone.Use();
    return battle::FindCharacter(annId)->Position().x;
  };
  float own = seenBy(ann), seen = seenBy(bob), heading = 1;
  float longestPull = 0, longestStride = 0, longestSeenStride = 0;
  m_AfterStep = [&] {
    // Multiplying by the heading makes forward positive: on the way left, from 115 to 114.9 is a
    // stride of 0.1. The call also makes Ann's application current, which the look at her touches
    // in the next line needs.
    const float stride = (seenBy(ann) - own) * heading;
    // Counts only while her finger is down, because after letting go she may glide back to her
    // place on the server.
    if (!engine::Input::Current().Touches().empty()) longestPull = std::max(longestPull, -stride);
    longestStride = std::max(longestStride, stride);
    // Bob sees her turns later than she makes them, so only the size of the stride is used.
    longestSeenStride = std::max(longestSeenStride, std::abs(seenBy(bob) - seen));
    own = seenBy(ann);
    seen = seenBy(bob);
  };
  for (int walk = 0; walk < 10; ++walk, heading = -heading) {
    ann.Drag("ControllerBackground", {heading * 90, 0}, 2.5);
    ann.Wait(1);  // until she has glided to the place where she stands on the server
  }
  // The function refers to local variables, so it must not be called after the test body ends.
  m_AfterStep = nullptr;

  RecordProperty("pull", std::to_string(longestPull));
  RecordProperty("stride", std::to_string(longestStride));
  RecordProperty("seen", std::to_string(longestSeenStride));
  EXPECT_GT(longestStride, 0.05F);
  EXPECT_LT(longestPull, 0.02F);
  EXPECT_LT(longestSeenStride, longestStride * 2.5F);
}

TEST_F(AgreementTest, MatchesInARowLeaveNothingBehind) {
  std::vector<std::size_t> objects, bytes;
  for (int match = 0; match < 3; ++match) {
    Play({.Parties = {{&ann}, {&bob}}});
    Place(ann, 120, 120);
    Place(bob, 121, 120);
    Give(ann, Milk, ItemGroupType::Item, 2);
    EXPECT_EQ(CountOf(ann, Milk), 2);
    ann.Tap("SkillButtons/Attack");
    ann.Wait(1);
    ExpectToAgreeOn(ann, bob);
    // The damage far exceeds what a player has. With one player in each party the match is then
    // over and both phones show the result.
    Strike(bob, &ann);
    for (Phone* phone : {&ann, &bob}) {
      phone->Tap("VornLayerResult/ExitButton");
      phone->AwaitHall();
    }
    ann.Wait(30);
    objects.push_back(0);
    for (engine::Object* root : engine::AllRoots())
      objects.back() += root->GetComponentsInChildren<engine::Component>(true).size();
    bytes.push_back(BytesInUse());
    RecordProperty("bytes" + std::to_string(match), std::to_string(bytes.back()));
  }
  // Compares the third match with the second, so whatever the first one creates once and keeps
  // does not count.
  EXPECT_EQ(objects[2], objects[1]);
  // Allows a growth of 2 percent: from 100 MB the end must stay below 102 MB.
  EXPECT_LT(bytes[2], bytes[0] + bytes[0] / 50);
}

}  // namespace
}  // namespace battleground
