/*
 * Breaks one thing at a time between a phone, the lobby and a battle server, and checks what the
 * player is left with. A test brings a phone into the hall, makes the lobby misbehave with Make or
 * has it send a broadcast with Tell, and then polls the phone's screen until a deadline. The
 * outcome is an error panel, a way back to the title or a hall that works again, which the fixture
 * proves by walking and by starting a search. Phones share global accessors such as
 * LocalCharacter(), so a phone has to be made the current one before they are read.
 */
#include "../../peers/lobby/Matchmaking.h"
#include "HallTest.h"
#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battleground/BattleLayer.h"
#include "data/cache/VornSessionLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/transport/VornNetworkManager.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/OpenLayer.h"

namespace hall {
namespace {

using battle::FindCharacter;
using testing::HasSubstr;

// A battle server that crashes before it sends anything.
class Crash : public peer::BattleProcess {
 public:
  // Returns nothing while the process runs and an exit code of 1 once two seconds have added up.
  // With steps of 0.5 the sums 0.5, 1 and 1.5 return nothing, and the fourth call reaches 2 and
  // ends it.
  std::optional<int> Update(double seconds) override {
    m_Lived += seconds;
    return m_Lived < 2 ? std::nullopt : std::optional(1);
  }

 private:
  double m_Lived = 0;
};

class HallFailuresTest : public HallTest {
 protected:
  // Gives the text of the error panel as soon as its button can be tapped. The result of the wait
  // is dropped on purpose: callers that expect an empty text state that no panel came up during
  // the whole time, and they spend all of those seconds.
  static std::string ErrorOf(Phone& phone, double seconds) {
    phone.WaitFor([&] { return phone.CanTap("VornLayerErrorPanel/AcceptButton"); }, seconds);
    return phone.TextOf("VornLayerErrorPanel/Message");
  }
  static bool CanWalk(Phone& phone) {
    // LocalCharacter() takes no phone, so the right one has to be current before the position is
    // read.
    phone.Use();
    const engine::Vector3 start = battle::LocalCharacter()->Position();
    phone.Drag("ControllerBackground", {80, 0}, 0.6);
    return battle::LocalCharacter()->Position().x > start.x + 1;
  }
  // Needs a screen on which StartBtn can be tapped, and leaves the search running when it
  // succeeds.
  static bool CanSearch(Phone& phone) {
    phone.Tap("StartBtn");
    return phone.WaitFor([&] { return phone.Shows("FindingMatchRoot"); }, 1);
  }
  // Sends the first player straight to a battle server, without any matchmaking. Unless a test
  // lets something join the network at that address, nothing answers there.
  void StartMatchAt(const char* ip) {
    Lobby().Tell(1, {peer::Systems::RoomSystem, net::Room::MessageId::StartGameBroadcast},
                 net::StartGameBroadcast(ip, 40000, 0));
  }
};

TEST_F(HallFailuresTest, AJoinThatIsRefusedOrNotAnsweredLeadsBackToTheTitle) {
  Phone& ann = AddPhone();
  // The first pass is refused with a status and the second gets no answer at all, so the expected
  // text differs. The trouble starts only when the controller exists, which lets the sign-in
  // itself through.
  for (const bool isSilent : {false, true}) {
    ann.SignIn();
    ASSERT_TRUE(ann.WaitFor([&] { return bool(ann.Controller()); }));
    const std::string text = isSilent ? data::LocalizeSystem::Get("TIME_OUT") : "school is full";
    Lobby().Make({.IsSilent = isSilent, .Status = peer::Refusal::Full});
    EXPECT_THAT(ErrorOf(ann, 20), HasSubstr(text));
    Picture("hall-join-failed");
    // The lobby has to behave again before the panel is accepted, or the next pass could not sign
    // in.
    Lobby().Make({});
    ann.Tap("VornLayerErrorPanel/AcceptButton");
    ASSERT_TRUE(ann.WaitFor([&] { return !ann.Controller(); }));
  }
  ann.SignIn();
  ann.AwaitHall();
  EXPECT_TRUE(CanWalk(ann));
}

TEST_F(HallFailuresTest, ARequestWithoutAnswerEndsTheBusyScreenAndALateAnswerCounts) {
  Phone& ann = Enter();
  // The answer takes 12 seconds, longer than the phone waits. After 9 seconds the hall is still
  // blocked, the time-out shows by about 11, and the answer at 12 still opens the invite board.
  Lobby().Make({.Delay = 12});
  ann.Tap("InviteBtn");
  ann.Wait(9);
  EXPECT_FALSE(ann.CanTap("OpenBtn"));
  EXPECT_TRUE(Reads(ann, "TIME_OUT", 2));
  EXPECT_TRUE(ann.CanTap("OpenBtn"));
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerInviteBoard"); }, 3));
  ann.Tap("CloseButton");

  for (const auto& trouble :
       {peer::ServerTrouble{.IsSilent = true}, peer::ServerTrouble{.Status = 503}}) {
    Lobby().Make(trouble);
    ann.Tap("ChannelButton");
    ann.Wait(1);
    // Both conditions have to hold at the same moment: the hall can be used again while the
    // message is still readable. The limit of 11 seconds leaves room for the silent case, which
    // ends only by time-out.
    EXPECT_TRUE(ann.WaitFor([&] { return ann.CanTap("OpenBtn") && ann.Shows("PopupText"); }, 11));
  }
}

TEST_F(HallFailuresTest, AMatchThatFallsThroughUnlocksTheHall) {
  // The launcher has to be replaced before the search starts, as the match is launched as soon as
  // it is found.
  Lobby().Get<peer::Matches>().UseLauncher([](const auto&) { return std::make_unique<Crash>(); });
  Phone& ann = Enter();
  ann.Tap("OpenBtn");
  ann.Tap("StartBtn");
  ASSERT_TRUE(Reads(ann, "MATCH_FOUND"));
  EXPECT_FALSE(ann.Shows("BackButton") || ann.Shows("ModeButton") || ann.Shows("CancelBtn"));
  Picture("hall-match-found");

  // Crash lives for two seconds, so the message has to follow well within five.
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("PopupText"); }, 5));
  EXPECT_THAT(ann.TextOf("PopupText"), HasSubstr("could not be started"));
  for (const char* each : {"BackButton", "ModeButton", "Second/InviteBtn"}) {
    EXPECT_TRUE(ann.CanTap(each)) << each;
  }
  EXPECT_TRUE(CanSearch(ann));
}

TEST_F(HallFailuresTest, AFoundMatchThatNeverStartsIsGivenUp) {
  using Ids = net::Room::MessageId;
  Phone& ann = Enter();
  m_Frame = 0.1;
  net::MatchFoundBroadcast found;
  found.success = true;
  // Runs the same course for two kinds of broadcast, neither of which is followed by a start. The
  // ASSERT inside returns from the lambda only, so the second call runs even if the first one
  // stops early.
  const auto tell = [&](auto id, const auto& record) {
    Lobby().Tell(1, {peer::Systems::RoomSystem, id}, record);
    ASSERT_TRUE(Reads(ann, "MATCH_FOUND"));
    EXPECT_THAT(ErrorOf(ann, 150), HasSubstr("connection to the match"));
    ann.Tap("VornLayerErrorPanel/AcceptButton");
    // The announced match must be forgotten as well, not just its error closed.
    EXPECT_FALSE(social::HasNextMatch());
    EXPECT_TRUE(CanWalk(ann));
  };
  tell(Ids::FindMatchBroadcast, found);
  tell(Ids::FindCustomRoomBroadcast, net::FindCustomRoomBroadcast());
}

TEST_F(HallFailuresTest, AFoundMatchIsKeptWhileTheLobbyIsAway) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  net::MatchFoundBroadcast found;
  found.success = true;
  Lobby().Tell(1, {peer::Systems::RoomSystem, net::Room::MessageId::FindMatchBroadcast}, found);
  ASSERT_TRUE(Reads(ann, "MATCH_FOUND"));
  // The same wait as in the previous test, but with the line cut. Silence from a lobby that is
  // away says nothing about the match, so 130 seconds must pass without the error about it.
  ann.SetPlugged(false);
  EXPECT_EQ(ErrorOf(ann, 130), "");
}

TEST_F(HallFailuresTest, ABattleServerThatNeverAnswersIsGivenUpAfterElevenAttempts) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  StartMatchAt("127.0.0.99");
  ann.Wait(1);
  Picture("hall-hand-off");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }, 15));
  Picture("hall-hand-off-waits");
  EXPECT_THAT(ErrorOf(ann, 120), HasSubstr("connection to the match"));
  EXPECT_FALSE(ann.Shows("VornLayerReconnect"));
  int attempts = 0;
  // Each search starts one character after the last hit, and the counter rises after the body. The
  // body that finds nothing more therefore still counts the hit it started from, and eleven lines
  // in the log give eleven.
  for (auto at = ann.Log.find("could not be connected"); at != std::string::npos; ++attempts) {
    at = ann.Log.find("could not be connected", at + 1);
  }
  EXPECT_EQ(attempts, 11);

  ann.Tap("VornLayerErrorPanel/AcceptButton");
  EXPECT_FALSE(ann.GetHall().Hud.IsBlockingByLayer());
  EXPECT_TRUE(CanWalk(ann));
  ann.Tap("OpenBtn");
  EXPECT_TRUE(CanSearch(ann));
}

TEST_F(HallFailuresTest, WhoeverHasLostTheLobbyTooSeesThatAfterAMatchIsGivenUp) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  StartMatchAt("127.0.0.99");
  // The line is cut while the phone is still trying to reach the battle server. The error about
  // the match has to come first, and accepting it uncovers the screen that waits for the lobby.
  ann.Wait(30);
  ann.SetPlugged(false);
  EXPECT_THAT(ErrorOf(ann, 120), HasSubstr("connection to the match"));
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  EXPECT_TRUE(ann.Shows("VornLayerReconnect"));
  ann.SetPlugged(true);
  EXPECT_TRUE(ann.WaitFor([&] { return ann.CanTap("OpenBtn"); }));
}

TEST_F(HallFailuresTest, AnotherMatchAtTheAddressOfTheLastOneIsFollowed) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  net::MatchFoundBroadcast found;
  found.success = true;
  // A phone that skipped a match because its address equals the last one would show no error in
  // the second or third pass. Between the passes it hears of the new match in two ways, by a
  // reconnect after the first and by a broadcast later.
  for (int match = 0; match < 3; ++match) {
    EXPECT_EQ(Lobby().Get<peer::Matchmaking>().SendAllTo(40000), 1);
    EXPECT_THAT(ErrorOf(ann, 120), HasSubstr("connection to the match")) << match;
    ann.Tap("VornLayerErrorPanel/AcceptButton");
    const net::ZarnUdpRakNetId news{peer::Systems::RoomSystem,
                                    net::Room::MessageId::FindMatchBroadcast};
    match == 0 ? ann.LoseConnection() : Lobby().Tell(1, news, found);
    ann.Wait(1);
  }
}

TEST_F(HallFailuresTest, TheErrorAboutOneMatchDoesNotBarTheWayToTheNext) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  // The first error is left open while the second match starts. Escape then meets that old panel,
  // and it must not release the hand-off that is under way. The two addresses differ, so the
  // second start is clearly another match.
  StartMatchAt("127.0.0.98");
  EXPECT_NE(ErrorOf(ann, 120), "");
  StartMatchAt("127.0.0.99");
  ann.Wait(1);
  ann.Press(engine::Key::Escape);
  EXPECT_TRUE(ann.GetHall().HandOff.IsLocked());
}

TEST_F(HallFailuresTest, AMatchThatFallsThroughWhileConnectingIsNotTriedAgain) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  StartMatchAt("127.0.0.99");
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }, 15));
  // The flag success stays at its default here, while other tests set it to true, so this
  // broadcast reports that the match fell through. Afterwards 120 seconds have to pass without the
  // error that further attempts would end in.
  Lobby().Tell(1, {peer::Systems::RoomSystem, net::Room::MessageId::FindMatchBroadcast},
               net::MatchFoundBroadcast());
  EXPECT_EQ(ErrorOf(ann, 120), "");
  EXPECT_TRUE(CanSearch(ann));
}

TEST_F(HallFailuresTest, AMoveToAnotherChannelEndsTheSearch) {
  // A lone player would otherwise get a match after a while, as in the test with the crashing
  // server, and that would end the search before the move does.
  Lobby().Get<peer::Matchmaking>().SecondsAlone = 1000;
  Phone& ann = Enter();
  ann.Tap("OpenBtn");
  ASSERT_TRUE(CanSearch(ann));
  ann.Tap("BackButton");
  ann.Tap("ChannelButton");
  ann.Type("ChannelInputField", "2");
  ann.Tap("TransferChannelButton");
  ASSERT_TRUE(Reads(ann, "CHANNEL_MOVED"));
  EXPECT_FALSE(ann.Shows("FindingMatchRoot"));
  ann.Tap("OpenBtn", 1);
  EXPECT_TRUE(CanSearch(ann));
}

TEST_F(HallFailuresTest, AChannelThatRefusesTheSignInLeadsBackToTheTitle) {
  Phone& ann = Enter();
  // The current connection stays up, as the token matters only when the phone signs in at the
  // other channel.
  data::UserCache()->AccessToken = "expired";
  ann.Tap("ChannelButton");
  ann.Type("ChannelInputField", "2");
  ann.Tap("TransferChannelButton");
  EXPECT_NE(ErrorOf(ann, 5), "");
  // Puts a second error on top of the first, which is why Escape is pressed twice below. Neither
  // of them may keep the player from the title, where a new sign-in has to work.
  ann.GetHall().Messages.ShowError("The bag is torn.");
  for (int error = 0; error < 2; ++error) {
    ann.Wait(0.5);
    ann.Press(engine::Key::Escape);
  }
  ann.SignIn();
  ann.AwaitHall();
  EXPECT_TRUE(CanWalk(ann));
}

TEST_F(HallFailuresTest, AChannelWhoseServerIsDownIsGivenUpWithinHalfAMinute) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  net::ChannelMoveResponse there;
  there.Success = true;
  there.Ip = "127.0.0.99";
  there.Port = 7100;
  Lobby().Tell(1, {peer::Systems::ChannelSystem, net::Channel::MessageId::ChannelMoveResponse},
               there);
  EXPECT_NE(ErrorOf(ann, 30), "");
}

TEST_F(HallFailuresTest, ALostConnectionLeadsToTheTitleWhateverElseFails) {
  Phone& ann = Enter();
  // Without automatic reconnecting, the cut line leads to an error instead of the screen that
  // waits for the lobby.
  net::VornNetworkManager::I().IsAutoReconnectEnabled = false;
  ann.SetPlugged(false);
  EXPECT_NE(ErrorOf(ann, 20), "");
  ann.GetHall().Messages.ShowError("The bag is torn.");
  for (int error = 0; error < 2; ++error) {
    ann.Wait(0.5);
    ann.Press(engine::Key::Escape);
  }
  EXPECT_TRUE(ann.WaitFor([&] { return !ann.Controller(); }, 5));
}

TEST_F(HallFailuresTest, AHallThatOpensAfterTheLobbyWasGivenUpLeadsToTheTitle) {
  Phone& ann = Enter();
  net::VornNetworkManager::I().IsAutoReconnectEnabled = false;
  ann.SetPlugged(false);
  EXPECT_NE(ErrorOf(ann, 20), "");
  // The hall is opened while the error panel is still up. The panel has to remain within reach,
  // because accepting it is the way to the title.
  ui::OpenLayer(ui::HallLayer);
  ann.Wait(1);
  ann.Tap("VornLayerErrorPanel/AcceptButton", 10);
  ann.SetPlugged(true);
  ann.AwaitTitle();
}

TEST_F(HallFailuresTest, ABattleServerThatStartsLateIsWaitedFor) {
  Phone& ann = Enter();
  m_Frame = 0.1;
  StartMatchAt("127.0.0.99");
  // Thirty seconds lie within the time that the phone keeps trying, so no error may have come up
  // before the server appears.
  EXPECT_EQ(ErrorOf(ann, 30), "");

  // The late server runs on an engine application of its own, which joins the network at the
  // address the phone has been calling all along.
  engine::Application machine;
  m_Current.emplace(machine);
  m_Network.Join("127.0.0.99");
  const auto server = net::NewPeer();
  server->Start({.Port = 40000, .MaxIncoming = 1, .Password = "development"});
  // Nothing else drives the second application, so it is stepped here on each poll. The scope ends
  // with the lambda, so the search for the battle layer after the comma no longer runs inside it.
  // Packets are only drained: accepting the connection is enough for the battle to open.
  const auto answer = [&] {
    const engine::Application::Scope scope(machine);
    machine.Step(m_Frame);
    net::BitStream packet;
    net::SystemAddress sender;
    while (server->Receive(packet, sender)) continue;
  };
  EXPECT_TRUE(ann.WaitFor(
      [&] { return answer(), bool(engine::FindFirst<battleground::BattleLayer>()); }, 10));
}

TEST_F(HallFailuresTest, PlayersOutliveARestartOfTheLobby) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  AddExtra(103);
  FormParty(ann, bob);
  Lobby().ProfileOf(1).Coins = 1234;
  // The coins were changed directly in the profile, so they are saved by hand before the restart.
  Lobby().GetBooks().Save();
  Lobby().Get<peer::Matchmaking>().SecondsToGather = 1000;
  ann.Tap("OpenBtn");
  ASSERT_TRUE(CanSearch(ann));

  StartServers();
  ASSERT_TRUE(ann.WaitFor([&] { return ann.Shows("VornLayerReconnect"); }));
  for (Phone* phone : {&ann, &bob}) {
    // An invite button in the slot of the second member means that the party did not outlive the
    // restart. Player 103 has no phone that could bring it back, so its character has to be gone.
    phone->Reach("Member1/InviteBtn");
    EXPECT_TRUE(phone->WaitFor([] { return FindCharacter(1) && FindCharacter(2); }, 5));
    EXPECT_FALSE(FindCharacter(103));
    EXPECT_FALSE(phone->Shows("FindingMatchRoot"));
    EXPECT_TRUE(CanWalk(*phone));
  }
  EXPECT_EQ(ann.TextOf("CoinText"), "1,234");
}

TEST_F(HallFailuresTest, AStoredMatchThatIsOverIsForgotten) {
  Phone& ann = AddPhone();
  ann.SignIn();
  auto& session = *framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>();
  // Written between signing in and reaching the hall, as if the app had been closed during a
  // match. The entry must be cleared once that match cannot be joined.
  session.Data = {"127.0.0.99", 40000};
  ann.AwaitHall();
  EXPECT_EQ(session.Data.SessionIp, "");
  EXPECT_TRUE(CanWalk(ann));
}

TEST_F(HallFailuresTest, WhoeverIsSentToTheTitleNoLongerLooksForAMatch) {
  Phone& ann = AddPhone();
  ann.SignIn();
  framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>()->Data = {"127.0.0.99",
                                                                                    40000};
  // The order to leave has to arrive while the phone is already calling the stored match, or there
  // would be no attempt to end.
  ASSERT_TRUE(
      ann.WaitFor([] { return bool(net::ClientModule()->GetAddress(net::BattleChannel)); }));
  net::DisconnectRequest order;
  order.DisconnectMessage = "SIGNED_IN_ELSEWHERE";
  Lobby().Tell(1, {peer::Systems::LobbySystem, net::Lobby::MessageId::DisconnectRequest}, order);
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.AwaitTitle();
  EXPECT_EQ(ErrorOf(ann, 30), "");
}

}  // namespace
}  // namespace hall
