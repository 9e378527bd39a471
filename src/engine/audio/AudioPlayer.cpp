/*
 * Works in two steps that the constructor registers with the application: Advance moves the time
 * of all listed sources, and Sound decides what is heard. Sound collects the audible sounds in
 * m_Heard, drops doubles, cuts the list to the number of voices, and then updates one voice for
 * each remaining sound. Time does not depend on voices, so a sound that lost its voice continues
 * at its current position when it gets one again.
 */
#include "engine/audio/AudioPlayer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioListener.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/math/Mathf.h"

namespace engine {
namespace {

// Sounds below this volume get no voice.
constexpr float Inaudible = 0.001f;
// Sounds that start within this time are heard as one.
constexpr double Instant = 0.05;

}  // namespace

// With distances 1 and 5, a sound at distance 3 gets 0.5 if linear, and 1/3 if logarithmic. The
// logarithmic factor stops falling at maxDistance. The inner max keeps the factor at 1 if
// maxDistance is below minDistance.
float DistanceGain(AudioRolloff rolloff, float minDistance, float maxDistance, float distance) {
  if (distance <= minDistance) return 1;
  if (rolloff == AudioRolloff::Linear) return 1 - InverseLerp(minDistance, maxDistance, distance);
  return minDistance / std::min(distance, std::max(minDistance, maxDistance));
}

AudioPlayer::AudioPlayer() {
  Application& application = Application::Current();
  if (!application.IsHeadless()) m_Device = AudioDevice::Open();
  application.AddStep(Phase::Arrivals, [this] { Advance(); });
  application.AddStep(Phase::LateUpdate, [this] { Sound(); });
}

AudioPlayer::~AudioPlayer() = default;

AudioPlayer& AudioPlayer::Current() {
  return Local<AudioPlayer>();
}

void AudioPlayer::SetDevice(std::unique_ptr<AudioDevice> device) {
  // The old voices are destroyed with the old device, so the sounds have to forget them first. The
  // next Sound gives them voices of the new device.
  for (AudioSource* source : m_Sources) {
    for (AudioSource::Playing& playing : source->m_Playing) playing.Voice = nullptr;
  }
  m_Device = std::move(device);
}

void AudioPlayer::SetPaused(bool isPaused) {
  if (m_Device) m_Device->SetPaused(isPaused);
}

void AudioPlayer::Release(AudioSource::Playing& playing, bool playsOut) {
  // The sound lets go of the voice at once, while the voice itself may be heard a little longer. A
  // second call finds no voice and does nothing.
  AudioVoice* voice = std::exchange(playing.Voice, nullptr);
  if (voice == nullptr) return;
  m_Device->Use();
  if (playsOut) {
    voice->Leave();
  } else {
    voice->FadeOut();
  }
}

void AudioPlayer::Advance() {
  // Backwards, because a source that has finished removes itself from the list.
  for (std::size_t i = m_Sources.size(); i-- > 0;) m_Sources[i]->Advance(Time::UnscaledDelta());
}

void AudioPlayer::Sound() {
  if (!m_Device) return;
  m_Device->Use();
  m_Device->Fade(Time::UnscaledDelta());
  m_Heard.clear();
  for (AudioSource* source : m_Sources) Listen(*source);
  RemoveDoubles();

  const auto limit = std::size_t(m_Device->VoiceCount());
  if (m_Heard.size() > limit) {
    const auto last = m_Heard.begin() + std::ptrdiff_t(limit);
    std::nth_element(m_Heard.begin(), last, m_Heard.end(),
                     [](const Heard& a, const Heard& b) { return a.Importance > b.Importance; });
    // The first entries, up to the limit, are now the most important ones, in no particular order.
    // The others must give up their voices before the loop below, so that FindVoice has one left
    // for each remaining sound.
    for (auto heard = last; heard != m_Heard.end(); ++heard) Release(*heard->Playing, false);
    m_Heard.erase(last, m_Heard.end());
  }

  for (const Heard& heard : m_Heard) {
    AudioSource::Playing& playing = *heard.Playing;
    const AudioVoice::Manner manner{.IsLooping = heard.Source->Loop && !playing.IsOneShot,
                                    .IsPlaced = heard.Source->SpatialBlend > 0};
    if (playing.Voice == nullptr) playing.Voice = m_Device->FindVoice();
    // A voice from FindVoice is not followed yet, so it starts the clip at the sound's current
    // position. A voice also starts again if Loop or SpatialBlend has changed its manner, which is
    // fixed while it plays.
    if (!playing.Voice->IsFollowed() || playing.Voice->GetManner() != manner) {
      playing.Voice->Play(playing.Clip, playing.Position, manner);
    }
    playing.Voice->Update(heard.Gain, heard.Source->Pitch, heard.Direction);
  }
}

void AudioPlayer::Listen(AudioSource& source) {
  const float blend = Clamp01(source.SpatialBlend);
  float gain = source.Volume * (source.Output ? source.Output->Gain() : 1);
  Vector3 direction = Vector3::Forward;
  if (blend > 0 && m_Listeners.empty()) {
    // Only the share without a position remains: a blend of 0.25 leaves three quarters of the
    // volume, and 1 leaves none.
    gain *= 1 - blend;
  } else if (blend > 0) {
    const Object& ears = m_Listeners.back()->GetObject();
    const Vector3 offset = source.GetObject().Position() - ears.Position();
    const float heard =
        DistanceGain(source.Rolloff, source.MinDistance, source.MaxDistance, offset.Length());
    gain *= Lerp(1, heard, blend);
    // The inverse rotation turns the direction from world coordinates into those of the listener.
    const Vector3 place = ears.Rotation().Inverse() * offset.Normalized();
    direction = Lerp(Vector3::Forward, place, blend);
  }
  for (AudioSource::Playing& playing : source.m_Playing) {
    const float own = gain * playing.Volume;
    if (playing.IsPaused || !(own > Inaudible)) {
      // What nobody should hear any more does not die away like stopped music.
      if (playing.Voice && !playing.IsPaused) playing.Voice->Update(0, source.Pitch, direction);
      // A paused sound fades from its last gain. One that was just set to 0 has nothing left to
      // fade, and its voice runs out of samples unheard.
      Release(playing, false);
      continue;
    }
    // Music is more important than other sounds. Sounds that are already playing are preferred.
    const float importance = (blend > 0 ? own : own + 1) * (playing.Voice ? 1.2f : 1);
    // For example, music at 0.5 scores 1.5 and wins over a placed sound at 1, even if that one has
    // a voice and scores 1.2. The bonus keeps sounds of similar volume from taking the voice from
    // each other in turn. The pointers into m_Playing hold only until that vector changes, so the
    // list is built anew in each frame.
    m_Heard.push_back({&source, &playing, own, direction, importance});
  }
}

void AudioPlayer::RemoveDoubles() {
  for (Heard& fresh : m_Heard) {
    // Only a one-shot without a voice starts a comparison, but the other sound may already have
    // one.
    if (fresh.Playing->Voice != nullptr || !fresh.Playing->IsOneShot) continue;
    for (Heard& other : m_Heard) {
      const AudioSource::Playing& sound = *other.Playing;
      if (&other == &fresh || !sound.IsOneShot || sound.Clip != fresh.Playing->Clip) continue;
      if (std::abs(sound.Position - fresh.Playing->Position) >= Instant) continue;
      Heard& quieter = other.Gain < fresh.Gain ? other : fresh;
      Release(*quieter.Playing, false);
      // The zero volume is permanent: Listen skips this sound from now on, while its time runs on
      // to the end. The zero gain marks the entry for removal below. With equal gains, the fresh
      // sound gives way.
      quieter.Playing->Volume = quieter.Gain = 0;
    }
  }
  std::erase_if(m_Heard, [](const Heard& heard) { return heard.Gain == 0; });
}

}  // namespace engine
