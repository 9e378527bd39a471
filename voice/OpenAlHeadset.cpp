/*
 * Implements the headset with OpenAL: a capture device for the microphone, and a source with a
 * queue of four buffers for the speaker. The buffers are used in turn. HasRoom takes played ones
 * off the queue, and Play may only follow when it has returned true. Calls that begin with al act
 * on the current context and so need a ContextScope, whereas the alc calls are given their device
 * or context.
 */
#include <AL/al.h>
#include <AL/alc.h>
#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

#include "Headset.h"

namespace voice {
namespace {

// Makes our own OpenAL context the current one for this thread. The game uses the context of the
// whole process.
class ContextScope {
 public:
  explicit ContextScope(ALCcontext* context) { alcSetThreadContext(context); }
  // Without a context of its own, the thread uses that of the process again.
  ~ContextScope() { alcSetThreadContext(nullptr); }
};

class OpenAlHeadset : public Headset {
 public:
  // If the device or the context cannot be opened, the object still works as a headset without a
  // speaker.
  OpenAlHeadset()
      : m_Speaker(alcOpenDevice(nullptr)),
        m_Context(m_Speaker ? alcCreateContext(m_Speaker, nullptr) : nullptr) {
    if (!m_Context) return;
    const ContextScope scope(m_Context);
    alGenSources(1, &m_Source);
    alGenBuffers(BufferCount, m_Buffers.data());
  }

  ~OpenAlHeadset() override {
    CloseMicrophone();
    if (m_Context) {
      const ContextScope scope(m_Context);
      // The source goes first, since buffers cannot be deleted while they are in its queue. The
      // scope ends before the context is destroyed, and the device is closed last because it must
      // have no contexts left.
      alDeleteSources(1, &m_Source);
      alDeleteBuffers(BufferCount, m_Buffers.data());
    }
    if (m_Context) alcDestroyContext(m_Context);
    if (m_Speaker) alcCloseDevice(m_Speaker);
  }

  void SetMicrophoneOpen(bool isOpen) override {
    // Closing first keeps a repeated call from leaking the open device.
    CloseMicrophone();
    if (!isOpen) return;
    // The capture buffer holds 10 frames, or 200 ms, which bounds the pause between two updates
    // without loss of sound.
    m_Microphone = alcCaptureOpenDevice(nullptr, SampleRate, AL_FORMAT_MONO16, 10 * FrameSamples);
    if (m_Microphone) alcCaptureStart(m_Microphone);
  }

  bool Record(Samples& frame) override {
    ALCint recorded = 0;
    if (m_Microphone) alcGetIntegerv(m_Microphone, ALC_CAPTURE_SAMPLES, 1, &recorded);
    // Without a microphone the number stays 0, so this also covers that case.
    if (recorded < FrameSamples) return false;
    alcCaptureSamples(m_Microphone, frame.data(), FrameSamples);
    return true;
  }

  bool HasRoom() override {
    if (!m_Context) return false;
    const ContextScope scope(m_Context);
    for (ALint played = Ask(AL_BUFFERS_PROCESSED); played > 0; --played) {
      ALuint buffer = 0;
      alSourceUnqueueBuffers(m_Source, 1, &buffer);
    }
    return Ask(AL_BUFFERS_QUEUED) < BufferCount;
  }

  void Play(const Samples& frame) override {
    const ContextScope scope(m_Context);
    // Buffers finish in the order in which they were queued. With fewer than four in the queue,
    // the next in turn is therefore free to be refilled.
    const ALuint buffer = m_Buffers[m_NextBuffer];
    m_NextBuffer = (m_NextBuffer + 1) % BufferCount;
    alBufferData(buffer, AL_FORMAT_MONO16, frame.data(), sizeof frame, SampleRate);
    alSourceQueueBuffers(m_Source, 1, &buffer);
    // A source stops when it has nothing left to play, so it must be started again.
    if (Ask(AL_SOURCE_STATE) != AL_PLAYING) alSourcePlay(m_Source);
  }

 private:
  // Four frames of 20 ms delay the sound by up to 80 ms.
  static constexpr int BufferCount = 4;

  // The caller must hold a ContextScope.
  ALint Ask(ALenum property) const {
    ALint value = 0;
    alGetSourcei(m_Source, property, &value);
    return value;
  }

  void CloseMicrophone() {
    if (m_Microphone) alcCaptureCloseDevice(m_Microphone);
    m_Microphone = nullptr;
  }

  // Must be declared before m_Context, whose initialiser uses it.
  ALCdevice* m_Speaker;
  ALCcontext* m_Context;
  ALCdevice* m_Microphone = nullptr;
  ALuint m_Source = 0;
  std::array<ALuint, BufferCount> m_Buffers{};
  std::size_t m_NextBuffer = 0;
};

}  // namespace

std::unique_ptr<Headset> Headset::OpenDefault() {
  return std::make_unique<OpenAlHeadset>();
}

}  // namespace voice
