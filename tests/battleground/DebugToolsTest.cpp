/*
 * Tests the command console and the bot that plays in a player's place. Both depend on settings
 * that each application holds for itself, so Use() or Server() has to come before a setting is
 * changed. The console test records what arrives at the server, while the bot tests watch its
 * effect on a match.
 */
#include "BattleTest.h"
#include "debug/DebugingToolGui.h"
#include "engine/device/Window.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/Managers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/DebuggingToolRecords.h"

namespace battleground {
namespace {

class DebugToolsTest : public BattleTest {
 protected:
  // Bob was the last to enter, so ann's application has to be made current before its mode is
  // changed. The server keeps its own mode.
  DebugToolsTest() {
    ann.Use();
    framework::ZarnFrameWorkStatic::Current().ModeBuild = framework::ZarnBuildMode::Dev;
  }
  // Feeds the key to the current application, down and then up, with time for ann's game to notice
  // each. Call ann.Use() first if another application was used in between.
  void Press(engine::Key key) {
    for (const bool isDown : {true, false}) {
      engine::Input::Current().FeedKey(key, isDown);
      ann.Wait(0.1);
    }
  }

  Phone& ann = Enter();
  Phone& bob = Enter();
  const Lineup m_Duel{.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap};
};

TEST_F(DebugToolsTest, TheConsoleSendsWhatTheTablesKnow) {
  Play(m_Duel);
  ann.Use();
  Press(engine::Key::Tab);
  EXPECT_FALSE(ann.Shows("CommandLine")) << "the server accepts no cheats";
  EXPECT_FALSE(debug::DebugingAutoPlay::Existing());
  std::vector<std::string> heard;
  Server();
  framework::ZarnFrameWorkStatic::Current().ModeBuild = framework::ZarnBuildMode::Dev;
  const auto tools = net::ManagerOf<net::DebugingTool::ServerManager>();
  tools->SetCallBack<net::DebugingToolRequest>(
      net::DebugingTool::MessageId::DebugingToolRequest, [&](const auto& request, const auto&) {
        heard.push_back(request->Command + " " + request->Text);
      });
  // Ann's console opens only after this message, as the two checks of CommandLine before and after
  // it show.
  tools->BroadcastData(net::DebugingTool::MessageId::DebugingToolResponse, {},
                       net::DebugingToolResponse());
  ann.Wait(0.5);
  for (const char* line :
       {"spawnmonster 1", "spawnmonster 999", "spawnclassally 102 3", "spawnclassally 2001 3"}) {
    ann.Use();
    Press(engine::Key::Tab);
    engine::Input::Current().FeedText(line);
    Picture("console");
    ann.Wait(0.1);
    Press(engine::Key::Enter);
  }
  // Only one line of each pair is passed on. The monster's number has become a name, and the space
  // after spawnclass comes from joining the command with an empty text.
  EXPECT_THAT(heard, testing::ElementsAre("spawnmonster chalk blob", "spawnclass "));
  EXPECT_FALSE(ann.Shows("CommandLine"));
  Press(engine::Key::Tab);
  EXPECT_TRUE(ann.Shows("CommandLine"));
  Press(engine::Key::Escape);
  EXPECT_FALSE(ann.Shows("CommandLine"));
}

TEST_F(BattleTest, WithItsSettingAButtonLetsABotFightInAnyBuild) {
  Phone& ann = AddPhone(true);  // the button only exists on a display
  ann.SignIn();
  ann.AwaitHall();
  Phone& bob = Enter();
  ann.Use();
  framework::ZarnFrameWorkStatic::Current().ModeBuild = framework::ZarnBuildMode::Production;
  data::GameConfigModel::I().IsEnableDebugAutoPlay = true;
  Play({.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap});
  Place(ann, 120, 120);
  Place(bob, 124, 120);
  // The test never strikes bob itself, so a loss of health must come from the bot that plays for
  // ann.
  const int32_t healthy = Self(bob).Dynamic().HitPoint;
  ann.Use();
  ann.TapAt({200, engine::Window::Current().Size().y - 550});
  EXPECT_TRUE(bob.WaitFor([&] { return Self(bob).Dynamic().HitPoint < healthy; }, 20));
  Picture("bot-play");

  ann.Tap("MenuButton");
  ann.Tap("QuitGameButton");
  ann.Tap("ConfirmButton");
  ann.AwaitHall();
  EXPECT_FALSE(debug::DebugingAutoPlay::Existing());
}

TEST_F(DebugToolsTest, ABotPlaysAWholeMatchAmongBotsWithoutAnError) {
  ann.Use();
  data::GameConfigModel::I().IsEnableDebugAutoPlay = true;
  Play({.Parties = {{&ann}}, .Bots = 23});
  // Keeps Ann alive until the match ends.
  OnServer(ann).ActorStatistics().IsSpar = true;
  Self(ann).ActorStatistics().IsSpar = true;
  debug::DebugingAutoPlay::I().SwitchAuto(true);
  // Takes a picture after each minute in which the match has not ended, and gives up after twelve.
  // A match that ends in the third minute leaves two pictures.
  for (int minute = 1; minute <= 12 && !ann.WaitFor([] { return MatchState::IsOver(); }, 60);
       ++minute) {
    Picture("bots-" + std::to_string(minute));
  }
  LeaveResult(ann);
}

}  // namespace
}  // namespace battleground
