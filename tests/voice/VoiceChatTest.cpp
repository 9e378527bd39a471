#include <gtest/gtest.h>

#include "../../voice/Client.h"
#include "../hall/HallTest.h"
#include "TestHeadset.h"
#include "engine/content/Assets.h"
#include "engine/device/Permissions.h"
#include "online/device/VornNativeAndroidUtility.h"
#include "social/voice/VoiceChatManager.h"
#include "ui/social/voice/UIVoiceChat.h"

namespace voice {
namespace {

using hall::Phone;
using social::VoiceChatManager;

// The library keeps one client for its process. This gives each phone its own, with a test headset.
void Wear(Phone& phone, Ears& ears) {
  const auto client = std::make_shared<std::optional<Client>>();
  phone.Use();
  VoiceChatManager::I().UseLibrary({
      .InitClientLib = [=, &ears](auto*) { client->emplace(std::make_unique<TestHeadset>(ears)); },
      .DestroyClientLib = [=] { client->reset(); },
      .UpdateClient = [=, now = 0.0]() mutable { (*client)->Update(++now); },
      .StartConnection = [=](const char* ip, unsigned port,
                             int32_t user) { (*client)->Connect(ip, uint16_t(port), user); },
      .StopConnection = [=] { (*client)->Disconnect(); },
      .SetMute = [=](int32_t isMute) { (*client)->SetMute(isMute); },
      .SetSpeaker = [=](int32_t isOn) { (*client)->SetSpeaker(isOn); },
      .SetVolume = [=](float gain) { (*client)->SetVolume(gain); },
  });
}

struct Switches {
  bool IsConnected = false;
  bool IsMicrophoneOn = false;
  bool IsSpeakerOn = false;
  bool operator==(const Switches&) const = default;
};

Switches SwitchesOf(Phone& phone) {
  phone.Use();
  const VoiceChatManager& voice = VoiceChatManager::I();
  return {voice.IsConnected(), !voice.IsMute(), voice.IsSpeaker()};
}

struct TwoHeads {
  Ears annEars, bobEars;
};

class VoiceChatTest : protected TwoHeads, public hall::HallTest {
 protected:
  // Lets the polling threads of both phones work through each frame of sound before the next.
  void Talk(int frames) {
    for (int i = 0; i < frames; ++i) {
      for (Ears* ears : {&annEars, &bobEars}) ears->Tick();
      while (annEars.FramesToPlay + bobEars.FramesToPlay > 0) std::this_thread::yield();
      Step();
    }
  }
};

TEST_F(VoiceChatTest, APartyTalksAfterAgreeingAndFallsSilentWhenItEnds) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Wear(ann, annEars);
  Wear(bob, bobEars);
  ann.Tap("MicrophoneButton");
  EXPECT_FALSE(ann.Shows("VornLayerVoIPConfirmation/ConfirmBtn"))
      << "alone, the buttons do nothing";

  FormParty(ann, bob);
  ann.Tap("MicrophoneButton");
  Picture("voice-consent");
  ann.Tap("VornLayerVoIPConfirmation/CancelBtn");
  EXPECT_EQ(SwitchesOf(ann), Switches());
  ann.Tap("MicrophoneButton");
  ann.Tap("VornLayerVoIPConfirmation/ConfirmBtn");
  bob.Tap("SpeakerphoneButton");
  bob.Tap("VornLayerVoIPConfirmation/ConfirmBtn");
  ASSERT_EQ(SwitchesOf(ann), (Switches{true, true, true}));
  ASSERT_EQ(SwitchesOf(bob), (Switches{true, false, true}));
  Picture("voice-hall");

  Talk(25);
  EXPECT_GT(bobEars.LoudestTone, 0.7);
  EXPECT_FALSE(bobEars.IsMicrophoneOpen);

  ann.Tap("OpenBtn");
  Picture("voice-party-lobby");
  ann.Tap("SpeakerphoneButton");
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, false, false}));
  ann.Tap("MicrophoneButton");
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, true, true}));

  ann.Tap("LeaveRoomButton");
  for (Phone* phone : {&ann, &bob}) {
    EXPECT_TRUE(phone->WaitFor([&] { return SwitchesOf(*phone) == Switches(); }, 2));
  }
  EXPECT_FALSE(annEars.IsMicrophoneOpen);
}

TEST_F(VoiceChatTest, StartsTheRealLibraryOnlyWithThePermission) {
  using engine::PermissionAnswer;
  Phone& ann = Enter();
  const auto decide = [](PermissionAnswer answer) {
    engine::Permissions::Current().Decide(online::VornNativeAndroidUtility::RECORD_AUDIO_PERMISSION,
                                          answer);
  };
  const auto comeBack = [&] {
    ann.Wait(0.2);
    for (const bool hasFocus : {false, true}) engine::Application::Current().SetFocus(hasFocus);
    ann.Wait(0.2);
  };
  decide(PermissionAnswer::Denied);
  VoiceChatManager::I().ToggleSpeaker();
  comeBack();
  EXPECT_EQ(SwitchesOf(ann), Switches());

  // The player says yes while the system's question is open.
  VoiceChatManager::I().ToggleSpeaker();
  decide(PermissionAnswer::Granted);
  ann.Wait(0.2);
  EXPECT_EQ(SwitchesOf(ann), Switches());
  comeBack();
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, false, true})) << ann.Log;

  VoiceChatManager::I().StopClient();
  EXPECT_FALSE(VoiceChatManager::I().IsInitialized());
  VoiceChatManager::I().ToggleSpeaker();
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, false, true}));
  ann.Close();
}

TEST(VoiceSwitchesTest, AreCoupledAndWaitForConsent) {
  using Data = ui::UIVoiceChat::Data;
  engine::Application application({.ContentFolders = {"content"}});
  const engine::Application::Scope scope(application);
  const auto widget =
      engine::Object::Copy(engine::Assets::Current().LoadTemplate("Prefab/Hud/VoiceSwitches"))
          ->GetComponent<ui::UIVoiceChat>();
  std::vector<Data> changes;
  engine::Callback<> agree;
  widget->OnChangeVoiceChat.Add(&changes, [&](const Data& data) { changes.push_back(data); });
  widget->SetVoIPConfirm([&](engine::Callback<> goOn) { agree = goOn; },
                         [&] { widget->SetUpVoIPEnable(true); });
  widget->SetOnConnect({});

  widget->HandleSwitchMicrophone();
  EXPECT_TRUE(changes.empty());
  agree();
  widget->HandleSwitchVoice();
  widget->HandleSwitchVoice();
  EXPECT_EQ(changes, (std::vector<Data>{{true, true}, {false, false}, {false, true}}));
}

}  // namespace
}  // namespace voice
