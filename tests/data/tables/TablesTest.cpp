/*
 * Checks the row types of the tables: how JSON columns reach their fields and nested rows, and the
 * small amount of logic the rows carry themselves. The reading tests parse text into a row, while
 * the others build rows in memory and call their methods. Several of these methods return shared
 * objects, so the tests also settle when a change to a result reaches the stored row.
 */
#include <gtest/gtest.h>

#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "data/tables/SkillTables.h"
#include "engine/content/Json.h"
#include "engine/reflect/Describe.h"

namespace data {
namespace {

TEST(Tables, RowsTakeTheirColumnsByKeyWithTheRowsThatTheyHold) {
  Skill skill;
  // Unknown columns are skipped with everything inside them, so the inner id 3 must not end up in
  // the skill.
  ASSERT_TRUE(engine::ReadJson(
      R"({"id": 12, "name": "Fire Ball", "target_type": 18, "unheard_of": [1, {"id": 3}],
          "description": null, "skill_levels": [
            {"id": 120, "level": 1, "cooldown_time": 2.5, "AreaDistanceMaxCharge": 9,
             "skill_effects": [{"id": 7, "effect_id": 3, "ref_attribute": 10}],
             "skill_level_conditions": null}]})",
      skill, {.KeepsDefaults = true}));
  EXPECT_EQ(skill.Id, 12);
  EXPECT_EQ(skill.TargetType, TargetType::AllyEnemies);
  ASSERT_EQ(skill.SkillLevelList.Count(), 1);
  const SkillLevel& level = *skill.SkillLevelList[0];
  EXPECT_EQ(level.CooldownTime, 2.5F);
  EXPECT_EQ(level.AreaDistanceMaxCharge, 0) << "no column of the table";
  EXPECT_EQ(level.SkillEffects[0]->RefAttribute, RefAttribute::Money);
  // A null in place of a list leaves an empty list that can still be counted.
  EXPECT_EQ(level.SkillConditionList.Count(), 0);
}

TEST(Tables, EffectsOfItemsHaveTheColumnsOfSkillEffectsToo) {
  Item item;
  ASSERT_TRUE(engine::ReadJson(
      R"({"id": 5, "item_effects": [{"id": 1, "duration": 3, "effect": {"id": 44}}]})", item,
      {.KeepsDefaults = true}));
  EXPECT_EQ(item.Effects[0]->Duration, 3);
  // The row has columns of its own and holds a further row under "effect", each with a separate
  // id.
  EXPECT_EQ(item.Effects[0]->Effect->Id, 44);
}

// The rows keep the given order and are not sorted. Each gets one effect, so that copies can be
// checked one level deeper.
engine::Shared<Skill> SkillWithLevels(std::initializer_list<int32_t> levels) {
  auto skill = std::make_shared<Skill>();
  for (const int32_t level : levels) {
    auto row = std::make_shared<SkillLevel>();
    row->Level = level;
    row->SkillEffects.Add(std::make_shared<SkillEffect>());
    skill->SkillLevelList.Add(row);
  }
  return skill;
}

TEST(Tables, ASkillAnswersLevelsAboveItsRowsWithTheLastOne) {
  const auto levelFound = [](std::initializer_list<int32_t> rows, int32_t asked) {
    const auto row = SkillWithLevels(rows)->GetSkillLevelData(asked);
    return row ? row->Level : -1;
  };
  EXPECT_EQ(levelFound({1, 2, 3}, 2), 2);
  // 7 is above all rows, so the last row by position answers. That is level 2 here, not the
  // highest level 3.
  EXPECT_EQ(levelFound({3, 1, 2}, 7), 2);
  // A gap between rows is not filled, since 2 is not above the highest level. Level 0 gives
  // nothing even when a row for it exists.
  EXPECT_EQ(levelFound({1, 3}, 2), -1);
  EXPECT_EQ(levelFound({0, 1}, 0), -1);
  EXPECT_EQ(levelFound({}, 1), -1);
}

TEST(Tables, EnhancingACopyOfASkillLeavesTheStoredRows) {
  const auto stored = SkillWithLevels({1});
  stored->SkillLevelList[0]->AreaDistanceChargeRatio = 0.5F;
  stored->SkillLevelList[0]->AreaDistanceMaxCharge = 4;

  const auto copy = stored->Copy();
  const auto level = copy->SkillLevelList[0];
  // The copy starts with a ratio of 0, while the other fields checked here are carried over.
  EXPECT_EQ(level->AreaDistanceChargeRatio, 0);
  EXPECT_EQ(level->AreaDistanceMaxCharge, 4);
  // The effects are copied too, not just the list that holds them, so the stored value stays 0.
  level->SkillEffects[0]->EffectValue = 9;
  copy->SkillLevelList.Clear();
  EXPECT_EQ(stored->SkillLevelList[0]->SkillEffects[0]->EffectValue, 0);
}

TEST(Tables, PlaceholdersOfDescriptionsStandForColumns) {
  SkillLevel level;
  level.CooldownTime = 2.5F;
  level.Charge = 3;
  // The name is matched without regard to case but needs its braces. Text without them, or no
  // text, gives 0.
  EXPECT_EQ(level.GetStatusValue("{Cooldown_Time}"), 2.5F);
  EXPECT_EQ(level.GetStatusValue("{ammo_charge}"), 3);
  EXPECT_EQ(level.GetStatusValue("cooldown"), 0);
  EXPECT_EQ(level.GetStatusValue(""), 0);
}

TEST(Tables, ASpawnPointKeepsItsPositionAndColumnsAlike) {
  SpawnPoint point;
  point.PositionX = 10;
  point.PositionY = 20;
  // The table has two coordinates for the ground plane, so its Y column becomes Z of the position.
  EXPECT_EQ(point.GetPosition()->Z, 20);
  // Both calls return the same object, so a position is not built anew each time.
  EXPECT_EQ(point.GetPosition(), point.GetPosition());
  auto moved = std::make_shared<net::Position>();
  moved->X = 5;
  moved->Z = 6;
  // Setting a position must write the columns back as well, again with Z going to PositionY, or
  // the two would disagree.
  point.SetPosition(moved);
  EXPECT_EQ(point.PositionX, 5);
  EXPECT_EQ(point.PositionY, 6);
  point.ObjectType = framework::ObjectType::AlertDrop;
  EXPECT_EQ(point.GetDropItemType(), net::ZarnDropItemType::AirDropBox);
}

}  // namespace
}  // namespace data
