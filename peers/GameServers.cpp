/*
 * Builds the lobby and the login server in one application, which updates both in its arrivals
 * phase.
 */
#include "GameServers.h"

#include "net/transport/MemoryNetwork.h"

namespace peer {

GameServers::GameServers(const GameServersOptions& options)
    : m_Application({.ContentFolders = options.ContentFolders}),
      m_Books(options.Folder),
      m_Accounts(m_Books) {
  engine::Application::Scope scope(m_Application);
  if (options.Network != nullptr) options.Network->Join();
  // The lobby comes first because the login server needs its real port, which is unknown before if
  // the option is 0.
  m_Lobby.emplace(m_Accounts, m_Books, options.LobbyPort);
  m_Login.emplace(m_Accounts, m_Books, m_Lobby->Port(), options.LoginPort);
  m_Application.AddStep(engine::Phase::Arrivals, [this] {
    if (m_Login) m_Login->Update();
    if (m_Lobby) m_Lobby->Update();
  });
}

GameServers::~GameServers() {
  engine::Application::Scope scope(m_Application);
  m_Login.reset();
  m_Lobby.reset();
}

}  // namespace peer
