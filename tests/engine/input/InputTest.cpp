/*
 * Feeds touches, pointer, keys and text into the input of an application and checks what each
 * frame shows of them. Fed events become visible with the next Step, so several events between two
 * steps may be spread over several frames.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"

namespace engine {
namespace {

struct InputTest : testing::Test {
  Application Game;
  Application::Scope Scope{Game};
  Input& Player = Input::Current();

  // Joins finger number and phase in list order, so a comparison also checks the order of the
  // fingers.
  std::string Fingers() const {
    std::string text;
    for (const Touch& touch : Player.Touches()) {
      text += std::to_string(touch.FingerId) + EnumText(touch.Phase) + " ";
    }
    return text;
  }
};

TEST_F(InputTest, ShowsEveryPhaseOfAFingerEvenIfAllHappenBetweenTwoFrames) {
  Player.FeedTouch(0, TouchPhase::Began, {1, 1});
  Player.FeedTouch(0, TouchPhase::Moved, {5, 1});
  Player.FeedTouch(0, TouchPhase::Ended, {5, 1});
  Player.FeedTouch(0, TouchPhase::Began, {9, 9});
  Player.FeedTouch(1, TouchPhase::Began, {2, 2});
  EXPECT_EQ(Fingers(), "");
  // The end of finger 0 waits for the second frame and its new start for the third. The finger
  // then stands behind finger 1, because its first touch has left the list.
  const char* frames[] = {"0Began 1Began ", "0Ended 1Stationary ", "1Stationary 0Began ",
                          "1Stationary 0Stationary "};
  for (const char* expected : frames) {
    Game.Step(0.02);
    EXPECT_EQ(Fingers(), expected);
  }
  EXPECT_EQ(Player.Touches()[1].Position, Vector2(9, 9));
}

TEST_F(InputTest, FingersOfTheKeyboardLeaveTheMouseWhereItIs) {
  Player.FeedPointer({9, 9});
  Player.FeedTouch(1000, TouchPhase::Began, {1, 1});
  Game.Step(0.02);
  EXPECT_EQ(Player.PointerPosition(), Vector2(9, 9));
}

TEST_F(InputTest, TellsHeldFromPressedKeysAndForgetsWhatWasTyped) {
  Player.FeedKey(Key::Space, true);
  Player.FeedText("ก");
  Game.Step(0.02);
  EXPECT_TRUE(Player.WentDown(Key::Space) && Player.IsDown(Key::Space));
  EXPECT_EQ(Player.Typed(), "ก");
  // Typed text lasts for one frame, while the key stays down until it is fed as released.
  Game.Step(0.02);
  EXPECT_TRUE(!Player.WentDown(Key::Space) && Player.IsDown(Key::Space));
  EXPECT_EQ(Player.Typed(), "");
}

}  // namespace
}  // namespace engine
