#include "GameServers.h"

#include "net/transport/MemoryNetwork.h"

namespace peer {

GameServers::GameServers(const GameServersOptions& options) : m_Accounts(options.AccountFile) {
  engine::Application::Scope scope(m_Application);
  if (options.Network != nullptr) options.Network->Join();
  m_Lobby.emplace(m_Accounts, options.LobbyPort, options.Password);
  m_Login.emplace(m_Accounts, m_Lobby->Port(), options.LoginPort, options.Password);
  m_Application.AddStep(engine::Phase::Arrivals, [this] {
    m_Login->Update();
    m_Lobby->Update();
  });
}

}  // namespace peer
