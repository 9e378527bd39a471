/*
 * Keeps the sounds of one source in m_Playing: at most one that plays the source's own clip, and
 * any number of one-shots. Start adds a sound, and End removes sounds and gives up their voices.
 * Both also keep the source listed with the AudioPlayer exactly while m_Playing has entries, so no
 * other code should add or remove entries. The player calls Advance, which moves the positions and
 * ends what is over.
 */
#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioPlayer.h"
#include "engine/audio/AudioVariations.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(AudioSource, "Engine.AudioSource");

void AudioSource::OnEnable() {
  if (PlayOnStart) Play();
}

void AudioSource::OnDisable() {
  Stop();
}

void AudioSource::SetClip(Shared<AudioClip> clip) {
  if (m_Clip == clip) return;
  End([](const Playing& playing) { return !playing.IsOneShot; });
  m_Clip = std::move(clip);
}

void AudioSource::Play() {
  Playing* playing = FindClip();
  if (playing != nullptr && playing->IsPaused) {
    playing->IsPaused = false;
    return;
  }
  // A clip that is still playing is ended, and begins again at 0.
  End([](const Playing& playing) { return !playing.IsOneShot; });
  Start({.Clip = m_Clip});
}

void AudioSource::PlayOneShot(const Shared<AudioClip>& clip, float volume) {
  Start({.Clip = clip, .IsOneShot = true, .Volume = volume});
}

void AudioSource::Start(Playing playing) {
  // Variations have no samples, so one of their clips takes their place for this playback, and a
  // loop repeats that same clip. The check below also catches an empty list, for which Pick
  // returns null.
  if (const auto variations = playing.Clip.As<AudioVariations>()) playing.Clip = variations->Pick();
  if (!playing.Clip || !IsActiveAndEnabled()) return;
  m_Playing.push_back(std::move(playing));
  if (!std::exchange(m_IsListed, true)) AudioPlayer::Current().Add(*this);
}

void AudioSource::Stop() {
  End([](const Playing&) { return true; });
}

void AudioSource::Pause() {
  for (Playing& playing : m_Playing) playing.IsPaused = true;
}

void AudioSource::Resume() {
  for (Playing& playing : m_Playing) playing.IsPaused = false;
}

bool AudioSource::IsPlaying() const {
  return std::any_of(m_Playing.begin(), m_Playing.end(),
                     [](const Playing& playing) { return !playing.IsPaused; });
}

float AudioSource::Position() const {
  const Playing* playing = FindClip();
  return playing ? float(playing->Position) : 0;
}

AudioSource::Playing* AudioSource::FindClip() {
  const auto found = std::find_if(m_Playing.begin(), m_Playing.end(),
                                  [](const Playing& playing) { return !playing.IsOneShot; });
  return found == m_Playing.end() ? nullptr : &*found;
}

template <class Condition>
void AudioSource::End(Condition condition, bool playsOut) {
  if (m_Playing.empty()) return;
  std::erase_if(m_Playing, [&](Playing& playing) {
    if (!condition(playing)) return false;
    // Without this, the voice would stay followed after its sound is gone, and FindVoice could not
    // lend it again.
    AudioPlayer::Current().Release(playing, playsOut);
    return true;
  });
  if (!m_Playing.empty()) return;
  AudioPlayer::Current().Remove(*this);
  m_IsListed = false;
}

void AudioSource::Advance(double seconds) {
  for (Playing& playing : m_Playing) {
    if (playing.IsPaused) continue;
    // A pitch of 2 covers one second of the clip in half a second. A negative pitch counts as 0,
    // so the position stands still.
    playing.Position += seconds * std::max(Pitch, 0.0f);
    const double length = playing.Clip->Length();
    if (Loop && !playing.IsOneShot && length > 0)
      playing.Position = std::fmod(playing.Position, length);
  }
  // A looping clip has wrapped above, for example from 10.2 to 0.2 with a length of 10, so it
  // stays unless its length is 0. The voice may lag behind the computed time, so it plays out the
  // samples it already has.
  End([](const Playing& playing) { return playing.Position >= playing.Clip->Length(); }, true);
}

}  // namespace engine
