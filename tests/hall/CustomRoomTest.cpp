/*
 * Takes groups of phones through custom rooms, from the form to the match and back, and checks
 * what host, guests and observers see on the way. Requests go from the screen or straight from
 * CustomModeManager to the lobby, whose answers and broadcasts then change the room on the phones
 * concerned; some tests send made-up broadcasts instead. User numbers follow the order of Enter,
 * so the first phone is user 1. CustomModeManager and UserCache show the state of the phone in
 * use, which is why many steps begin with Use.
 */
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "data/localize/ErrorMessageSystem.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/InputField.h"
#include "online/requests/Requests.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/OpenLayer.h"

namespace hall {
namespace {

using net::EnterMode;
using social::CustomModeManager;
using Ids = net::Room::MessageId;

// The helpers share one password. It looks like markup, so a screen that took it as such would not
// show it as typed.
class CustomRoomTest : public battleground::BattleTest {
 protected:
  // Empties the field first, because it may still hold the text of an earlier attempt.
  static void Type(Phone& phone, const char* field, const std::string& text) {
    phone.Reach(field);
    phone.Find(field)->GetComponent<engine::InputField>()->Clear();
    phone.Type(field, text);
  }
  static void OpenForm(Phone& phone) {
    if (!phone.Shows("CustomToggle")) phone.Tap("ModeButton");
    phone.Tap("CustomToggle");
  }
  // Opens a room and returns its number.
  std::string Host(Phone& phone, const char* sizeToggle) {
    OpenForm(phone);
    phone.Tap("CreateRoomBtn");
    phone.Tap(sizeToggle);
    // Knock gives the password without the blank, so the room must have been made without it.
    Type(phone, "CreateCustomPasswordText", "<b>chalk ");  // phones add a blank
    phone.Tap("CreateCustomRoomBtn");
    Picture("room-confirm");
    phone.Tap("VornLayerPopupCustomGameMode/CreateButton");
    EXPECT_TRUE(Comes(phone, "VornLayerCustomMode"));
    return phone.TextOf("VornLayerCustomMode/RoomIdText");
  }
  // The button decides the role: PlayerJoinBtn for a player, WatchBtn for an observer. The lobby's
  // answer is not awaited, so callers check for it themselves.
  static void Knock(Phone& phone, const std::string& room, const char* button = "PlayerJoinBtn",
                    const std::string& password = "<b>chalk") {
    OpenForm(phone);
    Type(phone, "CustomRoomIdText", room);
    Type(phone, "CustomPasswordText", password);
    phone.Tap(button);
  }
  static bool Comes(Phone& phone, const std::string& what, double seconds = 3) {
    return phone.WaitFor([&] { return phone.Shows(what); }, seconds);
  }
  // Expects the message with its number behind it, such as [2020001]. Use comes first, since the
  // text is looked up on the phone in use.
  static bool IsTold(Phone& phone, int32_t status) {
    phone.Use();
    return Comes(phone,
                 engine::Format("{0} [{1}]", data::ErrorMessageSystem::I().Get(status), status), 9);
  }
  // Being back means more than seeing the hall: the room must be forgotten and the role set to
  // Player again, even for a former observer.
  static bool IsBackInHall(Phone& phone) {
    return phone.WaitFor([&] { return phone.CanTap("ModeButton"); }, 3) &&
           !CustomModeManager::I().IsInCustomRoom() &&
           data::UserCache()->PlayerState == EnterMode::Player;
  }
  static void Leave(Phone& phone, const char* button) {
    phone.Tap(button);
    phone.Tap("AgreeButton");
  }
  // Opens a room without checking the steps. The first room has the number 1001.
  static void Open(Phone& host, int32_t teamSize, bool isObserver = false) {
    // Skips the form. GameMode's second value is the team size and its third the map.
    host.Use();
    CustomModeManager::I().CreateCustomRoom("<b>chalk", isObserver,
                                            net::GameMode(3, teamSize, 1, 1, 3));
    ASSERT_TRUE(Comes(host, "VornLayerCustomMode"));
  }
  static void Invite(Phone& owner, int32_t userId) {
    owner.Use();
    social::PartySetupManager::I().InviteParty(userId);
  }
  // Plays the lobby's part towards user 1. The lobby's own rooms stay as they are, so phone and
  // lobby can be made to disagree.
  void TellAnn(net::ZarnUdpRakNetMessageId id, const net::ZarnIUdpRakNetMessage& record) {
    Lobby().Tell(1, {peer::Systems::RoomSystem, id}, record);
  }
};

TEST_F(CustomRoomTest, AHostAPlayerAndAnObserverPlayAMatchAndAreBackInTheRoom) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cat = Enter();
  Lobby().Get<peer::Matches>().CountdownTime = 4;
  // A match from a room must not use up boosters or count in the profile; both are checked at the
  // end.
  Lobby().ProfileOf(1).Boosters = {
      {.Type = 2, .DurationType = 2, .BonusValue = 30, .Remaining = 5}};
  const std::string room = Host(ann, "SoloSize");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.CanTap("VornLayerChatLobby/CloseChat"); }, 2));
  Picture("room-new");

  Knock(bob, room, "PlayerJoinBtn", "cheese");
  EXPECT_TRUE(IsTold(bob, 2020001));
  EXPECT_FALSE(bob.Shows("VornLayerCustomMode"));
  Knock(bob, room);
  Knock(cat, room, "WatchBtn");
  ASSERT_TRUE(Comes(cat, "ExitButton"));
  EXPECT_FALSE(cat.Shows("ReadyButton"));
  // Guests do not get to see the password.
  EXPECT_FALSE(bob.Shows("PasswordText"));
  // With teams of one, the 24 seats make 24 places. Cat watches, so she is counted apart.
  EXPECT_EQ(ann.TextOf("VornLayerCustomMode/PartyCountText"), "2 / 24");
  EXPECT_EQ(ann.TextOf("ObserverCountHandle"), "1/8");

  ann.Tap("VornLayerCustomMode/StartButton");
  EXPECT_TRUE(HallTest::Reads(ann, "PARTY_ARE_NOT_READY"));
  bob.Tap("ReadyButton");
  ASSERT_TRUE(Comes(ann, "PartyCell2/ReadyIcon"));
  Picture("room-ready");
  // The invitation is left unanswered: the start of the match has to take it away.
  Invite(cat, 2);
  bob.Reach("VornLayerInviteCard/AcceptButton");
  ann.Tap("VornLayerCustomMode/StartButton");
  ASSERT_TRUE(Comes(bob, "StartingMatchRoot"));
  EXPECT_FALSE(bob.Shows("VornLayerInviteCard")) << "too late for another party";
  Picture("room-found");

  for (Phone* phone : {&ann, &bob, &cat}) {
    Await(*phone, "the match does not load",
          [&] { return Session(*phone) != nullptr && Session(*phone)->State.m_IsLoggedIn; });
    const bool plays = bool(engine::FindFirst<battleground::VornControllerBattleGroundPlayer>());
    EXPECT_EQ(plays, phone != &cat);
  }
  for (Phone* phone : {&ann, &bob, &cat}) AwaitLanding(*phone);
  // Cat's game starts anew during the match and must find its way back into it.
  cat.Start();
  cat.SignIn();
  Await(cat, "the observer does not return", [&] { return Session(cat) != nullptr; });
  for (const char* button : {"MenuButton", "QuitGameButton"}) ann.Tap(button);
  EXPECT_TRUE(HallTest::Reads(ann, "HUD_LEAVE_CUSTOM"));
  Picture("room-leave-match");
  // The question is cancelled, since ann has to stay for the end of the match.
  ann.Tap("VornLayerConfirmPopup/CancelButton");
  for (int blow = 0; blow < 2; ++blow) {
    for (Phone* phone : {&bob, &ann}) {
      // A blow can end the match or someone's part in it, so both are checked before the next.
      if (Session(*phone) != nullptr && !battleground::MatchState::IsOver()) Strike(*phone);
    }
  }

  // The guest returns first and gets ready. The return of the host must not undo that.
  for (Phone* phone : {&bob, &cat, &ann}) {
    // Runs over and over until the hall is there, and taps whichever button the result screen
    // offers at the moment.
    Await(*phone, "the way back is blocked", [&] {
      for (const char* button : {"StepButton", "NextButton", "DoneButton"}) {
        const std::string path = std::string("VornLayerResult/") + button;
        if (phone->CanTap(path)) phone->TapAt(MiddleOf(*phone->Find(path)));
      }
      return phone->IsInHall();
    });
    EXPECT_EQ(phone->TextOf("VornLayerCustomMode/RoomIdText"), room);
    if (phone == &bob) {
      bob.Tap("ReadyButton");
      bob.Tap("ObserverHandle");
      EXPECT_FALSE(bob.Shows("ObserverCell1/ReadyIcon")) << "she still reads the result";
    }
  }
  EXPECT_TRUE(bob.Shows("ObserverCell1/ReadyIcon"));
  Picture("room-back");
  EXPECT_EQ(Lobby().Read(1).MatchCount, 0);
  EXPECT_EQ(Lobby().Read(1).Boosters[0].Remaining, 5);
  cat.Use();
  EXPECT_EQ(data::UserCache()->PlayerState, EnterMode::Observer);
  // Starting again works only if bob's readiness outlasted the return of the others.
  ann.Tap("VornLayerCustomMode/StartButton");
  EXPECT_TRUE(Comes(cat, "StartingMatchRoot"));
}

TEST_F(CustomRoomTest, PartiesFollowTheirLeaderAndEveryWayOutEndsInTheHall) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cat = Enter();
  HallTest::FormParty(ann, bob);
  const std::string room = Host(cat, "DuoSize");

  Knock(ann, room);
  // Ann leads the party, so her entry takes bob along.
  ASSERT_TRUE(Comes(bob, "VornLayerCustomMode"));
  EXPECT_FALSE(bob.Shows("ExitButton") || bob.Shows("ReadyButton")) << "the leader decides";
  EXPECT_FALSE(ann.Shows("KickButton"));
  ann.Tap("ReadyButton");
  Picture("room-guest");
  ann.Tap("UnreadyButton");
  ann.Reach("ReadyButton");
  EXPECT_FALSE(cat.Shows("ReadyIcon"));
  EXPECT_FALSE(cat.Shows("PartyCell1/KickButton"));
  ann.Tap("ExitButton");
  ann.Reach("AgreeButton");
  Picture("room-leave");
  // The question covers the chat button; the back key then closes the question and not the room.
  EXPECT_FALSE(ann.CanTap("VornLayerChatLobby/CloseChat"));
  ann.Press(engine::Key::Back);
  EXPECT_TRUE(ann.CanTap("ReadyButton"));
  // The question is left open while the host removes the party. It has to vanish too, or the hall
  // could not be tapped.
  ann.Tap("ExitButton");
  cat.Tap("PartyCell2/KickButton");
  EXPECT_TRUE(HallTest::Reads(bob, "REMOVED_FROM_ROOM"));
  EXPECT_TRUE(IsBackInHall(ann) && IsBackInHall(bob));
  // 24 seats in teams of two give 12 places.
  EXPECT_EQ(cat.TextOf("VornLayerCustomMode/PartyCountText"), "1 / 12");

  // Closing the screen does not leave the room, but losing the party does.
  Knock(ann, room);
  ann.Tap("VornLayerCustomMode/CloseButton");
  EXPECT_TRUE(cat.Shows("PartyCell2/Seat2/MemberGroup"));
  ann.Tap("Member1/RootConnected");
  // Ann removes bob from her party. He loses the room with it, while she stays in.
  ann.Tap("Member1/KickBtn");
  EXPECT_TRUE(Comes(cat, "PartyCell2/Seat2/WaitingGroup"));
  EXPECT_TRUE(IsBackInHall(bob));
  ann.Tap("ModeButton");
  Leave(ann, "ExitButton");
  EXPECT_TRUE(IsBackInHall(ann));

  // The party is gone by now, so each enters alone, and bob, coming second, is in ObserverCell2.
  Knock(ann, room, "WatchBtn");
  Knock(bob, room, "WatchBtn");
  cat.Tap("ObserverHandle");
  cat.Tap("ObserverCell2/PlayerImage");
  cat.Reach("VornLayerPlayerProfile/CloseButton");
  EXPECT_TRUE(cat.Shows("VornLayerPlayerProfile/Student 2"));
  cat.Tap("VornLayerPlayerProfile/CloseButton");
  EXPECT_FALSE(cat.Shows("ModeButton")) << "the room still covers the hall";
  cat.Tap("ObserverCell2/KickButton");
  EXPECT_TRUE(IsBackInHall(bob));
  EXPECT_TRUE(ann.Shows("VornLayerCustomMode"));
  Leave(cat, "DeleteButton");
  EXPECT_TRUE(HallTest::Reads(ann, "ROOM_CLOSED"));
  EXPECT_TRUE(IsBackInHall(ann) && IsBackInHall(cat));
}

TEST_F(CustomRoomTest, GuestsTeamUpInsideARoomAndAMemberCanLeaveAlone) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cat = Enter();
  // Looks for the bare text, whereas IsTold expects the number behind it.
  const auto isRefused = [](Phone& phone, int32_t status) {
    phone.Use();
    return Comes(phone, data::ErrorMessageSystem::I().Get(status));
  };
  Open(bob, 2);
  Knock(ann, "1001");
  ann.Reach("ExitButton");
  // A guest on her own has no party to leave; the button comes once she has joined bob's.
  EXPECT_FALSE(ann.Shows("LeavePartyButton"));
  Invite(ann, 2);
  EXPECT_TRUE(isRefused(ann, peer::Refusal::PlayerIsBusy)) << "the room would lose its host";

  Invite(bob, 1);
  ann.Tap("VornLayerInviteCard/AcceptButton");
  ASSERT_TRUE(Comes(bob, "PartyCell1/Seat2/MemberGroup"));
  // Ann has moved from a place of her own into bob's, so one place is taken, not two.
  EXPECT_EQ(bob.TextOf("VornLayerCustomMode/PartyCountText"), "1 / 12");
  bob.Tap("VornLayerCustomMode/CloseButton");
  bob.Reach("ModeButton");
  EXPECT_EQ(bob.TextOf("MatchTypeText"), "Custom") << "the party has a mode of its own";
  bob.Tap("ModeButton");
  Invite(bob, 3);
  // The refusal comes before a card is sent, so cat sees nothing.
  EXPECT_TRUE(isRefused(bob, 2020003)) << "a team has two seats";
  EXPECT_FALSE(cat.Shows("VornLayerInviteCard"));

  ann.Reach("LeavePartyButton");
  Picture("room-member");
  Leave(ann, "LeavePartyButton");
  EXPECT_TRUE(IsBackInHall(ann));
  EXPECT_FALSE(ann.Shows("Member1/RootConnected"));
  EXPECT_TRUE(Comes(bob, "PartyCell1/Seat2/WaitingGroup"));
}

TEST_F(CustomRoomTest, ThePartyLobbyOffersNoWayOutOfTheRoomThatDoesNotAsk) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  HallTest::FormParty(ann, bob);
  bob.Tap("PartySettingButton");
  // The button is on show while there is no room, so its absence below is due to the room.
  bob.Reach("LeaveRoomButton");
  Open(ann, 2);
  bob.Tap("VornLayerCustomMode/CloseButton");
  bob.Reach("BackButton");
  EXPECT_FALSE(bob.Shows("LeaveRoomButton"));
}

TEST_F(CustomRoomTest, WhoeverInvitesAHostIsRefusedAndCanInviteAgainAtOnce) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  ann.Tap("InviteBtn");
  // The board was opened before bob had a room, so it still offers him.
  Open(bob, 2);
  ann.Tap("VornLayerInviteBoard/InviteButton");
  EXPECT_TRUE(Comes(ann, data::ErrorMessageSystem::I().Get(peer::Refusal::PlayerIsBusy)));
  EXPECT_TRUE(ann.WaitFor([&] { return ann.CanTap("VornLayerInviteBoard/InviteButton"); }, 1));
}

TEST_F(CustomRoomTest, AReconnectBringsTheRoomAndAStartThatWasMissed) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1);
  // Unplugged, ann misses bob's entry and his readiness. After LoseConnection the phone connects
  // anew, and the room's state has to come with it.
  ann.SetPlugged(false);
  Knock(bob, "1001");
  bob.Tap("ReadyButton");
  ann.LoseConnection();
  ASSERT_TRUE(Comes(ann, "PartyCell2/ReadyIcon"));
  EXPECT_EQ(ann.TextOf("PasswordText"), engine::SafeLine("<b>chalk"));

  ann.Tap("VornLayerCustomMode/StartButton");
  ASSERT_TRUE(Comes(bob, "StartingMatchRoot"));
  // Bob loses the connection after the start was announced; the way into the match must be taken
  // up again.
  bob.LoseConnection();
  Await(bob, "the start is not followed", [&] { return Session(bob) != nullptr; });
}

TEST_F(CustomRoomTest, APartyThatIsAnnouncedTwiceDoesNotHoldUpTheStart) {
  Phone& ann = Enter();
  Open(ann, 1);
  net::ReadyCustomRoomBroadcast ready;
  ready.PartyId = 7;
  // The same party comes twice but gets ready once. If both copies were kept, one would stay
  // unready and block the start.
  for (int i = 0; i < 2; ++i) {
    net::JoinCustomRoomBroadcast guest;
    guest.Data = engine::New<net::PartyGameData>();
    // RoomId of this record holds the party's number, the same that PartyId names in the message
    // about readiness.
    guest.Data->RoomId = ready.PartyId;
    TellAnn(Ids::JoinCustomRoomBroadcast, guest);
  }
  TellAnn(Ids::ReadyCustomRoomBroadcast, ready);
  ASSERT_TRUE(Comes(ann, "PartyCell2/ReadyIcon"));
  ann.Tap("VornLayerCustomMode/StartButton");
  EXPECT_TRUE(Comes(ann, "StartingMatchRoot"));
}

TEST_F(CustomRoomTest, RepeatedRequestsTakeNobodyOutOfTheMatch) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1);
  Knock(bob, "1001");
  bob.Tap("ReadyButton");
  ASSERT_TRUE(Comes(ann, "PartyCell2/ReadyIcon"));
  ann.Tap("VornLayerCustomMode/StartButton");
  ASSERT_TRUE(Comes(bob, "StartingMatchRoot"));
  const auto repeat = [](Phone& phone, auto id, const auto& request) {
    phone.Use();
    online::ManagerOf<net::Room::Manager>()->SendData(id, request, net::LobbyChannel);
    phone.Wait(0.5);
  };
  // FindCustomRoomRequest is the id under which the start is sent, as its content shows.
  repeat(ann, Ids::FindCustomRoomRequest, net::StartCustomRoomRequest());
  repeat(bob, Ids::ReadyCustomRoomRequest, net::ReadyCustomRoomRequest());
  for (Phone* phone : {&ann, &bob})
    Await(*phone, "the start is not followed", [&] { return Session(*phone) != nullptr; });
}

TEST_F(CustomRoomTest, ARepeatedStartDoesNotBeginTheWayIntoTheMatchAnew) {
  Phone& ann = Enter();
  Open(ann, 1);
  ann.Tap("VornLayerCustomMode/StartButton");
  ASSERT_TRUE(Comes(ann, "StartingMatchRoot"));
  // The start is announced anew each second. If that restarted the way into the match, no session
  // would appear within 15 seconds.
  for (int second = 0; second < 15 && Session(ann) == nullptr; ++second) {
    Lobby().Get<peer::Matches>().Announce(1);
    ann.Wait(1);
  }
  EXPECT_NE(Session(ann), nullptr);
}

TEST_F(CustomRoomTest, AClosedScreenStaysClosedOnAnotherChannel) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1);
  Knock(bob, "1001");
  for (const char* each : {"VornLayerCustomMode/CloseButton", "ChannelButton"}) bob.Tap(each);
  Type(bob, "ChannelInputField", "2");
  bob.Tap("TransferChannelButton");
  EXPECT_TRUE(HallTest::Reads(bob, "CHANNEL_MOVED"));
  bob.Wait(1);
  // Changing the channel keeps the place in the room, but it must not reopen the screen that bob
  // closed.
  EXPECT_FALSE(bob.Shows("VornLayerCustomMode"));
  bob.Tap("OpenBtn");
  bob.Tap("ReadyButton");
  EXPECT_TRUE(Comes(ann, "PartyCell2/ReadyIcon"));
}

TEST_F(CustomRoomTest, TheTutorialAndTheTitleAreWaysOutOfARoom) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1, true);
  Knock(bob, "1001");
  for (const char* each :
       {"ReadyButton", "VornLayerCustomMode/CloseButton", "PracticeRoomButton"}) {
    bob.Tap(each);
  }
  EXPECT_TRUE(ann.Shows("1 / 24"));
  bob.Tap("TutorialChoice");
  EXPECT_TRUE(Comes(ann, "0 / 24"));

  for (const char* each :
       {"VornLayerCustomMode/CloseButton", "SettingButton", "VornLayerGameSetting/LogoutButton"}) {
    ann.Tap(each);
  }
  const auto hasForgotten = [] {
    return !CustomModeManager::I().IsInCustomRoom() && CustomModeManager::I().Password().empty();
  };
  ann.SignInAs("zoe");
  EXPECT_TRUE(hasForgotten());
  ann.AwaitHall();

  // After an error, the game returns to the title without a logout.
  Open(ann, 1);
  ann.GetHall().Messages.ShowFatalError("The school has closed.");
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ASSERT_TRUE(Comes(ann, "Touch2StartButton", 600));
  EXPECT_TRUE(hasForgotten());
}

TEST_F(CustomRoomTest, EachRequestHasItsOwnTimeOutAndALateAnswerCounts) {
  Phone& ann = Enter();
  std::vector<std::string> errors;
  CustomModeManager& rooms = CustomModeManager::I();
  // The listener writes to a local list, so it has to be removed before the test ends.
  rooms.OnError.Add(&rooms, [&](const std::string& text) { errors.push_back(text); });
  const auto text = [](const char* key) { return data::LocalizeSystem::Get(key); };
  const net::GameMode mode(3, 1, 1, 1, 3);

  // These four are turned down by the game itself, hence no wait before the check. The exchange
  // empties the list for the next step.
  rooms.JoinCustomRoom(-1, "", EnterMode::Player);
  rooms.JoinCustomRoom(7, "", EnterMode::Player);
  rooms.CreateCustomRoom("", false, mode);
  rooms.FindCustomRoom();
  EXPECT_THAT(std::exchange(errors, {}),
              testing::ElementsAre(text("REQUIRED_ROOM_ID"), text("REQUIRED_PASSWORD"),
                                   text("REQUIRED_PASSWORD"), text("ROOM_IS_EMPTY")));

  rooms.CreateCustomRoom("chalk", true, net::GameMode());
  ann.Wait(4);
  EXPECT_EQ(std::exchange(errors, {}).size(), 1) << "the lobby refuses a room without a map";
  // The wish to observe takes effect once the room exists, so a refusal leaves the role as it was.
  EXPECT_EQ(data::UserCache()->PlayerState, EnterMode::Player);

  Lobby().Make({.Delay = 6});
  ann.Use();
  rooms.CreateCustomRoom("chalk", true, mode);
  // This request meets a running one. It is dropped without a complaint about its empty password
  // and does not extend the time-out.
  rooms.CreateCustomRoom("", true, mode);
  ann.Wait(4.5);
  EXPECT_THAT(errors, testing::IsEmpty());
  EXPECT_TRUE(ann.Shows("VornLayerLoadingInGame"));
  // 4.5 + 1 seconds are past the time-out of the request but before the answer at 6, which then
  // still opens the room.
  ann.Wait(1);
  EXPECT_THAT(std::exchange(errors, {}), testing::ElementsAre(text("TIME_OUT")));
  EXPECT_FALSE(ann.Shows("VornLayerLoadingInGame"));
  ASSERT_TRUE(Comes(ann, "VornLayerCustomMode"));
  EXPECT_EQ(data::UserCache()->PlayerState, EnterMode::Observer);

  Lobby().Make({.Status = peer::Refusal::Full});
  ann.Use();
  rooms.ExitCustomRoom();
  EXPECT_TRUE(IsTold(ann, peer::Refusal::Full));
  EXPECT_EQ(data::UserCache()->PlayerState, EnterMode::Observer) << "the observer has stayed";
  Lobby().Make({.IsSilent = true});
  Leave(ann, "DeleteButton");
  EXPECT_TRUE(HallTest::Reads(ann, "TIME_OUT", 15));
  rooms.OnError.RemoveAll(&rooms);
}

TEST_F(CustomRoomTest, AMatchThatFallsThroughLeadsBackToTheRoomAndALostRoomToTheHall) {
  class Crash : public peer::BattleProcess {
    // A value from Update ends the process, so this battle is over at its first step.
    std::optional<int> Update(double) override { return 1; }
  };
  Phone& ann = Enter();
  Lobby().Get<peer::Matches>().UseLauncher(
      [](const auto&...) { return std::make_unique<Crash>(); });
  Host(ann, "PartySize");
  ann.Tap("VornLayerCustomMode/StartButton");
  EXPECT_TRUE(IsTold(ann, peer::Refusal::MatchFailed));
  EXPECT_TRUE(ann.WaitFor([&] { return !Lobby().Get<peer::Matches>().SecondsAway(1); }, 1))
      << "others can invite her again";
  ann.Tap("VornLayerCustomMode/CloseButton");
  ann.Tap("OpenBtn");
  ann.Reach("VornLayerCustomMode/StartButton");

  // Rooms do not outlast a restart of the servers, so the phone has to learn of the loss when it
  // connects again.
  StartServers();
  EXPECT_TRUE(HallTest::Reads(ann, "ROOM_CLOSED", 60));
  EXPECT_TRUE(IsBackInHall(ann));
}

TEST_F(CustomRoomTest, AnObserverCatchesUpWithAStart) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1, true);
  Knock(bob, "1001");
  bob.Tap("ReadyButton");
  ann.Use();
  // Loading the hall anew takes ann off the room's screen; her role as an observer rests
  // meanwhile.
  ui::OpenLayer(ui::HallLayer);
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.Shows("VornLayerCustomMode"); }));
  EXPECT_EQ(data::UserCache()->PlayerState, EnterMode::Player) << "outside the hall and the match";
  // FindCustomRoom sends the start: bob is ready, and nobody taps StartButton in this test.
  CustomModeManager::I().FindCustomRoom();
  Await(ann, "the start is not followed", [&] { return Session(ann) != nullptr; });
  EXPECT_FALSE(engine::FindFirst<battleground::VornControllerBattleGroundPlayer>());
}

TEST_F(CustomRoomTest, AnObserverWhoRestartsTheGameReturnsToTheMatch) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1);
  Knock(bob, "1001", "WatchBtn");
  ASSERT_TRUE(Comes(bob, "ExitButton"));
  ann.Tap("VornLayerCustomMode/StartButton");
  ASSERT_TRUE(Comes(bob, "StartingMatchRoot"));
  bob.Start();
  bob.SignIn();
  for (Phone* phone : {&ann, &bob}) {
    Await(*phone, "the start is not followed", [&] { return Session(*phone) != nullptr; });
  }
  EXPECT_FALSE(engine::FindFirst<battleground::VornControllerBattleGroundPlayer>());
  EXPECT_TRUE(CustomModeManager::I().IsInCustomRoom());
  EXPECT_TRUE(Comes(bob, "VornLayerObserver/1001", 60));

  ann.Use();
  CustomModeManager::I().DestroyCustomRoom();
  // The room is gone, but the match goes on and bob still belongs in it as an observer.
  bob.Start();
  bob.SignIn();
  EXPECT_TRUE(Comes(bob, "VornLayerObserver", 60)) << "the room has closed meanwhile";
}

TEST_F(CustomRoomTest, AnObserverStaysOneWhenTheRoomEndsDuringTheHandOff) {
  Phone& ann = Enter();
  Open(ann, 1, true);
  const auto role = [&] {
    ann.Use();
    return data::UserCache()->PlayerState;
  };
  net::StartCustomRoomBroadcast start;
  // No match answers at this place, so the hand-off stays locked until it fails with an error.
  start.Ip = "127.0.0.99";
  start.Port = 40000;
  TellAnn(Ids::StartCustomRoomBroadcast, start);
  ann.Wait(1);
  EXPECT_TRUE(ann.GetHall().HandOff.IsLocked());
  EXPECT_FALSE(ann.Shows("VornLayerCustomMode"));

  TellAnn(Ids::DestroyCustomRoomBroadcast, net::DestroyCustomRoomBroadcast());
  ann.Wait(1);
  // The end of the room must not change the role in the middle of the hand-off; that waits until
  // the error is accepted.
  EXPECT_EQ(role(), EnterMode::Observer);
  EXPECT_FALSE(ann.Shows("ModeButton"));
  ann.Tap("VornLayerErrorPanel/AcceptButton", 200);
  EXPECT_TRUE(IsBackInHall(ann));
}

TEST_F(CustomRoomTest, WhoeverIsInAMatchWhenTheRoomEndsIsToldInTheNextHall) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Open(ann, 1);
  Knock(bob, "1001");
  ASSERT_TRUE(Comes(bob, "ReadyButton"));
  // Bob goes into a match that has nothing to do with the room, so he is away when it closes.
  Play({.Parties = {{&bob}, {&Enter()}}, .Configure = EmptyMap});
  ann.Tap("DeleteButton");
  ann.Reach("AgreeButton");
  Picture("room-close");
  ann.Tap("AgreeButton");
  for (const char* button : {"MenuButton", "QuitGameButton", "ConfirmButton"}) bob.Tap(button);
  bob.AwaitHall();
  EXPECT_TRUE(HallTest::Reads(bob, "ROOM_CLOSED"));
}

TEST_F(CustomRoomTest, WhatHappensWhileTheHallLoadsIsToldThere) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  HallTest::FormParty(ann, bob);
  Open(ann, 2);
  ASSERT_TRUE(Comes(bob, "VornLayerCustomMode"));
  bob.Use();
  ui::OpenLayer(ui::HallLayer);
  ASSERT_TRUE(bob.WaitFor([&] { return bob.Controller() && !bob.IsInHall(); }));
  Leave(ann, "DeleteButton");
  ann.Tap("Member1/RootConnected");
  ann.Tap("Member1/KickBtn");
  // If the hall were ready already, the test would prove nothing about news that arrives during
  // loading.
  ASSERT_FALSE(bob.IsInHall());
  bob.AwaitHall();
  EXPECT_TRUE(Comes(bob, data::LocalizeSystem::Get("ROOM_CLOSED") + "\n" +
                             data::LocalizeSystem::Get("REMOVED_FROM_PARTY")));
}

TEST_F(CustomRoomTest, AFullRoomShowsAnyNameAsTextAndClosesItsGaps) {
  // Markup, excessive length, control characters with broken UTF-8, letters of three bytes, and a
  // long plain name.
  const std::string names[] = {"<size=900>Big", std::string(10'000, 'W'), "a\nb\x01\xff\xc3",
                               "สมหญิงรักเรียนมากที่สุดในโลก", "Maximiliana"};
  Phone& ann = Enter();
  for (int32_t userId = 2; userId <= 40; ++userId) {
    peer::Profile& profile = Lobby().ProfileOf(userId);
    profile.Name = names[userId % std::size(names)];
    profile.Mmr = userId * 100;
    profile.RankMatchCount = userId;
  }
  // The last room has a random map.
  for (const auto [teamSize, seats, mapId] : {std::array{3, 4, 1}, {2, 2, 1}, {1, 1, 0}}) {
    SCOPED_TRACE(teamSize);
    // Teams of three get four seats, so the rooms have 24 / 4 = 6, then 12 and 24 places.
    const int32_t teams = 24 / seats;
    net::JoinCustomRoomResponse room;
    room.Success = true;
    room.RoomId = 2'000'000'000;
    room.HostId = 1;
    room.PartyInfoList = social::RoomParties::New();
    room.GameModeData = engine::New<net::GameMode>(3, teamSize, mapId, 1, 3);
    // Numbers up to teams are player parties with full seats, the nine after them single
    // observers. Users 1 to 24 play and 25 to 33 watch, which stays within the 40 profiles.
    for (int32_t id = 1, userId = 1; id <= teams + 9; ++id) {
      std::vector<int32_t> members(id <= teams ? seats : 1);
      for (int32_t& member : members) member = userId++;
      room.PartyInfoList.Add(Lobby().Get<peer::Matches>().DescribeParty(
          id, members, id <= teams ? EnterMode::Player : EnterMode::Observer));
      room.PartyInfoList.Items().back()->IsReady = id % 2;
    }
    TellAnn(Ids::JoinCustomRoomResponse, room);
    ASSERT_TRUE(Comes(ann, engine::Format("{0} / {0}", teams)));
    EXPECT_EQ(ann.TextOf("ObserverCountHandle"), "9/8");
    Picture(engine::Format("room-full-{0}", teamSize));

    // Party 2 leaves, so the third name has to move up into cell 2 and the last cell becomes free.
    const std::string third = ann.TextOf("PartyCell3/NameText");
    net::ExitCustomRoomBroadcast exit;
    exit.PartyId = 2;
    TellAnn(Ids::ExitCustomRoomBroadcast, exit);
    ASSERT_TRUE(Comes(ann, engine::Format("PartyCell{0}/Seat1/WaitingGroup", teams)));
    EXPECT_EQ(ann.TextOf("PartyCell2/NameText"), third);
  }
  ann.Tap("ObserverHandle");
  ann.Reach("ObserverCell8/KickButton");
  Picture("room-observers");
  // Nine observers are counted, but the screen has cells for eight.
  EXPECT_FALSE(ann.Shows("ObserverCell9"));
  for (const auto& label :
       ann.Find("VornLayerCustomMode")->GetComponentsInChildren<engine::Label>()) {
    // The size counts bytes, so the limit is tighter for the Thai name. The name of 10,000 letters
    // must have been cut by now.
    EXPECT_LT(label->Text.size(), 100);
    EXPECT_THAT(label->Text, testing::Not(testing::ContainsRegex("^<size|\n|\x01")));
  }
}

}  // namespace
}  // namespace hall
