/*
 * Takes an actor's statuses from application to removal, each held as a tinker in m_Tinkers. An
 * application is compared with a running tinker of the same kind, and then starts a new tinker,
 * restarts the old one or is dropped. Cancelling only marks tinkers and notes their ids in
 * m_CancelledIds; Tick later updates the tinkers and moves the completed ones to m_EffectPool for
 * reuse. Start and Cancel must clear m_IsAtRest, or Tick would return early and never get to their
 * changes. RemoveAllStatus ends everything without waiting for Tick.
 */
#include "battle/skills/status/VornActorStatusEffect.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/StatusVisuals.h"
#include "data/masterdata/Rows.h"
#include "engine/core/Guard.h"
#include "framework/core/ZarnFramework.h"

namespace battle {

using data::EffectCancelType;
using data::EffectGroup;
using data::EffectKey;
using data::EffectStackType;
using data::EffectType;
using net::EffectOriginType;
using Ids = VornActorStatusEffect::Ids;

namespace {

// The other types change a skill instead of an actor.
bool IsStatus(const data::Effect& effect) {
  return effect.Type != EffectType::Charge && effect.Type != EffectType::Summon &&
         effect.Type != EffectType::Enhance;
}

// Here -1 is a marker and not a length of time. A duration of 0 passes only for a key that works
// in an instant; any other row is reported and its status does not start.
bool HasUsableDuration(const data::SkillEffect& row, const data::Effect& effect) {
  if (row.Duration > 0 || row.Duration == -1) return true;
  if (row.Duration == 0 && WorksInAnInstant(effect.Key)) return true;
  VornSkillManager::ReportOnce("Skill effect " + std::to_string(row.Id) + " (" + effect.Name +
                               ") needs a duration above 0, or -1");
  return false;
}

bool IsSameKind(const EffectTinker& tinker, const data::Effect& effect) {
  return tinker.IsRunning() && tinker.RefEffect->Group == effect.Group &&
         tinker.RefEffect->Key == effect.Key;
}

// With Max, an equal value also replaces the running status. With Refresh, the new duration must
// exceed the time left: a running Duration of 10 at Timer 4, with a DelayTime of 1, gives 7, so a
// row with 8 restarts it and a row with 7 does not. Under any other rule the running status stays.
bool Replaces(const data::SkillEffect& row, EffectStackType rule, const EffectTinker& running) {
  if (rule == EffectStackType::Max) return running.RefSkillEffect->EffectValue <= row.EffectValue;
  return rule == EffectStackType::Refresh &&
         (running.Duration == -1 ||
          row.Duration > running.Duration + row.DelayTime - running.Timer);
}

// These are stored by their row or their caster, so only their own end removes them.
bool IsBoundToItsSource(const data::Effect& effect) {
  return effect.Key == EffectKey::Immunity || effect.Key == EffectKey::DamageReceiver;
}

// The id matters only for rules of type Skill or Item. An Item rule for id 7 ignores item 8, while
// a Move rule applies whatever id is passed. An effect without a list of rules is not cancelled by
// any cause.
bool IsCancelledBy(const data::Effect& effect, EffectCancelType cause, int32_t id) {
  if (!effect.EffectCancels) return false;
  return std::ranges::any_of(effect.EffectCancels, [=](const Shared<data::EffectCancel>& rule) {
    const bool namesItsCause =
        rule->CancelType == EffectCancelType::Skill || rule->CancelType == EffectCancelType::Item;
    return HasAny(cause, rule->CancelType) && (!namesItsCause || rule->CancelTypeId == id);
  });
}

}  // namespace

VornActorStatusEffect::VornActorStatusEffect(VornActorBase& self)
    : DamageReceivers(self), m_Self(self) {}

void VornActorStatusEffect::ApplyStatus(const StatusApplication& application) {
  const Shared<data::Effect> effect = VornSkillManager::EffectOf(*application.SkillEffect);
  if (effect && IsStatus(*effect)) ApplyStatusInternal(application, effect);
}

// The effect found here takes the place of the one that the row names, but the row still supplies
// the duration and the RefAttribute that are checked next. If no effect matches, nothing starts.
void VornActorStatusEffect::ApplyStatus(const StatusApplication& application, EffectGroup group,
                                        EffectKey key, EffectStackType stackType, EffectType type) {
  const auto first = data::FindRowWhere<data::Effect>([=](const data::Effect& row) {
    return row.Group == group && row.Key == key && row.StackType == stackType && row.Type == type;
  });
  if (first) ApplyStatusInternal(application, first);
}

void VornActorStatusEffect::ApplyStatusInternal(const StatusApplication& application,
                                                const Shared<data::Effect>& effect) {
  const data::SkillEffect& row = *application.SkillEffect;
  if (!HasUsableDuration(row, *effect)) return;
  // RefAttribute is part of the comparison, so two statuses with the same group and key but
  // different attributes run side by side and do not replace each other.
  const auto rival = std::ranges::find_if(m_Tinkers, [&](const Shared<EffectTinker>& tinker) {
    return IsSameKind(*tinker, *effect) && tinker->RefSkillEffect->RefAttribute == row.RefAttribute;
  });
  // None and Stack add a tinker even if a rival is running. The other rules keep one and let
  // Replaces decide whether the newcomer takes over.
  if (rival == m_Tinkers.end() || effect->StackType == EffectStackType::None ||
      effect->StackType == EffectStackType::Stack) {
    Start(AddTinker(), application, effect);
  } else if (Replaces(row, effect->StackType, **rival)) {
    Replace(**rival, application, effect);
  }
}

// Goes around the stacking rules and the duration check, so each call whose effect is found adds
// another tinker.
void VornActorStatusEffect::UpdateStatus(const StatusApplication& application) {
  const Shared<data::Effect> effect = VornSkillManager::EffectOf(*application.SkillEffect);
  if (effect) Start(AddTinker(), application, effect);
}

// Normally the running tinker is initialised again and keeps its place in the list. One that is
// bound to its source must go through its own end, so it is marked and the new status gets a
// separate tinker. The reference stays valid when AddTinker enlarges the list, because the list
// holds pointers.
void VornActorStatusEffect::Replace(EffectTinker& running, const StatusApplication& application,
                                    const Shared<data::Effect>& effect) {
  running.ForceEnd = IsBoundToItsSource(*effect);
  Start(running.ForceEnd ? AddTinker() : running, application, effect);
}

// Takes a finished tinker from the pool, or creates one if the pool is empty. The UId is new each
// time, so visuals that are still registered for the former use of the object are not confused
// with the new status.
EffectTinker& VornActorStatusEffect::AddTinker() {
  if (m_EffectPool.empty()) m_EffectPool.push_back(engine::New<EffectTinker>());
  m_Tinkers.push_back(std::move(m_EffectPool.back()));
  m_EffectPool.pop_back();
  m_Tinkers.back()->UId = m_EffectTinkerUniqueId++;
  return *m_Tinkers.back();
}

void VornActorStatusEffect::Start(EffectTinker& tinker, const StatusApplication& application,
                                  const Shared<data::Effect>& effect) {
  m_IsAtRest = false;
  tinker.Initialise(application, effect);
  // Only ever switched on here. A cancel by movement switches it off again.
  m_AllowCancelMove |= IsCancelledBy(*effect, EffectCancelType::Move, 0);
  // The visuals get the time that is left, because a status may start with a Timer above 0. With
  // DelayTime 2, Duration 10 and Timer 0.5, the delay is 1.5 and the duration 8; at Timer 5 the
  // delay is 0 and the duration 5. A duration of -1 is passed on unchanged.
  const float delay = std::max(tinker.RefSkillEffect->DelayTime - tinker.Timer, 0.0f);
  const float duration = tinker.Duration == -1 ? -1 : tinker.Duration - tinker.Timer - delay;
  StatusVisuals::Current().AddStatusEffect(tinker.UId, m_Self, effect, duration, delay);
}

// Leaves the tinker in m_Tinkers, so callers may cancel while they loop over that list. The noted
// pair of origin and row id is what CancelChildrenStatus looks for as a parent.
void VornActorStatusEffect::Cancel(EffectTinker& tinker) {
  m_IsAtRest = false;
  tinker.ForceEnd = true;
  m_CancelledIds.push_back({tinker.OriginType, tinker.RefSkillEffect->Id});
}

// Starts a new list of ids, cancels the running statuses that pass both the mask and the test, and
// then follows their children. The mask applies only to this first step; children are found by the
// origin of their parent.
template <class Test>
const Ids& VornActorStatusEffect::CancelWhere(EffectOriginType mask, Test matches) {
  m_CancelledIds.clear();
  for (const Shared<EffectTinker>& tinker : m_Tinkers) {
    if (tinker->IsRunning() && HasAny(mask, tinker->OriginType) && matches(*tinker->RefEffect))
      Cancel(*tinker);
  }
  CancelChildrenStatus();
  return m_CancelledIds;
}

// The list grows during the loop, so grandchildren are included.
void VornActorStatusEffect::CancelChildrenStatus() {
  // Uses an index and a copy of the parent, because Cancel appends to m_CancelledIds and may move
  // its elements. If row 20 has parent 10 and row 30 has parent 20, cancelling 10 adds 20, and the
  // next round adds 30.
  for (std::size_t i = 0; i < m_CancelledIds.size(); ++i) {
    const StatusId parent = m_CancelledIds[i];
    for (const Shared<EffectTinker>& tinker : m_Tinkers) {
      // An id of 0 is left out, because it would match the statuses whose ParentEffectId is 0,
      // which means those without a parent.
      if (parent.SkillEffect != 0 && tinker->IsRunning() &&
          StatusId{tinker->OriginType, tinker->RefSkillEffect->ParentEffectId} == parent) {
        Cancel(*tinker);
      }
    }
  }
}

// Cancels at most one status, the earliest in the list, so of several stacked copies the others go
// on. The caller has to clear m_CancelledIds before and cancel the children afterwards.
void VornActorStatusEffect::CancelFirst(EffectOriginType mask, int32_t skillEffectId) {
  const auto first = std::ranges::find_if(m_Tinkers, [=](const Shared<EffectTinker>& tinker) {
    return tinker->IsRunning() && tinker->RefSkillEffect->Id == skillEffectId &&
           HasAny(mask, tinker->OriginType);
  });
  if (first != m_Tinkers.end()) Cancel(**first);
}

const Ids& VornActorStatusEffect::CancelStatus(EffectOriginType mask, EffectCancelType cancelType,
                                               int32_t cancelTypeId) {
  // The first cancel by movement uses up the flag and searches. Further steps return at once,
  // until Start meets another effect that movement cancels.
  if (HasAny(cancelType, EffectCancelType::Move) && !std::exchange(m_AllowCancelMove, false)) {
    // Without this the caller would receive the ids of an earlier cancel.
    m_CancelledIds.clear();
    return m_CancelledIds;
  }
  return CancelWhere(mask, [=](const data::Effect& effect) {
    return IsCancelledBy(effect, cancelType, cancelTypeId);
  });
}

const Ids& VornActorStatusEffect::CancelStatus(EffectOriginType mask, EffectGroup group) {
  return CancelWhere(mask, [=](const data::Effect& effect) { return effect.Group == group; });
}

const Ids& VornActorStatusEffect::CancelStatus(EffectOriginType mask, EffectType type) {
  return CancelWhere(mask, [=](const data::Effect& effect) { return effect.Type == type; });
}

const Ids& VornActorStatusEffect::CancelStatus(EffectOriginType mask, EffectKey key) {
  return CancelWhere(mask, [=](const data::Effect& effect) { return effect.Key == key; });
}

const Ids& VornActorStatusEffect::CancelStatusByEffectId(EffectOriginType mask, int32_t effectId) {
  return CancelWhere(mask, [=](const data::Effect& effect) { return effect.Id == effectId; });
}

const Ids& VornActorStatusEffect::CancelAllStatus(EffectOriginType mask) {
  return CancelWhere(mask, [](const data::Effect&) { return true; });
}

const Ids& VornActorStatusEffect::CancelStatus(
    EffectOriginType mask, std::span<const Shared<data::SkillEffect>> skillEffects) {
  m_CancelledIds.clear();
  // The ids of all rows are collected first, so that one pass afterwards finds the children of
  // each of them.
  for (const Shared<data::SkillEffect>& skillEffect : skillEffects)
    CancelFirst(mask, skillEffect->Id);
  CancelChildrenStatus();
  return m_CancelledIds;
}

const Ids& VornActorStatusEffect::CancelStatusBySkillEffectId(EffectOriginType mask,
                                                              int32_t skillEffectId) {
  m_CancelledIds.clear();
  CancelFirst(mask, skillEffectId);
  CancelChildrenStatus();
  return m_CancelledIds;
}

void VornActorStatusEffect::Tick(float elapsed) {
  // Once at rest, the tinkers are not examined again until Start or Cancel clears the flag. An
  // empty list counts as resting too.
  m_IsAtRest = m_IsAtRest || std::ranges::all_of(
                                 m_Tinkers, [](const auto& tinker) { return tinker->IsResting(); });
  if (m_IsAtRest) return;
  {
    // A copy, because a trigger can kill the owner or apply further statuses.
    const Scratch<Shared<EffectTinker>> ticking(m_Tinkers);
    // The newest status is updated first. IsCompleted is read just before each update, because the
    // trigger of one status can complete another that is still waiting in the copy.
    for (auto tinker = ticking.rbegin(); tinker != ticking.rend(); ++tinker) {
      if (!(*tinker)->IsCompleted) engine::Guard([&] { (*tinker)->Tick(m_Self, elapsed); });
    }
  }
  // The statistics are calculated once, after all completed statuses have left the list, however
  // many there were.
  if (DropCompleted()) m_Self.ActorStatistics().CalculateStatistics();
}

bool VornActorStatusEffect::DropCompleted() {
  bool hasDropped = false;
  // Searches from the start after each removal, since erasing makes the iterator invalid.
  for (;;) {
    const auto found =
        std::ranges::find_if(m_Tinkers, [](const auto& tinker) { return tinker->IsCompleted; });
    if (found == m_Tinkers.end()) return hasDropped;
    // Keeps the tinker alive after it is erased. It enters the pool only after StopShowing has
    // read it, so that it cannot be handed out for a new status before that.
    const Shared<EffectTinker> ended = *found;
    m_Tinkers.erase(found);
    StopShowing(*ended, false);
    m_EffectPool.push_back(ended);
    hasDropped = true;
  }
}

// A group stays visible until only passive statuses are left.
void VornActorStatusEffect::StopShowing(const EffectTinker& ended, bool isForced) {
  StatusVisuals& visuals = StatusVisuals::Current();
  visuals.RemoveWaitingStatusEffect(ended.UId, m_Self);
  const data::Effect& effect = *ended.RefEffect;
  const bool isByKey = IsShownByKey(effect.Group);
  // The ended status must already be out of m_Tinkers, or it would count as still shown. A passive
  // status keeps the display only for another passive one: if an active status ends and a passive
  // one of its group remains, the display goes.
  const bool isStillShown = std::ranges::any_of(m_Tinkers, [&](const Shared<EffectTinker>& other) {
    return other->RefEffect->Group == effect.Group &&
           (!isByKey || other->RefEffect->Key == effect.Key) &&
           (!other->IsPassive || ended.IsPassive);
  });
  if (isStillShown) return;
  visuals.RemoveStatusEffect(m_Self, effect.Group, isByKey ? effect.Key : EffectKey::None,
                             isForced);
}

// The object is not reused, because a removed status may be in the middle of its own update.
void VornActorStatusEffect::RemoveAllStatus() {
  // Each status leaves the list before its End runs, so code called from there no longer finds it.
  // Testing for an empty list each time also covers statuses that are added meanwhile.
  while (!m_Tinkers.empty()) {
    const Shared<EffectTinker> last = m_Tinkers.back();
    m_Tinkers.pop_back();
    last->ForceEnd = true;
    last->End(m_Self);
    StopShowing(*last, true);
  }
  StatusVisuals::Current().RemoveAllWaitingStatusEffect(m_Self);
  m_Self.ActorStatistics().CalculateStatistics();
}

bool VornActorStatusEffect::IsImmune(const Resistance& resistance) {
  // A Percent of 30 resists the draws 1 to 30. With 0 nothing is resisted, because the lowest draw
  // is 1.
  if (resistance.Percent < RuleDice().NextInt(1, 101)) return false;
  OnShowTextStatus(
      {.Text = "Immune " + std::string(resistance.Name), .Color = engine::Color::Grey});
  return true;
}

bool VornActorStatusEffect::CheckImmunity(EffectImmunityType type) {
  return IsImmune(ResistanceTo(type));
}

// An unknown effect counts as not resisted and makes no draw.
bool VornActorStatusEffect::CheckImmunity(int32_t effectId) {
  const Shared<data::Effect> effect = VornSkillManager::GetEffectData(effectId);
  return effect && IsImmune(ResistanceTo(*effect));
}

// Makes a single check for the whole list. The first effect that has a group decides, even if a
// later one would be resisted; if none has a group, the first entry decides. An empty list is not
// resisted.
bool VornActorStatusEffect::CheckImmunity(std::span<const Shared<data::SkillEffect>> skillEffects) {
  for (const Shared<data::SkillEffect>& skillEffect : skillEffects) {
    const Shared<data::Effect> effect = VornSkillManager::GetEffectData(skillEffect->EffectId);
    if (effect && effect->Group != EffectGroup::None) return CheckImmunity(effect->Id);
  }
  return !skillEffects.empty() && CheckImmunity(skillEffects[0]->EffectId);
}

// Includes cancelled statuses that have not been dropped yet. The result is a separate list, so
// the caller can apply or remove statuses while looping over it.
std::vector<Shared<EffectTinker>> VornActorStatusEffect::GetEffectTinker(EffectGroup group) const {
  std::vector<Shared<EffectTinker>> tinkers;
  std::ranges::copy_if(
      m_Tinkers, std::back_inserter(tinkers),
      [=](const Shared<EffectTinker>& tinker) { return tinker->RefEffect->Group == group; });
  return tinkers;
}

float VornActorStatusEffect::GetEffectTinkerLastTimer(EffectGroup group) const {
  float longest = -1;
  for (const Shared<EffectTinker>& tinker : m_Tinkers) {
    if (tinker->RefEffect->Group == group) longest = std::max(longest, tinker->Timer);
  }
  return longest;
}

engine::List<Shared<net::EffectStatusData>> VornActorStatusEffect::Snapshot() const {
  auto records = engine::List<Shared<net::EffectStatusData>>::New();
  for (const Shared<EffectTinker>& tinker : m_Tinkers) {
    if (!tinker->IsRunning()) continue;
    const auto record = engine::New<net::EffectStatusData>();
    record->ActorId = m_Self.UID();
    record->ActorType = uint8_t(m_Self.ActorType());
    record->CasterId = tinker->CasterId;
    record->CasterType = uint8_t(tinker->CasterType);
    record->DamageCause = tinker->DamageCaused;
    *record->TargetPosition = net::Position(tinker->TargetPosition);
    record->SkillEffectId = tinker->RefSkillEffect->Id;
    // Sent together with Duration, so that the receiver can work out the time left, as Start does,
    // and need not begin from 0.
    record->Timer = tinker->Timer;
    record->NextTrigger = tinker->NextTrigger;
    record->OriginType = tinker->OriginType;
    record->IsPassive = tinker->IsPassive;
    record->Duration = tinker->Duration;
    record->Value = tinker->Value;
    records.Add(record);
  }
  return records;
}

// Removing the pair first keeps it unique, so adding the same tinker twice counts once. With
// tinkers 4 and 9 under one key the count is 2, and it falls to 1 when 4 is removed.
void VornActorStatusEffect::AddEffectStack(EffectKey key, int32_t tinkerId) {
  RemoveEffectStack(key, tinkerId);
  m_EffectStacks.emplace_back(key, tinkerId);
}

void VornActorStatusEffect::RemoveEffectStack(EffectKey key, int32_t tinkerId) {
  std::erase(m_EffectStacks, std::pair(key, tinkerId));
}

int32_t VornActorStatusEffect::GetEffectStackCount(EffectKey key) const {
  return int32_t(std::ranges::count(m_EffectStacks, key, &std::pair<EffectKey, int32_t>::first));
}

// Removes only the listeners; the statuses go on running.
void VornActorStatusEffect::ResetAllCallback() {
  OnEffectStart.Clear();
  OnEffectStop.Clear();
  OnShowTextStatus.Clear();
  OnClearTextStatus.Clear();
}

}  // namespace battle
