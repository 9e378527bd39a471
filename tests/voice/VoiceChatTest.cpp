/*
 * Drives whole phones through hall, party and match to check that voice chat waits for consent,
 * carries sound between party members and closes the microphone in time. Depending on the test, a
 * phone gets a real client with a test headset through Wear, or a library that only notes
 * connections through Note. The test then taps buttons and compares the three switches, or ticks
 * both headsets and reads the loudest tone that Bob heard. The last two tests do without phones
 * and check the status callbacks and the widget's switches alone.
 */
#include <gtest/gtest.h>

#include "../../voice/Client.h"
#include "../battleground/BattleTest.h"
#include "../hall/HallTest.h"
#include "TestHeadset.h"
#include "engine/content/Assets.h"
#include "engine/device/Permissions.h"
#include "engine/ui/Image.h"
#include "net/protocol/social/VoiceRecords.h"
#include "online/device/VornNativeAndroidUtility.h"
#include "social/rooms/CustomModeManager.h"
#include "social/voice/VoiceChatManager.h"
#include "ui/common/OpenLayer.h"
#include "ui/social/voice/UIVoiceChat.h"

namespace voice {
namespace {

using hall::HallTest;
using hall::Phone;
using social::VoiceChatManager;

// The voice library has only one client per process. This gives each phone a client of its own with
// a test headset.
void Wear(Phone& phone, Ears& ears) {
  // Each function below holds a copy of this pointer, so the client outlives this call. The
  // optional starts empty, is filled by InitClientLib and emptied by DestroyClientLib. The other
  // functions reach through it to the client, so they belong between those two.
  const auto client = std::make_shared<std::optional<Client>>();
  phone.Use();
  // Each update tells the client that another whole second has passed, counted in the lambda's own
  // copy of now. The ears are held by reference and have to outlive the client, whose headset
  // writes to them even when it is destroyed.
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

struct Connection {
  unsigned Port = 0;
  int32_t UserId = 0;
};

// Gives the phone a library that only notes its last connection.
void Note(Phone& phone, Connection& last) {
  phone.Use();
  VoiceChatManager::I().UseLibrary({
      .InitClientLib = [](auto*) {},
      .DestroyClientLib = [] {},
      .UpdateClient = [] {},
      .StartConnection =
          [&](auto*, unsigned port, int32_t user) {
            last = {port, user};
          },
      .StopConnection = [] {},
      .SetMute = [](int32_t) {},
      .SetSpeaker = [](int32_t) {},
  });
}

struct Switches {
  bool IsConnected = false;
  bool IsMicrophoneOn = false;
  bool IsSpeakerOn = false;
  bool operator==(const Switches&) const = default;
};

// Makes this phone the one in use as a side effect, so a later VoiceChatManager::I() in a test
// refers to it. The manager's mute flag is turned around, so that all three fields are false while
// voice chat is off.
Switches SwitchesOf(Phone& phone) {
  phone.Use();
  const VoiceChatManager& voice = VoiceChatManager::I();
  return {voice.IsConnected(), !voice.IsMute(), voice.IsSpeaker()};
}

// A base of its own, listed before BattleTest: bases are built in order and destroyed in reverse,
// so the ears still exist when the phones go and their headsets write to them a last time.
struct TwoHeads {
  Ears annEars, bobEars;
};

class VoiceChatTest : protected TwoHeads, public battleground::BattleTest {
 protected:
  // Two players in a party, each with a test headset. Voice chat is still off.
  std::pair<Phone&, Phone&> EnterAsParty(bool annHasDisplay = false) {
    Phone& ann = AddPhone(annHasDisplay);
    ann.SignIn();
    ann.AwaitHall();
    Phone& bob = Enter();
    Wear(ann, annEars);
    Wear(bob, bobEars);
    HallTest::FormParty(ann, bob);
    return {ann, bob};
  }
  static void PressAndAgree(Phone& phone, const char* button) {
    phone.Tap(button);
    phone.Tap("VornLayerVoIPConfirmation/ConfirmBtn");
  }
  // Returns how loud Bob hears Ann, after all earlier sound has been played.
  double Loudness() {
    // Fifteen frames let sound that is still under way be played, so that only the next 25 count.
    // Otherwise a muted microphone could still seem loud.
    Talk(15);
    bobEars.LoudestTone = 0;
    Talk(25);
    return bobEars.LoudestTone;
  }
  // Lets both phones process this many frames of sound, one after the other.
  void Talk(int frames) {
    for (int i = 0; i < frames; ++i) {
      // Each headset may now play one frame, and record one if its microphone is open. The wait
      // below ends when the clients have played both frames. It has no time limit, so both clients
      // have to be running.
      for (Ears* ears : {&annEars, &bobEars}) ears->Tick();
      while (annEars.FramesToPlay + bobEars.FramesToPlay > 0) std::this_thread::yield();
      Step();
    }
  }
};

TEST_F(VoiceChatTest, APartyTalksAfterAgreeingAndFallsSilentWhenItEnds) {
  Lobby().ProfileOf(1).Friends.push_back(2);
  Phone& ann = Enter();
  Phone& bob = Enter();
  Wear(ann, annEars);
  Wear(bob, bobEars);
  EXPECT_FALSE(ann.Shows("MicrophoneButton")) << "There is nobody to talk to.";

  HallTest::FormParty(ann, bob);
  for (const char* each : {"FriendsButton", "SendMailBtn", "VornLayerSendMail/CloseButton",
                           "VornLayerCommunityHallFriendList/CloseButton", "MicrophoneButton"}) {
    ann.Tap(each);
  }
  ann.Reach("VornLayerVoIPConfirmation/CancelBtn");
  EXPECT_FALSE(ann.CanTap("OpenBtn")) << "the question covers the hall";
  Picture("voice-consent");
  ann.Tap("VornLayerVoIPConfirmation/CancelBtn");
  EXPECT_EQ(SwitchesOf(ann), Switches());
  // Switching the microphone on brings the speaker with it, while Bob's speaker alone leaves his
  // microphone off. The switches are listed as connected, microphone, speaker.
  PressAndAgree(ann, "MicrophoneButton");
  PressAndAgree(bob, "SpeakerphoneButton");
  ASSERT_EQ(SwitchesOf(ann), (Switches{true, true, true}));
  ASSERT_EQ(SwitchesOf(bob), (Switches{true, false, true}));
  Picture("voice-hall");

  EXPECT_GT(Loudness(), 0.7);
  EXPECT_FALSE(bobEars.IsMicrophoneOpen);

  ann.Tap("OpenBtn");
  Picture("voice-party-lobby");
  // The coupling also works the other way: without the speaker the microphone goes off too, but
  // the connection stays. Ann has agreed already, so the buttons ask nothing now.
  ann.Tap("SpeakerphoneButton");
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, false, false}));
  ann.Tap("MicrophoneButton");
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, true, true}));

  // Only Ann leaves, but Bob is then without a party and has to be cut off as well.
  ann.Tap("LeaveRoomButton");
  for (Phone* phone : {&ann, &bob}) {
    EXPECT_TRUE(phone->WaitFor([&] { return SwitchesOf(*phone) == Switches(); }, 2));
  }
  EXPECT_FALSE(annEars.IsMicrophoneOpen);
}

TEST_F(VoiceChatTest, APartyTalksOnIntoItsMatchAndBack) {
  const auto party = EnterAsParty(true);  // icons are only loaded if there is a display
  Phone& ann = party.first;
  Phone& bob = party.second;
  const auto icon = [&] {
    ann.Reach("MicrophoneButton");
    return ann.Find("MicrophoneIcon")->GetComponent<engine::Image>()->Sprite;
  };
  const auto off = icon();
  PressAndAgree(ann, "MicrophoneButton");

  Play({.Parties = {{&ann, &bob}}, .Bots = 2, .Configure = EmptyMap});
  EXPECT_NE(icon(), off);
  Picture("voice-match");
  PressAndAgree(bob, "SpeakerphoneButton");
  EXPECT_GT(Loudness(), 0.7);
  ann.Tap("MicrophoneButton");
  EXPECT_EQ(icon(), off);
  EXPECT_EQ(Loudness(), 0);
  ann.Tap("MicrophoneButton");

  for (Phone* victim : {&ann, &ann, &bob}) Strike(*victim);
  Await(ann, "no result", [&] { return ann.CanTap("VornLayerResult/StepButton"); });
  for (Phone* phone : {&ann, &bob}) LeaveResult(*phone);
  // Nobody has touched the buttons since the match, so the open microphone must have survived the
  // way back to the hall.
  EXPECT_NE(icon(), off);
  EXPECT_GT(Loudness(), 0.7);
}

TEST_F(VoiceChatTest, FriendsTalkOnWhenOneOfThemRestartsTheGame) {
  const auto party = EnterAsParty();
  Phone& ann = party.first;
  Phone& bob = party.second;
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  for (Phone* phone : {&ann, &bob}) {
    // The session is null until the phone has joined a match, hence the test for it before its
    // state is read.
    Await(*phone, "the match does not load",
          [&] { return Session(*phone) != nullptr && Session(*phone)->State.m_IsLoggedIn; });
    AwaitLanding(*phone);
    battle::VornActorCharacter& character = OnServer(*phone);
    character.Dynamic().HitPoint = character.Static().HitPoint = 1'000'000;
  }
  PressAndAgree(bob, "SpeakerphoneButton");

  ann.Start();
  ann.SignIn();
  Await(ann, "the match is not found",
        [&] { return Session(ann) != nullptr && ann.CanTap("SkillButtons/Attack"); });
  // The restarted game needs the test library and Ann's consent once more. Bob's switches must not
  // have changed meanwhile.
  Wear(ann, annEars);
  EXPECT_EQ(SwitchesOf(bob), (Switches{true, false, true}));
  PressAndAgree(ann, "MicrophoneButton");
  EXPECT_GT(Loudness(), 0.7);
}

TEST_F(VoiceChatTest, AnOpenMicrophoneCanBeClosedWhereverThePlayerIs) {
  const auto party = EnterAsParty(true);
  Phone& ann = party.first;
  Phone& bob = party.second;
  Phone& cho = Enter();
  PressAndAgree(ann, "MicrophoneButton");
  // Expects Ann's microphone to be on and leaves it on, so the calls can follow one another. The
  // pair completes the layer's name: "CustomRoom" gives the button
  // VornLayerVoiceChatCustomRoom/MicrophoneButton.
  const auto expectButton = [&](const std::string& place, const std::string& pair = "Aside") {
    SCOPED_TRACE(place);
    const std::string button = "VornLayerVoiceChat" + pair + "/MicrophoneButton";
    Picture("voice-" + place);
    ann.Tap(button);
    EXPECT_FALSE(SwitchesOf(ann).IsMicrophoneOn);
    ann.Tap(button);
    EXPECT_TRUE(SwitchesOf(ann).IsMicrophoneOn);
  };
  ann.Tap("PracticeRoomButton");
  ann.Tap("PracticeRoomChoice");
  ann.Reach("SkillButtons/Attack");
  expectButton("practice");
  ann.Tap("CommunityHallButton");
  ann.AwaitHall();
  social::CustomModeManager::I().CreateCustomRoom("chalk", false, net::GameMode(3, 2, 1, 1, 3));
  expectButton("room", "CustomRoom");
  ann.Tap("VornLayerCustomMode/CloseButton");
  expectButton("hall", "AcademyHall");
  social::CustomModeManager::I().DestroyCustomRoom();

  OpenMatch({.Parties = {{&ann, &bob}, {&cho}}, .Configure = EmptyMap});
  Await(ann, "no drop map", [&] { return ann.Shows("VornLayerDropout"); });
  expectButton("drop");
  for (Phone* phone : {&ann, &bob, &cho}) AwaitLanding(*phone);
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("VornLayerVoiceChatAside/MicrophoneButton")) << "The match has its own.";
  // Ann is out while Bob still plays, so she watches. Once Bob is out too, the result appears.
  for (int i = 0; i < 2; ++i) Strike(ann, &cho);
  expectButton("watching");
  for (int i = 0; i < 2; ++i) Strike(bob, &cho);
  ann.Tap("VornLayerResult/StepButton");
  ann.Wait(2);
  expectButton("result");
}

TEST_F(VoiceChatTest, AnObserverSpeaksUnderTheOwnName) {
  const auto party = EnterAsParty();
  Phone& ann = party.first;
  Phone& cho = Enter();
  Connection last;
  Note(ann, last);
  Play(
      {.Parties = {{&cho}, {&Enter()}}, .Observers = {&ann, &party.second}, .Configure = EmptyMap});
  ann.Use();
  // While Ann observes, the user cache holds an id that is not hers. The connection still has to
  // carry her own, which is 1.
  ASSERT_NE(data::UserCache()->UserId(), 1);
  // The manager itself asks for no consent, only the buttons do. That is why the tap below still
  // has to agree, although it switches the microphone off.
  VoiceChatManager::I().ToggleMute();
  EXPECT_EQ(last.UserId, 1);
  PressAndAgree(ann, "VornLayerVoiceChatBattleLobby/MicrophoneButton");
  EXPECT_FALSE(SwitchesOf(ann).IsMicrophoneOn);
}

TEST_F(VoiceChatTest, StartsOnlyWithAServerAndWorksInTheNextPartyToo) {
  const auto party = EnterAsParty();
  Phone& ann = party.first;
  Phone& bob = party.second;
  Lobby().Tell(1, {peer::Systems::VoiceChatSystem, net::VoiceChat::MessageId::SendVoiceBroadcast},
               net::SendVoiceBroadcast());
  PressAndAgree(ann, "MicrophoneButton");
  EXPECT_TRUE(HallTest::Reads(ann, "VOICE_UNAVAILABLE"));
  EXPECT_EQ(SwitchesOf(ann), Switches());

  ann.Tap("OpenBtn");
  ann.Tap("LeaveRoomButton");
  bob.Wait(1);
  VoiceChatManager::I().ToggleSpeaker();
  EXPECT_TRUE(SwitchesOf(bob).IsConnected) << "The lobby may name the server only once.";
  VoiceChatManager::I().StopClient();

  HallTest::FormParty(bob, ann);
  // Ann agreed in the first party and is not asked again. Bob was switched on through the manager
  // before, so his first tap still brings the question.
  ann.Tap("MicrophoneButton");
  PressAndAgree(bob, "SpeakerphoneButton");
  EXPECT_GT(Loudness(), 0.7);
}

TEST_F(VoiceChatTest, FollowsTheServerToAnotherAddress) {
  Phone& ann = EnterAsParty().first;
  Connection last;
  Note(ann, last);
  for (const char* button : {"SpeakerphoneButton", "MicrophoneButton"}) {
    // The port stays 0 until the first connection, so only the first round has to agree. The
    // speaker comes first and then the microphone, so the change of address is checked with two
    // sets of switches.
    last.Port == 0 ? PressAndAgree(ann, button) : ann.Tap(button);
    const Switches before = SwitchesOf(ann);
    net::SendVoiceBroadcast server;
    server.ExternalIP = "127.0.0.1";
    server.Port = uint16_t(last.Port + 1);
    Lobby().Tell(1, {peer::Systems::VoiceChatSystem, net::VoiceChat::MessageId::SendVoiceBroadcast},
                 server);
    EXPECT_TRUE(ann.WaitFor([&] { return last.Port == server.Port; }));
    EXPECT_EQ(SwitchesOf(ann), before);
  }
}

enum class Ending { Logout, SignInElsewhere, FatalError, LobbyRestart };

class VoiceEndingTest : public VoiceChatTest, public testing::WithParamInterface<Ending> {};

TEST_P(VoiceEndingTest, ClosesTheMicrophone) {
  Phone& ann = EnterAsParty().first;
  PressAndAgree(ann, "MicrophoneButton");
  // The microphone is opened on another thread, some time after the tap, so the test waits until
  // it is really open. The assertion ends the wait if voice chat goes off meanwhile.
  while (!annEars.IsMicrophoneOpen) {
    ASSERT_TRUE(SwitchesOf(ann).IsMicrophoneOn);
    std::this_thread::yield();
  }
  switch (GetParam()) {
    case Ending::Logout:
      ann.Tap("SettingButton");
      ann.Tap("VornLayerGameSetting/LogoutButton");
      break;
    case Ending::SignInElsewhere:
      Lobby().Tell(1, {peer::Systems::LobbySystem, net::Lobby::MessageId::DisconnectRequest},
                   net::DisconnectRequest());
      break;
    case Ending::FatalError:
      ann.GetHall().Messages.ShowFatalError("Out of chalk");
      ann.Tap("VornLayerErrorPanel/AcceptButton");
      break;
    case Ending::LobbyRestart:
      StartServers();
      break;
  }
  EXPECT_TRUE(ann.WaitFor([&] { return SwitchesOf(ann) == Switches(); }));
  // There is no further wait: as soon as the switches are off, the headset has to be closed too.
  EXPECT_FALSE(annEars.IsMicrophoneOpen);
}

INSTANTIATE_TEST_SUITE_P(Endings, VoiceEndingTest,
                         testing::Values(Ending::Logout, Ending::SignInElsewhere,
                                         Ending::FatalError, Ending::LobbyRestart));

TEST_F(VoiceChatTest, StartsTheRealLibraryOnlyWithThePermission) {
  using engine::PermissionAnswer;
  Phone& ann = Enter();
  HallTest::FormParty(ann, Enter());
  const auto decide = [](PermissionAnswer answer) {
    engine::Permissions::Current().Decide(online::VornNativeAndroidUtility::RECORD_AUDIO_PERMISSION,
                                          answer);
  };
  // Losing and regaining the focus is what the game sees when the player returns from the system's
  // question. The waits let frames pass before and after.
  const auto comeBack = [&] {
    ann.Wait(0.2);
    for (const bool hasFocus : {false, true}) engine::Application::Current().SetFocus(hasFocus);
    ann.Wait(0.2);
  };
  decide(PermissionAnswer::Denied);
  VoiceChatManager::I().ToggleSpeaker();
  comeBack();
  EXPECT_EQ(SwitchesOf(ann), Switches());

  // The player agrees to the system's question.
  VoiceChatManager::I().ToggleSpeaker();
  decide(PermissionAnswer::Granted);
  ann.Wait(0.2);
  EXPECT_EQ(SwitchesOf(ann), Switches());
  comeBack();
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, false, true})) << ann.Log;

  VoiceChatManager::I().StopClient();
  EXPECT_FALSE(VoiceChatManager::I().IsInitialized());
  // The permission is settled now, so voice chat starts within the call, without a wait for the
  // focus.
  VoiceChatManager::I().ToggleSpeaker();
  EXPECT_EQ(SwitchesOf(ann), (Switches{true, false, true}));
  ann.Close();
}

TEST(VoiceStatusTest, ReachesEveryHandlerAndNoExceptionReachesTheLibrary) {
  using social::VoiceChatCallbacks;
  engine::Application application;
  const engine::Application::Scope scope(application);
  std::vector<std::string> heard;
  engine::Local<engine::Log>().PrintsToConsole = false;
  engine::Local<engine::Log>().Written.Add(
      &heard, [&](const engine::LogEntry& entry) { heard.push_back(entry.Text); });
  social::ClientUIFunctions table;
  VoiceChatCallbacks::Init(table);
  VoiceChatCallbacks::Add(&heard, [&](int32_t status) { heard.push_back(std::to_string(status)); });
  // This handler removes itself while it is being called and then throws. The callbacks have to
  // cope with the change to their list and turn the exception into a log entry.
  VoiceChatCallbacks::Add(&table, [&](int32_t) {
    VoiceChatCallbacks::Remove(&table);
    throw std::runtime_error("deaf");
  });

  table.onConnectStatusCallback_delegate(-1);
  table.onConnectStatusCallback_delegate(2);
  VoiceChatCallbacks::Remove(&heard);
  table.onConnectStatusCallback_delegate(3);
  // The first status reaches both handlers in the order in which they were added, and the error of
  // the second lands in the log. For 2 only the first is left, and for 3 nobody.
  EXPECT_THAT(heard, testing::ElementsAre("-1", "error: deaf", "2"));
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
  // Each pair is microphone, then speaker. The microphone brings the speaker, switching the
  // speaker off takes the microphone along, and switching it on again leaves the microphone off.
  EXPECT_EQ(changes, (std::vector<Data>{{true, true}, {false, false}, {false, true}}));
}

}  // namespace
}  // namespace voice
