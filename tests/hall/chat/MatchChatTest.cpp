/*
 * Checks expressions inside a match and the way a match changes the conduct rating in the hall.
 * The first test puts two parties close together and compares what the phones show. The second
 * follows a result from the battle over HTTP to the lobby and on to the phone, first from a real
 * match and then from results posted by hand while the disk refuses writes. HTTP runs in real
 * time, so its waits have to give real time as well.
 */
#include <httplib.h>

#include "../../../peers/lobby/Conduct.h"
#include "../../battleground/BattleTest.h"
#include "Chatting.h"
#include "battle/actors/VornActorControl.h"
#include "engine/device/Window.h"

namespace battleground {
namespace {

using hall::chatting::BubbleOver;

class MatchChatTest : public BattleTest {
 protected:
  static void Express(Phone& phone, const std::string& tab, const std::string& expression) {
    // The list closes after an expression was sent but stays open after a refused one, so it is
    // opened just when needed.
    if (!phone.Shows("ExpressionList")) phone.Tap("VornLayerActionButton/ExpressionButton");
    phone.Tap("ExpressionList/" + tab + "Tab");
    phone.Tap("ExpressionList/" + expression);
    phone.Wait(0.3);
  }
  static bool Toasts(Phone& phone, const std::string& key) {
    return phone.Use().Shows("VornLayerPopup/" + data::LocalizeSystem::Get(key));
  }
  static data::AnimationType MotionOf(Phone& phone, int32_t userId) {
    phone.Use();
    return battle::FindCharacter(userId)->AC->CurrentAnimation;
  }
};

TEST_F(MatchChatTest, ThePartyAloneSeesExpressions) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Phone& eve = Enter();
  Play({.Parties = {{&ann, &bob}, {&eve}}, .Configure = EmptyMap});
  // All three stand within a few units of each other, so it is the party and not the distance that
  // hides things from Eve.
  Place(ann, 100, 100);
  Place(bob, 102, 100);
  Place(eve, 98, 102);

  Express(ann, "Emotion", "QM_LAUGH");
  EXPECT_FALSE(ann.Shows("ExpressionList"));
  EXPECT_EQ(BubbleOver(ann, 1), "sticker");
  EXPECT_EQ(BubbleOver(bob, 1), "sticker");
  EXPECT_EQ(BubbleOver(eve, 1), "");
  Express(ann, "Action", "QM_CHEER");
  EXPECT_EQ(MotionOf(bob, 1), data::AnimationType::Emote2);
  EXPECT_NE(MotionOf(eve, 1), data::AnimationType::Emote2);
  Express(bob, "Preset", "QM_THANKS");
  // In a match a phrase appears as a notice to the party. It gives no bubble, unlike in the hall.
  EXPECT_TRUE(Toasts(ann, "QM_THANKS"));
  EXPECT_FALSE(Toasts(eve, "QM_THANKS"));
  EXPECT_EQ(BubbleOver(ann, 2), "");
  Picture("match-1-expressions");

  // The rest ends while the list is closed.
  ann.Wait(5);
  ann.Tap("VornLayerActionButton/ExpressionButton");
  Picture("match-2-list");
  Express(ann, "Emotion", "QM_CRY");
  EXPECT_EQ(BubbleOver(bob, 1), "sticker");

  // Eve's strike puts Ann down. Her gesture is then answered with a notice, and Bob sees no wave.
  Strike(ann, &eve);
  Express(ann, "Action", "QM_WAVE");
  EXPECT_TRUE(Toasts(ann, "YOU_DOWN"));
  EXPECT_NE(MotionOf(bob, 1), data::AnimationType::Emote1);
  ann.Tap("ExpressionList/PresetTab");
  Picture("match-3-phrases");
  // A tap at the top centre lies beside the list and closes it.
  ann.TapAt({engine::Window::Current().Size().x / 2, 100});
  EXPECT_FALSE(ann.Shows("VornLayerExpressionBattleGround"));
}

TEST_F(MatchChatTest, LeavingAMatchEarlyLowersTheRatingInTheHall) {
  Phone& ann = Enter();
  Phone& bob = Enter();
  Lobby().Get<peer::Conduct>().UseResultsOf(m_Web.Address());
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  for (const char* button : {"MenuButton", "QuitGameButton", "ConfirmButton"}) ann.Tap(button);
  ann.AwaitHall();
  Strike(ann, &bob);  // Her character has stayed behind; this ends the match.
  const auto rating = [] {
    return data::UserCache()->CurrentCharacterFullData()->Data->BehaviorRating;
  };
  // The results travel over HTTP, which takes real time.
  const auto waitFor = [&](const std::function<bool()>& condition, double seconds) {
    return ann.WaitFor(
        [&] {
          std::this_thread::sleep_for(std::chrono::milliseconds(1));
          return condition();
        },
        seconds);
  };
  ASSERT_TRUE(waitFor([&] { return rating() != 100; }, 120)) << m_BattleLog;
  EXPECT_EQ(rating(), 90);
  EXPECT_EQ(Lobby().Read(2).Results.Mvps, 1) << "the best of a party of one";
  EXPECT_THAT(hall::chatting::LinesOn(ann, "ChatWindow/Lines/SystemPanel"),
              testing::ElementsAre(testing::HasSubstr("-10")));

  // One absence can be judged several times. While the disk is full, results wait.
  const std::string blocked = m_Folder + "/books.json.new";
  // A folder that is not empty takes the name of the file to be written, so the lobby cannot save
  // its books until it is removed.
  std::filesystem::create_directories(blocked + "/full");
  // One result counts with its heaviest point alone: 90 - 12 is 78, and the second result makes it
  // 75. Adding up all four points would give 62.
  for (const char* points :
       {R"({"point": -5}, {"point": -12}, {"point": -8})", R"({"point": -3})"}) {
    httplib::Client(m_Web.Address())
        .Post("/v1/game/result",
              engine::Format(R"({{"players": [{{"id": 1, "behaviors": [{0}]}}]}})", points),
              "application/json");
    // The condition is never true, so this just lets 8 seconds pass.
    waitFor([] { return false; }, 8);
  }
  EXPECT_EQ(rating(), 90);
  std::filesystem::remove_all(blocked);
  ASSERT_TRUE(waitFor([&] { return rating() <= 75; }, 120));
  // Waits on after 75 was reached, to show that no result is applied a second time.
  waitFor([] { return false; }, 8);
  EXPECT_EQ(rating(), 75);

  // Back from a match, expressions go to the lobby again.
  ann.Tap("EmoteButton");
  ann.Tap("ExpressionList/QM_CRY");
  ann.Wait(0.3);
  EXPECT_EQ(BubbleOver(ann, 1), "sticker");
}

}  // namespace
}  // namespace battleground
