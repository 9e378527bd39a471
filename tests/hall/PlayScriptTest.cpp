#include <gtest/gtest.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <regex>
#include <sstream>
#include <thread>

#include "../../peers/supervisor/BattleProcess.h"
#include "../FreePort.h"
#include "engine/device/Files.h"
#include "engine/text/Format.h"

namespace hall {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;

// Runs a copy of ./play with free ports and the real stand-ins. The copy builds nothing, and
// instead of the game it starts a process that only waits. Every program writes its process id to a
// file with its name.
class PlayScriptTest : public testing::Test {
 protected:
  PlayScriptTest() {
    const std::string web = std::to_string(tests::FreePort());
    const std::string login = std::to_string(tests::FreePort());
    const std::string lobby = std::to_string(tests::FreePort());
    std::string play = *engine::ReadWholeFile("play");
    // A pattern that does not occur leaves the text as it is, and the copy would then keep its
    // fixed port.
    play = std::regex_replace(play, std::regex("start 7080"), "start " + web);
    play = std::regex_replace(play, std::regex("start 7100"), "start " + lobby);
    Script("play", play);
    // Play puts the folder first in PATH, so this cmake is found before the real one.
    for (const char* idle : {"setup", "cmake", "build/build.ninja"}) Script(idle, "#!/bin/sh\n");

    const std::string programs = fs::canonical("/proc/self/exe").parent_path();
    Program("royale", "sleep 600");
    Program("peer_web", engine::Format("'{0}/peer_web' . {1}", programs, web));
    Program("peer_lobby", engine::Format("'{0}/peer_lobby' -folder . -loginport {1} -port {2}",
                                         programs, login, lobby));
  }
  ~PlayScriptTest() override { fs::remove_all(m_Folder); }

  // Runs ./play. The process ends when the result is destroyed.
  std::unique_ptr<peer::BattleProcess> Play() const {
    return peer::LaunchProcesses(
        "/usr/bin/env", {})({"XDG_RUNTIME_DIR=" + m_Folder,
                             "PATH=" + m_Folder + ":" + std::getenv("PATH"), m_Folder + "/play"});
  }
  // Signal 0 only asks whether a process exists. A missing file counts as 0, as the program has
  // not started yet.
  int Running(const std::string& program) const {
    std::istringstream ids(engine::ReadWholeFile(m_Folder + "/" + program + ".pids").value_or(""));
    int count = 0;
    for (pid_t id = 0; ids >> id;) count += kill(id, 0) == 0;
    return count;
  }
  int StandIns() const { return Running("peer_web") + Running("peer_lobby"); }
  // Gives up after 3000 pauses of 20 ms, about one minute.
  static bool Soon(const std::function<bool()>& condition) {
    for (int i = 0; i < 3000 && !condition(); ++i) std::this_thread::sleep_for(20ms);
    return condition();
  }

  // Initialized before the constructor's body, which already writes into this folder.
  std::string m_Folder = [] {
    std::string name = fs::temp_directory_path() / "play-XXXXXX";
    return std::string(mkdtemp(name.data()));
  }();

 private:
  void Script(const std::string& name, const std::string& text) const {
    const fs::path file = fs::path(m_Folder) / name;
    fs::create_directories(file.parent_path());
    engine::ReplaceFile(file, text);
    fs::permissions(file, fs::perms::owner_all);
  }
  void Program(const std::string& name, const std::string& command) const {
    // exec keeps the process id of the shell, so $$ is also the id of the command. Appending keeps
    // the ids of both games.
    Script("build/" + name,
           engine::Format("#!/bin/sh\necho $$ >>{0}.pids\nexec {1}\n", name, command));
  }
};

TEST_F(PlayScriptTest, TwoGamesShareTheStandInsWhichEndWithTheLastOfThem) {
  auto first = Play();
  auto second = Play();
  ASSERT_TRUE(Soon([&] { return Running("royale") == 2; }));
  EXPECT_EQ(StandIns(), 2);

  first.reset();
  std::this_thread::sleep_for(500ms);
  EXPECT_EQ(Running("royale"), 1);
  EXPECT_EQ(StandIns(), 2);

  second.reset();
  EXPECT_TRUE(Soon([&] { return StandIns() == 0; }));
}

TEST_F(PlayScriptTest, ASecondGameHasAFolderAndSoAnAccountOfItsOwn) {
  const auto takesTwo = [&] {
    setenv("XDG_DATA_HOME", m_Folder.c_str(), 1);
    // The first call locks the folder game, so the second has to move on to game-2.
    return engine::TakeDataFolder("game") == m_Folder + "/game" &&
           engine::TakeDataFolder("game") == m_Folder + "/game-2";
  };
  // Runs in a separate process, because both folders stay locked until a process ends.
  EXPECT_EXIT(_exit(takesTwo() ? 0 : 1), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace hall
