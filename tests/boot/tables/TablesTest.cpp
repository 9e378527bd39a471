/*
 * Reads small JSON rows into table types and checks that each column finds its field, down to the
 * rows held inside other rows.
 */
#include <gtest/gtest.h>

#include "boot/tables/CharacterTables.h"
#include "boot/tables/ItemTables.h"
#include "engine/content/Json.h"
#include "engine/reflect/Describe.h"

namespace boot {
namespace {

TEST(Tables, RowsTakeTheirColumnsByKeyWithTheRowsThatTheyHold) {
  Skill skill;
  ASSERT_TRUE(engine::ReadJson(
      R"({"id": 12, "name": "Fire Ball", "target_type": 18, "unheard_of": [1, {"id": 3}],
          "description": null, "skill_levels": [
            {"id": 120, "level": 1, "cooldown_time": 2.5, "AreaDistanceMaxCharge": 9,
             "skill_effects": [{"id": 7, "effect_id": 3, "ref_attribute": 10}],
             "skill_level_conditions": null}]})",
      skill, {.KeepsDefaults = true}));
  // The unknown column is skipped together with its nested row, whose id 3 must not replace the
  // 12.
  EXPECT_EQ(skill.Id, 12);
  EXPECT_EQ(skill.TargetType, TargetType::AllyEnemies);
  ASSERT_EQ(skill.SkillLevelList.Count(), 1);
  const SkillLevel& level = *skill.SkillLevelList[0];
  EXPECT_EQ(level.CooldownTime, 2.5F);
  // The JSON gives 9 under the name of the C++ field, which is not a column key, so the field
  // keeps its default of 0.
  EXPECT_EQ(level.AreaDistanceMaxCharge, 0) << "no column of the table";
  EXPECT_EQ(level.SkillEffects[0]->RefAttribute, RefAttribute::Money);
  // A null in place of a list leaves it empty.
  EXPECT_EQ(level.SkillConditionList.Count(), 0);
}

TEST(Tables, EffectsOfItemsHaveTheColumnsOfSkillEffectsToo) {
  Item item;
  ASSERT_TRUE(engine::ReadJson(
      R"({"id": 5, "item_effects": [{"id": 1, "duration": 3, "effect": {"id": 44}}]})", item,
      {.KeepsDefaults = true}));
  EXPECT_EQ(item.Effects[0]->Duration, 3);
  EXPECT_EQ(item.Effects[0]->Effect->Id, 44);
}

}  // namespace
}  // namespace boot
