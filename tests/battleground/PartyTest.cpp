/*
 * Plays matches of parties and observers on several simulated phones and checks what team mates
 * and watchers see of each other. Much of it is about phones that lose the connection, start anew
 * or join late, and must then know the same players as before. Positions are taken from the server
 * and compared with what a phone shows. The tests tell one long story each, so later steps rely on
 * who is down, dead or being watched after the earlier ones.
 */
#include "../../peers/lobby/Parties.h"
#include "../../peers/lobby/Progress.h"
#include "BattleTest.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "presentation/camera/MainCameraFollowTarget.h"
#include "social/party/PartySetupManager.h"
#include "ui/hud/map/BaseIcon.h"
#include "ui/hud/map/ManagePinBase.h"
#include "ui/hud/notices/VornLayerBloodScreen.h"
#include "ui/hud/party/CellPlayerInfo.h"
#include "ui/hud/party/ObserverPlayer.h"
#include "ui/hud/party/PlayerInfoBroadcast.h"
#include "ui/social/report/ReportPlayerUI.h"

namespace battleground {
namespace {

class BattlePartyTest : public BattleTest {
 protected:
  // Returns whether the phone's camera follows that player.
  bool Watches(Phone& phone, Phone& player) {
    // Read once, so the player should stand still during the wait. The camera stands back from the
    // player along z, hence 15 units there but only 1 along x.
    const engine::Vector3 place = OnServer(player).Position();
    return phone.WaitFor(
        [&] {
          const engine::Vector3 camera =
              engine::FindFirst<presentation::MainCameraFollowTarget>()->GetObject().Position();
          return std::abs(camera.x - place.x) < 1 && std::abs(camera.z - place.z) < 15;
        },
        3);
  }

  void CutOffForAWhile(Phone& phone) {
    phone.SetPlugged(false);
    // The phone is plugged in again only after it has noticed the loss, otherwise it might just
    // carry on and no reconnect would be tested.
    Await(phone, "the loss is not noticed", [&] { return phone.Shows("VornLayerReconnect"); });
    phone.SetPlugged(true);
    Await(phone, "no way back", [&] { return !phone.Shows("VornLayerReconnect"); });
  }

  // The control named by shown tells that the match is back. Before the drop there is no attack
  // button, so that test passes DropArea.
  void StartAnew(Phone& phone, const char* shown = "SkillButtons/Attack") {
    phone.Start();
    phone.SignIn();
    Await(phone, "the match is not found", [&] { return phone.CanTap(shown); });
  }

  // Expects the friend's body, icon on the map and row in the party panel.
  void ExpectToKnow(Phone& phone, Phone& mate) {
    const int32_t mateId = IdOf(mate);
    SCOPED_TRACE(mateId);
    // The place is the server's and has to be read before phone.Use(), after which FindCharacter()
    // searches what the phone knows.
    const engine::Vector3 place = OnServer(mate).Position();
    phone.Use();
    const battle::CharacterRef body = battle::FindCharacter(mateId);
    ASSERT_TRUE(body);
    EXPECT_LT(Distance(body->Position(), place), 0.5F);
    EXPECT_TRUE(Shown<ui::PartyIcon>(phone, [&](auto& icon) { return icon.GetId() == mateId; }));
    EXPECT_TRUE(Shown<ui::CellPlayerInfo>(phone, [&](auto& row) { return row.Uid == mateId; }));
  }

  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& cho = Enter();
};

TEST_F(BattlePartyTest, TeamMatesPingRescueAndWatchEachOther) {
  Play({.Parties = {{&ann, &bob}, {&cho}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(bob, 120.6F, 120);
  Place(cho, 120, 60);

  // The target is given as a function, so that it can be looked up after the slide has begun.
  Slide(bob, *bob.Find("PingButton"),
        [&] { return MiddleOf(*bob.Find("VornLayerActionButton")->Find("PingPanel/Help")); });
  EXPECT_TRUE(ann.WaitFor([&] { return Shown<ui::NotificationUI>(ann) != nullptr; }, 2));
  // Cho is in another party and must not get the ping.
  EXPECT_EQ(Shown<ui::NotificationUI>(cho), nullptr);
  Picture("party-1-ping");

  // The first argument is the one who is hit. While a team mate is still up, the first blow only
  // brings Ann down, and she can be rescued.
  Strike(ann, &cho);
  EXPECT_TRUE(Self(ann).GetIsIncapacitated());
  ann.Wait(1);
  Picture("party-2-down");
  bob.Tap("VornLayerMinimap/ZoomButton");  // The controls are in front of the open map.
  bob.Tap("RescueButton");
  Await(
      ann, "nobody is rescued", [&] { return !Self(ann).GetIsIncapacitated(); }, 10);
  EXPECT_EQ(Self(ann).Dynamic().HitPoint, OnServer(ann).Dynamic().HitPoint);
  EXPECT_FALSE(bob.Shows("CountDownRoot"));

  // Bob goes 40 units away, so that a camera still standing over Ann cannot pass for one that
  // follows him.
  Place(bob, 160, 120);
  ann.Wait(3);
  // Leaves the question about quitting open, because her death has to close it.
  for (const char* button : {"MenuButton", "QuitGameButton"}) ann.Tap(button);
  // The rescue has set her back on her feet, so it takes two blows again: one to bring her down
  // and one to finish her.
  Strike(ann, &cho);
  Strike(ann, &cho);
  EXPECT_TRUE(Self(ann).GetIsDead());
  EXPECT_FALSE(ann.Shows("VornLayerConfirmPopup"))
      << "The dead would lose conduct points by leaving.";
  const int32_t bobId = IdOf(bob);
  Tap<ui::PlayerInfoBroadcast>(ann, [&](auto& bar) { return bar.Uid == bobId; });
  EXPECT_TRUE(Watches(ann, bob));
  EXPECT_FALSE(ann.Shows("SkillButtons"));
  Picture("party-3-watching");

  CutOffForAWhile(ann);
  EXPECT_TRUE(Self(ann).GetIsDead());
  // Bob moves after the reconnect, so that the camera must really follow him and not just stand
  // where it was.
  bob.Drag("ControllerBackground", {80, 0}, 1);
  EXPECT_TRUE(Watches(ann, bob));

  // With Ann dead, nobody could rescue Bob, so a single blow decides the match.
  Strike(bob, &cho);
  Await(
      ann, "no defeat", [&] { return ann.Shows("Defeat"); }, 5);
  Picture("party-4-defeat");
  LeaveResult(ann);
}

TEST_F(BattlePartyTest, OneWhoStartsTheGameAnewFindsAllFriendsFarAway) {
  Phone& dan = Enter();
  Phone& eve = Enter();
  Play({.Parties = {{&ann, &bob, &dan, &eve}, {&cho}}, .Configure = EmptyMap});
  // The friends are some 57 to 72 units from Ann, for example 40 on both axes for Bob, so her
  // restarted phone cannot know them just by being near.
  Place(ann, 120, 120);
  Place(bob, 160, 160);
  Place(dan, 60, 160);
  Place(eve, 160, 60);
  StartAnew(ann);
  for (Phone* mate : {&bob, &dan, &eve}) ExpectToKnow(ann, *mate);
  Picture("party-anew");

  Strike(bob, &cho);
  Place(ann, 160.6F, 160);
  ann.Tap("RescueButton");
  Await(
      bob, "nobody is rescued", [&] { return !Self(bob).GetIsIncapacitated(); }, 10);

  for (int blow = 0; blow < 2; ++blow) Strike(ann, &cho);
  const int32_t bobId = IdOf(bob), danId = IdOf(dan);
  Picture("party-anew-dead");
  EXPECT_EQ(Shown<ui::PlayerInfoBroadcast>(ann)->Uid, bobId) << "in the order of the party";
  Tap<ui::PlayerInfoBroadcast>(ann, [&](auto& bar) { return bar.Uid == danId; });
  EXPECT_TRUE(Watches(ann, dan));
  ann.Tap("VornLayerPartyBroadcast/CloseButton");
  ann.Tap("VornLayerConfirmPopup/ConfirmButton");
  LeaveResult(ann);
}

TEST_F(BattlePartyTest, OneWhoStartsTheGameAnewAtTheDropStillHasAFriend) {
  OpenMatch({.Parties = {{&ann, &bob}, {&cho}},
             .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
               EmptyMap(config, map);
               // Leaves enough time to close the game, start it and sign in again before anybody
               // jumps.
               config.ParachuteDelayTime = 60;
             }});
  for (Phone* phone : {&ann, &bob}) phone->Tap("DropArea", 60);
  StartAnew(ann, "DropArea");
  ann.Wait(0.5);
  Picture("drop-anew");
  for (const char* marker : {"AllyDropIcon/First", "AllyDropIcon/Second"})
    EXPECT_TRUE(ann.Shows(marker)) << marker;
  // Both have tapped the same place on the map, so the markers can only be told apart by their
  // rotation.
  const auto lean = [&](const char* marker) { return ann.Find(marker)->LocalEulerAngles().z; };
  EXPECT_NE(lean("AllyDropIcon/First"), lean("AllyDropIcon/Second")) << "one hides the other";
  const std::string countdown = ann.TextOf("VornLayerDropout/CountdownText");
  // Skips the first four characters of the text and reads the number behind them, which may differ
  // from the server's time by 1.
  EXPECT_NEAR(std::stoi(countdown.substr(4)), Server().Data.MatchTime, 1) << countdown;
  Await(ann, "nobody lands", [&] { return ann.CanTap("SkillButtons/Attack"); });
  ExpectToKnow(ann, bob);
}

TEST_F(BattlePartyTest, OneWhoLeavesBeforeTheDropIsGoneAlsoForAFriendWhoSleeps) {
  Phone& dan = Enter();
  OpenMatch({.Parties = {{&ann, &bob, &cho}},
             .Observers = {&dan},
             .Bots = 1,
             .Configure = [](data::GameConfigModel& config, data::WorldMap& map) {
               EmptyMap(config, map);
               config.ParachuteDelayTime = 30;
             }});
  const int32_t bobId = IdOf(bob);
  // Bob's name, because IdOf(bob) has just made his phone current. The drop screen names its
  // entries after the users.
  const std::string name = data::UserCache()->CurrentCharacterFullData()->Data->UserName;
  // Cho is cut off before Bob leaves and returns after 15 of the 30 seconds before the drop, so
  // she misses the message about him.
  cho.SetPlugged(false);
  for (const char* button : {"MenuButton", "QuitGameButton"}) bob.Tap(button);
  ann.Wait(15);
  cho.SetPlugged(true);
  for (Phone* phone : {&ann, &cho}) {
    Await(*phone, "no drop", [&] { return phone->CanTap("DropArea"); });
    EXPECT_FALSE(phone->Shows("VornLayerDropout/" + name));
    EXPECT_FALSE(battle::FindCharacter(bobId));
  }
  AwaitLanding(dan);
  // Makes sure that the list has rows at all, otherwise the next check would pass on an empty one.
  ASSERT_NE(Shown<ui::ObserverPlayer>(dan), nullptr);
  EXPECT_EQ(Shown<ui::ObserverPlayer>(dan, [&](auto& row) { return row.UserId == bobId; }), nullptr)
      << "He cannot be watched.";
}

TEST_F(BattlePartyTest, OneWhoWasCutOffStillKnowsAFriendWhoComesLate) {
  OpenMatch({.Parties = {{&ann, &bob}, {&cho}}, .Late = {&bob}, .Configure = EmptyMap});
  AwaitLanding(ann);
  // The reconnect is over before Bob joins, so Ann must learn of him afterwards from news about a
  // player who was not there.
  CutOffForAWhile(ann);
  ann.Wait(1);
  Join(bob);
  AwaitLanding(bob);
  bob.Wait(2);
  ExpectToKnow(ann, bob);
  ExpectToKnow(bob, ann);
}

TEST_F(BattlePartyTest, OneWhoIsBeatenWhileTheGameStartsAnewCanWatchAFriend) {
  Play({.Parties = {{&ann, &bob}, {&cho}}, .Configure = EmptyMap});
  Place(bob, 160, 160);
  Strike(ann, &cho);
  ann.Start();
  ann.SignIn();
  // Waits only for the session, so that the second blow falls while the match is still loading.
  // The first one had already brought her down.
  Await(ann, "the match is not found", [&] { return Session(ann) != nullptr; });
  Strike(ann, &cho);
  const int32_t bobId = IdOf(bob);
  Await(ann, "no friend to watch",
        [&] { return ann.CanTap("VornLayerPartyBroadcast/CloseButton"); });
  Tap<ui::PlayerInfoBroadcast>(ann, [&](auto& bar) { return bar.Uid == bobId; });
  EXPECT_TRUE(Watches(ann, bob));
}

TEST_F(BattlePartyTest, WhereverItsButtonShowsARescueSucceeds) {
  Play({.Parties = {{&ann, &bob}, {&cho}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(cho, 120, 60);
  m_Network.Weather = {.Delay = 0.12, .Jitter = 0.05, .Loss = 0.05};
  for (const engine::Vector2 way : {engine::Vector2{80, 0}, {-80, 0}, {0, 80}, {55, 55}}) {
    SCOPED_TRACE(way.x);
    // Bob starts about 4 units from Ann and runs towards her. For example, the stick at (80, 0)
    // puts him at x = 116, and (55, 55) at 117.25 on both axes.
    Place(bob, 120 - way.x / 20, 120 - way.y / 20);
    Strike(ann, &cho);
    ann.Wait(0.5);
    ASSERT_FALSE(bob.Shows("RescueButton"));
    // He presses the button as soon as it appears, with his other thumb still on the stick.
    const engine::Vector2 stick = bob.Reach("ControllerBackground");
    const auto touch = [&](engine::TouchPhase phase, engine::Vector2 point) {
      bob.Use();
      engine::Input::Current().FeedTouch(1, phase, point);
      bob.Wait(0.04);
    };
    touch(engine::TouchPhase::Began, stick);
    touch(engine::TouchPhase::Moved, stick + way);
    ASSERT_TRUE(bob.WaitFor([&] { return bob.Shows("RescueButton"); }, 5));
    // The button must appear while he is still more than 2 units away, so that the rescue is asked
    // for while he is running and his position on the server lags behind.
    EXPECT_GT(Distance(Self(bob).Position(), OnServer(ann).Position()), 2);
    bob.Tap("RescueButton");
    EXPECT_TRUE(ann.WaitFor([&] { return !Self(ann).GetIsIncapacitated(); }, 4));
    touch(engine::TouchPhase::Ended, stick + way);
    ann.Wait(2);  // until the stop has been answered, even if both messages are lost at first
  }
}

TEST_F(BattlePartyTest, OneWhoIsOutNeedNotWaitForTheTeam) {
  constexpr int32_t Foil = 102;
  const int32_t annId = IdOf(ann);
  const int32_t bobId = IdOf(bob);
  // Joins the two in the lobby as well, because the last check reads the member list of the hall's
  // party.
  Lobby().Get<peer::Parties>().Join(annId, bobId, net::GameMode(1, 3, 0, 1, 0));
  Play({.Parties = {{&ann, &bob}, {&cho}}, .Configure = EmptyMap});
  Strike(ann, &cho);
  Strike(ann, &cho);
  ann.Tap("VornLayerPartyBroadcast/CloseButton");
  Picture("party-question");
  // The question is still open while the body that Ann watches is replaced, and cancelling must
  // bring her back to watching all the same.
  Give(bob, Foil, net::ItemGroupType::Weapon);  // his body is created anew
  ann.Tap("VornLayerConfirmPopup/CancelButton");
  EXPECT_FALSE(ann.Shows("VornLayerResult"));
  ann.Tap("VornLayerPartyBroadcast/CloseButton");
  // The line is cut before she confirms, so her leaving has to get through after the reconnect.
  ann.SetPlugged(false);
  ann.Tap("VornLayerConfirmPopup/ConfirmButton");
  Await(ann, "the loss is not noticed", [&] { return ann.Shows("VornLayerReconnect"); });
  ann.SetPlugged(true);
  // Raises her level in the lobby while she is in the match, so the hall can only show it if it
  // asks again.
  peer::GainExp(Lobby().ProfileOf(annId), 1000);
  LeaveResult(ann);
  EXPECT_TRUE(bob.CanTap("SkillButtons/Attack"));
  EXPECT_GT(social::PartySetupManager::I().GetMemberList()[0]->Level, 1)
      << "The hall's party panel would show her old level.";
}

// Bob is the only player and leaves before the landing. The observer must get a message and a way
// to the hall, as no result would come from playing.
TEST_F(BattlePartyTest, AnObserverIsToldThatNobodyIsLeftToPlay) {
  OpenMatch({.Parties = {{&bob}}, .Observers = {&ann}, .Configure = EmptyMap});
  for (const char* button : {"MenuButton", "QuitGameButton"}) bob.Tap(button);
  ann.Reach("VornLayerErrorPanel/AcceptButton");
  Picture("observer-nobody-plays");
  EXPECT_EQ(ann.TextOf("VornLayerErrorPanel/Message"), data::LocalizeSystem::Get("NOBODY_PLAYS"));
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.AwaitHall();
}

TEST_F(BattlePartyTest, AnObserverFollowsOnePlayerAfterAnother) {
  const int32_t annId = IdOf(ann);
  Phone& dan = Enter();
  const Lineup lineup{
      .Parties = {{&bob}, {&cho}, {&dan}}, .Observers = {&ann, &Enter()}, .Configure = EmptyMap};
  OpenMatch(lineup);
  ann.Reach("VornLayerDropout/CountdownText");
  Picture("observer-drop");
  EXPECT_FALSE(ann.Shows("InstructionText"));
  for (Phone* phone : {&ann, &bob, &cho}) AwaitLanding(*phone);
  EXPECT_TRUE(bob.Shows("KillCountUI"));
  EXPECT_FALSE(ann.Shows("KillCountUI")) << "She defeats nobody, and the list counts for each.";
  Place(bob, 120, 120);
  // Without spare bodies, each player gets the body of the previous one.
  const std::string body = Self(ann).GetObject().Name();
  for (int spare = 0; spare < 10; ++spare)
    framework::VornObjectPoolingManager::Get(framework::ObjectType::Character, body, nullptr,
                                             false);
  // Goes to Bob and back to Cho, so that a reused body has to both lose and regain the healing
  // effects.
  for (Phone* player : {&cho, &bob, &cho}) {
    // Put back in each round, because the drag at the end of the first one moves her out of the
    // circle.
    Place(cho, 78, 154);  // in a healing circle
    const int32_t userId = IdOf(*player);
    Tap<ui::ObserverPlayer>(ann, [&](auto& row) { return row.UserId == userId; });
    EXPECT_TRUE(Watches(ann, *player));
    ann.Wait(0.2);
    for (const char* effect : {"P_AreaHeal", "P_Heal"})
      EXPECT_EQ(ann.Shows(effect), player == &cho) << effect;
    player->Drag("ControllerBackground", {80, 0}, 1);
    EXPECT_TRUE(Watches(ann, *player));
  }
  Picture("observer");

  const int32_t bobId = IdOf(bob);
  Strike(bob, nullptr, 200);
  // The bar is scaled by the share of health that is left, so anything below 0.99 means that the
  // blow is shown.
  EXPECT_TRUE(Shown<ui::ObserverPlayer>(ann, [&](auto& row) {
    return row.UserId == bobId && row.GetObject().Find("Bars/HpBar")->LocalScale().x < 0.99F;
  })) << "The list shows the health of those who are out of sight, too.";
  Give(bob, 1, net::ItemGroupType::Currency, 25);
  for (Phone* observer : lineup.Observers) {
    EXPECT_TRUE(Shown<ui::ObserverPlayer>(
        *observer, [&](auto& row) { return row.UserId == bobId && row.Gold == 25; }));
  }

  CutOffForAWhile(ann);
  cho.Drag("ControllerBackground", {80, 0}, 1);
  EXPECT_TRUE(Watches(ann, cho));
  // There are three players, and the reconnect must not add their rows a second time.
  EXPECT_EQ(ann.Find("VornLayerObserver")->GetComponentsInChildren<ui::ObserverPlayer>().size(),
            3U);

  // Cho has no team mate, so one blow is enough, and Ann is left watching a dead player.
  Strike(cho, &bob);
  EXPECT_FALSE(Shown<ui::VornLayerBloodScreen>(ann)->IsLow()) << "The dead have no heartbeat.";
  ann.SetPlugged(false);
  ann.Wait(4);
  ann.SetPlugged(true);
  ann.Wait(1);
  EXPECT_FALSE(Shown<ui::VornLayerBloodScreen>(ann)->IsLow()) << "nor after a silence";
  Tap<ui::ObserverPlayer>(ann, [&](auto& row) { return row.UserId == bobId; });
  EXPECT_TRUE(Watches(ann, bob));
  // Leaves Bob as the last one standing, which ends the match and brings the result.
  Strike(dan, &bob);
  ann.Tap("Btn_OpenReport");
  EXPECT_TRUE(Shown<ui::ReportPlayerUI>(ann, [&](auto& row) { return row.PlayerID == bobId; }))
      << "She has watched him, but she is not him.";
  ann.Tap("LayerReport/CloseButton");
  ann.Tap("VornLayerResult/StepButton");
  ann.Wait(2);
  ann.Tap("VornLayerResult/StepButton");
  ann.AwaitHall();
  // Having watched others, and ended with Bob, must not have left another player's id in her
  // cache.
  EXPECT_EQ(data::UserCache()->UserId(), annId);
}

}  // namespace
}  // namespace battleground
