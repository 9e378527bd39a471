/*
 * Decides which handler carries out a status, on which side it runs, and whether the end of the
 * status matters to it. Effecting looks up the effect's key in one table and drops the call if the
 * key has no entry, if this side is not the listed one, or if it is the final call of an effect
 * with nothing to undo. Handlers that switch a state on and off use CheckEffectStack, which counts
 * statuses by key, so that the end of one does not switch off what another still holds.
 */
#include "battle/skills/status/EffectHandlers.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

using data::EffectKey;

namespace {

// Where a handler runs, as RunsHere tests it. OnClient is the exact negation of OnServer, while
// WhereRulesApply asks AppliesRules, a separate question.
enum class Runs { Everywhere, WhereRulesApply, OnServer, OnClient };
enum class Acts {
  AtTriggers,      // has nothing to undo at the end
  WhileItLasts,    // needs a duration
  AtOnceOrLasting  // depending on its duration
};

// One row of the table. Where is checked before When, so a side that skipped the triggers of a key
// skips its final call too.
struct Entry {
  EffectKey Key;
  EffectHandler* Handler;
  Runs Where;
  Acts When;
};

// Statistic keys share one handler and need the final call, so they differ only in their key.
constexpr Entry Bonus(EffectKey key) {
  return {key, EffectKeyBonusStatistic, Runs::Everywhere, Acts::WhileItLasts};
}

// clang-format off
constexpr Entry Handlers[] = {
    {EffectKey::HP,                 EffectKeyHP,                 Runs::WhereRulesApply, Acts::AtTriggers},
    {EffectKey::Stun,               EffectKeyStun,               Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::Silence,            EffectKeySilence,            Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::Distance,           EffectKeyDistance,           Runs::Everywhere,      Acts::AtOnceOrLasting},
    {EffectKey::RandomDistance,     EffectKeyRandomDistance,     Runs::Everywhere,      Acts::AtTriggers},
    {EffectKey::Knockback,          EffectKeyKnockback,          Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::Steal,              EffectKeySteal,              Runs::OnServer,        Acts::AtTriggers},
    {EffectKey::Invisibility,       EffectKeyInvisibility,       Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::RevealInvisibility, EffectKeyRevealInvisibility, Runs::Everywhere,      Acts::AtTriggers},
    {EffectKey::RevealChest,        EffectKeyRevealChest,        Runs::OnClient,        Acts::WhileItLasts},
    {EffectKey::CancelStatus,       EffectKeyCancelStatus,       Runs::Everywhere,      Acts::AtTriggers},
    {EffectKey::MoveRegeneration,   EffectKeyMoveRegeneration,   Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::Resurrection,       EffectKeyResurrection,       Runs::Everywhere,      Acts::AtTriggers},
    {EffectKey::Drag,               EffectKeyDrag,               Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::Reload,             EffectKeyReload,             Runs::Everywhere,      Acts::AtTriggers},
    {EffectKey::Immunity,           EffectKeyImmunity,           Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::DamageReceiver,     EffectKeyDamageReciever,     Runs::WhereRulesApply, Acts::WhileItLasts},
    {EffectKey::Untargetable,       EffectKeyUntargetable,       Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::InstantDeath,       EffectKeyInstanceDeath,      Runs::Everywhere,      Acts::AtTriggers},
    {EffectKey::Blind,              EffectKeyBlind,              Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::Provoke,            EffectKeyProvoke,            Runs::Everywhere,      Acts::WhileItLasts},
    {EffectKey::SkillCooldown,      EffectKeySkillCooldown,      Runs::Everywhere,      Acts::AtTriggers},
    Bonus(EffectKey::PATK), Bonus(EffectKey::MATK), Bonus(EffectKey::PDEF), Bonus(EffectKey::MDEF),
    Bonus(EffectKey::MSPD), Bonus(EffectKey::ASPD), Bonus(EffectKey::Cooldown), Bonus(EffectKey::EXP),
    Bonus(EffectKey::CritRate), Bonus(EffectKey::Dodge), Bonus(EffectKey::PhysicalDamageReceived),
    Bonus(EffectKey::MagicalDamageReceived), Bonus(EffectKey::InCurrency), Bonus(EffectKey::Penetration),
    Bonus(EffectKey::LifeSteal), Bonus(EffectKey::DropRate), Bonus(EffectKey::Overcharge),
    Bonus(EffectKey::Discount),
};
// clang-format on

const Entry* EntryOf(EffectKey key) {
  // A linear search by key. Null means that the key has no handler, which is a normal case and not
  // an error.
  const Entry* found = std::ranges::find(Handlers, key, &Entry::Key);
  return found == std::end(Handlers) ? nullptr : found;
}

// Everywhere leaves the switch and reaches the final return.
bool RunsHere(Runs where) {
  switch (where) {
    case Runs::WhereRulesApply:
      return framework::AppliesRules();
    case Runs::OnServer:
      return framework::IsServer();
    case Runs::OnClient:
      return !framework::IsServer();
    case Runs::Everywhere:
      break;
  }
  return true;
}

}  // namespace

void Effecting(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  const Entry* entry = EntryOf(effect.RefEffect->Key);
  if (entry == nullptr || !RunsHere(entry->Where)) return;
  // The final call is skipped only for AtTriggers. A Stun gets its handler called with isCompleted
  // set, an HP effect does not. Distance is AtOnceOrLasting and gets the final call even if its
  // duration was 0, so its handler has to cope with that.
  if (!isCompleted || entry->When != Acts::AtTriggers) entry->Handler(effect, owner, isCompleted);
}

// Keys without an entry count as instant. EffectTinker::Tick relies on this answer to tell which
// effects must not be repeated for a status that was already running when it arrived here.
bool WorksInAnInstant(EffectKey key) {
  const Entry* entry = EntryOf(key);
  return entry == nullptr || entry->When != Acts::WhileItLasts;
}

// Call it on both the first and the final call with the same status, since UId is what pairs the
// two. If statuses 4 and 7 both make an actor invisible, the end of 4 leaves a count of 1 and
// returns true, and only the end of 7 returns false.
bool CheckEffectStack(const EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  VornActorStatusEffect& statuses = owner.ActorStatusEffect();
  const EffectKey key = effect.RefEffect->Key;
  if (isCompleted) {
    statuses.RemoveEffectStack(key, effect.UId);
  } else {
    statuses.AddEffectStack(key, effect.UId);
  }
  return statuses.GetEffectStackCount(key) > 0;
}

// Knockback and Drag call this as their last step, outside the part that needs AppliesRules, so
// casting stops on the other sides as well.
void InterruptSkill(VornActorBase& actor) {
  actor.ActorSkill().OnSkillInterrupt(actor.UID(), actor.ActorType());
  actor.ActorSkill().StopCasting();
}

}  // namespace battle
