/*
 * Turns two events of the area system into particles and keeps a list of those that are running.
 * An entry is identified by its owner, which is an area or an actor, and by the kind of area. Find
 * first drops the entries whose effect has ended, so an effect that went back to its pool by
 * itself can be shown again.
 */
#include "presentation/effects/AreaParticles.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "presentation/effects/HeldEffect.h"

namespace presentation {

using net::ZarnAreaEffect;

namespace {

const char* ParticleOnActor(ZarnAreaEffect kind) {
  switch (kind) {
    case ZarnAreaEffect::SpeedPlate:
      return "P_Speed";
    case ZarnAreaEffect::HealingCircle:
      return "P_Heal";
    case ZarnAreaEffect::PosionSwamp:
      return "P_Poison";
    case ZarnAreaEffect::MudField:
      return "P_Mud";
    default:
      return "";
  }
}

}  // namespace

void AreaParticles::OnCreate() {
  battle::VornAreaEffectSystem& areas = battle::VornAreaEffectSystem::I();
  areas.OnAreaInSight.Add(this, &AreaParticles::OnAreaInSight);
  areas.OnActorInArea.Add(this, &AreaParticles::OnActorInArea);
}

const AreaParticles::Shown* AreaParticles::Find(const engine::Component& owner,
                                                ZarnAreaEffect kind) {
  std::erase_if(m_Shown, [](const Shown& shown) { return StillShown(shown.Particle) == nullptr; });
  const auto found = std::ranges::find_if(
      m_Shown, [&](const Shown& shown) { return shown.Owner == &owner && shown.Kind == kind; });
  // Points into m_Shown, so use it before the list changes.
  return found == m_Shown.end() ? nullptr : &*found;
}

void AreaParticles::OnAreaInSight(battle::AreaEffect& area, bool isInSight) {
  // Ends the earlier effect even if the area is in sight, so a repeated event does not show two.
  // The entry itself stays until the next Find removes it.
  if (const Shown* shown = Find(area, area.Info.EffectKey)) EndShowing(shown->Particle);
  if (!isInSight) return;
  // The effect is part of the map, so it is shown even if the player has switched off skill
  // effects.
  const auto effect =
      ParticleEffectManager::GetParticleEffect(ParticleEffectType::Effect, area.ParticleName, true);
  if (!effect) return;
  effect->ReturnWhenParentIsInactive = true;
  effect->Attach(&area.GetObject(), {0, 0.1f, 0});
  m_Shown.push_back({&area, area.Info.EffectKey, Hold(effect)});
}

void AreaParticles::OnActorInArea(battle::VornActorBase& actor, ZarnAreaEffect kind,
                                  bool isInside) {
  const Shown* shown = Find(actor, kind);
  if (shown && !isInside) EndShowing(shown->Particle);
  // A repeated event for an actor that is still inside keeps the running effect. If no effect
  // could be attached, the empty entry disappears at the next Find and a later event tries again.
  if (!shown && isInside) {
    m_Shown.push_back(
        {&actor, kind, AttachLasting(ParticleOnActor(kind), actor.GetObject(), false)});
  }
}

}  // namespace presentation
