#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Application;
}
namespace net {
class MemoryNetwork;
}

namespace peer {

// A running battle server. Destroying it ends it.
class BattleProcess {
 public:
  virtual ~BattleProcess() = default;

  // Once a frame. Returns the exit code when the server has ended.
  virtual std::optional<int> Update(double seconds) = 0;
};

// Starts a battle server with these arguments; throws where it cannot.
using BattleLauncher = std::function<std::unique_ptr<BattleProcess>(std::vector<std::string>)>;

// Battle servers as processes of the program at the path, which end with the process that started
// them. The arguments go behind those of the supervisor, so they win.
BattleLauncher LaunchProcesses(std::string program, std::vector<std::string> arguments);

struct InMemoryOptions {
  net::MemoryNetwork* Network = nullptr;  // none: the real one
  std::vector<std::string> ContentFolders = {"packages/server", "content"};
  std::vector<std::string> Arguments;  // {"-metadataurl", web.Address() + "/masterdata"}
  // Called with each server's application current: before its first frame, and once its tables are
  // loaded, which is the moment to change its GameConfigModel.
  std::function<void(engine::Application&)> OnCreated;
  std::function<void(engine::Application&)> OnLoaded;
};

// Battle servers as applications in this process, stepped with the supervisor's frames. Loading
// takes none of that time. A server that has ended stays in memory as long as its supervisor.
BattleLauncher LaunchInMemory(InMemoryOptions options);

}  // namespace peer
