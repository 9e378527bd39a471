/*
 * Plays matches with ann and bob, breaks ann's line to the server at a chosen moment and checks
 * that she catches up afterwards. Tests typically open a match or play it until everybody has
 * landed, change something on the server while she is away, let her back in and compare what her
 * phone believes with the server or with bob's phone. Lookups such as FindCharacter and UserCache
 * answer for the application that was made current last, by Use() or Server(). A value from one
 * application therefore has to be stored before the test switches to another.
 */
#include "BattleTest.h"
#include "SmallWorld.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "battleground/MatchView.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/Managers.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/transport/VornNetworkManager.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "ui/hud/items/LootCell.h"

namespace battleground {
namespace {

using battle::client::VornSpawnManager;
using net::MatchTimeState;

constexpr int32_t Milk = 1001;

// Ann is the one whose line gets cut. Bob keeps his line throughout and serves as the witness of
// what really happened in the match.
class BattleConnectionTest : public BattleTest {
 protected:
  // Returns only when the phone itself has noticed the loss, so whatever a test does next happens
  // while ann is cut off. Tests that need a silence of a fixed length call SetPlugged() directly.
  void LoseConnection() {
    ann.SetPlugged(false);
    Await(ann, "the loss is not noticed", [&] { return ann.Shows("VornLayerReconnect"); });
  }
  // The vanished layer only shows that the line is back. The state of the match may arrive a
  // little later, which is why several callers wait another moment before they compare.
  void ComeBack() {
    ann.SetPlugged(true);
    Await(ann, "no way back", [&] { return !ann.Shows("VornLayerReconnect"); });
  }
  // Both phones show the same second then.
  void AwaitMiddleOfSecond(const char* clock) {
    // The change of the text marks the beginning of a second. Half a second after it, two clocks
    // that are less than half a second apart still show the same text.
    const std::string earlier = bob.TextOf(clock);
    Await(bob, "the time stands still", [&] { return bob.TextOf(clock) != earlier; });
    ann.Wait(0.5);
  }
  // Compares the number of status effects on the server with that in ann's own copy. Without the
  // first check, two empty lists would pass as equal.
  void ExpectTheBonusesOfTheMatch() {
    const int32_t bonuses = OnServer(ann).ActorStatusEffect().Snapshot().Count();
    ASSERT_GT(bonuses, 0);
    EXPECT_EQ(Self(ann).ActorStatusEffect().Snapshot().Count(), bonuses);
  }
  // The distance is measured on the server, so a walk that only ann's own screen shows does not
  // count. The last check then makes sure that her screen and the server agree on where she ended
  // up.
  void ExpectToWalk() {
    const engine::Vector3 start = OnServer(ann).Position();
    ann.Drag("ControllerBackground", {80, 0}, 1);
    ann.Wait(1);
    const engine::Vector3 end = OnServer(ann).Position();
    EXPECT_GT((end - start).Length(), 1);
    EXPECT_LT((end - Self(ann).Position()).Length(), 0.5F);
  }

  // Members are initialised in this order, so both phones exist before m_Duel takes their
  // addresses. Ann has to enter first, since one test looks her up in the lobby as number 1.
  Phone& ann = Enter();
  Phone& bob = Enter();
  const Lineup m_Duel{.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap};
};

// Ann has already chosen her place when the line breaks. Bob's landing proves that the drop is
// over before she returns, so her own landing has to come from catching up.
TEST_F(BattleConnectionTest, OneWhoMissesTheDropLandsOnReturning) {
  OpenMatch(m_Duel);
  ann.Tap("DropArea");
  LoseConnection();
  AwaitLanding(bob);
  ComeBack();
  AwaitLanding(ann);
  ExpectToWalk();
}

// The line is cut as early as the countdown and stays so until bob has landed. Ann can therefore
// learn about the bonuses only after her return.
TEST_F(BattleConnectionTest, OneWhoIsAwayForTheWholeDropKeepsTheBonusesOfTheMatch) {
  OpenMatch(m_Duel);
  Await(ann, "no countdown",
        [] { return data::UserCache()->TimeState == MatchTimeState::MatchCountdown; });
  LoseConnection();
  AwaitLanding(bob);
  ComeBack();
  AwaitLanding(ann);
  ExpectTheBonusesOfTheMatch();
}

TEST_F(BattleConnectionTest, OneWhoIsReadyWhileOthersChooseTheirPlaceCountsNoBonusTwice) {
  OpenMatch(m_Duel);
  ann.Reach("DropArea");
  // Registers ann by hand while the others still choose. If the server holds one bonus and the
  // phone added it again with a second answer, the counts would be 2 and 1, and the comparison
  // would fail.
  Session(ann)->Entry.SendRegisterRequest();  // as at the end of the loading
  AwaitLanding(ann);
  ExpectTheBonusesOfTheMatch();
}

TEST_F(BattleConnectionTest, OneWhoComesAfterThePartyIsOutIsToldSo) {
  Phone& cho = Enter();
  OpenMatch({.Parties = {{&ann, &cho}, {&bob}}, .Late = {&cho}, .Bots = 1, .Configure = EmptyMap});
  AwaitLanding(ann);
  // In a party the first blow only puts a character down, as the rescue test below relies on. The
  // second one finishes ann, so that her party is out before cho joins.
  for (int blows = 0; blows < 2; ++blows) Strike(ann);
  Join(cho);
  Await(
      cho, "no message", [&] { return cho.Shows("Your match has ended."); }, 10);
}

// Health, items, status effects and bob's position all change while ann is away, and each is
// compared separately after her return.
TEST_F(BattleConnectionTest, OneWhoIsCutOffInAFightCatchesUp) {
  Play(m_Duel);
  Place(ann, 120, 120);
  Place(bob, 121, 120);
  LoseConnection();
  Picture("connection-lost");
  Strike(ann, &bob, 300);
  Give(ann, Milk, net::ItemGroupType::Item, 2);
  // Ann's copy still holds the effects that the server is about to remove. Otherwise the zero
  // expected at the end would say nothing about catching up.
  ASSERT_GT(Self(ann).ActorStatusEffect().Snapshot().Count(), 0);
  OnServer(ann).ActorStatusEffect().RemoveAllStatus();
  bob.Drag("ControllerBackground", {0, 80}, 0.6);
  ComeBack();
  ann.Wait(1);

  EXPECT_EQ(Self(ann).Dynamic().HitPoint, OnServer(ann).Dynamic().HitPoint);
  EXPECT_EQ(Self(ann).ActorStatusEffect().Snapshot().Count(), 0);
  EXPECT_EQ(CountOf(ann, Milk), 2);
  // Bob's place and number are read before the switch to ann's application, where FindCharacter
  // then looks for ann's picture of him.
  const engine::Vector3 rival = OnServer(bob).Position();
  const int32_t bobId = IdOf(bob);
  ann.Use();
  EXPECT_LT((battle::FindCharacter(bobId)->Position() - rival).Length(), 0.5F);
  ExpectToWalk();
}

TEST_F(BattleConnectionTest, OneWhoWakesInAFightWalksAtOnce) {
  Play(m_Duel);
  Place(ann, 120, 120);
  ann.Sleep(30);
  ann.Wait(1);
  ExpectToWalk();
}

// The finger stays on the stick during the whole silence: it goes down before the line is cut and
// is lifted only after the line is back.
TEST_F(BattleConnectionTest, OneWhoWalksOnAfterASilenceSeesOthersWalk) {
  Play(m_Duel);
  Place(ann, 120, 114);
  Place(bob, 120, 114);
  Place(bob, 60, 60);
  const engine::Vector2 stick = ann.Reach("ControllerBackground");
  // FeedTouch reaches the application that is current, so ann's is chosen anew each time. The
  // short wait lets her game handle one phase before the next arrives.
  const auto touch = [&](engine::TouchPhase phase, engine::Vector2 point) {
    ann.Use();
    engine::Input::Current().FeedTouch(0, phase, point);
    ann.Wait(0.1);
  };
  touch(engine::TouchPhase::Began, stick);
  touch(engine::TouchPhase::Moved, stick + engine::Vector2(0, 80));
  ann.SetPlugged(false);
  ann.Wait(4);
  ann.SetPlugged(true);
  ann.Wait(1);
  touch(engine::TouchPhase::Ended, stick);
  // Her character was replaced. Bob gets its old body.
  Place(bob, 120, 130);
  bob.Drag("ControllerBackground", {80, 0}, 1);
  bob.Wait(0.5);
  const int32_t bobId = IdOf(bob);
  const engine::Vector3 place = OnServer(bob).Position();
  ann.Use();
  EXPECT_LT(Distance(battle::FindCharacter(bobId)->Position(), place), 0.5F);
}

// At 1000 bytes a second an answer takes long to arrive. A phone that lost patience meanwhile
// would register again and leave a second line in the log.
TEST_F(BattleConnectionTest, AfterASilenceAPhoneOnAThinLineRegistersOnce) {
  Play(m_Duel);
  m_Network.Weather.BytesPerSecond = 1000;
  // Forgets what was logged during the landing, so that only returns from here on are counted.
  m_BattleLog.clear();
  ann.SetPlugged(false);
  ann.Wait(4);
  ann.SetPlugged(true);
  ann.Wait(30);
  const std::string text = "User " + std::to_string(IdOf(ann)) + " is back";
  // The second search starts one character after the first hit and so finds a repetition only. If
  // there is no hit, npos + 1 wraps to 0, the whole log is searched again in vain, and only the
  // first check fails.
  const std::size_t first = m_BattleLog.find(text);
  EXPECT_NE(first, std::string::npos) << m_BattleLog;
  EXPECT_EQ(m_BattleLog.find(text, first + 1), std::string::npos) << m_BattleLog;
}

TEST_F(BattleConnectionTest, OneWhoReturnsFindsTheMapAsItHasBecome) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          SmallWorld(config, map);
          map.SpawnPoints[2]->PositionY = 124;
          map.SpawnPoints[4]->PositionY = 160;
          // Delays this object long enough for ann to be cut off before it appears. The assertion
          // on the airdrop below fails if it comes too early.
          map.SpawnPoints[4]->ElapseTime = 25;
        }});
  // Each application has its own spawn manager, so ann's has to be made current before the lookup,
  // whoever acted last.
  const auto objectOf = [&](int32_t id) {
    ann.Use();
    return VornSpawnManager::I().FindSpawnObjectById(id);
  };
  Place(ann, 120, 118);
  ASSERT_TRUE(objectOf(GymShirt) && objectOf(Locker) && !objectOf(Airdrop));
  // Remembered while ann still sees the monster. The same number finds it on the server, where it
  // is killed, and later shows that it is gone from her phone.
  const int32_t monsterUid = Shown<battle::VornActorMonster>(ann)->UID();

  LoseConnection();
  Server();
  battle::CombatSystem::I().PerformApplyDamage(battle::FindMonster(monsterUid), {.Net = 1'000'000});
  Place(bob, 124, 115.6F);
  Tap<ui::LootCell>(bob);
  bob.Wait(0.5);
  Place(bob, 116, 119.2F);
  bob.Tap("OpenBoxButton");
  bob.Wait(4);
  Await(
      bob, "no airdrop", [] { return bool(VornSpawnManager::I().FindSpawnObjectById(Airdrop)); },
      30);
  // Makes sure that bob really took the shirt. Otherwise its absence from ann's map would not be
  // the right answer.
  ASSERT_EQ(Inventory(bob).EquippedId(net::EquipmentSubType::UpperBody), GymShirt);
  ComeBack();
  ann.Wait(1);

  EXPECT_FALSE(battle::FindMonster(monsterUid));
  EXPECT_FALSE(objectOf(GymShirt));
  EXPECT_TRUE(objectOf(Locker) && objectOf(Locker)->IsOpened());
  EXPECT_TRUE(objectOf(Airdrop));
}

TEST_F(BattleConnectionTest, OneWhomTheZoneHasPassedMeanwhileSeesItsEdge) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          map.SpawnPoints.Clear();
          config.SafeZoneStartCountdown = 1;
        }});
  Place(bob, 120, 120);
  Place(ann, 120, 120);
  Await(
      ann, "no zone", [&] { return data::UserCache()->TimeState == MatchTimeState::Warning; }, 200);
  // Ann is still inside at this point, so an edge that shows later must stem from the move that
  // she misses.
  ASSERT_FALSE(SeesZoneEdge(ann));
  LoseConnection();
  Place(ann, 10, 10);
  ComeBack();
  EXPECT_TRUE(ann.WaitFor([&] { return SeesZoneEdge(ann); }, 1));
}

// The slow line makes the announcement reach ann late, so her circle begins to shrink after the
// server's. The test first proves that lag and then expects it to be gone once she stands outside.
TEST_F(BattleConnectionTest, AShrinkingThatIsAnnouncedLateIsCaughtUpWith) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          map.SpawnPoints.Clear();
          config.SafeZoneStartCountdown = 1;
          map.SafeZones[0]->CountdownDuration = 20;
          map.SafeZones[0]->ShrinkingDuration = 60;
          map.SafeZones[0]->Diameter = 40;
        }});
  Place(ann, 120, 120);
  m_Network.Weather.Delay = 1.5;
  Await(ann, "no zone", [&] { return data::UserCache()->TimeState == MatchTimeState::Warning; });
  // With a quick line again, the difference that remains comes from the late start and not from
  // the current delay.
  m_Network.Weather.Delay = 0.01;
  // Gives the diameter on ann's phone minus that on the server. It is positive while her circle is
  // still too large. Her value is read first because Server() switches the application.
  const auto lateBy = [&] {
    const float shown = Session(ann)->View.PlayZone().CurrentCircle->LocalScale().x;
    Server();
    const auto zone = engine::FindFirst<battle::VornPlayzoneSystemServer>();
    return shown - zone->GetObject().Child(0)->LocalScale().x;
  };
  ann.Wait(5);
  EXPECT_GT(lateBy(), 3);
  Place(ann, 5, 5);
  ann.Wait(0.5);
  EXPECT_LT(std::abs(lateBy()), 0.5F);
}

TEST_F(BattleConnectionTest, OneWhoReturnsIsToldTheRightRoundOfTheZone) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          map.SpawnPoints.Clear();
          config.SafeZoneStartCountdown = 1;
          for (const auto& round : map.SafeZones) {
            round->CountdownDuration = 4;
            // The second round shrinks for 60 seconds, so it is still running after the break and
            // the new start of the game. The others are over after 4 + 4 seconds.
            round->ShrinkingDuration = round->ZoneSequence == 2 ? 60 : 4;
            // Ann is placed outside the zone later on and must survive there.
            round->Damage = 0;
          }
        }});
  // The text ends with the remaining time.
  const auto textOf = [](Phone& phone) {
    return phone.TextOf("VornLayerZoneWarning/CountDownText");
  };
  // Drops the time after the last space, so that two phones can be compared even when their
  // seconds differ. Without a space, rfind gives npos and substr returns the whole text.
  const auto roundOf = [&](Phone& phone) {
    const std::string text = textOf(phone);
    return text.substr(0, text.rfind(' '));
  };
  const auto diameterOf = [](Phone& phone) {
    return Session(phone)->View.PlayZone().CurrentCircle->LocalScale().x;
  };
  const std::string first = roundOf(bob);
  Await(
      bob, "no second round",
      [&] {
        return roundOf(bob) != first && data::UserCache()->TimeState == MatchTimeState::Warning;
      },
      60);
  LoseConnection();
  ComeBack();
  ann.Wait(1);
  EXPECT_EQ(roundOf(ann), roundOf(bob));
  EXPECT_NEAR(diameterOf(ann), diameterOf(bob), 1);
  Place(ann, 5, 5);
  ann.Wait(1);
  EXPECT_NEAR(diameterOf(ann), diameterOf(bob), 1) << "The time outside counts from the beginning.";
  AwaitMiddleOfSecond("VornLayerZoneWarning/CountDownText");
  EXPECT_EQ(textOf(ann), textOf(bob));
  // The same comparison follows for a game that starts from nothing and has to fetch the round
  // from the server.
  ann.Start();
  ann.SignIn();
  Await(ann, "the match is not found", [&] { return ann.CanTap("SkillButtons/Attack"); });
  EXPECT_EQ(roundOf(ann), roundOf(bob));
  EXPECT_NEAR(diameterOf(ann), diameterOf(bob), 1);
}

TEST_F(BattleConnectionTest, ARescueGoesOnDuringABreakAndCanBeRepeatedAfterIt) {
  Phone& cho = Enter();
  Play({.Parties = {{&ann, &cho}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(cho, 120.6F, 120);
  // Lets bob strike cho down and cuts ann's line while she rescues her. The time is set after
  // Server() because the server's configuration decides it. A failed ASSERT leaves only this
  // lambda, not the test.
  const auto rescue = [&](float seconds) {
    Server();
    data::GameConfigModel::I().RescueTime = seconds;
    Strike(cho, &bob);
    ann.Tap("RescueButton");
    ann.Wait(0.5);
    ASSERT_TRUE(ann.Shows("CountDownRoot"));
    LoseConnection();
    ComeBack();
    ann.Wait(0.5);
  };
  // Three seconds pass during the break, so on ann's return cho is up again and no countdown is
  // left.
  rescue(3);
  EXPECT_FALSE(ann.Shows("CountDownRoot"));
  EXPECT_FALSE(Self(cho).GetIsIncapacitated());
  rescue(90);
  ASSERT_TRUE(ann.Shows("CountDownRoot"));
  // A countdown that began anew on her return would still show more than 89 after the half second
  // of waiting. One that ran on has also lost the time of the break.
  EXPECT_LT(std::stof(ann.TextOf("CountDownRoot")), 88) << "It shows what is left.";
  Await(ann, "the countdown stays", [&] { return !ann.Shows("CountDownRoot"); });
  EXPECT_FALSE(Self(ann).GetIsIncapacitated());
  EXPECT_FALSE(Self(cho).GetIsIncapacitated());
}

TEST_F(BattleConnectionTest, OneWhoHasLostMeanwhileGetsTheResult) {
  // The third party keeps the match going when ann is out, so she gets her result while others
  // still play.
  Play({.Parties = {{&ann}, {&bob}, {&Enter()}}, .Configure = EmptyMap});
  LoseConnection();
  Strike(ann, &bob);
  ComeBack();
  LeaveResult(ann);
}

TEST_F(BattleConnectionTest, AGameThatIsStartedAnewFindsItsMatch) {
  Play(m_Duel);
  Place(ann, 120, 120);
  Give(ann, Milk, net::ItemGroupType::Item, 2);
  ann.Wait(5);
  m_Network.Weather = {.Delay = 1.2, .Jitter = 0.02, .Loss = 0.02};
  ann.Start();
  ann.SignIn();
  Await(ann, "the match is not found",
        [&] { return Session(ann) != nullptr && ann.CanTap("SkillButtons/Attack"); });
  EXPECT_EQ(CountOf(ann, Milk), 2);
  // The clocks are compared to within half a second, which a delay of 1.2 seconds would not allow.
  m_Network.Weather.Delay = 0.1;
  ann.Wait(3);
  AwaitMiddleOfSecond("MatchTimeUI");
  EXPECT_EQ(ann.TextOf("MatchTimeUI"), bob.TextOf("MatchTimeUI"));
  ExpectToWalk();
}

TEST_F(BattleConnectionTest, OneWhoseGameStillLoadsAtTheDropCanWalkAsSoonAsItSeemsSo) {
  OpenMatch({.Parties = {{&ann}, {&bob}},
             .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
               EmptyMap(config, map);
               // Leaves enough time before the drop for ann to start her game anew and sign in.
               config.ParachuteDelayTime = 60;
             }});
  Await(bob, "nobody drops",
        [] { return data::UserCache()->TimeState == MatchTimeState::Parachute; });
  ann.Start();
  ann.SignIn();
  Await(ann, "the match is not found",
        [&] { return Session(ann) != nullptr && data::UserCache()->FullDetail(); });
  // In seconds until the drop. The rest of the loading takes longer.
  Server().Data.MatchTime = 5;
  AwaitLanding(ann);
  ExpectToWalk();
}

TEST_F(BattleConnectionTest, BehindALoadingScreenOneLearnsThatTheLineIsGone) {
  OpenMatch({.Parties = {{&ann}, {&bob}}, .Late = {&ann}, .Configure = EmptyMap});
  Join(ann);
  Await(ann, "nothing is loaded", [&] { return Session(ann) != nullptr; });
  // The window must be hidden while the line works, or its appearance after the cut would prove
  // nothing.
  EXPECT_FALSE(ann.Shows("LoadingScreen/Window"));
  ann.SetPlugged(false);
  EXPECT_TRUE(ann.WaitFor([&] { return ann.CanTap("LoadingScreen/Window"); }, 15));
  Picture("connection-lost-loading");
  ann.SetPlugged(true);
  AwaitLanding(ann);
  ExpectToWalk();
}

// Cuts only the line to the lobby at first. The match must go on without a reconnect layer, which
// may appear only when the result needs the lobby.
TEST_F(BattleConnectionTest, AMatchGoesOnWithoutTheLobbyWhichIsNeededAfterTheResult) {
  constexpr uint16_t LobbyPort = 7100;
  Play(m_Duel);
  ann.Use();
  net::VornNetworkManager::I().MaxReconnectRetryCount = 15;
  ann.SetPlugged(false, LobbyPort);
  ann.Wait(30);
  ASSERT_FALSE(Lobby().Find(1));
  EXPECT_FALSE(ann.Shows("VornLayerReconnect"));
  ExpectToWalk();
  // ComeBack() restores the line to the battle but not the lobby's port, which stays cut until it
  // is plugged in by name.
  LoseConnection();
  ComeBack();
  ExpectToWalk();

  Strike(bob, &ann);
  Await(ann, "the result seems usable",
        [&] { return ann.Shows("VornLayerResult/StepButton") && ann.Shows("VornLayerReconnect"); });
  // The button is visible but lies out of reach while the layer is up. Shows() and CanTap() differ
  // here.
  EXPECT_FALSE(ann.CanTap("VornLayerResult/StepButton"));
  ann.SetPlugged(true, LobbyPort);
  LeaveResult(ann);
  EXPECT_TRUE(Lobby().Find(1) && Lobby().Find(1)->IsInHall);
}

// The result is already on the screen when the line breaks, and it must still lead through all its
// pages afterwards.
TEST_F(BattleConnectionTest, TheResultOutlastsALostConnection) {
  Play(m_Duel);
  Strike(bob, &ann);
  Await(ann, "no result", [&] { return ann.CanTap("VornLayerResult/StepButton"); });
  LoseConnection();
  ComeBack();
  LeaveResult(ann);
}

TEST_F(BattleConnectionTest, ADeadServerLeavesAMessageAndAWayOut) {
  Play(m_Duel);
  // Replaces the battle servers with a new set that knows nothing of the running match, so ann's
  // phone calls in vain.
  Lobby().Get<peer::Matches>().UseLauncher(BattleServers());
  Await(
      ann, "no message", [&] { return ann.CanTap("VornLayerErrorPanel/AcceptButton"); }, 600);
  Picture("connection-dead-server");
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  Await(
      ann, "no way out", [&] { return ann.IsInHall() || ann.CanTap("Touch2StartButton"); }, 600);
}

TEST_F(BattleConnectionTest, OneWhoIsThrownOutForIdlingIsToldSoAndLedToTheHall) {
  Play({.Parties = {{&ann}, {&bob}},
        .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
          EmptyMap(config, map);
          // These limits are short enough for ann, who touches nothing, to be thrown out within
          // the 90 seconds allowed below.
          config.BehaviorIdleTime1 = 20;
          config.BehaviorIdleTime2 = 25;
          config.BehaviorForceQuitTime = 30;
        }});
  ann.Reach("VornLayerErrorPanel/AcceptButton", 90);
  EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("IDLE_FORCE_QUIT")));
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.AwaitHall();
}

TEST_F(BattleConnectionTest, ASignInElsewhereEndsTheMatchWithAMessage) {
  Play(m_Duel);
  net::DisconnectRequest order;
  order.DisconnectMessage = "SIGNED_IN_ELSEWHERE";
  const int32_t annId = IdOf(ann);
  Lobby().Tell(annId,
               {net::VornUdpRakNetSystemId::LobbySystem, net::Lobby::MessageId::DisconnectRequest},
               order);
  ann.Reach("VornLayerErrorPanel/AcceptButton");
  EXPECT_TRUE(ann.Shows(data::LocalizeSystem::Get("SIGNED_IN_ELSEWHERE")));
  // The order comes through the lobby, yet the connection to the battle has to be closed as well.
  EXPECT_FALSE(battle::client::ClientModule()->IsConnected(net::BattleChannel));
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.Reach("Touch2StartButton", 600);
}

TEST_F(BattleConnectionTest, ARefusedRegistrationIsRepeatedAndThenLeadsToTheHall) {
  OpenMatch({.Parties = {{&bob}, {&Enter()}}, .Configure = EmptyMap});
  std::vector<double> asked;
  Server();
  // Takes the place of the server's own handler: it notes when each request arrives and refuses
  // it.
  net::ManagerOf<net::Gameplay::ServerManager>()->SetCallBack<net::RegisterRequest>(
      net::Gameplay::MessageId::RegisterRequest, [&](const auto&, const auto& address) {
        asked.push_back(engine::Time::UnscaledNow());
        net::RegisterResponse refusal;
        refusal.Success = false;
        net::ManagerOf<net::Gameplay::ServerManager>()->SendData(
            net::Gameplay::MessageId::RegisterResponse, address, refusal);
      });
  Join(ann);
  ann.Tap("VornLayerErrorPanel/AcceptButton", 150);
  ann.AwaitHall();
  // Five requests are needed for four pauses. These grow by 1.3 each time, to about 1.3, 1.69, 2.2
  // and 2.86 seconds, and each may be off by 0.2.
  ASSERT_GT(asked.size(), 4U);
  for (int refusals = 1; refusals <= 4; ++refusals)
    EXPECT_NEAR(asked[refusals] - asked[refusals - 1], std::pow(1.3, refusals), 0.2);
}

TEST_F(BattleConnectionTest, TheMenuLeadsBackToTheHall) {
  Play(m_Duel);
  ann.Tap("MenuButton");
  Picture("menu");
  ann.Tap("QuitGameButton");
  Picture("leave-question");
  ann.Tap("ConfirmButton");
  ann.AwaitHall();
  // The character stays in the match and can be killed.
  const int32_t annId = IdOf(ann);
  Server();
  // The damage ignores immunity, so nothing can keep the abandoned character alive and bob from
  // winning.
  battle::CombatSystem::I().PerformApplyDamage(battle::FindCharacter(annId),
                                               {.Net = 1'000'000, .IsIgnoreImmune = true});
  Await(bob, "the other does not win", [&] { return bob.Shows("Victory"); });
}

}  // namespace
}  // namespace battleground
