/*
 * Fades between ambient sounds as the local character moves through trigger areas. A SoundArea
 * notes in isEntering whether the character is inside and then calls SetAudioClip on the manager
 * above it. SetAudioClip looks for the first entered area in the list and passes the old and the
 * new clip to DoTransitionAudio, which works on the sources that OnStart created. Areas entered
 * before OnStart are caught up on by the call at its end.
 */
#include "presentation/map/AmbientSoundManager.h"

#include <algorithm>
#include <utility>

#include "battle/actors/VornActorCharacter.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Object.h"
#include "engine/physics/Collider.h"
#include "engine/reflect/Describe.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundSystem.h"

namespace presentation {
namespace {

constexpr float FadeSeconds = 1;

}  // namespace

REGISTER_CLASS(SoundArea, "Zarn.Vorn.Controller.BattleGround.Client.SoundArea");
REGISTER_CLASS(AmbientSoundManager, "Zarn.Vorn.Controller.BattleGround.Client.AmbientSoundManager");

void SoundArea::Report(engine::Collider& other, bool isInside) {
  const auto character = other.GetObject().GetComponent<battle::VornActorCharacter>();
  // Other actors can touch the trigger as well, and they must not change what the local player
  // hears.
  if (!character || character->CharacterType != framework::ZarnCharacterType::Self) return;
  isEntering = isInside;
  if (const auto manager = GetObject().GetComponentInParent<AmbientSoundManager>()) {
    manager->SetAudioClip();
  }
}

void AmbientSoundManager::OnStart() {
  for (const auto& source : GetObject().GetComponents<engine::AudioSource>()) source->Destroy();
  for (const engine::Ref<SoundArea>& area : SoundAreaList) {
    // Areas with the same clip share one source. It is set up from the first of them, so the loop
    // flag of a later one has no effect.
    if (!area->AudioFile || SourceOf(area->AudioFile)) continue;
    const auto source = GetObject().AddComponent<engine::AudioSource>();
    source->Output = framework::SoundManager::GetAudioMixerGroup(framework::SoundType::Ambient);
    source->PlayOnStart = false;
    source->SetClip(area->AudioFile);
    source->Volume = 0;
    source->SpatialBlend = isBGM ? 0 : 1;
    source->Loop = isBGM || area->loop;
    // Leaves the source started but paused at volume 0, ready for the Resume and the fade in
    // DoTransitionAudio.
    source->Play();
    source->Pause();
    m_Sources.push_back(source);
  }
  SetAudioClip();
}

engine::Ref<engine::AudioSource> AmbientSoundManager::SourceOf(
    const engine::Shared<engine::AudioClip>& clip) const {
  const auto found =
      std::ranges::find(m_Sources, clip, [](const auto& source) { return source->Clip(); });
  return found == m_Sources.end() ? nullptr : *found;
}

void AmbientSoundManager::SetAudioClip() {
  const auto first =
      std::ranges::find_if(SoundAreaList, [](const auto& area) { return area->isEntering; });
  // Before the sources exist, m_CurrentClip must stay unset. Otherwise the call from OnStart would
  // find the clip already current and not start it.
  if (first == SoundAreaList.end() || m_Sources.empty()) return;
  const engine::Shared<engine::AudioClip>& clip = (*first)->AudioFile;
  // The exchange hands over the old clip while the member already holds the new one. If the first
  // entered area has no file, the new clip is null, and the old sound fades out with nothing after
  // it.
  if (clip != m_CurrentClip) DoTransitionAudio(std::exchange(m_CurrentClip, clip), clip);
}

void AmbientSoundManager::DoTransitionAudio(const engine::Shared<engine::AudioClip>& from,
                                            const engine::Shared<engine::AudioClip>& to) {
  // For the first sound, the old clip is null. No source has a null clip, so nothing is faded out.
  if (const auto source = SourceOf(from)) {
    engine::Tween::StopAll(source);
    engine::Tween::Number(source, source->Volume, 0, FadeSeconds).OnDone([source] {
      source->Pause();
    });
  }
  if (const auto source = SourceOf(to)) {
    // A fade-out may still be running when the character turns back, and its OnDone would pause
    // the source again. The new fade starts from the current volume, so there is no jump.
    engine::Tween::StopAll(source);
    source->Resume();
    engine::Tween::Number(source, source->Volume, Volume, FadeSeconds);
  }
}

}  // namespace presentation
