/*
 * Converts a level row of equipment into a block of statistics, either as it stands or as
 * percentages of a sum. One table pairs the fields of the block with the columns of the row, and
 * both conversions loop over it. Hit points and the cooldown are outside the table and are written
 * separately.
 */
#include "battle/actors/statistics/EquipmentStatistics.h"

#include <utility>

#include "battle/skills/data/VornSkillManager.h"
#include "data/tables/ItemTables.h"

namespace battle {
namespace {

using Block = StaticStatistics;
using Row = data::EquipmentLevel;

// A pair added here takes part in both conversions. Hit points cannot be listed, because the block
// holds them as integers.
constexpr std::pair<float Block::*, float Row::*> Columns[] = {
    {&Block::PhysicalAttack, &Row::PhysicalAttack},
    {&Block::PhysicalDefence, &Row::PhysicalDefence},
    {&Block::MagicAttack, &Row::MagicAttack},
    {&Block::MagicDefence, &Row::MagicDefence},
    {&Block::Dodge, &Row::Dodge},
    {&Block::CriticalRate, &Row::CriticalRate},
    {&Block::AttackSpeed, &Row::AttackSpeed},
    {&Block::MovementSpeed, &Row::MoveSpeed},
    {&Block::Penetration, &Row::Penetration},
    {&Block::LifeSteal, &Row::LifeSteal},
    {&Block::HitPointRegeneration, &Row::HpRegenRate},
    {&Block::HitPointRegenerationDelay, &Row::HpRegenDelay},
    {&Block::HitPointRegenerationInterval, &Row::HpRegenInterval},
};

}  // namespace

// Fields without a column, such as the attack range, keep the value they had in the block.
void TakeEquipmentLevel(StaticStatistics& block, const data::EquipmentLevel& level) {
  block.HitPoint = block.MaxHitPoint = level.Hp;
  block.CooldownPercentage = level.CooldownTime;
  for (const auto& [statistic, column] : Columns) block.*statistic = level.*column;
}

void DropNegativeDefence(StaticStatistics& block, std::string_view table, int32_t id) {
  for (float* defence : {&block.PhysicalDefence, &block.MagicDefence}) {
    if (*defence >= 0) continue;
    *defence = 0;
    VornSkillManager::ReportOnce(std::string(table) + " " + std::to_string(id) +
                                 " has a negative defence");
  }
}

StaticStatistics CardStatistics(const data::EquipmentLevel& level, const StaticStatistics& sum) {
  StaticStatistics block;
  TakeEquipmentLevel(block, level);
  if (level.AttributeValueType == net::EquipmentAttributeValueType::Point) return block;
  // From here on the row's numbers are percentages and replace the points written above: 5 percent
  // of 2000 hit points add 100. The cooldown stays as it was taken from the row, since it is a
  // percentage already.
  block.HitPoint = block.MaxHitPoint = sum.HitPoint * level.Hp / 100;
  for (const auto& [statistic, column] : Columns) {
    block.*statistic = sum.*statistic * level.*column / 100;
  }
  return block;
}

}  // namespace battle
