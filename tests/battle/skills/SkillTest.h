#pragma once

#include <gtest/gtest.h>

#include "../Arena.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"

namespace battle {

using data::AreaType;
using data::EffectGroup;
using data::EffectKey;
using data::EffectStackType;
using data::EffectType;
using data::RefAttribute;
using data::TargetType;
using net::EffectOriginType;
using net::EffectValueType;

// A new skill. A test can change it before casting it.
struct TestSkill {
  data::Skill& Row;
  data::SkillLevel& Level;
  VornSkillObject& Asset;
};

// Two enemies, four metres apart. Tests can give them any skills and statuses.
struct Duel : Arena {
  explicit Duel(const ArenaOptions& options = {}) : Arena(options) {
    Run(0.1);
    CountHits(Ann);
    CountHits(Bob);
  }

  VornActorCharacter& Add(int32_t userId, int32_t partyId, Vector3 position) {
    VornActorCharacter& actor = AddCharacter(userId, partyId, position);
    CountHits(actor);
    return actor;
  }
  void CountHits(VornActorBase& actor) {
    actor.OnTakeDamage.Add(this, [this, &actor](const Hit& hit) {
      if (!hit.IsHeal) Damage[actor.UID()].push_back(hit.Net);
    });
  }
  int Hits(const VornActorBase& actor) { return int(Damage[actor.UID()].size()); }

  // Returns an effect with a fixed value that triggers once and affects enemies.
  Shared<data::SkillEffect> NewEffect(EffectKey key, float value, float duration,
                                      RefAttribute attribute = RefAttribute::None) {
    const Shared<data::Effect> effect = Put<data::Effect>(++LastId);
    effect->Key = key;
    effect->Type = EffectType::Debuff;
    const Shared<data::SkillEffect> row = Put<data::SkillEffect>(LastId);
    row->EffectId = effect->Id;
    row->EffectValue = value;
    row->EffectValueType = EffectValueType::Point;
    row->Duration = duration;
    row->RefreshTime = -1;
    row->Chance = 1;
    row->Target = TargetType::Enemies;
    row->RefAttribute = attribute;
    return row;
  }
  static data::Effect& KindOf(const Shared<data::SkillEffect>& row) {
    return *VornSkillManager::GetEffectData(row->EffectId);
  }
  // Ann puts the status on Bob.
  void Afflict(const Shared<data::SkillEffect>& row, Vector3 position = {}) {
    Bob.ActorStatusEffect().ApplyStatus(
        {.Caster = &Ann, .Target = &Bob, .TargetPosition = position, .SkillEffect = row});
    Bob.ActorStatistics().CalculateStatistics();
  }
  static int Count(const VornActorBase& actor, const Shared<data::SkillEffect>& row) {
    return int(std::ranges::count_if(actor.ActorStatusEffect().Tinkers(), [&](const auto& tinker) {
      return tinker->IsRunning() && tinker->RefEffect->Id == row->EffectId;
    }));
  }

  // Returns a skill that deals ten points of true damage to enemies, with a reach of 8 metres and a
  // radius of 1 metre.
  TestSkill NewSkill(SkillObjectType type = SkillObjectType::Attack,
                     AreaType area = AreaType::Single) {
    const Shared<data::Skill> skill = Put<data::Skill>(++LastId);
    const Shared<data::SkillLevel> level = Put<data::SkillLevel>(LastId);
    skill->TargetType = TargetType::Enemies;
    skill->AreaType = area;
    skill->SkillLevelList.Add(level);
    level->SkillId = skill->Id;
    level->Level = level->HitCount = 1;
    level->TrueDamage = 10;
    level->AreaDistance = level->AreaHeight = 8;
    level->AreaRadius = level->AreaWidth = 1;
    const auto asset =
        VornSkillManager::I().SkillObjectDict.Set(skill->Id, engine::New<VornSkillObject>());
    asset->Type = type;
    asset->Projectile.Velocity = 2;
    return {*skill, *level, *asset};
  }
  // Ann casts the skill to the north. Bob stands there at half of its reach.
  void Cast(const TestSkill& skill, VornActorBase* target, float shareOfReach = 1,
            int32_t seed = 7) {
    Ann.ActorSkill().UseSkill(target, net::EquipmentSubType::None, skill.Row.Id, 1,
                              {0, 0, shareOfReach}, nullptr, seed);
  }

  VornActorCharacter& Ann = AddCharacter(1, 1, {50, 0, 50});
  VornActorCharacter& Bob = AddCharacter(2, 2, {50, 0, 54});
  std::map<int32_t, std::vector<int32_t>> Damage;  // by the victim's id
  int32_t LastId = 9000;
};

// Any warning or error fails the test, unless the test removes it from Problems.
struct SkillTest : testing::Test, Duel {
  using Arena::Run;
  ~SkillTest() override { EXPECT_EQ(Problems, std::vector<std::string>()); }
};

}  // namespace battle
