/*
 * Checks how sound data is read, from wave bytes put together in memory and from a packed music
 * file. Number and Wave build small wave files whose samples are known, and ReadWave must turn
 * them into 16-bit values or refuse them. The music is read through a SampleReader, played by an
 * AudioSource, and loaded again from cut copies.
 */
#include "engine/audio/AudioClip.h"

#include <gtest/gtest.h>

#include "engine/audio/AudioSource.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/device/Files.h"

namespace engine {
namespace {

// Writes the lowest byte first, as wave files need it: Number(0x00ff80, 3) gives 80 ff 00. The
// size may be at most 8.
std::string Number(uint64_t number, int size) {
  std::string bytes;
  for (int i = 0; i < size; ++i) bytes += char(number >> (8 * i));
  return bytes;
}

// The sizes and rates that a reader can do without are left at 0. The "note" chunk has an odd
// length of 3 and one byte of padding, which must be skipped to find "fmt ".
std::string Wave(int encoding, int channels, int bits, const std::string& data) {
  const std::string format = Number(uint32_t(encoding), 2) + Number(uint32_t(channels), 2) +
                             Number(8000, 4) + Number(0, 6) + Number(uint32_t(bits), 2);
  return "RIFF" + Number(0, 4) + "WAVE" + "note" + Number(3, 4) + "odd_" + "fmt " + Number(16, 4) +
         format + "data" + Number(uint32_t(data.size()), 4) + data;
}

// Eight bits are unsigned: ff becomes (255 - 128) * 256 = 32512. Of 24 bits the lowest 8 are
// dropped. The floats are 0.5, which gives 16383, and -2, which is limited to -32767. "abc" is
// less than one stereo frame and yields no values.
TEST(AudioClipTest, ReadsWaveFiles) {
  const struct {
    int Encoding, Channels, Bits;
    std::string Data;
    std::vector<int16_t> Values;
  } cases[] = {
      {1, 1, 8, Number(0x00ff80, 3), {0, 32512, -32768}},
      {1, 2, 16, Number(0x80007fff, 4), {32767, -32768}},
      {1, 1, 24, Number(0x123456, 3) + Number(0xffff00, 3), {0x1234, -1}},
      {3, 1, 32, Number(0x3f000000, 4) + Number(0xc0000000, 4), {16383, -32767}},
      {1, 1, 16, "", {}},
      {1, 2, 16, "abc", {}},
  };
  for (const auto& expected : cases) {
    const std::string file =
        Wave(expected.Encoding, expected.Channels, expected.Bits, expected.Data);
    const std::optional<Samples> samples = ReadWave(file);
    ASSERT_TRUE(samples) << expected.Encoding << " " << expected.Bits;
    EXPECT_EQ(samples->Values, expected.Values) << expected.Encoding << " " << expected.Bits;
    EXPECT_EQ(samples->Rate, 8000);
    // Reads the file cut off at every length; the results do not matter, as long as the call
    // returns.
    for (std::size_t size = 0; size < file.size(); ++size) ReadWave(file.substr(0, size));
  }
  // Three channels, zero bits and an unknown encoding are refused.
  EXPECT_FALSE(ReadWave(Wave(1, 3, 16, "abcdef")));
  EXPECT_FALSE(ReadWave(Wave(1, 1, 0, "ab")));
  EXPECT_FALSE(ReadWave(Wave(85, 1, 16, "ab")));
}

TEST(AudioClipTest, PlaysLongMusicFromItsPackedFile) {
  Application application({.IsHeadless = false, .ContentFolders = {"tests/engine/audio"}});
  Application::Scope scope(application);
  const Shared<AudioClip> clip = Assets::Current().Load<AudioClip>("tone");
  ASSERT_TRUE(clip);
  EXPECT_FLOAT_EQ(clip->Length(), 6);
  const std::unique_ptr<SampleReader> reader = clip->Open();
  std::vector<int16_t> values(8000);
  reader->Seek(8000 * 5 + 4000);
  // The clip has 48000 frames at this rate; from 44000 on, 4000 are left although 8000 were asked
  // for.
  EXPECT_EQ(reader->Read(values.data(), 8000), 4000);
  EXPECT_GT(*std::max_element(values.begin(), values.end()), 8000);

  Ref<AudioSource> source = Object::Create("music")->AddComponent<AudioSource>();
  source->SetClip(clip);
  source->Play();
  application.Step(0.02);
  application.Step(5.9);
  // 5.92 seconds have passed of 6; the next step goes beyond the end.
  EXPECT_TRUE(source->IsPlaying());
  application.Step(0.2);
  EXPECT_FALSE(source->IsPlaying());
}

TEST(AudioClipTest, DamagedMusicFilesAreNone) {
  // The path is relative, so the tests must be started from the folder that contains "tests".
  const std::string file = *ReadWholeFile("tests/engine/audio/tone.ogg");
  EXPECT_FALSE(AudioClip::FromVorbis(file.substr(0, 1000)));
  EXPECT_FALSE(AudioClip::FromVorbis(""));
  // Without its last 500 bytes the file still opens, but the clip is shorter.
  const std::shared_ptr<AudioClip> cut = AudioClip::FromVorbis(file.substr(0, file.size() - 500));
  ASSERT_TRUE(cut);
  EXPECT_LT(cut->Length(), 6);
}

}  // namespace
}  // namespace engine
