#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Application.h"
#include "lobby/LobbyPeer.h"
#include "login/Accounts.h"
#include "login/LoginPeer.h"

namespace net {
class MemoryNetwork;
}

namespace peer {

struct GameServersOptions {
  std::string Folder;  // for accounts and profiles; if empty, they are lost at the end
  // The game's content, with its tables and the hall's floor. The common folder is the last one.
  std::vector<std::string> ContentFolders = {"content"};
  uint16_t LoginPort = 0;  // 0: any free one
  uint16_t LobbyPort = 0;
  net::MemoryNetwork* Network = nullptr;  // replaces the real network
};

// The login server and the lobby, in an application of their own. A test steps it together with the
// game's application.
class GameServers {
 public:
  explicit GameServers(const GameServersOptions& options = {});
  ~GameServers();

  void Step(double seconds) { m_Application.Step(seconds); }
  engine::Application& Application() { return m_Application; }
  LoginPeer& Login() { return *m_Login; }
  LobbyPeer& Lobby() { return *m_Lobby; }

 private:
  engine::Application m_Application;
  Books m_Books;
  Accounts m_Accounts;
  std::optional<LobbyPeer> m_Lobby;
  std::optional<LoginPeer> m_Login;
};

}  // namespace peer
