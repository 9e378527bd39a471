#include "engine/audio/AudioVoice.h"

#include <AL/al.h>

#include <algorithm>

namespace engine {
namespace {

// All buffers together last one and a half seconds, in case a frame takes long.
constexpr int BufferCount = 16;
constexpr int BufferFrames = 4096;
constexpr int BuffersAtOnce = 4;
constexpr float LoudestGain = 10;
constexpr float SlowestPitch = 0.01f;
constexpr float MusicFade = 1;
constexpr float SoundFade = 0.05f;
// Music must not end at once because a frame has taken long, as when a scene loads.
constexpr float LongestStep = 0.1f;

}  // namespace

AudioVoice::AudioVoice(uint32_t source) : m_Source(source), m_Free(BufferCount) {
  alGenBuffers(BufferCount, m_Free.data());
  alSourcei(m_Source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcef(m_Source, AL_MAX_GAIN, LoudestGain);
}

AudioVoice::~AudioVoice() {
  Stop();
  alDeleteSources(1, &m_Source);
  alDeleteBuffers(int(m_Free.size()), m_Free.data());
}

void AudioVoice::Play(Shared<AudioClip> clip, double position, Manner manner) {
  Stop();
  m_Clip = std::move(clip);
  m_Reader = m_Clip->Open();
  m_Reader->Seek(int64_t(position * m_Clip->Rate()));
  m_Manner = manner;
  m_IsFollowed = true;
}

void AudioVoice::Update(float gain, float pitch, const Vector3& direction) {
  m_Gain = std::min(gain, LoudestGain);
  alSourcef(m_Source, AL_GAIN, m_Gain);
  alSourcef(m_Source, AL_PITCH, std::max(pitch, SlowestPitch));
  // The library looks along the negative z axis.
  alSource3f(m_Source, AL_POSITION, direction.x, direction.y, -direction.z);
  Feed();
}

void AudioVoice::Stop() {
  alSourceStop(m_Source);
  int count = 0;
  alGetSourcei(m_Source, AL_BUFFERS_QUEUED, &count);
  for (; count > 0; --count) alSourceUnqueueBuffers(m_Source, 1, &m_Free.emplace_back());
  m_Reader.reset();
  m_Clip = nullptr;
  m_IsFollowed = false;
  m_Loss = 0;
}

void AudioVoice::FadeOut() {
  m_IsFollowed = false;
  m_Loss = m_Gain / (m_Manner.IsLooping && !m_Manner.IsPlaced ? MusicFade : SoundFade);
}

void AudioVoice::Fade(float passedSeconds) {
  if (m_Loss == 0) return;
  // The device needs a moment to reach a new volume, also the last one.
  if (m_Gain == 0) return Stop();
  m_Gain = std::max(m_Gain - m_Loss * std::min(passedSeconds, LongestStep), 0.0f);
  alSourcef(m_Source, AL_GAIN, m_Gain);
}

bool AudioVoice::IsSilent() const {
  int state = 0;
  alGetSourcei(m_Source, AL_SOURCE_STATE, &state);
  return !m_IsFollowed && state != AL_PLAYING;
}

void AudioVoice::Feed() {
  int played = 0;
  alGetSourcei(m_Source, AL_BUFFERS_PROCESSED, &played);
  for (; played > 0; --played) alSourceUnqueueBuffers(m_Source, 1, &m_Free.emplace_back());
  for (int i = 0; i < BuffersAtOnce && !m_Free.empty() && FillNext(m_Free.back()); ++i) {
    alSourceQueueBuffers(m_Source, 1, &m_Free.back());
    m_Free.pop_back();
  }
  int queued = 0, state = 0;
  alGetSourcei(m_Source, AL_BUFFERS_QUEUED, &queued);
  alGetSourcei(m_Source, AL_SOURCE_STATE, &state);
  // The source also stops if a long frame has emptied its buffers.
  if (queued > 0 && state != AL_PLAYING) alSourcePlay(m_Source);
}

bool AudioVoice::FillNext(uint32_t buffer) {
  int16_t values[BufferFrames * 2];
  const int channels = m_Clip->Channels();
  int frames = m_Reader->Read(values, BufferFrames);
  while (m_Manner.IsLooping && frames < BufferFrames) {
    m_Reader->Seek(0);
    const int more = m_Reader->Read(values + frames * channels, BufferFrames - frames);
    if (more == 0) break;
    frames += more;
  }
  if (frames == 0) return false;
  const bool isStereo = channels == 2 && !m_Manner.IsPlaced;
  if (channels == 2 && !isStereo) {
    for (int i = 0; i < frames; ++i) values[i] = int16_t((values[2 * i] + values[2 * i + 1]) / 2);
  }
  alBufferData(buffer, isStereo ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, values,
               frames * (isStereo ? 2 : 1) * int(sizeof(int16_t)), m_Clip->Rate());
  return true;
}

}  // namespace engine
