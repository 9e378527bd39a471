/*
 * Checks what a match server does when players, the supervisor or the web service disappear, are
 * slow or come back. Most tests build a Match, run it to a state, cut a connection through Network
 * or Disconnect, and let more time pass than the server tolerates. They then read the clients'
 * messages, the server's own state, and the results that have reached the supervisor. Two tests
 * work without Match and build a supervisor and its server process directly, to look at the start
 * and at the end of a server.
 */
#include <gmock/gmock.h>

#include "../Match.h"
#include "Requests.h"
#include "battle/client/BattleLink.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace battle {
namespace {

using net::MatchTimeState;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Keeps the order in which the server lists the entries, which the tests with ElementsAre rely on.
std::vector<std::string> ConductOf(Match& match, int32_t userId) {
  std::vector<std::string> codes;
  for (const auto& entry : match.Server().Behavior.GetTotalResult(userId))
    codes.push_back(entry->code);
  return codes;
}

// Belongs to no party in these tests, so a client with this number has no place of its own.
constexpr int32_t Stranger = 77;

void NeverIdle(data::GameConfigModel& config) {
  // Far longer than a match lasts, so players who merely stand there are not removed for it.
  config.BehaviorIdleTime1 = 1e9F;
}

TEST(ConnectionsTest, HalfThePlayersComeBackAtOnceThroughABadNetwork) {
  const std::vector<int32_t> all = {1, 2, 3, 4, 5, 6, 7, 8};
  const std::vector<int32_t> dropping = {1, 3, 5, 7};
  Match match({.Parties = {{1, 2}, {3, 4}, {5, 6}, {7, 8}},
               .Configure = NeverIdle,
               .Weather = {.Delay = 0.15, .Jitter = 0.05, .Loss = 0.1}});
  match.RunUntil(MatchTimeState::MatchStart);
  // Gives each of the four different belongings, so that a mix-up shows: user 3 has 8 milk and 30
  // coins, user 7 has 12 and 70. Without regeneration the hit points stay at one half until the
  // return.
  for (const int32_t userId : dropping) {
    match.Give(userId, Milk, net::ItemGroupType::Item, 5 + userId);
    match.Give(userId, -1, net::ItemGroupType::Currency, 10 * userId);
    match.Actor(userId).Static().HitPointRegeneration = 0;
    match.Actor(userId).Dynamic().HitPoint = match.Actor(userId).Static().HitPoint / 2;
    match.Network.SetPlugged(match.Client(userId).Ip, false);
  }
  // Long enough for the server to notice the loss, as the first check in the next loop confirms.
  match.Run(15);

  // Reconnects in a different order and from different addresses, so that each client gets another
  // one's index in the transport.
  for (auto userId = dropping.rbegin(); userId != dropping.rend(); ++userId) {
    EXPECT_FALSE(match.Actor(*userId).UserDetail->IsNetworkConnected);
    // The old address stays unplugged; the client returns through a new one.
    match.Client(*userId).Ip = "10.9.9." + std::to_string(*userId);
    match.Client(*userId).Connect(match.Port);
    match.Client(*userId).Forget();
  }
  for (const int32_t userId : dropping) {
    ScriptedClient& client = match.Client(userId);
    ASSERT_TRUE(match.RunUntil([&] { return client.IsConnected(); }));
    // Sent before the registration, when the connection has no user yet. If the server took it for
    // the user who had this index before, somebody's milk would be missing below.
    client.Send(Drop(0, 0));
    net::CheckResumeSessionRequest check;
    check.UId = userId;
    client.Send(check);
    client.Register(userId);
  }
  for (const int32_t userId : dropping) {
    EXPECT_TRUE(match.Client(userId).Await<net::CheckResumeSessionResponse>().Success);
    const auto self = match.Client(userId).Await<net::RegisterResponse>().UserFullDetail;
    int32_t milk = 0;
    // Adds up the stacks, as the milk may be spread over several.
    for (const auto& stack : self->Inventory->BackpackList) milk += stack->Quantity;
    EXPECT_EQ(milk, 5 + userId);
    EXPECT_EQ(self->Inventory->Currency, 10 * userId);
    EXPECT_NEAR(self->HpRatio, 0.5, 0.01);
  }

  // The time limit for reconnecting has long passed. Then one player is disconnected just when the
  // party is defeated.
  match.Run(data::GameConfigModel::I().ReconnectTimeLimit);
  // Nobody was given up: coming back has stopped the time limit of each.
  EXPECT_THAT(match.DonePlayers, IsEmpty());
  match.Network.SetPlugged(match.Client(1).Ip, false);
  for (const int32_t userId : {1, 2}) match.Strike(userId);
  match.Run(15);
  // Client 1 returns after its party has been defeated. It still has to get its result, and the
  // check below accepts exactly one.
  match.Network.SetPlugged(match.Client(1).Ip, true);
  match.Join(1);
  match.Client(1).AskForGameState();
  match.Run(2);
  for (const int32_t userId : {3, 4, 5, 6}) match.Strike(userId);
  match.RunUntilExit();
  EXPECT_EQ(match.ExitCode, 0);
  for (const int32_t userId : all) {
    const auto results = match.Client(userId).Received<net::ResultBroadcast>();
    ASSERT_EQ(results.size(), 1U) << userId;
    // The parties fall in the order of their numbers. Integer division gives 4 for users 1 and 2,
    // 3 for users 3 and 4, and 1 for users 7 and 8.
    EXPECT_EQ(results[0].Data->Ranking, 4 - (userId - 1) / 2);
    EXPECT_TRUE(match.Results.contains(userId));
  }
}

TEST(ConnectionsTest, OnlyAPhoneThatIsGoneLeavesItsUserToAnother) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(MatchTimeState::MatchStart);
  // Tries once per second for 12 seconds, because the server needs time to find out that an old
  // connection is dead.
  const auto claimsAnn = [&](ScriptedClient& phone) {
    for (int second = 0; second < 12; ++second) {
      phone.Register(Ann);
      if (phone.Await<net::RegisterResponse>().Success) return true;
      match.Run(1);
    }
    return false;
  };
  ScriptedClient& thief = match.Client(Stranger);
  thief.Ip = match.Client(Ann).Ip;  // all phones of a school may have the same address
  EXPECT_FALSE(claimsAnn(match.Connect(Stranger)));
  EXPECT_TRUE(match.Client(Ann).IsConnected());
  // Ann's own phone starts again and connects anew. The old connection no longer answers, so this
  // time the claim succeeds.
  match.Client(Ann).Forget();
  EXPECT_TRUE(claimsAnn(match.Connect(Ann)));
  // The end of the old connection may not throw out the new one, and the return may not count as
  // another registration: the total stays at 2.
  match.Run(15);
  EXPECT_TRUE(match.Actor(Ann).UserDetail->IsNetworkConnected);
  EXPECT_THAT(match.DonePlayers, IsEmpty());
  EXPECT_EQ(match.Server().Data.m_TotalRegister, 2);
}

TEST(ConnectionsTest, OnlyThePlayersOwnGameHasTheKeyToAPlace) {
  Match match({.Parties = {{Ann, Bob}, {Cho}}, .Joins = false, .HasPlaceKeys = true});
  const net::PlaceKey key = match.Client(Ann).PlaceKey;
  // Asks from a stranger's connection. The field for the user id carries the proof here, so that
  // both a plain id and a derived proof can be tried.
  const auto canReturn = [&](int32_t proof) {
    net::CheckResumeSessionRequest check;
    check.UId = proof;
    match.Connect(Stranger).Send(check);
    return match.Client(Stranger).Await<net::CheckResumeSessionResponse>().Success;
  };
  const auto stealsPlace = [&] {
    ScriptedClient& thief = match.Client(Stranger);
    thief.Forget();
    // The thief knows nothing, or the number of the party, or the key of a team mate.
    for (const net::PlaceKey guess : {0, 1, match.Client(Bob).PlaceKey}) {
      match.Connect(Stranger);
      // Only the first guess on a connection counts.
      for (const net::PlaceKey next : {guess, key}) {
        thief.PlaceKey = next;
        thief.Register(Ann);
      }
      match.Run(1);
      EXPECT_FALSE(thief.IsConnected());
    }
    return std::ranges::any_of(thief.Received<net::RegisterResponse>(),
                               &net::RegisterResponse::Success);
  };
  // Tried before anybody has joined, and again below while Ann is cut off, since her place is
  // empty both times.
  EXPECT_FALSE(stealsPlace());
  for (const int32_t userId : {Ann, Bob, Cho}) {
    EXPECT_TRUE(match.Join(userId).Success);
    match.Client(userId).ConfirmReady();
  }
  match.RunUntil(MatchTimeState::MatchStart);
  match.Network.SetPlugged(match.Client(Ann).Ip, false);
  match.Run(15);
  EXPECT_FALSE(stealsPlace());
  // With keys the plain id is not enough. The proof is derived from the id and the key, so asking
  // does not reveal the key itself.
  EXPECT_FALSE(canReturn(Ann));
  EXPECT_TRUE(canReturn(net::ProofOfPlace(Ann, key)));
  match.Network.SetPlugged(match.Client(Ann).Ip, true);
  EXPECT_TRUE(match.Join(Ann).Success);
}

TEST(ConnectionsTest, WhoeverLeavesBeforeTheDropIsOutAndAfterItEarnsNothing) {
  constexpr int32_t Fay = 6;
  Match match({.Parties = {{Ann}, {Bob}, {Cho, Eve}, {Dan}, {Fay}},
               .MatchType = net::ZarnMatchType::Ranked,
               .Bots = 5});
  // The short run lets the message arrive before the connection ends; otherwise this would look
  // like a mere disconnection.
  const auto leave = [&](int32_t userId) {
    match.Client(userId).Send(GameplayId(net::Gameplay::MessageId::UserLeaveRequest));
    match.Run(0.05);
    match.Client(userId).Disconnect();
  };
  match.RunUntil(MatchTimeState::MatchCountdown);
  // Ann says that she leaves, so her character disappears. Eve just loses the connection and keeps
  // hers.
  leave(Ann);
  match.Client(Eve).Disconnect();
  ASSERT_TRUE(match.RunUntil([] { return !FindCharacter(Ann); }));
  leave(Fay);  // while bots already take the places of others
  match.RunUntil(MatchTimeState::MatchStart);
  EXPECT_FALSE(FindCharacter(Fay));
  ASSERT_TRUE(FindCharacter(Eve)) << "She has only closed the game, and may return.";
  match.Run(2);
  // Bob disconnects after the drop and does not come back, so he is beaten while absent: no
  // experience, and a loss of rating.
  match.Client(Bob).Disconnect();
  match.Run(5);
  EXPECT_TRUE(match.Join(Eve).Success);
  match.Run(1);
  for (const int32_t userId : {Eve, Eve, Bob}) match.Strike(userId, Dan);
  // Eve leaves after she has been beaten while her mate still plays. That counts as having played
  // to the end, unlike Bob's case.
  match.Client(Eve).Disconnect();
  match.Run(0.2);
  match.Strike(Cho, Dan);
  match.Run(0.2);
  EXPECT_FALSE(match.Results.contains(Ann));
  EXPECT_EQ(match.Results.at(Bob).EarnedExp, 0);
  EXPECT_LT(match.Results.at(Bob).Mmr, 0);
  for (const int32_t userId : {Cho, Eve}) {
    EXPECT_GT(match.Results.at(userId).EarnedExp, 0) << "She played until her death: " << userId;
  }
}

// Bob's phone asks about Ann's id. The answer is yes, because she may return, but the question
// alone may not mark her as connected.
TEST(ConnectionsTest, AskingWhetherAUserCanResumeDoesNotBringItBack) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Client(Ann).Disconnect();
  match.Run(1);
  net::CheckResumeSessionRequest check;
  check.UId = Ann;
  match.Client(Bob).Send(check);
  EXPECT_TRUE(match.Client(Bob).Await<net::CheckResumeSessionResponse>().Success);
  EXPECT_FALSE(match.Actor(Ann).UserDetail->IsNetworkConnected);
}

TEST(ConnectionsTest, ConductIsNotedForTheUpload) {
  Match match({.Parties = {{Ann}, {Bob}, {Cho}, {Dan}, {Eve}}});
  match.RunUntil(MatchTimeState::MatchStart);
  // Ann plays, Bob stands still, Cho quits, Dan never comes back, and Eve is disconnected for a
  // while.
  match.Client(Cho).Send(GameplayId(net::Gameplay::MessageId::UserLeaveRequest));
  match.Client(Cho).Disconnect();
  // Dan is cut off while he walks. His character has to stop, as is checked after the loop,
  // instead of walking on without a player.
  match.Client(Dan).Move(1, 0);
  match.Run(0.1);
  for (const int32_t userId : {Dan, Eve}) match.Network.SetPlugged(match.Client(userId).Ip, false);
  // The 400 seconds pass in steps of 20. Ann and Eve attack once per step and so do not count as
  // idle; Eve's first attacks are lost, because she is plugged in again at 80.
  for (int second = 0; second < 400; second += 20) {
    if (second == 80) {
      match.Network.SetPlugged(match.Client(Eve).Ip, true);
      match.Join(Eve);
    }
    for (const int32_t userId : {Ann, Eve}) match.Client(userId).Attack(-1);
    match.Run(20);
  }
  const auto notices = match.Client(Bob).Received<net::DisconnectRequest>(
      GameplayId(net::Gameplay::MessageId::ForceQuitBroadcast));
  EXPECT_EQ(notices.at(0).DisconnectMessage, "IDLE_FORCE_QUIT");
  EXPECT_FALSE(match.Client(Bob).IsConnected());
  EXPECT_FALSE(match.Actor(Dan).IsMoving);
  // He is reported once when his time to return is over, and not again when he is beaten below.
  EXPECT_EQ(std::ranges::count(match.DonePlayers, Dan), 1);

  for (const int32_t userId : {Bob, Cho, Dan, Eve}) match.Strike(userId);
  EXPECT_THAT(ConductOf(match, Ann), ElementsAre("GoodMatch"));
  // Bob stood still with an open connection, so he was warned and then thrown out. Dan had no
  // connection left to be thrown out of, and for Cho the announced departure replaces the entry
  // for the lost connection.
  EXPECT_THAT(ConductOf(match, Bob), ElementsAre("Idle", "ForceQuit", "Disconnect"));
  EXPECT_THAT(ConductOf(match, Cho), ElementsAre("QuitMatch"));
  EXPECT_THAT(ConductOf(match, Dan), ElementsAre("Idle", "Disconnect"));
  EXPECT_THAT(ConductOf(match, Eve), ElementsAre("ResumeMatch1"));
  match.RunUntilExit();
  EXPECT_THAT(match.Web.Results().at(0),
              HasSubstr(R"("behaviors":[{"code":"QuitMatch","point":-10}])"));
}

// Ann returns after 25 seconds, and the 40 seconds until she is thrown out count from then, so
// they end at about 65. She is still connected at about 60 and gone at about 70. Counted from the
// moment she was cut off, the time would have run out at 40.
TEST(ConnectionsTest, WhoeverLandsOrComesBackHasTimeToMove) {
  Match match({.Parties = {{Ann}, {Bob}}, .Configure = [](data::GameConfigModel& config) {
                 config.ParachuteDelayTime = 45;
                 config.BehaviorIdleTime1 = 10;
                 config.BehaviorIdleTime2 = 20;
                 config.BehaviorForceQuitTime = 40;
               }});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Network.SetPlugged(match.Client(Ann).Ip, false);
  match.Run(25);
  match.Network.SetPlugged(match.Client(Ann).Ip, true);
  EXPECT_TRUE(match.Join(Ann).Success);
  match.Run(35);
  EXPECT_TRUE(match.Client(Ann).IsConnected());
  match.Run(10);
  EXPECT_FALSE(match.Client(Ann).IsConnected());
}

// Ann says goodbye while the server still waits for the players, Bob after the start, and both
// stay connected. Both are still noted as idle and thrown out. Bob's goodbye also counts as
// quitting. Further entries are allowed, hence the comparison by superset.
TEST(ConnectionsTest, SayingGoodbyeAndStayingEscapesNoPenalty) {
  Match match({.Parties = {{Ann}, {Bob}}, .Joins = false});
  for (const int32_t userId : {Ann, Bob}) match.Join(userId);
  const auto leave = GameplayId(net::Gameplay::MessageId::UserLeaveRequest);
  match.Client(Ann).Send(leave);
  match.Run(0.1);
  for (const int32_t userId : {Ann, Bob}) match.Client(userId).ConfirmReady();
  match.RunUntil(MatchTimeState::MatchStart);
  match.Client(Bob).Send(leave);
  match.Run(data::GameConfigModel::I().BehaviorForceQuitTime + 1);
  EXPECT_THAT(ConductOf(match, Ann), testing::IsSupersetOf({"Idle", "ForceQuit"}));
  EXPECT_THAT(ConductOf(match, Bob), testing::IsSupersetOf({"QuitMatch", "Idle", "ForceQuit"}));
}

TEST(ConnectionsTest, AServerWaitsForItsMatchForTwoMinutes) {
  const struct {
    const char* Name;
    peer::ServerTrouble Trouble;
    double Seconds;  // how long the trouble lasts
    bool IsAbsent = false;
    // The wait below ends after 130 seconds. Troubles of 200 seconds thus outlast it, while an
    // outage of 40 seconds or answers delayed by 40 still leave time for the match to be named.
    bool HasMatch = false;
  } cases[] = {{"absent", {}, 0, true},
               {"silent", {.IsSilent = true}, 200},
               {"gone", {.IsGone = true}, 200},
               {"slow", {.Delay = 40}, 200, false, true},
               {"gone for a while", {.IsGone = true}, 40, false, true}};
  const peer::WebPeer web("peers/web/content");
  for (const auto& each : cases) {
    SCOPED_TRACE(each.Name);
    net::MemoryNetwork network;
    engine::Application outside({.ContentFolders = {"content"}});
    const engine::Application::Scope scope(outside);
    network.Join();
    std::vector<std::string> errors;
    // Runs when the server's application is created, so that its errors are collected from the
    // start and not printed.
    const auto follow = [&](engine::Application&) {
      engine::Local<engine::Log>().PrintsToConsole = false;
      engine::Local<engine::Log>().Written.Add(&errors, [&](const engine::LogEntry& entry) {
        if (entry.Kind == engine::LogKind::Error) errors.push_back(entry.Text);
      });
    };
    const auto launch =
        peer::LaunchInMemory({.Network = &network,
                              .Arguments = {"-metadataurl", web.Address() + "/masterdata"},
                              .OnCreated = follow});
    peer::SupervisorPeer supervisor([&](std::vector<std::string> arguments) {
      // Points the server to a port where this supervisor does not listen.
      if (each.IsAbsent) arguments.insert(arguments.end(), {"-clientport", "9"});
      return launch(arguments);
    });
    // Keeps the supervisor from ending the silent server itself, so that the exit code below is
    // the server's own decision.
    supervisor.Patience.Silence = 1000;
    supervisor.Make(each.Trouble);
    outside.AddStep(engine::Phase::Arrivals, [&] { supervisor.Update(); });
    bool isReady = false;
    std::optional<int> exitCode;
    supervisor.Order({.Parties = {peer::SupervisorPeer::MakeParty(1, {Ann})},
                      .OnReady = [&](uint16_t) { isReady = true; },
                      .OnEnded = [&](int code) { exitCode = code; }});
    // Runs a little longer than the two minutes, and stops early once the match is ready or the
    // server has ended.
    for (double time = 0; time < 130 && !isReady && !exitCode; time += 0.1) {
      if (time >= each.Seconds) supervisor.Make({});
      outside.Step(0.1);
    }
    EXPECT_EQ(isReady, each.HasMatch);
    if (each.HasMatch) continue;
    EXPECT_EQ(exitCode, 2);
    ASSERT_FALSE(errors.empty());
    EXPECT_THAT(errors.back(), HasSubstr("has named no match"));
  }
}

TEST(ConnectionsTest, AMatchOutlivesItsSupervisorAndTheWebService) {
  // One service refuses at once and the other answers too late; both have to end in the same way
  // for the match.
  const peer::Trouble troubles[] = {{.Path = "/v1", .Status = 503},
                                    {.Path = "/v1", .DelayMilliseconds = 1500}};
  for (const peer::Trouble& trouble : troubles) {
    Match match({.Parties = {{Ann}, {Bob}}});
    match.RunUntil(MatchTimeState::MatchStart);
    match.Supervisor().Make({.IsGone = true});
    match.Web.Make(trouble);
    match.Run(20);
    match.Strike(Bob);
    // The clients get their results directly from the server, so the outages do not delay them.
    EXPECT_EQ(match.Client(Ann).Await<net::ResultBroadcast>().Data->Ranking, 1);
    const auto waitInLargeSteps = [&](double seconds) {
      for (double waited = 0; waited < seconds; waited += 0.5) {
        // The slow service needs real time to answer, and here it gets none.
        while (trouble.Status != 0 && match.Server().Upload.IsWaitingForAnswer()) match.Step(0);
        match.Step(0.5);
      }
    };
    // Ten seconds before the longest wait is over the server still runs and keeps trying. The next
    // 15 seconds pass that limit, and it ends with 0 although nobody took the results.
    waitInLargeSteps(server::MatchClock::LongestWait - 10);
    EXPECT_EQ(match.ExitCode, std::nullopt);
    waitInLargeSteps(15);
    match.RunUntilExit();
    EXPECT_EQ(match.ExitCode, 0);
    // Takes the messages out and leaves the list empty. Their order is left open.
    EXPECT_THAT(std::exchange(match.Errors, {}),
                testing::UnorderedElementsAre(
                    HasSubstr("is gone and gets no results"), HasSubstr("User 2 loses the rewards"),
                    HasSubstr("User 1 loses the rewards"), HasSubstr("cannot be uploaded")));
  }
}

TEST(ConnectionsTest, AMatchThatWaitsForItsPlayersOutlivesASilentSupervisor) {
  Match match({.Parties = {{Ann}, {Bob}, {Cho}}, .Joins = false});
  // Cuts off the supervisor, which shares this address with the server, while the phones have
  // addresses of their own.
  match.Network.SetPlugged("127.0.0.1", false);
  match.Run(15);
  // Cho is removed while the connection is cut. The message has to reach the server after the
  // return; otherwise it would go on waiting for her and the countdown would not begin within the
  // 2 seconds.
  match.Remove(Cho);
  match.Network.SetPlugged("127.0.0.1", true);
  for (const int32_t userId : {Ann, Bob}) {
    match.Join(userId);
    match.Client(userId).ConfirmReady();
  }
  match.RunUntil(MatchTimeState::MatchCountdown, 2);  // without waiting for Cho
  match.RunUntil(MatchTimeState::MatchStart);
  for (int blow = 0; blow < 2; ++blow) match.Strike(Bob);
  match.RunUntilExit();
  EXPECT_EQ(match.Results.size(), 2U);
  EXPECT_THAT(std::exchange(match.Errors, {}), ElementsAre(HasSubstr("until it is back")));
}

// Covers two outages. Cho's result is held back during the first and arrives within 5 seconds of
// its end. The second lasts through the end of the match, so the server has to stay until the last
// two results are delivered. Each outage is reported once.
TEST(ConnectionsTest, ASupervisorThatIsBackGetsAllResults) {
  Match match({.Parties = {{Ann}, {Bob}, {Cho}}});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Network.SetPlugged("127.0.0.1", false);
  match.Run(12);
  match.Strike(Cho);
  match.Strike(Cho);
  match.Run(3);
  EXPECT_THAT(match.Results, IsEmpty());
  match.Network.SetPlugged("127.0.0.1", true);
  match.Run(5);
  EXPECT_EQ(match.Results.size(), 1U);
  match.Network.SetPlugged("127.0.0.1", false);
  match.Strike(Bob);
  match.Strike(Bob);
  match.Run(15);
  match.Network.SetPlugged("127.0.0.1", true);
  match.RunUntilExit();
  EXPECT_EQ(match.ExitCode, 0);
  EXPECT_EQ(match.Results.size(), 3U);
  EXPECT_THAT(std::exchange(match.Errors, {}),
              ElementsAre(HasSubstr("until it is back"), HasSubstr("until it is back")));
}

TEST(ConnectionsTest, ASupervisorMayRepeatTheModeUnasked) {
  Match match({.Parties = {{Ann}}, .Bots = 2});
  match.RunUntil(MatchTimeState::MatchStart);
  const uint8_t mode[8] = {};
  net::BitStream stream(mode);
  // Hands the message straight to the manager, as if the supervisor had sent the mode once more in
  // the middle of the match.
  client::ClientModule()
      ->GetManager(net::VornUdpRakNetSystemId::GameSupervisorSystem)
      ->OnReceive(net::GameSupervisor::MessageId::GameModeHeadlessBroadcast.ToByte(), stream);
  match.Strike(Ann);
  match.Strike(Ann);
  match.RunUntilExit();
  EXPECT_EQ(match.ExitCode, 0) << "It knows that the results were taken.";
}

TEST(ConnectionsTest, TheSupervisorEndsAServerThatHangsButNoneForItsOwnSilence) {
  // A server process that keeps running and does nothing: an empty result means that it has not
  // ended.
  struct Hanging : peer::BattleProcess {
    std::optional<int> Update(double) override { return std::nullopt; }
  };
  net::MemoryNetwork network;
  engine::Application application({.ContentFolders = {"content"}});
  const engine::Application::Scope scope(application);
  network.Join();
  peer::SupervisorPeer supervisor([](auto) { return std::make_unique<Hanging>(); });
  std::optional<int> exitCode;
  supervisor.Order({.OnEnded = [&](int code) { exitCode = code; }});
  const auto pass = [&](double seconds) {
    application.Step(seconds);
    supervisor.Update();
  };
  // A single step of ten times the limit is a pause of the supervisor itself, in which it could
  // not have heard anything, so it may not be blamed on the server.
  pass(10 * supervisor.Patience.Silence);
  // With a limit of 10 this makes 8 passes of one second, which is still too short. The two passes
  // below reach the limit, and the supervisor ends the process with its own code.
  for (double silence = 2; silence < supervisor.Patience.Silence; ++silence) pass(1);
  EXPECT_FALSE(exitCode);
  for (int second = 0; second < 2; ++second) pass(1);
  EXPECT_EQ(exitCode, peer::SupervisorPeer::EndedBySupervisor);
}

}  // namespace
}  // namespace battle
