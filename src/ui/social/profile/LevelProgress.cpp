/*
 * Finds the rows of a level and of the one after it and turns total experience into a share of the
 * way between them.
 */
#include "ui/social/profile/LevelProgress.h"

#include <algorithm>

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/CharacterTables.h"
#include "framework/core/ZarnFramework.h"

namespace ui {

LevelProgress LevelProgress::Of(int32_t level, int32_t exp) {
  using Row = engine::Shared<data::AccountProgression>;
  Row current;
  Row next;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::AccountProgression>(
      [&](const Row& row) {
        if (row->Level == level) current = row;
        if (row->Level - 1 == level) next = row;
      });
  // No next row means the highest level: no NextXp and a full bar.
  if (!next) return {};
  const float gained = float(exp) - float(current ? current->Xp : 0);
  // From 100 with an XpDiff of 50, 120 experience gives 20 / 50 = 0.4. The minimum of 1 prevents a
  // division by zero.
  return {next->Xp, std::clamp(gained / float(std::max(next->XpDiff, 1)), 0.0F, 1.0F)};
}

}  // namespace ui
