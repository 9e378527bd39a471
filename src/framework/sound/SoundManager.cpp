/*
 * Static entry points pass sounds without a position to the sound system, and do nothing if that
 * system is absent. A sound with a position takes a pooled SoundEffect instead, which sets up its
 * audio source, plays the clip and starts a routine that gives the object back when the clip is
 * over. The fading distances are shared state: SoundManager writes them on creation, and an effect
 * reads them each time it is set up.
 */
#include "framework/sound/SoundManager.h"

#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Selectable.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace framework {

using engine::AudioClip;
using engine::Ref;
using engine::Shared;

REGISTER_CLASS(SoundManager, "Zarn.Vorn.Sound.SoundManager");
REGISTER_CLASS(SoundEffect, "Zarn.Vorn.Sound.SoundEffect");
REGISTER_CLASS(PlaySoundWhenClick, "Zarn.Vorn.Sound.PlaySoundWhenClick");

namespace {

constexpr const char* SoundPath = "Prefab/Sound/";
constexpr const char* SfxTemplateName = "SfxPrefab";

}  // namespace

void SoundManager::OnCreate() {
  ZarnSingleton::OnCreate();
  // Copies the scene's values to where the static methods can read them. Until then, the defaults
  // of Distances apply.
  Fading() = {SetAudioRolloffMode, SetMinDistance, SetMaxDistance};
}

Ref<VornSoundSystem> SoundManager::SoundSystem() {
  return ZarnFramework::GetSystem<VornSoundSystem>();
}

Shared<engine::AudioMixerGroup> SoundManager::GetAudioMixerGroup(SoundType soundType) {
  Ref<VornSoundSystem> system = SoundSystem();
  return system ? system->GetAudioMixerGroup(soundType) : nullptr;
}

void SoundManager::PlayAudio(SoundType soundType, UniversalSoundName soundName) {
  if (IsServer()) return;
  if (Ref<VornSoundSystem> system = SoundSystem()) system->PlayAudio(soundType, soundName);
}

void SoundManager::PlayAudio(SoundType soundType, const Shared<AudioClip>& audioClip, bool isLoop) {
  if (IsServer()) return;
  if (Ref<VornSoundSystem> system = SoundSystem()) system->PlayAudio(soundType, audioClip, isLoop);
}

void SoundManager::PlayOneShot(SoundType soundType, const Shared<AudioClip>& audioClip) {
  if (IsServer()) return;
  if (Ref<VornSoundSystem> system = SoundSystem()) system->PlayOneShot(soundType, audioClip);
}

void SoundManager::PlayOneShot(const Shared<AudioClip>& audioClip,
                               const engine::Vector3& position) {
  if (!audioClip || IsServer()) return;
  if (Ref<SoundEffect> effect = Get(SfxTemplateName)) effect->PlayOneShot(audioClip, position);
}

void SoundManager::StopAudio(SoundType soundType) {
  if (Ref<VornSoundSystem> system = SoundSystem()) system->StopAudio(soundType);
}

// Tries the pool first. If that gives nothing, the template is loaded and registered, and the
// second request to the pool supplies the instance. A template without a SoundEffect is never
// registered, so the result is none.
Ref<SoundEffect> SoundManager::Get(const std::string& name) {
  if (name.empty()) return nullptr;
  using Pools = VornObjectPoolingManager;
  if (Ref<SoundEffect> pooled = Pools::Get<SoundEffect>(ObjectType::Sound, name)) return pooled;
  Ref<engine::Object> original = engine::Assets::Current().LoadTemplate(SoundPath + name);
  if (!original || !original->GetComponent<SoundEffect>()) return nullptr;
  Pools::Add(ObjectType::Sound, original);
  return Pools::Get<SoundEffect>(ObjectType::Sound, name);
}

void SoundManager::Return(Ref<SoundEffect> soundEffect) {
  if (!soundEffect || IsServer()) return;
  VornObjectPoolingManager::Return(ObjectType::Sound, &soundEffect->GetObject());
}

void SoundEffect::OnCreate() {
  // The object needs an AudioSource, because SetSound uses it without a check.
  m_AudioSource = GetObject().GetComponent<engine::AudioSource>();
}

// Everything is set again for each sound, since a pooled object still carries the values of its
// previous use. The clip is kept because ReturnSelf needs its length.
void SoundEffect::SetSound(Shared<AudioClip> clip, const engine::Vector3& position) {
  GetObject().SetPosition(position);
  const SoundManager::Distances& fading = SoundManager::Fading();
  m_AudioSource->Output = SoundManager::GetAudioMixerGroup(SoundType::SoundEffect);
  m_AudioSource->Volume = SoundManager::SfxVolume;
  m_AudioSource->Rolloff = fading.Rolloff;
  m_AudioSource->MinDistance = float(fading.Min);
  m_AudioSource->MaxDistance = float(fading.Max);
  m_AudioSource->SpatialBlend = 1;
  m_AudioSource->PlayOnStart = false;
  m_AudioClip = std::move(clip);
}

void SoundEffect::PlayOneShot(Shared<AudioClip> clip, const engine::Vector3& position) {
  SetSound(clip, position);
  m_AudioSource->PlayOneShot(clip);
  Return();
}

engine::Routine SoundEffect::ReturnSelf() {
  // A clip of 2.5 seconds holds the object for 2.5 seconds; without a clip the wait is 0.
  // Returning earlier would let the pool hand out a source that is still playing.
  co_await engine::Seconds(m_AudioClip ? m_AudioClip->Length() : 0);
  SoundManager::Return(this);
}

void PlaySoundWhenClick::OnPointerClick(engine::PointerEvent&) {
  const Ref<engine::Selectable> control = GetObject().GetComponent<engine::Selectable>();
  // An object without a Selectable still plays its sound; only a control that cannot be used stays
  // silent.
  if (control && !control->CanInteract()) return;
  SoundManager::PlayAudio(SoundType::SoundEffect, m_SoundName);
}

}  // namespace framework
