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

// A running battle server. The destructor ends it.
class BattleProcess {
 public:
  virtual ~BattleProcess() = default;

  // Call it every frame. Returns the exit code when the server has ended.
  virtual std::optional<int> Update(double seconds) = 0;
  // Whether the server itself sends from this port of this machine, and not another program.
  virtual bool SendsFrom(uint16_t /*port*/) const { return true; }
};

// Starts a battle server with these arguments. Throws if that fails.
using BattleLauncher = std::function<std::unique_ptr<BattleProcess>(std::vector<std::string>)>;

// Runs each battle server as a process of the given program. The processes end with this one. The
// given arguments come after those of the supervisor and override them.
BattleLauncher LaunchProcesses(std::string program, std::vector<std::string> arguments);

struct InMemoryOptions {
  net::MemoryNetwork* Network = nullptr;  // none: the real one
  std::vector<std::string> ContentFolders = {"packages/server", "content"};
  // For example {"-metadataurl", web.Address() + "/masterdata"}.
  std::vector<std::string> Arguments;
  // Called twice for each server, with its application as the current one: before its first frame,
  // and when its tables have been loaded. In the second call, GameConfigModel can be changed.
  std::function<void(engine::Application&)> OnCreated;
  std::function<void(engine::Application&)> OnLoaded;
};

// Runs the battle servers as applications in this process. They advance with the supervisor's
// frames, except while loading. A server that has ended stays in memory as long as its supervisor.
BattleLauncher LaunchInMemory(InMemoryOptions options);

}  // namespace peer
