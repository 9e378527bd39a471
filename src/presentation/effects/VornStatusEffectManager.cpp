/*
 * Shows status effects on actors by a particle, a sound and a colour, and tells the actor's own
 * status record when they start and stop. AddStatusEffect keeps a delayed effect in m_Waiting,
 * then calls Show, which adds an entry to m_Shown. Hide takes the entry out and undoes its
 * particle, colour and looping sound. An actor has at most one entry for a group, or for a group
 * and key if the group is shown by key, because Show hides the old one first.
 */
#include "presentation/effects/VornStatusEffectManager.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/ActorLife.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "presentation/effects/HeldEffect.h"

namespace presentation {

using battle::IsShownByKey;
using data::EffectGroup;
using data::EffectKey;
using engine::Ref;
using engine::Shared;
using Lasts = StatusEffectObjectDurationType;

REGISTER_CLASS(VornStatusEffectObject, "Zarn.Vorn.StatusEffect.VornStatusEffectObject");
REGISTER_CLASS(VornStatusEffectManager, "Zarn.Vorn.StatusEffect.VornStatusEffectManager");

Shared<VornStatusEffectObject> VornStatusEffectManager::GetStatusEffectObject(
    const std::string& name) {
  // The reference points into the cache, so the loaded look is stored there directly. If loading
  // gives nothing, the next call tries again.
  Shared<VornStatusEffectObject>& look = m_Looks[name];
  if (!look) {
    look = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()
               ->Loader()
               ->LoadAssetBundleAsset<VornStatusEffectObject>(
                   "ScriptableObject/StatusEffect/Status" + name, true);
  }
  return look;
}

Shared<VornStatusEffectObject> VornStatusEffectManager::GetStatusEffectObject(
    const data::Effect& effect) {
  // These two groups have no look. For groups shown by key the asset is named after the key, and
  // for others after the group, so all keys of such a group share one look.
  if (effect.Group == EffectGroup::None || effect.Group == EffectGroup::Passive) return nullptr;
  return GetStatusEffectObject(IsShownByKey(effect.Group) ? engine::EnumText(effect.Key)
                                                          : engine::EnumText(effect.Group));
}

void VornStatusEffectManager::AddStatusEffect(int32_t tinkerUID, Actor& actor,
                                              const Shared<data::Effect>& effect, float duration,
                                              float delay) {
  // A new effect with the same UID replaces the one still waiting. The delayed call comes back
  // here with a delay of 0, and so also drops its own entry.
  RemoveWaitingStatusEffect(tinkerUID, actor);
  if (delay > 0) {
    m_Waiting.push_back({&actor, tinkerUID, CallAfter(delay, [=, this, owner = Ref(&actor)] {
                           if (owner) AddStatusEffect(tinkerUID, *owner, effect, duration, 0);
                         })});
  } else if (battle::IsStanding(actor)) {
    Show(actor, effect, duration);
  } else {
    // An actor that no longer stands loses all its waiting effects, not just this one.
    RemoveAllWaitingStatusEffect(actor);
  }
}

void VornStatusEffectManager::Show(Actor& actor, const Shared<data::Effect>& effect,
                                   float duration) {
  // The status record is told first, because the effect counts even if it has no look to show.
  actor.ActorStatusEffect().OnEffectStart(effect, duration);
  const Shared<VornStatusEffectObject> look = GetStatusEffectObject(*effect);
  // An effect without a duration is still shown if its look brings its own time. With a duration
  // of 0, a ByDuration look of 3 seconds runs for 3 seconds, while a ByStatusEffectDuration look
  // does not appear.
  if (!look || (duration <= 0 && look->DurationType == Lasts::ByStatusEffectDuration)) return;
  // Forced, so that the old entry goes even while its timer is running.
  Hide(actor, effect->Group, effect->Key, true);

  StatusEffectData shown{
      &actor, effect->Group, effect->Key, look,
      AttachLasting(look->StatusParticleName, actor.GetObject(), look->IsAttachRotation)};
  if (look->IsLoop) {
    actor.AC->PlayAudio(look->StatusSFX, true);
  } else {
    actor.AC->PlayOneShot(look->StatusSFX);
  }
  // Looks that last as long as the status effect get no timer and wait for RemoveStatusEffect.
  // Others use the look's duration or that of the particle, which counts as 0 if there is no
  // particle.
  if (look->DurationType != Lasts::ByStatusEffectDuration) {
    const ParticleEffect* particle = StillShown(shown.Particle);
    const float seconds = look->DurationType == Lasts::ByDuration ? look->Duration
                          : particle                              ? particle->GetParticleDuration()
                                                                  : 0;
    shown.TimedRemoval = CallAfter(seconds, [this, owner = Ref(&actor), effect] {
      if (owner) RemoveStatusEffect(*owner, effect->Group, effect->Key, true);
    });
  }
  // Entries whose actor has been destroyed are cleaned up here, as no removal for that actor will
  // find them.
  std::erase_if(m_Shown, [](const StatusEffectData& old) { return !old.Owner; });
  m_Shown.push_back(shown);
  if (look->IsApplyActorColor) actor.SetMaterialColor(look->StatusColor);
}

void VornStatusEffectManager::RemoveStatusEffect(Actor& actor, EffectGroup group, EffectKey key,
                                                 bool isForceRemove) {
  actor.ActorStatusEffect().OnEffectStop(group, key);
  Hide(actor, group, key, isForceRemove);
}

void VornStatusEffectManager::Hide(Actor& actor, EffectGroup group, EffectKey key, bool isForced) {
  const auto found = std::ranges::find_if(m_Shown, [&](const StatusEffectData& shown) {
    return shown.Owner == &actor && shown.Group == group &&
           (!IsShownByKey(group) || shown.Key == key);
  });
  // A look with a running timer outlives the status effect itself: an unforced removal leaves it,
  // and the timer removes it later by force.
  if (found == m_Shown.end() || (found->TimedRemoval.IsRunning() && !isForced)) return;
  // Copied because erasing invalidates the iterator. The entry must be gone before the colour is
  // updated, or its own colour would be picked again.
  StatusEffectData shown = *found;
  m_Shown.erase(found);
  shown.TimedRemoval.Stop();
  EndShowing(shown.Particle);
  if (shown.Look->IsApplyActorColor) UpdateActorStatusColor(actor);
  if (shown.Look->IsLoop) actor.AC->StopAudio();
}

// The colour of the newest entry that has one wins, and white restores the actor when none is
// left. If a red look is added after a green one and then removed, the actor turns green again.
void VornStatusEffectManager::UpdateActorStatusColor(Actor& actor) const {
  engine::Color color = engine::Color::White;
  for (const StatusEffectData& shown : m_Shown) {
    if (shown.Owner == &actor && shown.Look->IsApplyActorColor) color = shown.Look->StatusColor;
  }
  actor.SetMaterialColor(color);
}

// Entries of destroyed actors go as well, whatever the test says. The delay is stopped along with
// its entry so that the effect does not start later.
template <class Test>
void VornStatusEffectManager::StopWaiting(Test matches) {
  std::erase_if(m_Waiting, [&](const Waiting& waiting) {
    const bool goes = !waiting.Owner || matches(waiting);
    if (goes) StopRoutine(waiting.Delay);
    return goes;
  });
}

void VornStatusEffectManager::RemoveWaitingStatusEffect(int32_t tinkerUID, Actor& actor) {
  StopWaiting([&](const Waiting& waiting) {
    return waiting.Owner == &actor && waiting.TinkerUID == tinkerUID;
  });
}

void VornStatusEffectManager::RemoveAllWaitingStatusEffect(Actor& actor) {
  StopWaiting([&](const Waiting& waiting) { return waiting.Owner == &actor; });
}

void VornStatusEffectManager::SetReturnWhenParentIsInactive(Actor& actor, bool flag) {
  for (const StatusEffectData& shown : m_Shown) {
    ParticleEffect* particle = StillShown(shown.Particle);
    if (particle && shown.Owner == &actor) particle->ReturnWhenParentIsInactive = flag;
  }
}

// Replaces the particles with new copies but leaves timers and sounds alone, so a timed look still
// ends when planned. The flag is set afterwards because the new copies do not have it yet.
void VornStatusEffectManager::ReAttachStatusParticle(Actor& actor, bool flag) {
  for (StatusEffectData& shown : m_Shown) {
    if (shown.Owner != &actor) continue;
    EndShowing(shown.Particle);
    shown.Particle = AttachLasting(shown.Look->StatusParticleName, actor.GetObject(),
                                   shown.Look->IsAttachRotation);
  }
  SetReturnWhenParentIsInactive(actor, flag);
  UpdateActorStatusColor(actor);
}

void VornStatusEffectManager::Clear() {
  // Walks over a copy, because RemoveStatusEffect erases from m_Shown. Entries without an owner
  // are skipped and dropped by the clear below.
  for (const StatusEffectData& shown : std::vector(m_Shown)) {
    if (shown.Owner) RemoveStatusEffect(*shown.Owner, shown.Group, shown.Key, true);
  }
  m_Shown.clear();
  StopWaiting([](const Waiting&) { return true; });
}

}  // namespace presentation
