/*
 * Takes phones from the hall through a match on a battle server and back, and checks what remains
 * of it: experience, coins, the party, the match count, and a newcomer's character. A match goes
 * through PressPlay, AwaitWaitingArea, AwaitLanding, DefeatOnServer and LeaveResult in this order,
 * as each step relies on the state that the one before has reached. Server and the phones' Use
 * switch whose data the global lookups see, so each lookup has to follow the right switch.
 */
#include "../../peers/lobby/Characters.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "engine/ui/InputField.h"

namespace hall {
namespace {

using battle::FindCharacter;

class LoopTest : public battleground::BattleTest {
 protected:
  // The reference leads into the data of the client, which goes on changing, so a value for later
  // comparison has to be copied.
  static const net::UserData& Account(Phone& phone) {
    phone.Use();
    return *data::UserCache()->CurrentCharacterFullData()->Data;
  }
  void PressPlay(Phone& phone) {
    phone.Tap("OpenBtn");
    Picture(m_Round + "2-party-lobby");
    phone.Tap("StartBtn");
    ASSERT_TRUE(phone.WaitFor([&] { return phone.Shows("StartingMatchRoot"); })) << phone.Log;
    Picture(m_Round + "3-match-found");
  }
  void AwaitWaitingArea(Phone& phone) {
    Await(phone, "the match does not load",
          [&] { return Session(phone) != nullptr && Session(phone)->State.m_IsLoggedIn; });
  }
  // The first blow only knocks down, and the second one kills.
  void DefeatOnServer(const std::function<bool(int32_t)>& isMeant) {
    Server();
    for (int blow = 0; blow < 2; ++blow) {
      for (const auto& [userId, actor] : engine::OrderedMap(data::UserCache()->ActorDict)) {
        // Some ids may have no character, for instance after the first blow, and there is nothing
        // to damage then.
        if (!isMeant(userId) || !FindCharacter(userId)) continue;
        battle::CombatSystem::I().PerformApplyDamage(FindCharacter(userId),
                                                     {.Net = 1'000'000, .IsIgnoreImmune = true});
      }
    }
  }

  std::string m_Round = "loop-";
};

TEST_F(LoopTest, APartyOfTwoWinsAMatchLosesTheNextAndIsPaidForBoth) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  HallTest::FormParty(ann, bob);

  for (const bool wins : {true, false}) {
    m_Round = wins ? "loop-1-" : "loop-2-";
    SCOPED_TRACE(m_Round);
    // Copied before the match, so that the gain can be measured after it.
    const int32_t exp = Account(bob).Exp;
    const int32_t coins = bob.GetHall().Money.AmountOf(net::ZarnCurrency::Coin);
    Picture(m_Round + "1-hall");
    PressPlay(ann);
    for (Phone* phone : {&ann, &bob}) AwaitWaitingArea(*phone);
    ann.Reach("ControllerBackground");
    Picture(m_Round + "4-waiting");
    for (Phone* phone : {&ann, &bob}) AwaitLanding(*phone);
    Picture(m_Round + "5-landed");
    EXPECT_EQ(Self(ann).PartyId(), Self(bob).PartyId());
    Server();
    EXPECT_GT(data::UserCache()->ActorDict.Count(), 8) << "bots fill the match";

    // Players 1 and 2 are the party. When they are to win, `true != true` spares them and everyone
    // else is hit; when they are to lose, only they are hit.
    DefeatOnServer([&](int32_t userId) { return (userId == 1 || userId == 2) != wins; });
    Await(ann, "no result", [&] { return ann.CanTap("VornLayerResult/StepButton"); });
    Picture(m_Round + "6-result");
    for (Phone* phone : {&ann, &bob}) LeaveResult(*phone);
    Picture(m_Round + "7-back");

    // Has to hold in both rounds, so a defeat is paid for as well.
    EXPECT_GT(Account(bob).Exp, exp);
    const int32_t paid = bob.GetHall().Money.AmountOf(net::ZarnCurrency::Coin);
    EXPECT_GT(paid, coins);
    EXPECT_EQ(bob.TextOf("CoinText"), std::to_string(paid));
    for (Phone* phone : {&ann, &bob}) {
      EXPECT_TRUE(phone->Shows("Member1/RootConnected")) << "the party outlives the match";
    }
  }
}

// Uses the game's own timers at 25 frames per second. Half of the time is for choosing the class
// and the landing place. Loading takes no simulated time here.
TEST_F(LoopTest, APlayerHasLandedWithin70SecondsOfPressingPlay) {
  AddExtra(101);  // if others could still join, the search for a match takes longer
  Phone& ann = Enter();
  const double start = m_Time;
  PressPlay(ann);
  AwaitWaitingArea(ann);
  AwaitLanding(ann);
  EXPECT_LE(m_Time - start, 70);
}

TEST_F(LoopTest, TheMatchGoesOnForOneWhosePartnerClosesTheGame) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  // Bob owns the party here, so the one who closes the game is also the one who started the
  // search.
  HallTest::FormParty(bob, ann);
  PressPlay(bob);
  for (Phone* phone : {&ann, &bob}) AwaitWaitingArea(*phone);
  AwaitLanding(ann);

  bob.Close();
  ann.Wait(2);
  // Hits everyone but Ann, including Bob's character if it is still in the match.
  DefeatOnServer([](int32_t userId) { return userId != 1; });
  LeaveResult(ann);
  EXPECT_GT(Account(ann).Exp, 0);
  EXPECT_TRUE(ann.CanTap("OpenBtn"));
}

TEST_F(LoopTest, AGameThatIsKilledInAMatchResumesItAtItsNextStart) {
  // The match waits for the downloads, which take more simulated time on a slower machine.
  Lobby().Get<peer::Matches>().UseLauncher(BattleServers([](data::GameConfigModel& config) {
    config.MaxBotGenerate = 1;
    EmptyMap(config, *data::FindRow<data::WorldMap>(peer::Matches::MapOfFirstMatches));
  }));
  const auto setSafe = [this](bool isSafe) {
    Server();
    FindCharacter(1)->ActorStatistics().IsSpar = isSafe;
  };
  Phone& ann = Enter();
  PressPlay(ann);
  AwaitWaitingArea(ann);
  AwaitLanding(ann);
  const engine::Vector3 place = Self(ann).Position();

  // The character has to outlast the restart of the game. The flag is cleared again before
  // DefeatOnServer, which is to end the match.
  setSafe(true);
  ann.Start();
  ann.SignIn();
  AwaitWaitingArea(ann);
  AwaitLanding(ann);
  ann.Wait(1);
  Picture("loop-resumed");
  // A position this close to the old one shows that the player is back where the game was killed
  // and has not landed anew.
  EXPECT_LT((Self(ann).Position() - place).Length(), 3);

  setSafe(false);
  DefeatOnServer([](int32_t userId) { return userId == 1; });
  LeaveResult(ann);
  // The match was entered twice but counts once.
  EXPECT_EQ(Account(ann).UserScore->MatchCount, 1);
}

TEST_F(LoopTest, ANewcomersCharacterIsKeptByTheLobby) {
  Lobby().Get<peer::Characters>().AsksNewcomers = true;
  Phone& ann = AddPhone();
  ann.SignIn();
  ann.Reach("Female");
  ann.Wait(2);
  ann.Tap("Female");
  ann.Wait(2);
  ASSERT_TRUE(ann.WaitFor([&] { return ann.CanTap("InputfieldName"); }));
  ann.Find("InputfieldName")->GetComponent<engine::InputField>()->SetText("Annie");
  ann.Tap("That's me!");
  ann.AwaitHall();

  StartServers();
  // The setting is made again for the restarted lobby. If the character had been lost, Ann would
  // be asked for a new one and would not reach the hall.
  Lobby().Get<peer::Characters>().AsksNewcomers = true;
  ann.Start();
  ann.SignIn();
  ann.AwaitHall();
  EXPECT_EQ(Account(ann).UserName, "Annie");
  EXPECT_EQ(Account(ann).Gender, 2);
}

}  // namespace
}  // namespace hall
