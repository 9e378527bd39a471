/*
 * Plays the way from the title to the hall as a player would, once over the real transport and
 * otherwise over the simulated network. The Road fixture prepares one server entry and an empty
 * hall, so arriving there needs none of the hall's own content. Tests tap from stop to stop, and
 * StopAt both checks that an element can be reached and saves its picture if pictures are wanted.
 * Trouble is switched on in the peers between taps, and the test then checks where the player ends
 * up.
 */
#include <cstdlib>

#include "ProgramTest.h"
#include "authentication/SignInStandIns.h"
#include "data/config/GameConfigModel.h"
#include "engine/graphics/Graphics.h"
#include "ui/common/OpenLayer.h"

namespace boot {
namespace {

// The way from the program's start to the hall. If UI_PICTURES names a folder, the program has a
// display and saves a picture of each stop there.
class Road : public ProgramTest {
 protected:
  explicit Road(bool isInMemory) : ProgramTest(isInMemory) {
    WriteServers({"Only"});
    WriteEmptyLayer(ui::HallLayer);
  }
  void StartProgram() { Start({}, Pictures() != nullptr); }
  void StopAt(std::string_view what, const std::string& picture) {
    // A failed assertion leaves this function but not the test, so a loop over several cases has
    // to ask HasFailure itself.
    ASSERT_TRUE(WaitFor([&] { return IsInReach(what); })) << what << "\n" << m_Log;
    TakePicture(picture);
  }
  void TakePicture(const std::string& name) {
    if (Pictures() == nullptr) return;
    // Lets ten more frames pass before the picture is saved. Without a picture folder these steps
    // are skipped, so no test may depend on them.
    for (int i = 0; i < 10; ++i) Step();
    engine::SaveFrame(Pictures() + ("/road-" + name + ".png"));
  }

 private:
  static const char* Pictures() { return std::getenv("UI_PICTURES"); }
};

// Uses the real transport, which needs real time.
class RoadTest : public Road {
 protected:
  // With 0.02 simulated seconds per step, the game's time runs at most five times as fast as real
  // time.
  RoadTest() : Road(false) { m_Pause = std::chrono::milliseconds(4); }
};

class RoughRoadTest : public Road {
 protected:
  RoughRoadTest() : Road(true) {}
};

// The three starts share one device folder. The first one stores the login, the second relies on
// it, and the third removes it and signs in anew.
TEST_F(RoadTest, ANewPlayerReachesTheHallAndIsKnownUntilTheLogout) {
  StartProgram();
  StopAt("Touch2StartButton", "1-start");
  Tap("Touch2StartButton");
  StopAt("AcceptButton", "2-agreement");
  Tap("AcceptButton");
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  StopAt("GuestLoginDialog", "3-login");
  Tap("GuestLoginDialog");
  StopAt("StandardButton", "4-graphics");
  Tap("StandardButton");
  TakePicture("5-patch");
  EXPECT_TRUE(WaitFor([] { return CurrentLayer() == ui::HallLayer; })) << m_Log;

  // The login is known now, so one tap leads to the hall, with no choice of login or graphics in
  // between.
  StartProgram();
  StopAt("Touch2StartButton", "6-known");
  Tap("Touch2StartButton");
  EXPECT_TRUE(WaitFor([] { return CurrentLayer() == ui::HallLayer; })) << m_Log;

  StartProgram();
  Tap("LogoutButton");
  StopAt("ConfirmLogoutButton", "7-logout");
  Tap("ConfirmLogoutButton");
  // The logout also takes back the agreement, so the toggle is needed again. The graphics choice
  // is not asked a second time.
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  Tap("GuestLoginDialog");
  EXPECT_TRUE(WaitFor([] { return CurrentLayer() == ui::HallLayer; })) << m_Log;
}

TEST_F(RoughRoadTest, EveryErrorLeavesThePlayerAWayToContinue) {
  m_Web.Make({.Status = 503});
  StartProgram();
  StopAt("AcceptButton", "no-web-server");
  // The web server recovers before the tap, so the player can go on without a restart.
  m_Web.Make({});
  Tap("AcceptButton");
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  StopAt("GuestLoginDialog", "choice");
  // Longer frames shorten the waits for silent servers: 45 seconds take about 450 steps instead of
  // 2250.
  m_Frame = 0.1;

  struct Case {
    const char* What;
    peer::ServerTrouble Login;
    peer::ServerTrouble Lobby;
  } cases[] = {
      {.What = "login-dies", .Login = {.IsGone = true}},
      {.What = "login-silent", .Login = {.IsSilent = true}},
      {.What = "login-late", .Login = {.Delay = 45}},
      {.What = "login-refuses", .Login = {.Status = peer::Refusal::WrongPassword}},
      {.What = "lobby-refuses", .Login = {.HandsOutWrongTokens = true}},
      {.What = "lobby-dies", .Lobby = {.IsGone = true}},
      {.What = "lobby-silent", .Lobby = {.IsSilent = true}},
      {.What = "no-network"},
  };
  for (const Case& failure : cases) {
    SCOPED_TRACE(failure.What);
    // Fields that a case leaves out have their defaults, so these calls also end the trouble of
    // the case before.
    m_Servers.Login().Make(failure.Login);
    m_Servers.Lobby().Make(failure.Lobby);
    m_Network.SetPlugged(Phone, std::string(failure.What) != "no-network");
    Tap("GuestLoginDialog");
    TakePicture(failure.What + std::string("-1"));
    StopAt("ErrorOKButton", failure.What + std::string("-2"));
    Tap("ErrorOKButton");
    // Waits out the delay of login-late, so its answer comes after the error was confirmed. The
    // choice must still be there afterwards.
    for (double time = 0; time < failure.Login.Delay; time += m_Frame) Step();
    StopAt("GuestLoginDialog", failure.What + std::string("-3"));
    // The next case starts from the login choice. If that is missing, each further wait would run
    // through all its steps.
    if (HasFailure()) return;
  }
  m_Network.SetPlugged(Phone, true);
  m_Servers.Lobby().Make({});
  // The long queue holds the player back until LeaveButton returns to the choice. The queue is
  // lifted before the next attempt.
  m_Servers.Login().Make({.Queue = 1000});
  Tap("GuestLoginDialog");
  StopAt("LeaveButton", "queue");
  Tap("LeaveButton");
  m_Servers.Login().Make({});
  Tap("GuestLoginDialog");
  Tap("StandardButton");
  EXPECT_TRUE(WaitFor([] { return CurrentLayer() == ui::HallLayer; })) << m_Log;

  // The login of a known player can fail too. The same choice must then appear.
  m_Servers.Login().Make({.IsSilent = true});
  StartProgram();
  StopAt("ErrorOKButton", "known");
  Tap("ErrorOKButton");
  m_Servers.Login().Make({.Status = peer::Refusal::Maintenance});
  Tap("GuestLoginDialog");
  StopAt("ErrorOKButton", "maintenance");
  Tap("ErrorOKButton");
  // Maintenance is the exception: confirming this error ends the program instead of returning to
  // the choice.
  EXPECT_TRUE(m_Game->IsQuitting());
}

TEST_F(RoughRoadTest, NoWayToSignInLeadsBackToTheTitle) {
  StartProgram();
  // Installs into the current application, so the program has to be started first.
  Install<FacebookStandIn>().Next = SignInOutcome::Refused;
  for (const bool hasFacebook : {true, false}) {
    StopAt("AgreementPolicyToggle", "title");
    data::GameConfigModel& config = data::GameConfigModel::I();
    config.IsGuestLoginEnable = config.IsPasswordLoginEnabled = config.IsGoogleLoginEnabled = false;
    // In the first round Facebook is the one way left, and it refuses. In the second there is
    // none, so the error follows the start button directly.
    config.IsFacebookLoginEnabled = hasFacebook;
    Tap("AgreementPolicyToggle");
    Tap("Touch2StartButton");
    if (hasFacebook) Tap("FacebookLoginDialog");
    StopAt("ErrorOKButton", hasFacebook ? "third-party-refuses" : "no-login");
    Tap("ErrorOKButton");
    // An error button left over from this round would satisfy the StopAt of the next one.
    ASSERT_TRUE(WaitFor([] { return !FindShown("ErrorOKButton"); }));
  }
  StopAt("AgreementPolicyToggle", "title-again");
}

}  // namespace
}  // namespace boot
