/*
 * Loads sounds from wave and Vorbis data and opens readers for their samples. Wave data and short
 * Vorbis data are held as plain samples, while longer Vorbis data stays packed and is decoded as
 * it is read. Open chooses the matching reader, so callers need not know which form a clip has.
 */
#include "engine/audio/AudioClip.h"

#include <algorithm>

#include "engine/audio/VorbisReader.h"
#include "engine/content/Assets.h"
#include "engine/reflect/Describe.h"

namespace engine {
namespace {

constexpr int MaxUnpackedSeconds = 5;

class MemoryReader : public SampleReader {
 public:
  // Keeps only a reference, so the samples must outlive the reader.
  explicit MemoryReader(const Samples& samples) : m_Samples(samples) {}

  void Seek(int64_t frame) override {
    // The position counts single values and not frames, so frame 100 in stereo is value 200.
    // Seeking past the end stops at the end, where Read returns 0.
    m_Next =
        std::min(std::size_t(frame) * std::size_t(m_Samples.Channels), m_Samples.Values.size());
  }
  int Read(int16_t* values, int frames) override {
    const std::size_t wanted = std::size_t(frames) * std::size_t(m_Samples.Channels);
    const std::size_t count = std::min(wanted, m_Samples.Values.size() - m_Next);
    std::copy_n(m_Samples.Values.begin() + std::ptrdiff_t(m_Next), count, values);
    m_Next += count;
    return int(count) / m_Samples.Channels;
  }

 private:
  const Samples& m_Samples;
  std::size_t m_Next = 0;
};

}  // namespace

REGISTER_CLASS(AudioClip, "Engine.AudioClip");

// The variable exists so that its initialiser registers the importer during static initialisation.
static const bool isWaveImported = AddImporter(
    {.Type = &typeid(AudioClip),
     .Endings = {".wav"},
     .Import = [](const std::string&, const std::string& b) { return AudioClip::FromWave(b); },
     .NeedsDevice = true});
static const bool isVorbisImported = AddImporter(
    {.Type = &typeid(AudioClip),
     .Endings = {".ogg"},
     .Import = [](const std::string&, const std::string& b) { return AudioClip::FromVorbis(b); },
     .NeedsDevice = true});

// The count reads the member, as the parameter has been moved from. With 88200 values in 2
// channels it is 44100. Channels must not be 0.
AudioClip::AudioClip(Samples samples)
    : m_Samples(std::move(samples)),
      m_FrameCount(int64_t(m_Samples.Values.size()) / m_Samples.Channels) {}

std::shared_ptr<AudioClip> AudioClip::FromWave(std::string_view bytes) {
  std::optional<Samples> samples = ReadWave(bytes);
  return samples ? std::make_shared<AudioClip>(std::move(*samples)) : nullptr;
}

std::shared_ptr<AudioClip> AudioClip::FromVorbis(const std::string& bytes) {
  const std::unique_ptr<VorbisReader> reader = VorbisReader::Open(bytes);
  if (!reader) return nullptr;
  Samples samples{reader->Rate(), reader->Channels(), {}};
  const int64_t frames = reader->FrameCount();
  // At a rate of 44100, clips of up to 220500 frames are unpacked.
  if (frames <= int64_t(samples.Rate) * MaxUnpackedSeconds) {
    samples.Values.resize(std::size_t(frames) * std::size_t(samples.Channels));
    const int read = reader->Read(samples.Values.data(), int(frames));
    // The reader may deliver fewer frames than announced. Cutting the rest keeps silence off the
    // end and makes the frame count match.
    samples.Values.resize(std::size_t(read) * std::size_t(samples.Channels));
    return std::make_shared<AudioClip>(std::move(samples));
  }
  auto clip = std::make_shared<AudioClip>(std::move(samples));
  clip->m_Packed = bytes;
  // The constructor counted 0 frames because no samples were unpacked, so the real number is set
  // here.
  clip->m_FrameCount = frames;
  return clip;
}

// Each call creates a reader with its own position, so one clip can be read in several places at
// once.
std::unique_ptr<SampleReader> AudioClip::Open() const {
  if (m_Packed.empty()) return std::make_unique<MemoryReader>(m_Samples);
  return VorbisReader::Open(m_Packed);
}

}  // namespace engine
