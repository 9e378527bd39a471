#include <gtest/gtest.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

#include "../../peers/GameServers.h"
#include "../../peers/web/WebPeer.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "net/transport/MemoryNetwork.h"

namespace boot {
namespace {

using engine::Object;
using engine::Ref;
using engine::Vector2;

// The program as players have it, and all its servers. A finger operates it; the hall behind the
// last door is an empty scene. With a folder in UI_PICTURES the program has a display, and the
// folder gets a picture of each stop.
class RoadTest : public testing::Test {
 protected:
  ~RoadTest() override {
    if (HasFailure()) std::fputs(m_Log.c_str(), stderr);
    m_Scope.reset();
    m_Game.reset();
    std::filesystem::remove_all(m_Folder);
  }

  void Write(const std::string& path, const std::string& text) {
    std::filesystem::create_directories(std::filesystem::path(m_Folder + path).parent_path());
    std::ofstream(m_Folder + path, std::ios::binary) << text;
  }

  // In memory, everything but the web server runs on handed-in time.
  void StartServers(bool isInMemory) {
    m_IsInMemory = isInMemory;
    m_Servers.emplace(peer::GameServersOptions{.Network = isInMemory ? &m_Network : nullptr});
    const std::string web = m_Web.Address();
    Write("/web/servers.json",
          engine::Format(R"({{"server": [{{"title": "Test", "build_mode": "Dev",
                            "metadata_url": "{0}/masterdata", "patch_url": "{0}/patches",
                            "login_server": "127.0.0.1:{1}"}}]}})",
                         web, m_Servers->Login().Port()));
    Write("/content/Config/Zarn.Core.ForceUpdate.ForceUpdateConfig.xml",
          engine::Format("<ForceUpdateConfig Url=\"{0}/servers.json\"/>", web));
    Write("/content/Scene/Controller/CommunityHall/VornControllerCommunityHall.xml",
          "<scene><object name=\"Hall\"><ZarnBaseLayer/></object></scene>");
  }

  void StartGame() {
    m_Scope.reset();
    m_Game.reset();
    m_Game.emplace(engine::ApplicationOptions{.IsHeadless = Pictures() == nullptr,
                                              .ContentFolders = {m_Folder + "/content", "content"},
                                              .PersistentFolder = m_Folder + "/files"});
    m_Scope.emplace(*m_Game);
    engine::Local<engine::Log>().PrintsToConsole = false;
    engine::Local<engine::Log>().Written.Add(
        this, [this](const engine::LogEntry& entry) { m_Log += entry.Text + "\n"; });
    if (m_IsInMemory) m_Network.Join("127.0.0.2");
    engine::Scenes::Current().Load("Scene/Start", engine::SceneMode::Single);
  }

  void Step() {
    std::this_thread::sleep_for(m_Pause);
    m_Servers->Step(m_Frame);
    m_Game->Step(m_Frame);
  }
  void Wait(double seconds) {
    for (double time = 0; time < seconds; time += m_Frame) Step();
  }

  static Ref<engine::RectTransform> Find(std::string_view name) {
    for (const auto& element : engine::FindAll<engine::RectTransform>()) {
      if (element->GetObject().Name() == name) return element;
    }
    return nullptr;
  }
  static Vector2 MiddleOf(const engine::RectTransform& element) {
    const auto corners = element.WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
  }
  // Whether a finger would reach it.
  static bool CanBeTapped(std::string_view name) {
    const auto element = Find(name);
    if (!element) return false;
    const Ref<Object> hit = engine::Pointers::Current().FindHit(MiddleOf(*element));
    for (const Object* at = hit.Get(); at != nullptr; at = at->Parent().Get()) {
      if (at == &element->GetObject()) return true;
    }
    return false;
  }
  void Await(std::string_view name) {
    for (int i = 0; i < 10'000 && !CanBeTapped(name); ++i) Step();
    ASSERT_TRUE(CanBeTapped(name)) << name;
    Wait(0.2);
  }
  void Tap(std::string_view name) {
    Await(name);
    if (HasFatalFailure()) return;
    const Vector2 middle = MiddleOf(*Find(name));
    for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
      engine::Input::Current().FeedTouch(0, phase, middle);
      Step();
    }
    Wait(0.2);
  }
  void AwaitHall() {
    for (int i = 0; i < 3000 && !engine::FindObject("Hall"); ++i) Step();
    EXPECT_TRUE(engine::FindObject("Hall"));
  }
  static const char* Pictures() { return std::getenv("UI_PICTURES"); }
  void TakePicture(const std::string& name) {
    if (Pictures() != nullptr) engine::SaveFrame(Pictures() + ("/road-" + name + ".png"));
  }

  std::string m_Folder = [] {
    std::string name = testing::TempDir() + "road-XXXXXX";
    return std::string(mkdtemp(name.data()));
  }();
  std::string m_Log;
  peer::WebPeer m_Web{m_Folder + "/web"};
  std::chrono::milliseconds m_Pause{4};
  double m_Frame = 0.02;
  bool m_IsInMemory = false;
  net::MemoryNetwork m_Network;
  std::optional<peer::GameServers> m_Servers;
  std::optional<engine::Application> m_Game;
  std::optional<engine::Application::Scope> m_Scope;
};

TEST_F(RoadTest, ANewPlayerReachesTheHallAndIsKnownTheNextTime) {
  StartServers(false);
  StartGame();
  Await("Touch2StartButton");
  TakePicture("1-start");
  Tap("Touch2StartButton");
  Await("AcceptButton");
  TakePicture("2-agreement");
  Tap("AcceptButton");
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  Await("GuestLoginDialog");
  TakePicture("3-login");
  Tap("GuestLoginDialog");
  Await("StandardButton");
  TakePicture("4-graphics");
  Tap("StandardButton");
  TakePicture("5-patch");
  AwaitHall();

  StartGame();
  Await("Touch2StartButton");
  EXPECT_TRUE(Find("LogoutButton"));
  TakePicture("6-known");
  Tap("Touch2StartButton");
  AwaitHall();
}

TEST_F(RoadTest, EveryFailureHasAWayOn) {
  StartServers(true);
  m_Web.Make({.Status = 503});
  StartGame();
  Await("AcceptButton");
  TakePicture("no-web-server");
  m_Web.Make({});
  Tap("AcceptButton");
  Tap("AgreementPolicyToggle");
  Tap("Touch2StartButton");
  Await("GuestLoginDialog");
  m_Pause = {};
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
    m_Servers->Login().Make(failure.Login);
    m_Servers->Lobby().Make(failure.Lobby);
    m_Network.SetPlugged("127.0.0.2", std::string(failure.What) != "no-network");
    Tap("GuestLoginDialog");
    TakePicture(failure.What + std::string("-1"));
    Await("ErrorOKButton");
    TakePicture(failure.What + std::string("-2"));
    Tap("ErrorOKButton");
    Wait(failure.Login.Delay);
    Await("GuestLoginDialog");
    if (HasFatalFailure()) return;
  }
  m_Network.SetPlugged("127.0.0.2", true);
  m_Servers->Lobby().Make({});
  m_Servers->Login().Make({.Queue = 1000});
  Tap("GuestLoginDialog");
  Await("LeaveButton");
  TakePicture("queue");
  Tap("LeaveButton");
  m_Servers->Login().Make({});
  Tap("GuestLoginDialog");
  Tap("StandardButton");
  AwaitHall();

  // A known player may fail, too, and then has the same choice.
  m_Pause = std::chrono::milliseconds(2);
  m_Servers->Login().Make({.IsSilent = true});
  StartGame();
  Await("ErrorOKButton");
  TakePicture("known");
  Tap("ErrorOKButton");
  m_Servers->Login().Make({.Status = peer::Refusal::Maintenance});
  Tap("GuestLoginDialog");
  Await("ErrorOKButton");
  TakePicture("maintenance");
  Tap("ErrorOKButton");
  EXPECT_TRUE(m_Game->IsQuitting());
}

}  // namespace
}  // namespace boot
