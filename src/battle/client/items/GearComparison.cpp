/*
 * Compares offered gear with what is held in its place, giving two rows of statistics and one
 * verdict. The statistics do not feed the verdict, which rests on rarity, an empty place and the
 * weapon's class. Everything is worked out in the constructor, so a change of inventory needs a
 * new comparison.
 */
#include "battle/client/items/GearComparison.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "data/tables/ItemTables.h"

namespace battle::client {
namespace {

GearComparison::Statistics StatisticsOf(const data::Equipment& equipment) {
  const auto row = InventoryHelper::GetOwnLevel(equipment);
  if (!row) return {};
  return {row->PhysicalAttack, row->MagicAttack, row->PhysicalDefence, row->MagicDefence,
          float(row->Hp),      row->MoveSpeed,   row->AttackSpeed,     row->CriticalRate,
          row->Dodge,          row->HpRegenRate, row->Penetration,     row->LifeSteal,
          row->CooldownTime};
}

bool IsOfSameClass(const data::Equipment& a, const data::Equipment& b) {
  return a.CharacterClassId == b.CharacterClassId && a.SubClass == b.SubClass;
}

}  // namespace

GearComparison::GearComparison(const OwnInventory& inventory, const data::Equipment& candidate)
    : Offered(StatisticsOf(candidate)) {
  // Gear without a known place is never better. Offered is already filled by then, and Current
  // stays at 0.
  if (!inventory.EquipmentItemDict.Contains(candidate.SubType)) return;
  const int32_t currentId = inventory.HeldId(candidate.SubType);
  const auto current = currentId > 0 ? InventoryHelper::GetEquipment(currentId) : nullptr;
  if (current) Current = StatisticsOf(*current);
  // The default weapon does not tie the character to its class, so rarity alone decides against
  // it. Equal rarity is not better.
  const bool changesClass = candidate.SubType == net::EquipmentSubType::Weapon && current &&
                            currentId != InventoryHelper::DEFAULT_WEAPON_ID &&
                            !IsOfSameClass(*current, candidate);
  IsBetter = !changesClass && (!current || current->Rarity < candidate.Rarity);
}

}  // namespace battle::client
