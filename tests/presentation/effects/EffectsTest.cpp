/*
 * Watches the particle effects that skills, statuses and areas bring up in a duel between Ann and
 * Bob on a client. A test triggers something, lets time run and compares the names of the effects
 * that are playing. Effects come from a pool and are used again, so the tests also check that each
 * ends on time and that an old handle cannot touch a later use. Whatever is reported as a problem
 * fails the test when the fixture is destroyed.
 */
#include "../../battle/skills/SkillTest.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "battle/skills/casting/CoreSkill.h"
#include "engine/content/Assets.h"
#include "engine/core/Scene.h"
#include "presentation/effects/EffectShape.h"
#include "presentation/effects/HeldEffect.h"
#include "presentation/effects/VornStatusEffectManager.h"

namespace presentation {
namespace {

using namespace battle;
using Names = std::multiset<std::string>;
using Manager = ParticleEffectManager;
using enum ParticleEffectType;

struct Effects : testing::Test, Duel {
  using Arena::Run;
  Effects()
      : Duel({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Effect.BattleEffectSystem"}}) {}
  // A test that provokes a problem on purpose must empty the list before it ends.
  ~Effects() override { EXPECT_EQ(Problems, std::vector<std::string>()); }

  static Names Playing() {
    // A multiset keeps duplicates, so an effect that is wrongly shown twice does not go unnoticed.
    // One that has stopped but is still active counts too, because it was not put away.
    Names names;
    for (const Ref<ParticleEffect>& effect : engine::FindAll<ParticleEffect>()) {
      if (effect->IsPlaying() || effect->IsActive()) names.insert(effect->GetObject().Name());
    }
    return names;
  }
  void Use(VornActorBase& caster, int32_t skillId, VornActorBase* target = nullptr) {
    caster.ActorSkill().UseSkill(target, net::EquipmentSubType::None, skillId, 1, {0, 0, 1});
  }
  Shared<data::SkillEffect> Status(EffectGroup group, float duration,
                                   EffectKey key = EffectKey::HPRegen) {
    const auto row = NewEffect(key, 0, duration);
    // The group is set by hand, since NewEffect is given only key, value and duration. The group
    // decides which statuses share one effect.
    KindOf(row).Group = group;
    return row;
  }
};

TEST_F(Effects, AnEffectReturnsAfterItsDurationUnlessItLoops) {
  const Ref<ParticleEffect> once = Manager::GetParticleEffect(Effect, "P_Levelup");
  Manager::GetParticleEffect(Effect, "P_Pointing", true);
  const ShownEffect firstUse = Hold(once);
  // The checks lie 0.1 seconds before and after the end of the effect.
  Run(once->GetParticleDuration() - 0.1);
  EXPECT_EQ(Playing(), (Names{"P_Levelup", "P_Pointing"}));
  Run(0.2);
  EXPECT_EQ(Playing(), Names{"P_Pointing"});

  Manager::Return(once);
  // The pool hands out the same object for a second use. The handle of the first use is outdated
  // by then, so ending it must leave the second one alone.
  ASSERT_EQ(Manager::GetParticleEffect(Effect, "P_Levelup"), once);
  EndShowing(firstUse);
  EXPECT_TRUE(once->IsActive());
}

TEST_F(Effects, AnAttachedEffectFollowsHidesAndEndsWithItsTarget) {
  const Ref<engine::Object> target = engine::Object::Create("Target");
  const Ref<engine::Object> body = engine::Object::Create("Body", target);
  const ShownEffect shown = AttachLasting("P_Stun", *target, false);
  target->SetPosition({1, 2, 3});
  Step();
  EXPECT_EQ(shown.Effect->GetObject().Position(), Vector3(1, 2, 3));
  for (const bool isVisible : {false, true}) {
    body->SetActive(isVisible);
    Run(0.1);
    // Hiding the body only pauses the effect, and it must still be attached to come back.
    // Switching off the target itself ends it for good, as the last check shows.
    EXPECT_EQ(StillShown(shown)->IsPlaying(), isVisible);
    EXPECT_EQ(shown.Effect->GetObject().GetComponentInChildren<EffectShape>()->IsEnabled(),
              isVisible);
  }
  target->SetActive(false);
  Step();
  EXPECT_EQ(StillShown(shown), nullptr);
}

TEST_F(Effects, FollowThePlayersSettings) {
  const auto particlesOf = [](const std::string& name) {
    int count = 0;
    const auto effect = Manager::GetParticleEffectObject(Effect, name);
    for (const auto& system : effect->GetComponentsInChildren<engine::ParticleSystem>())
      count += system->Burst;
    // Without this the next call could get an effect from the pool that was made under the earlier
    // quality.
    Manager::RemoveAll();
    return count;
  };
  const int full = particlesOf("P_Levelup"), small = particlesOf("P_Collected");
  framework::Settings()->Data.QualityLevel = framework::QualityLevelType::Low;
  EXPECT_LT(particlesOf("P_Levelup"), full);
  // Low quality thins out the large effect but leaves the small one as it is.
  EXPECT_EQ(particlesOf("P_Collected"), small);

  framework::Settings()->Data.HideEffect = true;
  EXPECT_FALSE(Manager::GetParticleEffect(SkillEffect, "P_Stun"));
  EXPECT_TRUE(Manager::GetParticleEffect(Effect, "P_Levelup"));
}

TEST_F(Effects, AMissingTemplateIsLoggedOnce) {
  EXPECT_FALSE(Manager::GetParticleEffect(Effect, "P_Nothing"));
  EXPECT_FALSE(Manager::GetParticleEffect(Effect, "P_Nothing"));
  // Two requests leave one entry. Taking it out also keeps the destructor from failing the test.
  EXPECT_EQ(std::exchange(Problems, {}).size(), 1u);
}

TEST_F(Effects, EveryActiveSkillIsSeenAndLeavesNothingBehind) {
  data::Tables().ForEachRow<data::Skill>([&](const Shared<data::Skill>& skill) {
    if (skill->Type != data::SkillType::Active || skill->Sequence == 0) return;
    SCOPED_TRACE(skill->Name);
    const bool isHarmful =
        HasAny(skill->TargetType, Combine(TargetType::Enemy, TargetType::Enemies));
    const Shared<VornSkillObject> asset = VornSkillManager::GetSkillObject(skill->Id);
    CoreSkill::GetChargeEffect(Ann, *asset);
    // Only a skill that is charged shows something at this point. Cancelling must remove it, or it
    // would be mistaken for an effect of the skill itself.
    EXPECT_EQ(Playing().size(), VornSkillManager::IsCharge(skill->Id) ? 1u : 0u);
    Ann.ActorSkill().CancelChargingSkill();

    Use(Ann, skill->Id, isHarmful ? &Bob : &Ann);
    bool isSeen = false;
    for (int frame = 0; frame < 40; ++frame) {
      Step(0.1);
      // A skill may show its effect early or late, so one sighting within the 4 seconds is enough.
      isSeen |= !Playing().empty();
    }
    EXPECT_TRUE(isSeen);
    CoreSkill::GetHitEffect(Bob, &Ann, *asset);
    // The count is right only if the effects of the skill have ended by now. The hit adds one for
    // a harmful skill and none for others.
    EXPECT_EQ(Playing().size(), isHarmful ? 1u : 0u);
    Run(1);
    EXPECT_EQ(Playing(), Names());
  });
}

TEST_F(Effects, AnAreaIsBlueForAFriendAndRedForAnEnemy) {
  for (VornActorCharacter* caster : {&Ann, &Bob}) {
    Use(*caster, 502);
    Run(0.3);
    const engine::Color color = engine::FindFirst<ParticleEffect>()
                                    ->GetObject()
                                    .Find("Side")
                                    ->GetComponent<EffectShape>()
                                    ->Color;
    EXPECT_EQ(color.b > color.r, caster == &Ann);
    // The area of Ann has to end first, or the search for the first effect could find it again in
    // the turn of Bob.
    Run(1);
  }
}

TEST_F(Effects, AWarningEndsWithAnInterruptedCast) {
  Use(Bob, 712);
  Run(0.3);
  EXPECT_EQ(Playing(), Names{"P_PopQuiz_Warning"});
  Bob.ActorSkill().StopCasting();
  Run(0.1);
  EXPECT_EQ(Playing(), Names());
}

TEST_F(Effects, StatusesShowOncePerGroupAndTintByTheLatest) {
  engine::Color tint;
  Bob.OnMaterialColor.Add(this, [&](engine::Color color) { tint = color; });
  const auto colorOf = [](const char* name) {
    return VornStatusEffectManager::I().GetStatusEffectObject(name)->StatusColor;
  };
  Afflict(Status(EffectGroup::Poison, 1));
  // The second poison adds no second effect but lasts longer, so P_Poison is still there after 1.5
  // seconds. The two potions differ in their key and show one effect each.
  Afflict(Status(EffectGroup::Poison, 3));
  Afflict(Status(EffectGroup::Burn, 2));
  Afflict(Status(EffectGroup::Potion, 1, EffectKey::PATK));
  Afflict(Status(EffectGroup::Potion, 2, EffectKey::PDEF));
  EXPECT_EQ(Playing(), (Names{"P_Poison", "P_Burn", "P_Boost", "P_Guard"}));
  Run(1.5);
  EXPECT_EQ(Playing(), (Names{"P_Poison", "P_Burn", "P_Guard"}));
  // The guard came later and is still active, but it does not tint, so the burn decides. After 2.5
  // seconds the burn is over and the colour falls back to the poison.
  EXPECT_EQ(tint, colorOf("Burn"));
  Run(1);
  EXPECT_EQ(tint, colorOf("Poison"));
  StatusVisuals::Current().Clear();
  EXPECT_EQ(Playing(), Names());
  EXPECT_EQ(tint, engine::Color::White);
}

TEST_F(Effects, ADelayedStatusShowsLateAndNotOnTheFallen) {
  const auto late = Status(EffectGroup::Burn, 1);
  late->DelayTime = 2;
  for (const bool falls : {false, true}) {
    Afflict(late);
    Run(1);
    EXPECT_EQ(Playing(), Names());
    // The target falls after the status was inflicted but before the delay of 2 seconds is over.
    // The state therefore has to be checked when the effect is due.
    Bob.Dynamic().IsIncapacitated = falls;
    Run(1.5);
    EXPECT_EQ(Playing().size(), falls ? 0u : 1u);
    Run(1);
  }
}

TEST_F(Effects, EveryStatusOfTheTablesHasALookWhoseParticleExists) {
  data::Tables().ForEachRow<data::Effect>([&](const Shared<data::Effect>& effect) {
    const EffectGroup group = effect->Group;
    // These groups are left out because they need no look.
    if (group == EffectGroup::None || group == EffectGroup::Passive ||
        group == EffectGroup::SkillReset)
      return;
    const auto look = VornStatusEffectManager::I().GetStatusEffectObject(*effect);
    ASSERT_TRUE(look) << effect->Name;
    // The result is not needed, since a missing template is reported and then fails the test in
    // the destructor.
    Manager::GetParticleEffect(SkillEffect, look->StatusParticleName);
  });
}

TEST_F(Effects, AnAreaShowsNearTheFollowedCharacterAndOnItsVisitors) {
  const Ref<AreaEffect> swamp = engine::Object::Create("Swamp")->AddComponent<AreaEffect>();
  swamp->ParticleName = "P_AreaPoison";
  VornAreaEffectSystem& areas = VornAreaEffectSystem::I();
  areas.SetTargetActor(Ann.UID());
  // The limit of the view lies between these two positions, so a step of 2 units makes the effect
  // disappear.
  for (const auto& [x, count] : {std::pair(67.0f, 1u), {69.0f, 0u}}) {
    swamp->GetObject().SetPosition({x, 0, 50});
    Run(0.1);
    EXPECT_EQ(Playing().size(), count);
  }
  areas.OnActorInArea(Bob, net::ZarnAreaEffect::MudField, true);
  // Entering twice shows one effect, and a single exit ends it, so entries are not counted.
  areas.OnActorInArea(Bob, net::ZarnAreaEffect::MudField, true);
  EXPECT_EQ(Playing(), Names{"P_Mud"});
  areas.OnActorInArea(Bob, net::ZarnAreaEffect::MudField, false);
  EXPECT_EQ(Playing(), Names());
}

}  // namespace
}  // namespace presentation
