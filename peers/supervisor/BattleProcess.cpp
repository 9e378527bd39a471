/*
 * Offers two ways to run battle servers behind one interface: as child processes or as
 * applications within this process. A launcher keeps its options and builds a new BattleProcess
 * for each list of arguments. After that, Update is called every frame until it returns an exit
 * code. A child runs by itself and is only observed, while a server in memory advances through
 * Update and has already loaded when its constructor returns.
 */
#include "BattleProcess.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <stdexcept>
#include <thread>

#include "../Processes.h"
#include "engine/core/Application.h"
#include "engine/core/Scene.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnBaseLayer.h"
#include "net/transport/MemoryNetwork.h"

namespace peer {
namespace {

class ChildProcess : public BattleProcess {
 public:
  explicit ChildProcess(std::vector<std::string> commandLine) {
    // execv wants pointers to the words and a null at the end. They point into commandLine, which
    // must stay unchanged from here on. All this is done before fork, since the child of a program
    // with several threads should do little before execv.
    std::vector<char*> words;
    for (std::string& word : commandLine) words.push_back(word.data());
    words.push_back(nullptr);
    // Checked before fork, because afterwards a failure could only show as an exit code.
    if (access(words[0], X_OK) != 0)
      throw std::runtime_error("the program " + commandLine[0] + " is missing; build it first");
    m_Id = fork();
    if (m_Id < 0) throw std::runtime_error("the system cannot start another process");
    // The parent leaves here; the rest runs in the child alone.
    if (m_Id > 0) return;
    // Linux sends the child this signal when the thread that started it ends, even by a crash. The
    // setting survives execv.
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    // Closes the supervisor's sockets. Otherwise the match would keep their ports in use.
    closefrom(STDERR_FILENO + 1);
    execv(words[0], words.data());
    // Reached only if execv fails. Unlike exit, _exit does not flush the output buffers copied
    // from the parent or run its exit handlers.
    _exit(127);
  }
  // Gives the process a moment to write the reason of its end to the log.
  ~ChildProcess() override {
    // Once the end has been collected, the system may give the id to another process, which must
    // not get a signal.
    if (m_ExitCode) return;
    kill(m_Id, SIGTERM);
    // Waits up to two seconds, 100 times 20 milliseconds. Update also collects the exit code.
    for (int wait = 0; wait < 100 && !Update(0); ++wait)
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
    if (m_ExitCode) return;
    kill(m_Id, SIGKILL);
    // Collects the killed process, which would otherwise remain as a zombie.
    waitpid(m_Id, nullptr, 0);
  }

  std::optional<int> Update(double) override {
    int status = 0;
    // With WNOHANG, waitpid returns 0 while the child runs. It reports an end only once, so the
    // code is kept for later calls.
    if (!m_ExitCode && waitpid(m_Id, &status, WNOHANG) == m_Id) {
      // An end by a signal is reported as in a shell: SIGKILL, number 9, gives 137.
      m_ExitCode = WIFEXITED(status) ? WEXITSTATUS(status) : 128 + WTERMSIG(status);
    }
    return m_ExitCode;
  }

  bool SendsFrom(uint16_t port) const override { return HasSocket(m_Id, "udp", port); }

 private:
  pid_t m_Id = 0;
  std::optional<int> m_ExitCode;
};

class InMemoryProcess : public BattleProcess {
 public:
  InMemoryProcess(const InMemoryOptions& options, std::vector<std::string> arguments)
      : m_Application(
            {.ContentFolders = options.ContentFolders, .Arguments = std::move(arguments)}) {
    engine::Application::Scope scope(m_Application);
    if (options.OnCreated) options.OnCreated(m_Application);
    if (options.Network != nullptr) options.Network->Join();
    engine::Scenes::Current().Load("Scene/Start", engine::SceneMode::Single);
    Load();
    // If the server has quit while loading, OnLoaded is left out and the first Update returns the
    // exit code.
    if (options.OnLoaded && !m_Application.IsQuitting()) options.OnLoaded(m_Application);
  }

  std::optional<int> Update(double seconds) override {
    if (!m_Application.IsQuitting()) m_Application.Step(seconds);
    // Asked again after the step, so that an end during this frame is reported at once.
    return m_Application.IsQuitting() ? std::optional(m_Application.ExitCode()) : std::nullopt;
  }

 private:
  static bool HasLoaded() {
    const auto layers = framework::ZarnFramework::GetSystem<framework::VornControllerSystem>();
    const auto layer = layers ? layers->GetLastLayer() : nullptr;
    return layer && layer->LayerType().ends_with("VornControllerBattleGroundServer");
  }

  // Downloads and worker threads take real time. The server therefore runs on its own until they
  // are done, so that the match begins at the same simulated time on every machine.
  void Load() {
    using Clock = std::chrono::steady_clock;
    const auto limit = Clock::now() + std::chrono::minutes(1);
    while (!HasLoaded() && !m_Application.IsQuitting()) {
      if (Clock::now() > limit) throw std::runtime_error("the battle server does not load");
      // Each step simulates 0.02 seconds, however long it really takes. Only the limit of one
      // minute follows the real clock.
      m_Application.Step(0.02);
      std::this_thread::yield();
    }
  }

  engine::Application m_Application;
};

std::vector<std::string> Joined(std::vector<std::string> first,
                                const std::vector<std::string>& second) {
  first.insert(first.end(), second.begin(), second.end());
  return first;
}

}  // namespace

BattleLauncher LaunchProcesses(std::string program, std::vector<std::string> arguments) {
  return [program = std::move(program), arguments](const std::vector<std::string>& more) {
    // Yields the program, then the supervisor's words, then the given arguments.
    return std::make_unique<ChildProcess>(Joined(Joined({program}, more), arguments));
  };
}

BattleLauncher LaunchInMemory(InMemoryOptions options) {
  return [options = std::move(options)](std::vector<std::string> more) {
    // Here the supervisor's arguments come last, the other way round than in LaunchProcesses.
    return std::make_unique<InMemoryProcess>(options, Joined(options.Arguments, more));
  };
}

}  // namespace peer
