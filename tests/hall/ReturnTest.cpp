/*
 * Breaks connections, restarts games and crashes servers at chosen moments, and checks that
 * players get back to where they belong: the hall, their channel, their party or their match. The
 * tests steer phones by taps and compare the screens with what the lobby knows about users 1, 2
 * and 3, numbered in the order in which they enter. The lengths of the breaks matter, since a
 * short one may pass unnoticed while a long one makes the lobby forget the player. The second
 * fixture adds a party of two and a launcher for real matches.
 */
#include "../../peers/lobby/Characters.h"
#include "../../peers/lobby/Matches.h"
#include "../../peers/lobby/Onboarding.h"
#include "../../peers/lobby/Parties.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "data/cache/VornSessionLocalCache.h"
#include "engine/ui/InputField.h"
#include "hall/features/ChannelFeature.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "online/requests/Requests.h"
#include "social/party/OngoingMatch.h"
#include "social/party/PartySetupManager.h"
#include "ui/hud/party/CellPlayerInfo.h"

namespace hall {
namespace {

// Players whose connection breaks, and what they find when they are back.
class ReturnTest : public battleground::BattleTest {
 protected:
  // Longer than the lobby keeps a connection without knowing who it is.
  static constexpr double LongEnough = 35;

  // The seconds pass while the phone is offline. On return it is merely plugged in again, and the
  // reconnecting is still to come.
  static void Break(Phone& phone, double seconds) {
    phone.SetPlugged(false);
    phone.Wait(seconds);
    phone.SetPlugged(true);
  }
  // Breaks the connection and expects that it then lasts.
  void ExpectToBeKnownAfter(double silence, Phone& phone, int32_t userId, const char* where) {
    SCOPED_TRACE(engine::Format("{0}, {1} s", where, silence));
    Break(phone, silence);
    // The first wait outlasts the time the lobby grants to an unknown connection, so a phone that
    // came back without identifying itself is dropped by now. The log is then cleared of the break
    // itself, and the second wait must stay quiet. A silence of 12 s thus takes 12 + 35 + 35 = 82
    // s.
    phone.Wait(LongEnough);
    phone.Log.clear();
    phone.Wait(LongEnough);
    EXPECT_TRUE(Lobby().Find(userId));
    EXPECT_THAT(phone.Log, testing::Not(testing::HasSubstr("lost its connection")));
  }
};

TEST_F(ReturnTest, TheLobbyKnowsANewcomerAgainBeforeTheFirstHall) {
  // Both have to be set before the sign-in, because they decide what a new player is led through.
  Lobby().Get<peer::Characters>().AsksNewcomers = true;
  Lobby().Get<peer::Onboarding>().TeachesNewcomers = true;
  Phone& ann = AddPhone();
  ann.SignIn();
  ann.Reach("Female");
  ExpectToBeKnownAfter(12, ann, 1, "character creation");
  EXPECT_FALSE(Lobby().Find(1)->IsInHall) << "the others would see somebody without a face";
  ann.Find("InputfieldName")->GetComponent<engine::InputField>()->SetText("Annie");
  ann.Tap("That's me!");
  ann.Reach("SkipButton", 120);
  ExpectToBeKnownAfter(45, ann, 1, "tutorial");

  // The tutorial is skipped while offline. The lobby must still learn of it after the break, which
  // the onboarding index confirms.
  ann.SetPlugged(false);
  ann.Tap("SkipButton");
  ann.Tap("ConfirmSkipPanel/ConfirmButton");
  ann.Wait(15);
  ann.SetPlugged(true);
  ann.AwaitHall();
  EXPECT_EQ(Lobby().ProfileOf(1).OnboardingIndex, 1);

  // After a restart the phone stays at the title, where it is signed in but has not entered the
  // hall.
  ann.Start();
  ann.WaitFor([&] { return ann.CanTap("LogoutButton"); }, 600);
  ExpectToBeKnownAfter(12, ann, 1, "title");
}

TEST_F(ReturnTest, WhoeverWakesIsBackAtOnce) {
  Phone& ann = Enter();
  for (const double seconds : {5, 11, 300}) {
    SCOPED_TRACE(seconds);
    // Here the phone sleeps instead of losing its network. Half a second after waking, the player
    // must be in the hall again without having seen the reconnect screen.
    ann.Sleep(seconds);
    ann.Wait(0.5);
    EXPECT_FALSE(ann.Shows("VornLayerReconnect"));
    EXPECT_TRUE(Lobby().Find(1) && Lobby().Find(1)->IsInHall);
  }
}

TEST_F(ReturnTest, AMoveToAnotherChannelOutlastsABreak) {
  Phone& ann = Enter();
  data::GameConfigModel::I().ChannelSelectionCooldown = 0;
  // The break begins while the phone connects to the other lobby, or while it signs in there.
  for (const auto& [start, length] : {std::pair(0.08, 7.0), {0.08, 12.0}, {0.24, 12.0}}) {
    SCOPED_TRACE(engine::Format("{0} s, after {1} s", length, start));
    social::ChannelManager& channels = ann.GetHall().Get<ChannelFeature>().Manager();
    // Turns 1 into 2 and 2 into 1. Three moves from channel 1 therefore end in channel 2, which
    // the last check of this test expects.
    channels.ChannelMoveRequest(3 - channels.CurrentChannel.LobbyNumber);
    ann.Wait(start);
    Break(ann, length);
    EXPECT_TRUE(HallTest::Reads(ann, "CHANNEL_MOVED"));
    EXPECT_FALSE(ann.Shows("VornLayerErrorPanel"));
    EXPECT_EQ(Lobby().Find(1)->Channel, channels.CurrentChannel.LobbyNumber);
  }
  // A phone that wakes up must return to the channel it had moved to, not to the one it first
  // entered.
  ann.Sleep(12);
  ann.Wait(1);
  EXPECT_EQ(Lobby().Find(1)->Channel, 2);
}

TEST_F(ReturnTest, AShortBreakSplitsNoPartyWhereverItsMembersAre) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  HallTest::FormParty(ann, bob);
  const auto expectParty = [&](const char* where) {
    ExpectToBeKnownAfter(12, bob, 2, where);
    EXPECT_TRUE(Lobby().Get<peer::Parties>().Find(2)) << where;
  };
  expectParty("hall");
  bob.Tap("PracticeRoomButton");
  bob.Tap("PracticeRoomChoice");
  bob.Reach("SkillButtons/Attack");
  expectParty("practice room");
  // The party must also have survived on the phone of the player who was away, not only in the
  // lobby.
  bob.Use();
  EXPECT_TRUE(social::PartySetupManager::I().PartyCache().IsInParty());
}

TEST_F(ReturnTest, ARestartInTheHallSplitsNoParty) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  HallTest::FormParty(ann, bob);
  for (Phone* phone : {&bob, &ann}) {
    phone->SetPlugged(false);  // the game cannot say goodbye
    phone->Wait(12);
    // Nothing plugs the phone in again before the sign-in, so the restart has to bring the network
    // back as well.
    phone->Start();
    phone->SignIn();
    phone->AwaitHall();
    EXPECT_TRUE(phone->WaitFor([&] { return phone->Shows("Member1/RootConnected"); }, 5));
  }
  // Starting a match shows that the party is more than a picture: ann may still start it, and bob
  // is still called.
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  EXPECT_TRUE(bob.WaitFor([&] { return bob.Shows("StartingMatchRoot"); }, 10));
}

TEST_F(ReturnTest, APartyWaitsForWhoIsGoneAndLongerIfTheLobbyIsHeldUp) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  HallTest::FormParty(ann, bob);
  bob.SetPlugged(false);
  bob.Wait(45);
  // The lobby has already dropped the player, yet the party must keep the place.
  ASSERT_FALSE(Lobby().Find(2));
  // One long step stands for a lobby that was held up. That time must not count against the
  // missing player, who could not have reached the lobby during it. Only the 30 s that follow
  // normally use up the patience.
  m_Servers->Step(60);
  EXPECT_TRUE(Lobby().Get<peer::Parties>().Find(2));
  ann.Wait(30);
  EXPECT_FALSE(Lobby().Get<peer::Parties>().Find(2));
}

TEST_F(ReturnTest, ALogoutEndsThePartyAtOnceAndAMoveToAnotherPhoneDoesNot) {
  Phone& ann = Enter();
  Phone* bob = nullptr;
  // The same account signs in on two phones in turn. The party is formed on the first one only, so
  // the second has to take the place over.
  for (int phones = 0; phones < 2; ++phones) {
    bob = &AddPhone();
    bob->SignInAs("bob");
    bob->Tap("StandardButton");
    bob->AwaitHall();
    if (phones == 0) HallTest::FormParty(ann, *bob);
  }
  ann.Wait(1);
  EXPECT_TRUE(ann.Shows("Member1/RootConnected"));
  // From here on bob is the second phone. Its logout is deliberate, so the party ends within a
  // second instead of waiting for a return.
  bob->Tap("SettingButton");
  bob->Tap("VornLayerGameSetting/LogoutButton");
  ann.Wait(1);
  EXPECT_FALSE(ann.Shows("Member1/RootConnected"));
}

TEST_F(ReturnTest, BothConnectionsOfAMatchMayComeBackTogether) {
  Phone& ann = Enter();
  // In a match the phone holds one connection to the lobby and one to the battle server, and the
  // break cuts both.
  Play({.Parties = {{&ann}, {&Enter()}}, .Configure = EmptyMap});
  ExpectToBeKnownAfter(12, ann, 1, "match");
  // The helper above checks the lobby's side only. The attack button shows that the match can be
  // played again too.
  EXPECT_TRUE(ann.CanTap("SkillButtons/Attack"));
}

class CalledToMatchTest : public ReturnTest {
 protected:
  // Runs after the members declared at the end of the class have been initialized, so both players
  // are already in the hall here.
  CalledToMatchTest() {
    Lobby().Get<peer::Matches>().UseLauncher(BattleServers([](data::GameConfigModel& config) {
      config.MaxBotGenerate = 1;
      EmptyMap(config, *data::FindRow<data::WorldMap>(peer::Matches::MapOfFirstMatches));
    }));
    HallTest::FormParty(ann, bob);
  }

  // Only ann presses, and bob has to be called along as a member of the party. Returning means
  // that the match is found, not that it has loaded.
  void PressPlay() {
    if (!ann.Shows("StartBtn")) ann.Tap("OpenBtn");
    ann.Tap("StartBtn");
    Await(bob, "no match is found", [&] { return bob.Shows("StartingMatchRoot"); });
  }
  // The address table belongs to the phone in use, hence the Use() before it.
  static uint16_t PortOfMatch(Phone& phone) {
    phone.Use();
    return net::ZarnUdpRakNetConstant::NetworkAddress()[net::BattleChannel].Port;
  }
  // A session exists as soon as the match loads, but the player has arrived only once it is logged
  // in.
  static bool IsInMatch(Phone& phone) {
    return Session(phone) != nullptr && Session(phone)->State.m_IsLoggedIn;
  }
  void AwaitMatch(Phone& phone) {
    Await(
        phone, "the start is not followed", [&] { return IsInMatch(phone); }, 120);
  }
  void LandTogether() {
    PressPlay();
    for (Phone* phone : {&ann, &bob}) {
      AwaitMatch(*phone);
      AwaitLanding(*phone);
    }
  }
  static void LeaveMatch(Phone& phone) {
    phone.Tap("MenuButton");
    phone.Tap("QuitGameButton");
    if (phone.Shows("ConfirmButton")) phone.Tap("ConfirmButton");  // the match has begun
    phone.AwaitHall();
  }
  bool AreTogether() {
    const peer::Party* party = Lobby().Get<peer::Parties>().Find(2);
    // Compares the order too: ann has to be first in the list, and nobody else may have joined.
    return party != nullptr && party->Members == std::vector<int32_t>{1, 2};
  }

  // The order of these two lines gives ann the id 1 and bob the id 2, which the tests use as plain
  // numbers.
  Phone& ann = Enter();
  Phone& bob = Enter();
};

TEST_F(CalledToMatchTest, ARestartBeforeTheLandingLeadsIntoTheMatch) {
  // Moments in the order in which a match passes through them. Each is a condition awaited on
  // bob's phone before the game is restarted there.
  const std::pair<const char*, std::function<bool()>> moments[] = {
      {"match found", [] { return true; }},
      {"hand-off", [&] { return bob.GetHall().HandOff.IsLocked() && !bob.Shows("BackButton"); }},
      {"loading", [&] { return Session(bob) != nullptr; }},
      {"waiting area", [&] { return IsInMatch(bob); }},
      {"drop map", [&] { return bob.Shows("VornLayerDropout/CountdownText"); }},
  };
  for (const auto& [name, hasCome] : moments) {
    SCOPED_TRACE(name);
    PressPlay();
    Await(bob, name, hasCome);
    bob.Start();
    bob.SignIn();
    for (Phone* phone : {&ann, &bob}) {
      AwaitMatch(*phone);
      AwaitLanding(*phone);
    }
    // Being in the same match is not enough; both must also belong to the same party in it.
    EXPECT_EQ(Self(ann).PartyId(), Self(bob).PartyId());
    EXPECT_TRUE(AreTogether());
    // Both leave so that the next moment starts from the hall, with the party still intact.
    for (Phone* phone : {&ann, &bob}) LeaveMatch(*phone);
    EXPECT_TRUE(bob.Shows("Member1/RootConnected"));
  }
}

TEST_F(CalledToMatchTest, ACallWhileTheHallLoadsIsFollowedAlsoIfMatchesAreNotStored) {
  PressPlay();
  bob.Start();
  bob.SignIn();
  // With this off, the phone cannot fall back on a match it has remembered, so the lobby's call
  // alone has to lead bob there.
  data::GameConfigModel::I().IsResumeSessionEnabled = false;
  AwaitMatch(bob);
}

TEST_F(CalledToMatchTest, ABreakBeforeTheStartLeadsIntoTheMatch) {
  for (const double silence : {3, 12, 45}) {
    SCOPED_TRACE(silence);
    PressPlay();
    Break(bob, silence);
    for (Phone* phone : {&ann, &bob}) AwaitMatch(*phone);
    for (Phone* phone : {&ann, &bob}) LeaveMatch(*phone);
    EXPECT_TRUE(AreTogether());
  }
}

TEST_F(CalledToMatchTest, ALobbyThatClosesTheConnectionAfterItsCallKeepsNobodyFromTheMatch) {
  PressPlay();
  // Waits until the phone has noted the match. The connections are cut only then, so the call has
  // arrived and must be followed without the lobby.
  Await(bob, "the match does not start", [] { return social::OngoingMatch::Exists(); });
  for (const int32_t userId : {1, 2}) Lobby().CloseConnection(Lobby().Find(userId)->Address);
  for (Phone* phone : {&ann, &bob}) {
    AwaitMatch(*phone);
    AwaitLanding(*phone);
    EXPECT_FALSE(phone->Shows("VornLayerErrorPanel"));
  }
}

TEST_F(CalledToMatchTest, WhoStillReadsTheResultIsToldThatThePartyHasMovedOn) {
  LandTogether();
  bob.Use();
  // Keeps the address of the match that is about to end, as the repeated call below has to name
  // this one and not the next.
  const auto match = framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>()->Data;
  for (Phone* phone : {&ann, &bob, &ann, &bob}) Strike(*phone);
  LeaveResult(ann);
  bob.Reach("VornLayerResult/StepButton");
  // A lobby that has yet to hear of the end repeats its call.
  Lobby().Tell(2, {peer::Systems::RoomSystem, net::Room::MessageId::StartGameBroadcast},
               net::StartGameBroadcast(match.SessionIp, match.SessionPort, 0));
  bob.Wait(1);
  // A repeated call for the match just finished is no news, so the hint must stay hidden until ann
  // really starts another.
  EXPECT_FALSE(bob.Shows("PartyMovedOn"));
  if (!ann.Shows("StartBtn")) ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  EXPECT_TRUE(bob.WaitFor([&] { return bob.Shows("PartyMovedOn"); }, 10));
  Picture("result-party-moved-on");
  // Reading on for longer than a minute must not cost bob his place: leaving the result then leads
  // into the match that ann is already in.
  bob.Wait(75);
  EXPECT_TRUE(IsInMatch(ann));
  bob.Tap("VornLayerResult/ExitButton");
  AwaitMatch(bob);
  for (Phone* phone : {&ann, &bob}) AwaitLanding(*phone);

  for (Phone* phone : {&ann, &bob, &ann, &bob}) Strike(*phone);
  LeaveResult(ann);
  bob.Reach("VornLayerResult/StepButton");
  ann.Use();
  // The removal happens while the result covers everything, so bob has to be told about it after
  // leaving that screen.
  social::PartySetupManager::I().KickMember(2);
  bob.Wait(1);
  bob.Tap("VornLayerResult/ExitButton");
  EXPECT_TRUE(HallTest::Reads(bob, "REMOVED_FROM_PARTY", 60));
}

TEST_F(CalledToMatchTest, TheNextMatchAlsoBeginsWhileTheHallLooksForTheLast) {
  LandTogether();
  // The match calls the player during the search, or is found then.
  for (const double seconds : {4, 7}) {
    SCOPED_TRACE(seconds);
    // Cut off before the blows fall, so that bob's phone does not learn of the end and looks for
    // the old match after its restart.
    bob.SetPlugged(false);
    for (Phone* phone : {&ann, &bob, &ann, &bob}) Strike(*phone);
    bob.Start();
    LeaveResult(ann);
    bob.SignIn();
    bob.Wait(seconds);
    if (!ann.Shows("StartBtn")) ann.Tap("OpenBtn");
    ann.Tap("StartBtn");
    for (Phone* phone : {&ann, &bob}) {
      AwaitMatch(*phone);
      AwaitLanding(*phone);
    }
  }
}

TEST_F(CalledToMatchTest, WhoIsAwayIsShownSoAndCannotBeInvited) {
  Phone& cho = Enter();
  const auto expectMinutes = [&](int minutes) {
    cho.Tap("InviteBtn");
    cho.Reach("VornLayerInviteBoard/CloseButton");
    // The space after the number belongs to the expected text: without it, a search for 1 minute
    // would also accept 12.
    EXPECT_THAT(cho.TextOf("VornLayerInviteBoard/PlayerStatus"),
                testing::HasSubstr(
                    engine::Format("{0} {1} ", data::LocalizeSystem::Get("IN_BATTLE"), minutes)));
    cho.Tap("VornLayerInviteBoard/CloseButton");
  };
  const std::string busy = data::ErrorMessageSystem::I().Get(peer::Refusal::PlayerIsBusy);
  const std::string sent = data::LocalizeSystem::Get("INVITE_SUCCESS");
  const auto invite = [&](const std::string& answer) {
    cho.Use();
    social::PartySetupManager::I().InviteParty(2);
    EXPECT_TRUE(cho.WaitFor([&] { return cho.Shows(answer); }, 3)) << answer;
  };
  EXPECT_FALSE(cho.Shows("ActorState/Icon"));
  ann.Use();
  // Leaves bob to play alone, so that ann is not called along.
  social::PartySetupManager::I().LeaveParty();
  bob.Tap("OpenBtn");
  bob.Tap("StartBtn");
  Await(bob, "no match is found", [&] { return bob.Shows("StartingMatchRoot"); });
  const double start = m_Time;
  AwaitMatch(bob);
  AwaitLanding(bob);
  EXPECT_TRUE(cho.Shows("ActorState/Icon"));
  // Leaves the hall screen and returns to it. The value read below must still be there afterwards.
  for (const char* button : {"OpenBtn", "BackButton"}) cho.Tap(button);
  cho.Wait(1);
  EXPECT_EQ(cho.Find("ActorState/Icon")
                ->Parent()
                ->GetComponent<engine::Animator>()
                ->GetFloat("UserState"),
            3);
  Picture("hall-in-match");
  // A minute that has begun counts in full: 130 s after the start, 130 / 60 = 2.17 is shown as 3.
  const auto minutes = int(std::ceil((m_Time - start) / 60));
  expectMinutes(minutes);
  invite(busy);

  for (int blow = 0; blow < 2; ++blow) Strike(bob);
  bob.Reach("VornLayerResult/StepButton");
  // Somebody reading the result still counts as away, and the clock goes on, so exactly one minute
  // is added.
  bob.Wait(60);
  EXPECT_TRUE(cho.Shows("ActorState/Icon"));
  expectMinutes(minutes + 1);
  invite(busy);

  bob.Tap("VornLayerResult/ExitButton");
  // Asked right after the tap on exit, while the hall is not back yet. The player is free only
  // once it has loaded.
  invite(busy);
  bob.AwaitHall();
  cho.Wait(0.5);
  EXPECT_FALSE(cho.Shows("ActorState/Icon"));
  invite(sent);
  EXPECT_TRUE(bob.WaitFor([&] { return bob.Shows("VornLayerInviteCard/AcceptButton"); }, 3));
}

TEST_F(CalledToMatchTest, TheEndOfAMatchIsToldWithinSecondsAndLeadsToTheHall) {
  LandTogether();
  bob.SetPlugged(false);
  bob.Wait(20);
  // The servers end while bob is offline, so his phone gets no notice and has to find out after
  // its return, 25 s after the break began.
  CrashBattleServers();
  bob.Wait(5);
  bob.SetPlugged(true);
  for (Phone* phone : {&bob, &ann}) {
    phone->Tap("VornLayerErrorPanel/AcceptButton", 20);
    phone->AwaitHall();
  }
  EXPECT_TRUE(AreTogether());
  PressPlay();
  for (Phone* phone : {&ann, &bob}) AwaitMatch(*phone);
}

TEST_F(CalledToMatchTest, OneWhoStaysOfflineIsToldSoOnceAndLedToTheStart) {
  PressPlay();
  // The two are cut off at different stages: bob while the match loads, ann once she is in it.
  Await(bob, "the match does not load", [&] { return Session(bob) != nullptr; });
  bob.SetPlugged(false);
  AwaitMatch(ann);
  ann.SetPlugged(false);
  ann.Wait(300);
  for (Phone* phone : {&ann, &bob}) {
    phone->SetPlugged(true);
    phone->Tap("VornLayerErrorPanel/AcceptButton");
    phone->Reach("Touch2StartButton", 600);
    // One message has to be enough. A second panel at the title would report the same loss again.
    EXPECT_FALSE(phone->Shows("VornLayerErrorPanel"));
  }
}

TEST_F(CalledToMatchTest, OneWhoseMatchIsOverBeforeTheHallHasLoadedIsNotShownAsAway) {
  LandTogether();
  LeaveMatch(ann);
  bob.Start();
  bob.SignIn();
  // Waits for the lobby's answer to the join, given while the match still runs. The controller and
  // the hall may both be null this early in the start.
  Await(bob, "the lobby does not answer", [&] {
    const auto controller = bob.Controller();
    return controller && controller->GetHall() && controller->GetHall()->Lobby.Response();
  });
  for (int blow = 0; blow < 2; ++blow) Strike(bob);
  bob.Use();
  // Reports the end to the lobby by hand, before the hall has loaded. The earlier answer is
  // outdated by then and must not make bob appear away.
  online::ManagerOf<net::Gameplay::Manager>()->SendData(
      net::Gameplay::MessageId::UpdateMatchCompletedRequest, net::EmptyRequest(),
      net::LobbyChannel);
  bob.AwaitHall();
  EXPECT_FALSE(bob.Shows("ActorState/Icon"));
}

TEST_F(CalledToMatchTest, AMatchWaitsForItsPlayerWhileAnotherAccountUsesThePhone) {
  LandTogether();
  bob.Start();
  bob.AwaitTitle();
  bob.Tap("LogoutButton");
  bob.Tap("ConfirmLogoutButton");
  // The other account must reach its own hall and not be drawn into bob's match.
  bob.SignInAs("sister");
  bob.AwaitHall();
  bob.Tap("SettingButton");
  bob.Tap("VornLayerGameSetting/LogoutButton");
  bob.AwaitTitle();
  // Signs in as the guest again, whose match has been waiting all the while.
  for (const char* each : {"AgreementPolicyToggle", "Touch2StartButton", "GuestLoginDialog"}) {
    bob.Tap(each);
  }
  AwaitMatch(bob);
}

TEST_F(CalledToMatchTest, AMatchThatFallsSilentWhenTheHallAsksItLeavesTheHallFree) {
  LandTogether();
  // Read before the restart, while the phone still holds the address of its match.
  const uint16_t port = PortOfMatch(bob);
  bob.Start();
  bob.SignIn();
  Await(bob, "the match is not found", [] { return online::IsConnected(net::BattleChannel); });
  // Cuts only the connection to the match. The lobby stays reachable, so nothing may keep the hall
  // from opening.
  bob.SetPlugged(false, port);
  bob.AwaitHall();
  bob.Tap("SettingButton");
}

TEST_F(CalledToMatchTest, FriendsSeeWhoHasLeftTheirMatch) {
  LandTogether();
  const auto seesBob = [&] {
    return Shown<ui::CellPlayerInfo>(ann, [](auto& row) { return row.Uid == 2; }) != nullptr;
  };
  // Without this check, the later ones would also pass if the row never appeared at all.
  ASSERT_TRUE(seesBob());
  LeaveMatch(bob);
  EXPECT_TRUE(ann.WaitFor([&] { return !seesBob(); }, 2));
  // After a break and after a restart the phone receives the state of the match anew, and bob must
  // not reappear with it.
  Break(ann, 12);
  ann.Wait(2);
  EXPECT_FALSE(seesBob());
  ann.Start();
  ann.SignIn();
  AwaitMatch(ann);
  ann.Wait(2);
  EXPECT_FALSE(seesBob());
}

TEST_F(CalledToMatchTest, AMatchThatWasLeftDuringABreakIsOver) {
  LandTogether();
  // The menu is opened while still connected, so that its quit button can be used once the
  // reconnect screen is up.
  bob.Tap("MenuButton");
  bob.SetPlugged(false);
  ASSERT_TRUE(bob.WaitFor([&] { return bob.Shows("VornLayerReconnect"); }, 30));
  bob.Tap("QuitGameButton");
  bob.Wait(12);
  bob.SetPlugged(true);
  bob.AwaitHall();
  bob.Wait(1);
  // Quitting offline cannot reach anybody at first. After the return the lobby must nevertheless
  // know that the match is over for bob.
  EXPECT_FALSE(Lobby().Get<peer::Matches>().IsPlaying(2));
  EXPECT_TRUE(AreTogether());
}

TEST_F(ReturnTest, WhoComesBackSeesThePartyAsItIs) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cho = Enter();
  HallTest::FormParty(ann, bob);
  ann.Use();
  social::PartySetupManager::I().InviteParty(3);
  cho.Tap("VornLayerInviteCard/AcceptButton");
  cho.Reach("Member2/RootConnected");

  bob.SetPlugged(false);
  // The party changes while bob is offline: its owner leaves, and he becomes the owner without
  // being told.
  ann.Wait(1);
  ann.Use();
  social::PartySetupManager::I().LeaveParty();
  bob.Wait(11);
  bob.SetPlugged(true);
  // The disappearance of the second other member is the sign that bob's phone has fetched the new
  // state.
  ASSERT_TRUE(
      bob.WaitFor([&] { return bob.CanTap("OpenBtn") && !bob.Shows("Member2/RootConnected"); }));
  EXPECT_TRUE(social::PartySetupManager::I().IsOwner());
  bob.Tap("OpenBtn");
  bob.Tap("StartBtn");
  EXPECT_TRUE(cho.WaitFor([&] { return cho.Shows("StartingMatchRoot"); }, 10));
}

TEST_F(ReturnTest, AnInvitationWhoseAnswerWasLostIsAcceptedAllTheSame) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  for (const char* button : {"InviteBtn", "InviteButton"}) ann.Tap(button);
  bob.Reach("VornLayerInviteCard/AcceptButton");
  // The lobby acts at once but answers 3 s later. After the wait of 2 s bob is in the party while
  // his phone does not know it, and the break then swallows the answer.
  Lobby().Make({.Delay = 3});
  bob.Tap("VornLayerInviteCard/AcceptButton");
  bob.Wait(2);
  ASSERT_TRUE(Lobby().Get<peer::Parties>().Find(2));
  bob.SetPlugged(false);
  Lobby().Make({});
  bob.Wait(12);
  bob.SetPlugged(true);
  EXPECT_TRUE(bob.WaitFor([&] { return bob.Shows("Member1/RootConnected"); }));
}

}  // namespace
}  // namespace hall
