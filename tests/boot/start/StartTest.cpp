/*
 * Drives the program from its first screen to the layer where a player or a battle server ends up,
 * with a local web host and a network that can be unplugged. Most steps tap an element by name and
 * then wait until another is shown, so the order of taps and waits is part of what is tested. The
 * battle server tests at the end have no screens to tap: command-line options steer them, and
 * failures end the program with a reason in the log.
 */
#include <gmock/gmock.h>

#include "../../../peers/web/MasterData.h"
#include "../ProgramTest.h"
#include "boot/start/HandOver.h"
#include "boot/start/ServerCommandLine.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/graphics/Graphics.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/transport/ZarnHttpWebNetDefine.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "ui/common/OpenLayer.h"

namespace boot {
namespace {

using engine::Format;
using framework::ZarnCacheSystem;
using framework::ZarnFramework;
using testing::HasSubstr;

constexpr const char* Tutorial = "Scene/Controller/Tutorial/VornControllerTutorial";
constexpr const char* NewCharacter =
    "Scene/Controller/CreateCharacter/VornControllerCreateCharacter";
constexpr const char* Patcher = "Scene/Controller/Patcher/VornControllerPatcher";

using StartTest = ProgramTest;

TEST_F(StartTest, LeadsBackToTheStartWhenTheLobbyIsGone) {
  WriteServers({"Only"});
  WriteEmptyLayer(ui::HallLayer);
  Start();
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  Tap("Play as guest");
  Tap("StandardButton");
  ASSERT_TRUE(WaitFor([] { return CurrentLayer() == ui::HallLayer; })) << CurrentLayer();
  ui::OpenStartLayer();
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("Touch2StartButton")); })) << m_Log;
  // Unplugged only after the start screen has come back, and plugged in again before the error is
  // accepted, so that the way to the download bar can succeed.
  m_Network.SetPlugged(Phone, false);
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("AcceptButton")); })) << m_Log;
  m_Network.SetPlugged(Phone, true);
  Tap("AcceptButton");
  EXPECT_TRUE(WaitFor([] { return bool(FindShown("DownloadBar")); })) << m_Log;
  EXPECT_TRUE(WaitFor([] { return bool(FindShown("Log out")); })) << m_Log;
}

TEST_F(StartTest, TheStoredFrameCapAndQualityHoldAsSoonAsTheServicesHaveStarted) {
  using framework::QualityLevelType;
  const auto start = [&] {
    Start({}, true);
    engine::Graphics::Current().IsDrawing = false;
    ASSERT_TRUE(WaitFor([] { return framework::ZarnFrameWorkStatic::Current().SystemInit; }));
  };
  start();
  EXPECT_EQ(engine::Application::Current().TargetFrameRate(), 60);
  // Without stored settings, high quality is on unless the graphics are drawn in software.
  EXPECT_NE(engine::Graphics::Current().IsHighQuality, engine::Graphics::Current().IsSoftware());

  // The default depends on the machine, so only trying both values proves that the stored one
  // counts.
  for (const QualityLevelType quality : {QualityLevelType::High, QualityLevelType::Low}) {
    framework::Settings()->Data.IsFirstGraphicSetup = true;
    framework::Settings()->SetFPS(framework::FrameRateType::Fps30);
    framework::Settings()->SetQuality(quality);
    start();
    EXPECT_EQ(engine::Application::Current().TargetFrameRate(), 30);
    EXPECT_EQ(engine::Graphics::Current().IsHighQuality, quality == QualityLevelType::High);
  }
}

TEST_F(StartTest, TheBackKeyLeadsOutOfEveryScreen) {
  // Checks the order of the screens. Each is recognised by one of its elements.
  const auto expect = [this](const std::vector<const char*>& screens) {
    // Waits for each screen, then presses Back. A name given twice means that the screen must be
    // in reach again after the first press. The steps around the key let the program take in the
    // screen and the press.
    for (const char* screen : screens) {
      ASSERT_TRUE(WaitFor([&] { return IsInReach(screen); })) << screen << "\n" << m_Log;
      Step();
      engine::Input::Current().FeedKey(engine::Key::Back, true);
      engine::Input::Current().FeedKey(engine::Key::Back, false);
      Step();
    }
  };
  Start();
  expect({"Try again", "Try again"});
  WriteServers({"Only"});
  Tap("Try again");
  Tap("Touch2StartButton");
  expect({"Please read and accept the terms first."});
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  Tap("Account ID");
  // Back leads from the account form to the choice of login and on to the start screen, which then
  // stays.
  expect({"PcLoginButton", "Play as guest", "Touch2StartButton", "Touch2StartButton"});
  Tap("Touch2StartButton");
  Tap("Play as guest");
  expect({"HDButton", "HDButton"});
  EXPECT_FALSE(m_Game->IsQuitting());
}

TEST_F(StartTest, FindsAWayOnWhateverIsMissing) {
  Start();
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("Try again")); })) << "no server list";
  WriteServers({"First", "Second"});
  Tap("Try again");
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("ServerDropdown")); }));
  EXPECT_TRUE(FindShown("First"));
  m_Web.Make({.Path = "/masterdata", .Status = 503});
  Tap("ServerConfirmButton");
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("Try again")); })) << "no tables";
  m_Web.Make({});
  // "Try again" reads the server list anew, so the new title must appear.
  WriteServers({"Moved", "Second"});
  Tap("Try again");
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("Moved")); })) << "the choice can be changed";
  Tap("ServerConfirmButton");
  EXPECT_TRUE(WaitFor([] { return bool(FindShown("AgreementPolicyToggle")); })) << m_Log;

  // The tables may have changed since the earlier visit.
  m_Web.Make({.Path = "/masterdata/version.json", .Status = 503});
  // Only the version file fails this time. Tables were loaded on the first visit, but the program
  // must not go on with them unchecked.
  ui::OpenStartLayer();
  Tap("ServerConfirmButton");
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("Try again")); })) << "old tables";
  // The changed limit of 5 shows at the end that the new tables have replaced the old ones.
  for (const auto& [path, text] :
       peer::PublishMasterData("content/MasterData", {{"NAME_MAX_SIZE", "5"}})) {
    Write("web/masterdata/" + path, text);
  }
  m_Web.Make({});
  Tap("Try again");
  Tap("ServerConfirmButton");
  ASSERT_TRUE(WaitFor([] { return bool(FindShown("AgreementPolicyToggle")); })) << m_Log;
  EXPECT_EQ(data::GameConfigModel::I().NameMaxSize, 5);
}

TEST_F(StartTest, WhoReachesNoLoginServerCanChooseAnother) {
  WriteServers({"First", "Second"});
  Start();
  for (const char* each : {"ServerConfirmButton", "AgreementPolicyToggle", "Touch2StartButton"}) {
    Tap(each);
  }
  // Unplugged only now, when the server list and the tables have been loaded, so that the login is
  // the first thing to fail.
  m_Network.SetPlugged(Phone, false);
  Tap("Play as guest");
  Tap("ErrorOKButton");
  EXPECT_TRUE(WaitFor([] { return IsInReach("ServerConfirmButton"); })) << m_Log;
}

TEST_F(StartTest, SendsTheProgramThatIsTooOldToBeUpdated) {
  Write("web/servers.json", R"({"server": [{"title": "New", "start_version": "99.0"}],
                                "message": {"en": {"title": "Get the new one"}}})");
  Start();
  Tap("Get the new one");
  Tap("AcceptButton");
  EXPECT_TRUE(WaitFor([] { return bool(FindShown("Get the new one")); })) << "for who comes back";
}

TEST_F(StartTest, GoesWhereTheAccountAndThePatchesSay) {
  WriteServers({"Only"});
  for (const char* layer : {ui::HallLayer, Tutorial, NewCharacter, Patcher}) WriteEmptyLayer(layer);
  // A first setup leads to the new character whatever else holds, and onboarding index 0 comes
  // next. Pending patches bring a question in each case but decide the layer only on the way to
  // the hall: {false, 0, true} still gives Tutorial, while {false, 1, true} gives Patcher.
  const struct {
    bool IsFirstSetup;
    int32_t OnboardingIndex;
    bool NeedsUpdate;
    const char* Layer;
  } cases[] = {{true, 0, false, NewCharacter},   {true, 1, true, NewCharacter},
               {false, 0, false, Tutorial},      {false, 0, true, Tutorial},
               {false, 1, false, ui::HallLayer}, {false, 1, true, Patcher}};
  Start();
  for (const auto& row : cases) {
    SCOPED_TRACE(Format("{0} {1} {2}", row.IsFirstSetup, row.OnboardingIndex, row.NeedsUpdate));
    ASSERT_TRUE(WaitFor([] { return bool(FindShown("Touch2StartButton")); })) << m_Log;
    auto& account = *ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
    account.Data.IsAlreadyLogin = true;
    framework::Settings()->Data.IsFirstGraphicSetup = true;
    const auto start = engine::FindFirst<HandOver>();
    // Reports the login directly, without tapping through it. The onboarding index and the patch
    // state are set after the logout button has appeared, right before the tap that depends on
    // them.
    start->OnLoggedIn(row.IsFirstSetup);
    ASSERT_TRUE(WaitFor([] { return bool(FindShown("LogoutButton")); }));
    ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->OnboardingIndex =
        row.OnboardingIndex;
    const auto patches = ZarnFramework::GetSystem<online::ZarnPatcherSystem>();
    patches->NeedUpdate = row.NeedsUpdate;
    Tap("Touch2StartButton");
    if (row.NeedsUpdate) {
      // The question can be declined except on the way to the patcher. Comparing pointers works
      // below because the rows hold the same constants.
      ASSERT_TRUE(WaitFor([] { return IsInReach("ConfirmButton"); }));
      // Everything that the hall needs must be loaded before it.
      EXPECT_EQ(bool(FindShown("CancelButton")), row.Layer != Patcher);
      Tap("ConfirmButton");
    }
    EXPECT_TRUE(WaitFor([&] { return CurrentLayer() == row.Layer; })) << CurrentLayer();
    // Clears the stored login, so that the next row begins like this one.
    account.SetDefault();
    ui::OpenStartLayer();
  }
}

TEST_F(StartTest, BattleServerLoadsItsTablesAndGoesOnToThePatches) {
  Write("content/ZarnFrameworkConfig.txt", "ServerMode=Server");
  WriteEmptyLayer(Patcher);
  Start({"-metadataurl", m_Web.Address() + "/masterdata"});
  EXPECT_TRUE(WaitFor([] { return CurrentLayer() == Patcher; })) << m_Log;
}

TEST_F(StartTest, BattleServerEndsAndTellsWhy) {
  Write("content/ZarnFrameworkConfig.txt", "ServerMode=Server");
  // This folder offers a single table without rows, so the failure comes from the tables that are
  // absent and not from the address.
  Write("web/empty/version.json", R"({"Localization": "1"})");
  Write("web/empty/1/en/Localization.json", "[]");
  Write("content/Config/Zarn.Core.Patcher.ZarnPatcherConfig.xml",
        R"(<ZarnPatcherConfig isUse="true"/>)");
  const struct {
    std::vector<std::string> Arguments;
    const char* Reason;
  } cases[] = {
      {{"-serverport", "abc"}, "-serverport takes a number from 0 to 65535, not \"abc\""},
      {{"-clientport", "65536"}, "-clientport takes a number from 0 to 65535"},
      {{"-environment", "moon"}, "-environment takes one of Production, Staging"},
      {{"-metadataurl", m_Web.Address() + "/nowhere"}, "/nowhere/version.json"},
      {{"-metadataurl", m_Web.Address() + "/empty"}, "there is no table Achievement, Character,"},
      {{"-metadataurl", m_Web.Address() + "/masterdata", "-patchurl", m_Web.Address() + "/nowhere"},
       "the patches cannot be compared with the patch host's"}};
  for (const auto& [arguments, reason] : cases) {
    // The log would otherwise still hold the reasons of earlier cases.
    m_Log.clear();
    Start(arguments);
    EXPECT_TRUE(WaitFor([this] { return m_Game->IsQuitting(); })) << reason;
    EXPECT_THAT(m_Log, HasSubstr(reason));
  }
}

TEST_F(StartTest, FollowsTheCommandLineOfTheBattleServer) {
  Write("content/ZarnFrameworkConfig.txt", "ServerMode=Server");
  Start();
  ASSERT_TRUE(WaitFor([] { return framework::ZarnFrameWorkStatic::Current().SystemInit; }));
  const auto& channels = net::ZarnUdpRakNetConstant::NetworkAddress();
  const auto state = [&] {
    return Format("{0} {1} {2} {3}", channels[0].Port, channels[2].Port,
                  engine::EnumText(framework::ZarnFrameWorkStatic::Current().ModeBuild),
                  net::ZarnHttpWebNetDefine::Current().FixedFrontServerIP);
  };
  const std::string before = state();
  // None of these may change a setting: a bare word, an unknown option, an option without a value
  // and, in the next call, a name in different case.
  FollowServerCommandLine({"royale", "-other", "-serverport"});  // the last option has no value
  FollowServerCommandLine({"-ServerPort", "1"});
  EXPECT_EQ(state(), before);
  EXPECT_THAT(m_Log, HasSubstr("There is no argument -other"));
  // Values are less strict than names: "qa" is found as Qa, and the two slashes at the end of the
  // address become one. The client port goes to channel 2.
  FollowServerCommandLine({"-serverport", "7777", "-clientport", "65535", "-environment", "qa",
                           "-apiurl", "http://api//"});
  EXPECT_EQ(state(), "7777 65535 Qa http://api/");
  // A number also selects an environment: 1 is Staging. "api" is no full address, so the earlier
  // one stays, as do the ports that are not mentioned.
  FollowServerCommandLine({"-environment", "1", "-apiurl", "api"});
  EXPECT_EQ(state(), "7777 65535 Staging http://api/");
}

}  // namespace
}  // namespace boot
