#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "SupervisorPeer.h"
#include "engine/core/Application.h"
#include "engine/text/Strings.h"
#include "net/transport/Port.h"

namespace {

constexpr const char* Usage =
    "peer_supervisor PARTY... [-- ARGUMENTS OF THE BATTLE SERVER]\n"
    "A party is a list of user ids: peer_supervisor 1,2 3,4";

volatile std::sig_atomic_t isAskedToEnd = 0;

void AskToEnd(int) {
  isAskedToEnd = 1;
}

std::vector<int32_t> ReadUserIds(const std::string& party, std::set<int32_t>& known) {
  std::vector<int32_t> userIds;
  for (const auto& word : engine::Split(party, ",")) {
    const auto userId = engine::TryParseInt(word);
    if (!userId || *userId <= 0) throw std::invalid_argument(Usage);
    if (!known.insert(*userId).second)
      throw std::invalid_argument("User " + std::to_string(*userId) + " can be in only one party");
    userIds.push_back(*userId);
  }
  return userIds;
}

// Returns 0 if the arguments contain no port. An invalid one is reported by the server itself.
uint16_t ReadPort(const std::vector<std::string>& serverArguments) {
  uint16_t port = 0;
  for (std::size_t i = 0; i + 1 < serverArguments.size(); ++i) {
    if (serverArguments[i] == "-serverport")
      port = net::TryParsePort(serverArguments[i + 1]).value_or(0);
  }
  return port;
}

int Run(const std::filesystem::path& self, const std::vector<std::string>& arguments) {
  engine::Application application;
  engine::Application::Scope scope(application);

  peer::MatchOrder order;
  std::set<int32_t> userIds;
  auto argument = arguments.begin();
  for (; argument != arguments.end() && *argument != "--"; ++argument) {
    const auto roomId = int32_t(order.Parties.size() + 1);
    order.Parties.push_back(
        peer::SupervisorPeer::MakeParty(roomId, ReadUserIds(*argument, userIds)));
  }
  if (order.Parties.empty()) throw std::invalid_argument(Usage);
  std::vector<std::string> serverArguments = {"-package", "packages/server"};
  if (argument != arguments.end()) {
    serverArguments.insert(serverArguments.end(), argument + 1, arguments.end());
  }

  order.Port = ReadPort(serverArguments);

  order.OnReady = [](uint16_t port) { std::printf("The match takes players at port %d\n", port); };
  order.OnResult = [](const net::UserEndMatchData& result) {
    std::printf("User %d has earned %d experience\n", result.UserId, result.EarnedExp);
  };
  order.OnEnded = [&](int exitCode) { application.Quit(exitCode); };

  peer::SupervisorPeer supervisor(
      peer::LaunchProcesses(self.parent_path() / "royale", serverArguments));
  supervisor.Order(std::move(order));
  application.SetTargetFrameRate(50);
  application.AddStep(engine::Phase::Arrivals, [&] {
    supervisor.Update();
    if (isAskedToEnd) application.Quit();
  });
  return application.Run();
}

}  // namespace

// Runs one match for the given parties and returns the exit code of the battle server.
int main(int count, char** arguments) {
  std::signal(SIGINT, &AskToEnd);
  std::signal(SIGTERM, &AskToEnd);
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  try {
    return Run(arguments[0], {arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
