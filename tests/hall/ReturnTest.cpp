#include "../../peers/lobby/Characters.h"
#include "../../peers/lobby/Onboarding.h"
#include "../../peers/lobby/Parties.h"
#include "../battleground/BattleTest.h"
#include "HallTest.h"
#include "engine/ui/InputField.h"
#include "social/party/PartySetupManager.h"

namespace hall {
namespace {

// Players whose connection breaks, and what they find when they are back.
class ReturnTest : public battleground::BattleTest {
 protected:
  // Longer than the lobby keeps a connection without knowing who it is.
  static constexpr double LongEnough = 35;

  static void Break(Phone& phone, double seconds) {
    phone.SetPlugged(false);
    phone.Wait(seconds);
    phone.SetPlugged(true);
  }
  // Breaks the connection and expects that it then lasts.
  void ExpectToBeKnownAfter(double silence, Phone& phone, int32_t userId, const char* where) {
    SCOPED_TRACE(engine::Format("{0}, {1} s", where, silence));
    Break(phone, silence);
    phone.Wait(LongEnough);
    phone.Log.clear();
    phone.Wait(LongEnough);
    EXPECT_TRUE(Lobby().Find(userId));
    EXPECT_THAT(phone.Log, testing::Not(testing::HasSubstr("lost its connection")));
  }
};

TEST_F(ReturnTest, TheLobbyKnowsANewcomerAgainBeforeTheFirstHall) {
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

  ann.SetPlugged(false);
  ann.Tap("SkipButton");
  ann.Tap("ConfirmSkipPanel/ConfirmButton");
  ann.Wait(15);
  ann.SetPlugged(true);
  ann.AwaitHall();
  EXPECT_EQ(Lobby().ProfileOf(1).OnboardingIndex, 1);

  ann.Start();
  ann.WaitFor([&] { return ann.CanTap("LogoutButton"); }, 600);
  ExpectToBeKnownAfter(12, ann, 1, "title");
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
  bob.Use();
  EXPECT_TRUE(social::PartySetupManager::I().PartyCache().IsInParty());
}

TEST_F(ReturnTest, BothConnectionsOfAMatchMayComeBackTogether) {
  Phone& ann = Enter();
  Play({.Parties = {{&ann}, {&Enter()}}, .Configure = EmptyMap});
  ExpectToBeKnownAfter(12, ann, 1, "match");
  EXPECT_TRUE(ann.CanTap("SkillButtons/Attack"));
}

}  // namespace
}  // namespace hall
