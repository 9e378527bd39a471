#pragma once

#include <gmock/gmock.h>

#include "Arena.h"

namespace battle {

// An arena for invented skills and effects. The test fails if anything is logged as a warning or
// error.
class ArenaTest : public testing::Test, public Arena {
 protected:
  using Arena::Run;  // testing::Test has a private function of the same name

  explicit ArenaTest(const ArenaOptions& options = {}) : Arena(options) {}
  ~ArenaTest() override { EXPECT_THAT(Problems, testing::IsEmpty()); }

  // Adds a character without skills that has exactly these statistics.
  VornActorCharacter& AddPlain(int32_t userId, int32_t partyId, const StaticStatistics& numbers,
                               Vector3 position = {50, 0, 50}) {
    VornActorCharacter& character = AddCharacter(userId, partyId, position, PlainWeapon());
    character.ActorStatistics().SetBaseStatistics(net::EquipmentSubType::Weapon, numbers);
    return character;
  }

  // Adds an effect, and a use of it with the same id. The use always succeeds, never ends and
  // affects everybody.
  Shared<data::SkillEffect> MakeEffect(int32_t id, data::EffectKey key, float value,
                                       data::EffectType type = data::EffectType::Buff) {
    const auto effect = Put<data::Effect>(id);
    effect->Key = key;
    effect->Type = type;
    effect->StackType = data::EffectStackType::None;
    const auto use = Put<data::SkillEffect>(id);
    use->EffectId = id;
    use->EffectValue = value;
    use->Chance = 1;
    use->Duration = use->RefreshTime = -1;
    use->Target = data::TargetType::All;
    return use;
  }

  static std::vector<int32_t> Give(VornActorBase& actor,
                                   std::vector<Shared<data::SkillEffect>> effects,
                                   VornActorBase* caster = nullptr) {
    return actor.ApplyStatus(
        {.Caster = caster ? caster : &actor, .Target = &actor, .IsForce = true}, effects);
  }

  void Hurt(VornActorBase& target, int32_t amount, VornActorBase* caster = nullptr) {
    Combat().PerformApplyDamage(&target, {.Caster = caster, .Net = amount});
  }

 private:
  int32_t PlainWeapon() {
    const auto weapon = Put<data::Equipment>(9001);
    weapon->SubType = net::EquipmentSubType::Weapon;
    weapon->AssetPath = data::FindRow<data::Equipment>(102)->AssetPath;
    return weapon->Id;
  }
};

}  // namespace battle
