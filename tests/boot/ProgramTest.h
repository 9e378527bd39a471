/*
 * Runs the real program beside its web and game servers and lets a test play it by touch. A test
 * writes content into a temporary folder, calls Start, and then alternates between Tap and
 * WaitFor. Both are built on Step, which moves the servers and then the game by m_Frame seconds.
 * Elements are found by name or shown text among the active objects, and a touch goes to the
 * middle of the one found. The log gathers in m_Log, so that a failed wait can be explained.
 */
#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "../../peers/GameServers.h"
#include "../../peers/web/WebPeer.h"
#include "../AwaitThreads.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/device/Files.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectTransform.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "net/transport/MemoryNetwork.h"

namespace boot {

// The complete program with its real content, starting at the first scene, together with the
// servers that it needs. The test operates it by touch.
class ProgramTest : public testing::Test {
 protected:
  // In memory, everything except the web server uses a simulated clock.
  explicit ProgramTest(bool isInMemory = true)
      : m_Servers({.Network = isInMemory ? &m_Network : nullptr}), m_IsInMemory(isInMemory) {}
  // The body runs before the members are destroyed, so the folder goes while the game and the
  // servers still exist.
  ~ProgramTest() override { std::filesystem::remove_all(m_Folder); }

  // Writes a file that overrides the game's content, or one of the web server.
  void Write(const std::string& path, const std::string& text) {
    const std::filesystem::path file = m_Folder + "/" + path;
    std::filesystem::create_directories(file.parent_path());
    engine::ReplaceFile(file.string(), text);
  }
  void WriteServers(const std::vector<std::string>& titles) {
    std::string servers;
    for (const std::string& title : titles) {
      // A comma precedes each entry except the first. Titles are inserted without escaping, so a
      // quote in one would break the JSON. The entries differ in their title alone and lead to the
      // same login server.
      servers += engine::Format(
          R"({0}{{"title": "{1}", "metadata_url": "{2}/masterdata", "login_server": "127.0.0.1:{3}"}})",
          servers.empty() ? "" : ",", title, m_Web.Address(), m_Servers.Login().Port());
    }
    Write("web/servers.json", R"({"server": [)" + servers + "]}");
  }
  void WriteEmptyLayer(const std::string& path) {
    Write("content/" + path + ".xml",
          R"(<scene><object name="Next"><ZarnBaseLayer/></object></scene>)");
  }

  // Starts the program. If it is running already, it is ended first and then starts on the same
  // device.
  void Start(std::vector<std::string> arguments = {}, bool hasDisplay = false) {
    // The scope refers to the game, so it has to go first. Both must be gone before a new game
    // opens the same device folder.
    m_Scope.reset();
    m_Game.reset();
    Write("content/Config/Zarn.Core.ForceUpdate.ForceUpdateConfig.xml",
          engine::Format(R"(<ForceUpdateConfig Url="{0}/servers.json"/>)", m_Web.Address()));
    m_Game.emplace(engine::ApplicationOptions{.IsHeadless = !hasDisplay,
                                              .ContentFolders = {m_Folder + "/content", "content"},
                                              .PersistentFolder = m_Folder + "/device",
                                              .Arguments = std::move(arguments)});
    // The log and the scenes below are reached through the current application, so the scope must
    // be in place before them.
    m_Scope.emplace(*m_Game);
    engine::Local<engine::Log>().PrintsToConsole = false;
    // The text is kept across restarts, so a failure message also shows what earlier runs have
    // logged.
    engine::Local<engine::Log>().Written.Add(
        this, [this](const engine::LogEntry& entry) { m_Log += entry.Text + "\n"; });
    if (m_IsInMemory) m_Network.Join(Phone);
    engine::Scenes::Current().Load("Scene/Start", engine::SceneMode::Single);
  }

  void Step() {
    tests::AwaitThreads();
    std::this_thread::sleep_for(m_Pause);
    m_Servers.Step(m_Frame);
    m_Game->Step(m_Frame);
  }
  template <class Condition>
  bool WaitFor(Condition condition) {
    // The condition is checked before the first step and once more after the last, so it must bear
    // being repeated. With frames of 0.02 seconds, 20,000 steps cover 400 simulated seconds.
    for (int i = 0; i < 20'000 && !condition(); ++i) Step();
    return condition();
  }

  // Finds a visible object by its name, or by the text that it shows.
  static engine::Ref<engine::Object> FindShown(std::string_view what) {
    // Searches depth first, a parent before its children. An inactive object hides its whole
    // subtree. The lambda receives itself as self, because it cannot name itself.
    const auto search = [&](auto& self, engine::Object& object) -> engine::Object* {
      if (!object.IsActive()) return nullptr;
      const auto label = object.GetComponent<engine::Label>();
      if (object.Name() == what || (label && label->Text == what)) return &object;
      for (engine::Object* child : object.Children()) {
        if (engine::Object* found = self(self, *child)) return found;
      }
      return nullptr;
    };
    for (engine::Object* root : engine::AllRoots()) {
      if (engine::Object* found = search(search, *root)) return found;
    }
    return nullptr;
  }
  // Returns whether the object is visible and not covered by another one.
  static bool IsInReach(std::string_view what) {
    const auto element = FindShown(what);
    const auto hit = element ? engine::Pointers::Current().FindHit(MiddleOf(*element)) : nullptr;
    // The hit may lie inside the element, like a label on a button, or around it, when a text was
    // searched and its button takes the touch.
    return hit && (IsWithin(*hit, *element) || IsWithin(*element, *hit));
  }
  void Tap(std::string_view what) {
    ASSERT_TRUE(WaitFor([&] { return IsInReach(what); })) << what << "\n" << m_Log;
    const double shownAt = engine::Time::UnscaledNow();
    WaitFor([=] { return engine::Time::UnscaledNow() >= shownAt + 0.4; });
    // The place is looked up after the wait, because the element may have moved since it came into
    // reach.
    const engine::Vector2 middle = MiddleOf(*FindShown(what));
    // Press and release get a step each, so the game sees them in different frames.
    for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
      engine::Input::Current().FeedTouch(0, phase, middle);
      Step();
    }
  }
  static std::string CurrentLayer() {
    const auto layers = framework::ZarnFramework::GetSystem<framework::VornControllerSystem>();
    const auto layer = layers ? layers->GetLastLayer() : nullptr;
    return layer ? layer->LayerType() : "";
  }

  static constexpr const char* Phone = "127.0.0.2";

  // mkdtemp replaces the six X in place and therefore needs a writable buffer. The folder comes
  // first, because m_Web is built from its path.
  std::string m_Folder = [] {
    std::string name = testing::TempDir() + "program-XXXXXX";
    return std::string(mkdtemp(name.data()));
  }();
  peer::WebPeer m_Web{m_Folder + "/web"};
  net::MemoryNetwork m_Network;
  // Holds a pointer to m_Network when in memory, so the network is declared before it and outlives
  // it.
  peer::GameServers m_Servers;
  std::chrono::milliseconds m_Pause{0};  // for the real transport
  double m_Frame = 0.02;
  std::string m_Log;
  std::optional<engine::Application> m_Game;
  std::optional<engine::Application::Scope> m_Scope;

 private:
  static engine::Vector2 MiddleOf(engine::Object& element) {
    const auto corners = engine::RectOf(element).WorldCorners();
    return {(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2};
  }

  static bool IsWithin(const engine::Object& element, const engine::Object& other) {
    // An element counts as within itself. Going past the root ends at null, which means no.
    const engine::Object* at = &element;
    while (at != nullptr && at != &other) at = at->Parent().Get();
    return at != nullptr;
  }

  // Initialized after m_Servers, so the constructor has to choose the network by its parameter and
  // not by this field.
  bool m_IsInMemory;
};

}  // namespace boot
