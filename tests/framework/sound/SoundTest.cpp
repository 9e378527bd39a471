/*
 * Checks sound from the volume of mixer groups up to effects that are played at a place and
 * pooled. The fixture builds a mixer with a master and three groups in memory and hands it to the
 * sound system. Volumes are then read back from the mixer, while the ends of sounds show only
 * after the application has stepped. The last test instead loads the game's own configuration from
 * its content folder.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "../Services.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/sound/SoundManager.h"

namespace framework {
namespace {

using engine::AudioClip;
using engine::AudioMixer;
using engine::AudioMixerGroup;
using engine::Object;
using engine::Ref;
using engine::Shared;

// Sets the names that the groups would normally get from their files.
class NamedGroup : public AudioMixerGroup {
 public:
  static Shared<AudioMixerGroup> Make(const char* name, Shared<AudioMixerGroup> parent) {
    auto group = Shared<AudioMixerGroup>::New();
    group->SetPath(std::string("Audio/") + name);
    group->Parent = parent;
    group->Parameter = std::string("vol") + name;
    return group;
  }
};

class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    StartServices({"Zarn.Vorn.Sound.VornSoundSystem"});
    auto config = Shared<VornSoundConfig>::New();
    config->mixer = m_Mixer;
    auto master = NamedGroup::Make("Master", nullptr);
    m_Mixer->Groups = {master};
    for (const char* name : {"Bgm", "Sfx", "Voice"}) {
      m_Mixer->Groups.push_back(NamedGroup::Make(name, master));
    }
    System().Init(config);
  }
  static VornSoundSystem& System() { return *ZarnFramework::GetSystem<VornSoundSystem>(); }
  // Dereferences the result unchecked, so name must be one of the groups made above.
  float Level(const char* name) const { return *m_Mixer->Level(std::string("vol") + name); }

  // The application is declared before its scope, so the scope ends first when the fixture is
  // destroyed.
  engine::Application m_Application;
  engine::Application::Scope m_Scope{m_Application};
  Shared<AudioMixer> m_Mixer = Shared<AudioMixer>::New();
};

TEST_F(SoundTest, AMutedGroupRemembersItsLevel) {
  System().SetVolumeFromSlider("Sfx", 0.5f);
  // The slider value goes through 20 times the natural logarithm: 20 * ln(0.5) = -13.86. At 0,
  // where the logarithm has no finite value, the level is -80.
  EXPECT_NEAR(Level("Sfx"), -13.86, 0.01);
  System().SetMute("Sfx", true);
  // A volume set during a mute is only remembered. The mixer stays at -80 until the mute ends, and
  // then gets -10.
  System().SetVolume("Sfx", -10);
  EXPECT_EQ(Level("Sfx"), -80);
  System().SetMute("Sfx", false);
  EXPECT_EQ(Level("Sfx"), -10);
  System().SetVolumeFromSlider("Sfx", 0);
  EXPECT_EQ(Level("Sfx"), -80);
  System().SetVolume("NoSuchGroup", 1);
}

TEST_F(SoundTest, ChannelsAreLimited) {
  for (int i = 0; i < 16; ++i) ASSERT_NE(System().GetChannel(i % 2 ? "Sfx" : "Bgm"), nullptr);
  // With eight channels of each group taken, the next request gets null, so callers must check for
  // it.
  EXPECT_EQ(System().GetChannel("Sfx"), nullptr);
}

TEST_F(SoundTest, WhoHearsOfASoundsEndMayPlayOthers) {
  ZarnSoundChannel* first = System().GetChannel("Sfx");
  // An empty clip on an enabled channel counts as ended at the next step.
  first->AudioSource->SetClip(Shared<AudioClip>::New());
  first->State = ChannelState::Enable;
  int ended = 0;
  first->CallBack_PlayEnd = [&](ZarnSoundChannel& channel) {
    ++ended;
    System().StopSound(&channel);
    // Taking channels here changes the system's channels while it is still reporting the end. The
    // end must also be reported only once over both steps.
    for (int i = 0; i < 8; ++i) System().GetChannel("Sfx");
  };
  m_Application.Step(0.1);
  m_Application.Step(0.1);
  EXPECT_EQ(ended, 1);
}

TEST_F(SoundTest, ATableHoldsEveryNameOnce) {
  VornSoundObject table;
  const auto clip = Shared<AudioClip>::New();
  table.UniversalSoundList = {{"Buy", clip, true}, {"Buy", nullptr, false}, {"Bye", clip, false}};
  table.UpdateList();
  EXPECT_EQ(table.UniversalSoundList.size(), 45u);
  // The first of two equal names is kept: the second Buy has no clip, yet the lookup finds one.
  // Sell was not given, so its lookup is null.
  EXPECT_EQ(table.GetAudioClip(UniversalSoundName::Buy), clip);
  EXPECT_EQ(table.GetUniversalSound(UniversalSoundName::Sell), nullptr);
}

TEST_F(SoundTest, ASoundFromAPlaceGoesBackToItsPool) {
  Ref<Object> original = Object::CreateTemplate("SfxPrefab");
  original->AddComponent<engine::AudioSource>();
  original->AddComponent<SoundEffect>();
  VornObjectPoolingManager::Add(ObjectType::Sound, original);
  // Five samples at a rate of 10 last 0.5 seconds. The sound is still playing after 0.4 and has
  // ended after 0.6.
  const auto clip = Shared<AudioClip>::New(
      engine::Samples{.Rate = 10, .Channels = 1, .Values = std::vector<int16_t>(5)});
  SoundManager::PlayOneShot(clip, {1, 2, 3});
  Ref<SoundEffect> playing = engine::FindFirst<SoundEffect>();
  ASSERT_TRUE(playing);
  EXPECT_EQ(playing->GetObject().Position(), engine::Vector3(1, 2, 3));
  m_Application.Step(0.4);
  EXPECT_TRUE(playing->GetObject().IsActiveInScene());
  m_Application.Step(0.2);
  EXPECT_FALSE(playing->GetObject().IsActiveInScene());
  ZarnFrameWorkStatic::Current().IsServer = true;
  SoundManager::PlayOneShot(clip, {});
  // A server plays nothing. The copy from before is inactive, and FindFirst does not report it.
  EXPECT_FALSE(engine::FindFirst<SoundEffect>());
}

TEST(SoundContentTest, TheGamesMixerHasAllGroups) {
  // The folder is relative, so the test must run from the directory that contains content.
  engine::Application application({.ContentFolders = {"content"}});
  engine::Application::Scope scope(application);
  const auto config =
      engine::Assets::Current().Load<VornSoundConfig>("Config/Zarn.Vorn.Sound.VornSoundConfig");
  ASSERT_TRUE(config && config->mixer);
  for (const char* name : {"Bgm", "Sfx", "Voice", "VoiceOver"}) {
    EXPECT_TRUE(config->mixer->Level(std::string("vol") + name)) << name;
  }
}

}  // namespace
}  // namespace framework
