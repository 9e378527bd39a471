/*
 * Moves money or items from one actor to another when a steal effect triggers: the actor
 * responsible for the caster gains what the actor responsible for the effect's owner loses.
 * EffectKeySteal first checks that both have an inventory, then chooses by the RefAttribute of the
 * skill effect. Either way the loot is limited to what the victim holds at that moment.
 */
#include <algorithm>
#include <cmath>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/Belongings.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle {
namespace {

void StealMoney(float value, VornActorBase& thief, VornActorBase& victim) {
  // The sign of the value is dropped and the fraction cut off: 10 with a multiplier of 1.55 wants
  // 15, and a victim who holds 12 loses 12.
  const float wanted = std::fabs(value * thief.ActorStatistics().Modifier().InCurrencyMultiplier);
  const int32_t amount = std::min(int32_t(wanted), InventoryOf(&victim)->Currency);
  if (amount <= 0) return;
  GiveMoney(thief.UID(), amount);
  GiveMoney(victim.UID(), -amount);
}

// False if there is nothing to steal.
bool StealItem(VornActorBase& thief, VornActorBase& victim) {
  std::vector<Shared<net::SlotData>> stacks = InventoryOf(&victim)->BackpackList.Items();
  std::erase_if(stacks, [](const Shared<net::SlotData>& slot) {
    return !slot || slot->ItemType != net::ItemGroupType::Item || slot->Quantity <= 0;
  });
  if (stacks.empty() || InventoryOf(&thief)->IsBackpackFull()) return false;
  // A copy, so that setting Quantity to 1 leaves the victim's stack as it is. The draw is over
  // stacks and not units, so a large stack counts once.
  const auto unit =
      engine::New<net::SlotData>(*stacks[RuleDice().NextInt(0, int32_t(stacks.size()))]);
  unit->Quantity = 1;

  net::DropItemRequest loss;
  loss.InventorySource = unit->Source;
  loss.ItemGroupType = unit->ItemType;
  loss.ItemId = uint16_t(unit->ItemId);
  loss.SlotId = uint8_t(unit->SlotId);
  loss.Quantity = 1;
  loss.IsSpawn = false;
  VornSkillManager::I().OnInventoryDropItemRequest(loss, victim.UID());
  VornSkillManager::I().OnGeneratePickUpItemRequest(unit, thief.UID());
  return true;
}

}  // namespace

void EffectKeySteal(EffectTinker& effect, VornActorBase& owner, bool) {
  VornActorBase* thief = Responsible(effect.Caster()).Get();
  VornActorBase* victim = Responsible(&owner).Get();
  if (!InventoryOf(thief) || !InventoryOf(victim)) return;
  const data::RefAttribute loot = effect.RefSkillEffect->RefAttribute;
  if (loot == data::RefAttribute::Money) StealMoney(effect.Value, *thief, *victim);
  if (loot != data::RefAttribute::Item) return;
  // A value of 2.5 allows three items, for taken 0, 1 and 2. The backpacks are read again for each
  // one.
  for (int taken = 0; float(taken) < effect.Value; ++taken) {
    if (!StealItem(*thief, *victim)) return;
  }
}

}  // namespace battle
