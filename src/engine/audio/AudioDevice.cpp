/*
 * Opens an OpenAL device, either the system's own or a loopback device that renders to memory, and
 * divides it into a limited pool of voices. The pool keeps ownership of the voices, and FindVoice
 * only lends one to a sound. OpenAL's source calls act on the current context, so Use has to come
 * before any work with voices; the constructor and the destructor call it themselves.
 */
#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>
#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

#include "engine/core/Log.h"

namespace engine {
namespace {

// More sounds at once are only noise, and slow down phones.
constexpr int MaxVoices = 32;

}  // namespace

struct AudioDevice::Handles {
  ALCdevice* Device = nullptr;
  ALCcontext* Context = nullptr;

  Handles(ALCdevice* device, const int* attributes)
      : Device(device), Context(device ? alcCreateContext(device, attributes) : nullptr) {}
  ~Handles() {
    // A context must not be current when it is destroyed, and it has to be gone before its device
    // can close.
    if (Context && alcGetCurrentContext() == Context) alcMakeContextCurrent(nullptr);
    if (Context) alcDestroyContext(Context);
    if (Device) alcCloseDevice(Device);
  }
};

std::unique_ptr<AudioDevice> AudioDevice::Open() {
  auto handles = std::make_unique<Handles>(alcOpenDevice(nullptr), nullptr);
  if (!handles->Context) {
    LogWarning("this device has no sound output");
    return nullptr;
  }
  return std::unique_ptr<AudioDevice>(new AudioDevice(std::move(handles)));
}

std::unique_ptr<AudioDevice> AudioDevice::OpenSilent() {
  constexpr int format[] = {ALC_FORMAT_CHANNELS_SOFT,
                            ALC_STEREO_SOFT,
                            ALC_FORMAT_TYPE_SOFT,
                            ALC_SHORT_SOFT,
                            ALC_FREQUENCY,
                            44100,
                            0};
  auto handles = std::make_unique<Handles>(alcLoopbackOpenDeviceSOFT(nullptr), format);
  return std::unique_ptr<AudioDevice>(new AudioDevice(std::move(handles)));
}

AudioDevice::AudioDevice(std::unique_ptr<Handles> handles) : m_Handles(std::move(handles)) {
  Use();
  alDistanceModel(AL_NONE);  // the gains already include the distance
  // Clears any earlier error, so that the check in the loop sees only a failure of alGenSources.
  alGetError();
  for (int i = 0; i < MaxVoices; ++i) {
    ALuint source = 0;
    alGenSources(1, &source);
    // A device may offer fewer sources than MaxVoices. The pool is then smaller, and VoiceCount
    // tells the player how many sounds it can serve.
    if (alGetError() != AL_NO_ERROR) break;
    m_Voices.push_back(std::make_unique<AudioVoice>(source));
  }
}

AudioDevice::~AudioDevice() {
  Use();
  // The voices delete their OpenAL sources and buffers, which needs this context alive and
  // current.
  m_Voices.clear();
}

void AudioDevice::Use() {
  if (alcGetCurrentContext() != m_Handles->Context) alcMakeContextCurrent(m_Handles->Context);
}

AudioVoice* AudioDevice::FindVoice() {
  AudioVoice* unfollowed = nullptr;
  for (const auto& voice : m_Voices) {
    if (voice->IsSilent()) return voice.get();
    if (voice->IsFollowed()) continue;
    if (unfollowed == nullptr || voice->Gain() < unfollowed->Gain()) unfollowed = voice.get();
  }
  // Still null if each voice is followed by a sound.
  return unfollowed;
}

void AudioDevice::Fade(float passedSeconds) {
  for (const auto& voice : m_Voices) voice->Fade(passedSeconds);
}

void AudioDevice::SetPaused(bool isPaused) {
  if (isPaused) {
    alcDevicePauseSOFT(m_Handles->Device);
  } else {
    alcDeviceResumeSOFT(m_Handles->Device);
  }
}

std::vector<int16_t> AudioDevice::Render(int frames) {
  // Two values per frame, as OpenSilent asks for stereo: 441 frames are 882 values and last 10 ms.
  std::vector<int16_t> values(std::size_t(frames) * 2);
  alcRenderSamplesSOFT(m_Handles->Device, values.data(), frames);
  return values;
}

}  // namespace engine
