/*
 * Answers both questions about drops, what a monster drops and who drops a material, from one walk
 * over the monster rewards. Each question filters that walk by its own id and keeps the other id
 * in the result. Nothing is cached, so every call reads the whole table.
 */
#include "ui/progression/book/Drops.h"

#include <algorithm>

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"

namespace ui::book {
namespace {

bool IsMaterial(const data::RewardDetail& detail) {
  // The key is tested before the lookup, because RewardKeyValue is an item id only if the object
  // is an item and the key is "id".
  if (detail.RewardObject != data::RewardObject::Item || detail.RewardKey != "id") return false;
  const auto item = data::FindRow<data::Item>(detail.RewardKeyValue);
  return item && item->Type == net::ItemType::Material;
}

// Calls visit with the monster, the material and the probability of each drop.
template <class Visit>
void ForEachDrop(Visit visit) {
  data::Tables().ForEachRow<data::MonsterReward>([&](const auto& drop) {
    if (drop->RewardObject != data::RewardObject::Reward) return;
    const auto reward = data::FindRow<data::Reward>(drop->RewardId);
    if (!reward) return;
    for (const auto& detail : reward->RewardDetails) {
      if (!IsMaterial(*detail)) continue;
      // Both must happen: a reward that drops with 0.5 and contains the item with 0.2 gives 0.1.
      visit(drop->MonsterId, detail->RewardKeyValue, drop->Chance * detail->Chance);
    }
  });
}

// Keeps one entry for each id, with the highest chance; chances are not added up. After 0.1 and
// 0.04 for the same id, 0.1 remains. The place in the list is that of the first find.
void KeepBest(std::vector<Drop>& drops, Drop found) {
  const auto known = std::ranges::find(drops, found.Id, &Drop::Id);
  if (known == drops.end()) return drops.push_back(found);
  known->Chance = std::max(known->Chance, found.Chance);
}

}  // namespace

std::vector<Drop> MaterialsOf(int32_t monsterId) {
  std::vector<Drop> drops;
  ForEachDrop([&](int32_t monster, int32_t item, float chance) {
    if (monster == monsterId) KeepBest(drops, {item, chance});
  });
  return drops;
}

std::vector<Drop> DroppersOf(int32_t itemId) {
  std::vector<Drop> drops;
  ForEachDrop([&](int32_t monster, int32_t item, float chance) {
    if (item == itemId) KeepBest(drops, {monster, chance});
  });
  return drops;
}

}  // namespace ui::book
