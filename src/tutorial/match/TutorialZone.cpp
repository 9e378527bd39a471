/*
 * Applies the tutorial's zone events to the play zone client and hurts the local character at
 * intervals while it is outside. The area's enter and exit callbacks set m_IsOutside through
 * SetOutside, and Update reads it together with the damage and interval from the latest
 * SetupPlayZoneEvent.
 */
#include "tutorial/match/TutorialZone.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/world/zone/PlayzoneArea.h"
#include "engine/core/Time.h"
#include "net/protocol/map/PlayZoneRecords.h"
#include "presentation/map/VornPlayzoneSystemClient.h"

namespace tutorial {

using engine::New;

TutorialZone::TutorialZone(presentation::VornPlayzoneSystemClient& playZone)
    : m_PlayZone(playZone) {
  const auto area = playZone.CurrentCircle->GetOrAddComponent<battle::PlayzoneArea>();
  area->IsTutorial = true;
  area->OnPlayerEnterPlayzone.Add(this, [this](const auto&) { SetOutside(false); });
  area->OnPlayerExitPlayzone.Add(this, [this](const auto&) { SetOutside(true); });
  framework::ZarnDomainEventSystem::RegisterDomainEventHandler(this);
}

void TutorialZone::SetOutside(bool isOutside) {
  // Fades the damage layer only on a real change, so repeated callbacks of the same kind don't
  // restart the fade.
  if (std::exchange(m_IsOutside, isOutside) == isOutside) return;
  isOutside ? m_PlayZone.ZoneDamageLayer->FadeIn() : m_PlayZone.ZoneDamageLayer->FadeOut();
}

void TutorialZone::Update() {
  m_CachedTime += engine::Time::Delta();
  if (m_CachedTime <= m_Harm.IntervalTime) return;
  // Subtracting keeps the remainder: with an interval of 1 s, a time of 1.02 s leaves 0.02 s for
  // the next round. The clock also runs inside the zone, so the first damage after leaving may
  // come sooner than a full interval.
  m_CachedTime -= m_Harm.IntervalTime;
  if (!m_IsOutside || m_Harm.Damage <= 0) return;
  battle::CombatSystem::I().PerformApplyDamage(battle::LocalCharacter(),
                                               {.Net = m_Harm.Damage, .IsIgnoreImmune = true});
}

void TutorialZone::Handle(const SetPlayZoneCircleEvent& event) {
  m_PlayZone.SetCircle(event.StartSize, event.StartPosition.x, event.StartPosition.y);
}

void TutorialZone::Handle(const ShrinkPlayZoneEvent& event) {
  const auto next = New<net::SpawnNextCircleBroadcast>();
  const auto shrink = New<net::ShrinkBroadcast>();
  // Both messages share one position object and get the same scale, so the announced circle is the
  // one that the zone shrinks to.
  next->NextCirclePosition = shrink->NextCirclePosition =
      New<net::Position>(event.NextCirclePosition.x, event.NextCirclePosition.y);
  next->NextCircleScale = shrink->NextCircleScale = event.NextCircleScale;
  shrink->ShrinkingDuration = event.ShrinkingDuration;
  m_PlayZone.OnSpawnNextCircleBroadcast(next);
  m_PlayZone.OnShrinkBroadcast(shrink);
}

}  // namespace tutorial
