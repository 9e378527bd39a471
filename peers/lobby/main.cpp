#include <httplib.h>

#include <csignal>
#include <cstdio>
#include <exception>
#include <stdexcept>
#include <thread>

#include "../GameServers.h"
#include "Characters.h"
#include "engine/device/Files.h"

namespace {

volatile std::sig_atomic_t isAskedToEnd = 0;

void AskToEnd(int) {
  isAskedToEnd = 1;
}

peer::ServerTrouble ReadTrouble(const httplib::Request& request) {
  const auto number = [&](const char* name) {
    return request.has_param(name) ? std::stoi(request.get_param_value(name)) : 0;
  };
  return {.Delay = number("delay") / 1000.0,
          .IsSilent = number("silent") != 0,
          .IsGone = number("gone") != 0,
          .Status = number("status"),
          .Queue = number("queue"),
          .HandsOutWrongTokens = number("wrong") != 0};
}

// For people: curl '127.0.0.1:7300/trouble?status=1040012', at the port of the server that is to
// make trouble.
class Control {
 public:
  Control(engine::Application& application, peer::GameServer& server) {
    m_Http.Get("/trouble", [&](const httplib::Request& request, httplib::Response&) {
      application.Post([&server, trouble = ReadTrouble(request)] { server.Make(trouble); });
    });
    if (!m_Http.bind_to_port("127.0.0.1", server.Port())) {
      throw std::runtime_error("port " + std::to_string(server.Port()) + " is in use");
    }
    m_Thread = std::thread([this] { m_Http.listen_after_bind(); });
    while (!m_Http.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ~Control() {
    m_Http.stop();
    m_Thread.join();
  }

 private:
  httplib::Server m_Http;
  std::thread m_Thread;
};

}  // namespace

// peer_lobby, until it is interrupted: the login server, and the lobby behind it.
int main() {
  std::signal(SIGINT, &AskToEnd);
  std::signal(SIGTERM, &AskToEnd);
  try {
    const std::string folder = engine::TakeDataFolder("royale-peers");
    peer::GameServers servers({.Folder = folder, .LoginPort = 7300, .LobbyPort = 7100});
    servers.Lobby().Get<peer::Characters>().AsksNewcomers = true;
    engine::Application& application = servers.Application();
    application.SetTargetFrameRate(100);
    application.AddStep(engine::Phase::Arrivals, [&] {
      if (isAskedToEnd) application.Quit();
    });
    const Control login(application, servers.Login());
    const Control lobby(application, servers.Lobby());
    std::printf("Login on port 7300, lobby on port 7100; the accounts are in %s\n", folder.c_str());
    std::fflush(stdout);
    return application.Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
