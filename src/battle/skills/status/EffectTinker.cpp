/*
 * Keeps the clock of one status and calls its handler through Effecting. Initialise copies the
 * timing from the row and works out the value. Each Tick then fires a trigger that is due, checks
 * for the end, and advances the timer, in that order. Actors are stored as id and type and looked
 * up at each use, so one that has left gives null.
 */
#include "battle/skills/status/EffectTinker.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorBase.h"
#include "battle/skills/ActorLife.h"
#include "battle/skills/status/EffectHandlers.h"

namespace battle {

using data::RefAttribute;

namespace {

// The same mark serves Duration (no end), Interval (no repetition) and NextTrigger (nothing more
// to fire).
constexpr float Never = -1;

void Name(const VornActorBase* actor, int32_t& id, int32_t& type) {
  id = actor ? actor->UID() : -1;
  type = actor ? actor->ActorType() : 0;
}

}  // namespace

void EffectTinker::Initialise(const StatusApplication& application, Shared<data::Effect> effect) {
  const data::SkillEffect& row = *application.SkillEffect;
  RefEffect = std::move(effect);
  RefSkillEffect = application.SkillEffect;
  Name(application.Caster, CasterId, CasterType);
  Name(application.Caster ? application.Caster->AssistActor().Get() : nullptr, AssistCasterId,
       AssistCasterType);
  Name(application.Target, TargetId, TargetType);

  Timer = application.Timer;
  // 0 means a new status, which waits for the row's delay. A status taken over from the server may
  // bring -1 instead, which Tick recognises as already fired.
  NextTrigger = application.NextTrigger == 0 ? row.DelayTime : application.NextTrigger;
  // The delay is added because Timer starts before it. With a duration of 3 and a delay of 1, the
  // status ends at 4 and still lasts 3 seconds.
  Duration = row.Duration == Never ? Never : row.Duration + row.DelayTime;
  // An interval of 0 would trigger in every frame.
  Interval = row.RefreshTime > 0 ? row.RefreshTime : Never;
  Chance = row.Chance;
  DamageCaused = application.DamageCaused;
  ValueType = row.EffectValueType;
  OriginType = application.OriginType;
  IsPassive = application.IsPassive;
  ForceEnd = IsApplyOnce = IsCompleted = false;
  TargetPosition = application.TargetPosition;
  // Has to come last: it reads the row, ValueType, DamageCaused and TargetPosition set above.
  WorkOutValue(application);
}

void EffectTinker::WorkOutValue(const StatusApplication& application) {
  const RefAttribute attribute = RefSkillEffect->RefAttribute;
  Value = RefSkillEffect->EffectValue;
  CenterPosition = {};
  if (ValueType == net::EffectValueType::Meter) {
    const VornActorBase* centre = attribute == RefAttribute::Caster   ? application.Caster
                                  : attribute == RefAttribute::Target ? application.Target
                                                                      : nullptr;
    CenterPosition = centre ? centre->Position() : TargetPosition;
  } else if (ValueType == net::EffectValueType::Percent) {
    // A value of 20 with 150 damage caused gives 30. Percentages of other attributes, MaxHP aside,
    // stay as they are in the row.
    if (attribute == RefAttribute::DamageCause) Value = Value / 100 * float(DamageCaused);
    if (attribute == RefAttribute::MaxHP && application.Target) {
      Value = Value / 100 * float(application.Target->Static().MaxHitPoint);
    }
  }
}

bool EffectTinker::IsResting() const {
  return Duration == Never && !ForceEnd && !IsCompleted &&
         (IsApplyOnce || RefSkillEffect->RefAttribute == RefAttribute::SkillEnhance);
}

// A trigger that falls exactly on Duration still fires, because Tick checks for the end
// afterwards.
bool EffectTinker::IsDue() const {
  return !IsApplyOnce && !ForceEnd && Timer >= NextTrigger &&
         (Timer <= Duration || Duration == Never || IsOverdueStart()) &&
         RefSkillEffect->RefAttribute != RefAttribute::SkillEnhance;
}

// The timer advances by whole frames, so it can skip a short effect with a delay.
bool EffectTinker::IsOverdueStart() const {
  // NextTrigger still equals the delay only until the first trigger of a limited status. With a
  // delay of 0.5 and a duration of 0, a frame from 0.49 to 0.52 passes the end at 0.5, yet the
  // effect fires once.
  return NextTrigger == RefSkillEffect->DelayTime;
}

void EffectTinker::Tick(VornActorBase& owner, float elapsed) {
  if (IsDue()) {
    // What happened before this phone saw the actor is not repeated.
    const bool isPast = NextTrigger == Never && WorksInAnInstant(RefEffect->Key);
    const bool isUnlimited = Duration == Never;
    // An unlimited status measures from its last trigger, so its timer does not grow for the whole
    // match. A limited one keeps counting and adds Interval to NextTrigger.
    if (isUnlimited) Timer = 0;
    NextTrigger = isUnlimited || Interval == Never ? Interval : NextTrigger + Interval;
    IsApplyOnce = NextTrigger == Never;
    const bool revives = RefEffect->Key == data::EffectKey::Resurrection;
    // The schedule has already moved on, so a trigger that comes while the owner is not standing
    // is lost, not postponed.
    if (!isPast && (IsStanding(owner) || revives)) Effecting(*this, owner, false);
  }
  // Checked after the trigger, so a status with duration 0 fires and ends in the same Tick.
  if (ForceEnd || (Duration != Never && Duration <= Timer)) End(owner);
  if (Duration != Never || NextTrigger != Never) Timer += elapsed;
}

void EffectTinker::End(VornActorBase& owner) {
  // The flag is set before the handler runs, so a second call does nothing and IsRunning is
  // already false inside the handler.
  if (!std::exchange(IsCompleted, true)) Effecting(*this, owner, true);
}

VornActorBase* EffectTinker::Caster() const {
  return FindActor(CasterId, CasterType).Get();
}

VornActorBase* EffectTinker::Target() const {
  return FindActor(TargetId, TargetType).Get();
}

VornActorBase* EffectTinker::AssistCaster() const {
  return FindActor(AssistCasterId, AssistCasterType).Get();
}

}  // namespace battle
