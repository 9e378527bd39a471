/*
 * Checks sound sources, mixers and what a listener would hear. AudioTest works on the state of the
 * sources, whose positions advance with the application's steps. HearingTest adds a silent device,
 * renders its output after each step and measures the average loudness per side. Most sounds come
 * from Tone, a sine whose loudness and steepness are known, so the limits in the tests follow from
 * it.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <set>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioPlayer.h"
#include "engine/audio/AudioVariations.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/device/Files.h"

namespace engine {
namespace {

constexpr int Rate = 44100;

// Dividing the index by the channel count gives the channels of a frame the same value. The sine
// rises by at most 8000 * 0.06 = 480 from one frame to the next.
Shared<AudioClip> Tone(double seconds, int rate = Rate, int channels = 1) {
  Samples samples{rate, channels, {}};
  samples.Values.resize(std::size_t(seconds * rate) * std::size_t(channels));
  for (std::size_t i = 0; i < samples.Values.size(); ++i) {
    samples.Values[i] = int16_t(8000 * std::sin(double(i / std::size_t(channels)) * 0.06));
  }
  return New<AudioClip>(std::move(samples));
}

class AudioTest : public testing::Test {
 protected:
  Ref<AudioSource> AddSource(const Vector3& position = {}) {
    Ref<Object> object = Object::Create("sound");
    object->SetPosition(position);
    return object->AddComponent<AudioSource>();
  }
  void Step(double seconds) { m_Application.Step(seconds); }

  Application m_Application;
  Application::Scope m_Scope{m_Application};
};

TEST_F(AudioTest, PlayingTakesItsTimeWithoutADevice) {
  Ref<AudioSource> source = AddSource();
  source->SetClip(Tone(1));
  EXPECT_FALSE(source->IsPlaying());
  Time::SetScale(0);  // sounds continue while the game is paused
  source->Play();
  Step(0.6);
  EXPECT_TRUE(source->IsPlaying());
  EXPECT_NEAR(source->Position(), 0.6, 1e-4);

  source->Pause();
  Step(5);
  EXPECT_FALSE(source->IsPlaying());
  source->Play();
  Step(0.3);
  EXPECT_NEAR(source->Position(), 0.9, 1e-4) << "goes on from where it was paused";
  // Play on a sound that is already playing starts it over, whereas after a pause it continues.
  source->Play();
  EXPECT_EQ(source->Position(), 0) << "starts again";
  source->Pitch = 2;
  Step(0.6);
  // At double pitch 0.6 seconds use up 1.2 seconds of a clip that lasts one.
  EXPECT_FALSE(source->IsPlaying());

  source->Loop = true;
  source->Pitch = 1;
  source->Play();
  Step(3.25);
  // The loop has gone round three times; the position is what remains of 3.25.
  EXPECT_NEAR(source->Position(), 0.25, 1e-4);
  source->SetClip(Tone(2));
  EXPECT_FALSE(source->IsPlaying()) << "another clip waits to be started";
}

TEST_F(AudioTest, OneShotsSoundOverTheClip) {
  Ref<AudioSource> source = AddSource();
  source->SetClip(Tone(1));
  source->Play();
  source->PlayOneShot(Tone(2));
  // Changing the clip ends the clip but not the one-shot. That is why the source still plays after
  // 1.5 seconds while its position is 0.
  source->SetClip(Tone(1));
  Step(1.5);
  EXPECT_TRUE(source->IsPlaying());
  EXPECT_EQ(source->Position(), 0);
  Step(0.6);
  EXPECT_FALSE(source->IsPlaying());

  source->PlayOneShot(Tone(2));
  source->GetObject().SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  // This call has no effect on an inactive object; the sound heard below is started by the
  // activation itself.
  source->Play();
  EXPECT_FALSE(source->IsPlaying()) << "inactive objects are silent";
  source->GetObject().SetActive(true);
  EXPECT_TRUE(source->IsPlaying()) << "plays on start";
}

TEST_F(AudioTest, MixersComeFromFilesAndHaveLevelsInDecibels) {
  const std::string folder = m_Application.PersistentFolder();
  ReplaceFile(folder + "/Master.xml", "<AudioMixerGroup Parameter='volMaster' Level='-5'/>");
  ReplaceFile(folder + "/Bgm.xml", "<AudioMixerGroup Parent='Master'/>");
  ReplaceFile(folder + "/Sfx.xml", "<AudioMixerGroup Parent='Master' Parameter='volSfx'/>");
  ReplaceFile(folder + "/Mixer.xml", "<AudioMixer Groups='Master,Bgm,Sfx'/>");
  ReplaceFile(folder + "/Shot.xml", "<object name='Shot'><AudioSource Output='Sfx'/></object>");
  // A second application reads the files just written to the folder of the first as its content.
  Application application({.ContentFolders = {folder}});
  Application::Scope scope(application);

  const auto mixer = Assets::Current().Load<AudioMixer>("Mixer");
  // The search ignores case and also returns the groups below the one that matches.
  EXPECT_EQ(mixer->FindGroups("master"), mixer->Groups);
  ASSERT_EQ(mixer->FindGroups("Sfx").size(), 1u);
  EXPECT_EQ(mixer->Level("volMaster"), -5);
  // Bgm names no parameter, so its level cannot be reached this way.
  EXPECT_FALSE(mixer->Level("volBgm"));
  EXPECT_FALSE(mixer->SetLevel("", -10));
  EXPECT_TRUE(mixer->SetLevel("volMaster", -20));

  const Ref<Object> shot = Object::Copy(Assets::Current().LoadTemplate("Shot"));
  const Shared<AudioMixerGroup> effects = shot->GetComponent<AudioSource>()->Output;
  // Gains multiply along the parents. The master at -20 contributes 0.1, so -20 here gives 0.01,
  // and 6.0206, which doubles, gives 0.2. Infinite or invalid levels must end in silence.
  const struct {
    float Decibels, Gain;
  } cases[] = {{0, 0.1f}, {-20, 0.01f}, {6.0206f, 0.2f}, {-80, 0}, {-INFINITY, 0}, {NAN, 0}};
  for (const auto& expected : cases) {
    mixer->SetLevel("volSfx", expected.Decibels);
    EXPECT_NEAR(effects->Gain(), expected.Gain, 1e-5) << expected.Decibels;
  }
}

// The distances 2 and 20 bound the fading. Logarithmic is 2 / 4 = 0.5 at 4 and stays at 2 / 20 =
// 0.1 beyond the far end. Linear is (20 - 11) / 18 = 0.5 at 11 and reaches 0.
TEST_F(AudioTest, SoundsFadeWithTheDistance) {
  const struct {
    AudioRolloff Rolloff;
    float Distance, Gain;
  } cases[] = {
      {AudioRolloff::Logarithmic, 0, 1},       {AudioRolloff::Logarithmic, 4, 0.5f},
      {AudioRolloff::Logarithmic, 1000, 0.1f}, {AudioRolloff::Linear, 1, 1},
      {AudioRolloff::Linear, 11, 0.5f},        {AudioRolloff::Linear, 1000, 0},
  };
  for (const auto& expected : cases) {
    EXPECT_FLOAT_EQ(DistanceGain(expected.Rolloff, 2, 20, expected.Distance), expected.Gain)
        << EnumText(expected.Rolloff) << " " << expected.Distance;
  }
}

// Tests the sound that would be heard.
class HearingTest : public AudioTest {
 protected:
  struct Loudness {
    double Left = 0, Right = 0;
  };

  HearingTest() {
    std::unique_ptr<AudioDevice> device = AudioDevice::OpenSilent();
    // The player takes over the device, so the plain pointer must be fetched before the move.
    m_Device = device.get();
    AudioPlayer::Current().SetDevice(std::move(device));
  }
  // Returns the average loudness over some frames.
  Loudness Hear(int frames = 5) {
    Loudness sum;
    for (int i = 0; i < frames; ++i) {
      Step(0.05);
      // A step of 0.05 seconds matches 44100 / 20 = 2205 frames, so the rendered sound keeps pace
      // with the game. The values alternate between left and right.
      const std::vector<int16_t> values = m_Device->Render(Rate / 20);
      for (std::size_t k = 0; k < values.size(); k += 2) {
        sum.Left += std::abs(values[k]);
        sum.Right += std::abs(values[k + 1]);
        // Follows the left side only. The last value is kept between calls, so a jump at the
        // border of two blocks is found too.
        m_LargestJump =
            std::max(m_LargestJump, std::abs(values[k] - std::exchange(m_Last, values[k])));
      }
    }
    const double count = frames * (Rate / 20.0);
    return {sum.Left / count, sum.Right / count};
  }

  AudioDevice* m_Device;
  int m_Last = 0;
  int m_LargestJump = 0;  // between neighbouring samples
};

TEST_F(HearingTest, SoundsComeFromTheirSide) {
  Ref<Object> ears = Object::Create("ears");
  ears->AddComponent<AudioListener>();
  ears->SetPlacement({10, 0, 0}, Quaternion::Euler(0, 90, 0));
  Ref<AudioSource> source = AddSource({10, 0, -2});  // to the right of a listener who looks along x
  source->SpatialBlend = 1;
  source->Loop = true;
  // Stereo at half the rate of the device, so the sound must also be converted.
  source->SetClip(Tone(0.3, 22050, 2));
  source->Play();
  const Loudness near = Hear();
  EXPECT_GT(near.Right, 2 * near.Left);
  EXPECT_GT(near.Right, 500);

  source->GetObject().SetPosition({10, 0, 20});
  // This result is dropped, so that the block in which the sound changes over is not measured.
  Hear(1);
  const Loudness far = Hear();
  EXPECT_GT(far.Left, 2 * far.Right);
  // The source went from 2 to 20 away, and its loudness falls by the same factor of ten.
  EXPECT_NEAR(near.Right / far.Left, 10, 1);

  source->SpatialBlend = 0;
  Hear(1);
  const Loudness everywhere = Hear();
  EXPECT_NEAR(everywhere.Left, everywhere.Right, 1);
  EXPECT_GT(everywhere.Left, far.Left);

  source->Output = New<AudioMixerGroup>();
  source->Output->Level = -80;
  Hear(1);
  EXPECT_LT(Hear().Left, 1);
}

TEST_F(HearingTest, PackedMusicLoopsWithoutAGap) {
  Ref<AudioSource> source = AddSource();
  source->SetClip(AudioClip::FromVorbis(*ReadWholeFile("tests/engine/audio/tone.ogg")));
  source->Loop = true;
  source->Play();
  Step(5);
  Hear(1);
  // 180 blocks are nine seconds. Starting after second 5 of a six-second file, they pass its end
  // twice, and a gap there would make a block too quiet.
  for (int i = 0; i < 180; ++i) ASSERT_GT(Hear(1).Left, 500) << i;
}

// A stopped loop fades for about a second, any other sound within a few blocks. Both must get
// steadily quieter without a break.
TEST_F(HearingTest, StoppedSoundsDieAway) {
  const struct {
    bool IsLooping;
    int AudibleSteps;  // of a twentieth of a second
  } cases[] = {{true, 18}, {false, 1}};
  for (const auto& expected : cases) {
    Ref<AudioSource> source = AddSource();
    source->Loop = expected.IsLooping;
    source->SetClip(Tone(2));
    source->Play();
    Hear(10);
    source->Stop();
    // Forgets the jumps from before the stop, so that only the fading is judged.
    m_LargestJump = 0;
    double last = 1e9;
    for (int i = 0; i < expected.AudibleSteps; ++i) {
      const double now = Hear(1).Left;
      EXPECT_GT(now, 50) << i;
      EXPECT_LT(now, last) << i;
      last = now;
    }
    Hear(3);
    EXPECT_LT(Hear(1).Left, 1);
    // The tone itself changes by up to 480 between samples; a sudden cut could exceed 600.
    EXPECT_LT(m_LargestJump, 600) << "a click";
  }
}

TEST_F(HearingTest, TheSameSoundTwiceAtOnceIsHeardOnce) {
  const Shared<AudioClip> tone = Tone(1);
  const auto hear = [&](double secondsBetween) {
    std::vector<Ref<AudioSource>> sources = {AddSource(), AddSource()};
    sources[0]->PlayOneShot(tone, 0.5f);
    if (secondsBetween > 0) Step(secondsBetween);
    sources[1]->PlayOneShot(tone);
    // Skips the start of the sounds; the later Hear(20) lasts a full second, so they are over
    // before the next measurement.
    Hear(2);
    const double loudness = Hear().Left;
    Hear(20);
    return loudness;
  };
  AddSource()->PlayOneShot(tone);
  Hear(2);
  const double alone = Hear().Left;
  Hear(20);
  // Added together, the two would be one and a half times as loud.
  EXPECT_NEAR(hear(0), alone, alone / 20) << "the louder one";
  EXPECT_GT(std::abs(hear(0.2) - alone), alone / 10);
}

TEST_F(AudioTest, VariationsNeverRepeatTheLastClip) {
  AudioVariations steps;
  EXPECT_FALSE(steps.Pick());
  steps.Clips = {Tone(1), Tone(1), Tone(1)};
  std::set<const AudioClip*> heard;
  // Goes on until each clip was picked and the last pick is the first clip. The clips sound alike
  // but are separate objects, and it is the pointers that are compared.
  for (Shared<AudioClip> last; heard.size() < 3 || last != steps.Clips[0];) {
    const Shared<AudioClip> next = steps.Pick();
    ASSERT_NE(next, last);
    last = next;
    heard.insert(last.Get());
  }
}

TEST_F(HearingTest, MusicIsHeardAboveMoreSoundsThanTheDeviceCanPlay) {
  Object::Create("ears")->AddComponent<AudioListener>();
  std::vector<Ref<AudioSource>> noises;
  for (int i = 0; i < 100; ++i) {
    noises.push_back(AddSource());
    noises.back()->SpatialBlend = 1;
    // The noises contain only zeros, so whatever is heard is the music. Each has a clip of its
    // own, because the same clip started twice at once would count as one sound.
    noises.back()->PlayOneShot(New<AudioClip>(Samples{Rate, 1, std::vector<int16_t>(Rate)}));
  }
  Ref<AudioSource> music = AddSource();
  music->Volume = 0.5f;
  music->PlayOneShot(Tone(1));
  EXPECT_GT(Hear(15).Left, 500);
  EXPECT_TRUE(noises.front()->IsPlaying() && noises.back()->IsPlaying());
  // Together with the 15 blocks before, this makes 1.05 seconds, just past the end of the
  // one-second clips.
  Hear(6);
  EXPECT_FALSE(noises.front()->IsPlaying() || noises.back()->IsPlaying());
  EXPECT_LT(Hear().Left, 1);
}

}  // namespace
}  // namespace engine
