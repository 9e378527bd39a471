#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <stdexcept>

#include "SupervisorPeer.h"
#include "engine/core/Application.h"
#include "engine/text/Strings.h"

namespace {

constexpr const char* Usage =
    "peer_supervisor PARTY... [-- ARGUMENTS OF THE BATTLE SERVER]\n"
    "A party is a list of user ids: peer_supervisor 1,2 3,4";

volatile std::sig_atomic_t isAskedToEnd = 0;

void AskToEnd(int) {
  isAskedToEnd = 1;
}

std::vector<int32_t> ReadUserIds(const std::string& party) {
  std::vector<int32_t> userIds;
  for (const auto& word : engine::Split(party, ",")) {
    const auto userId = engine::TryParseInt(word);
    if (!userId || *userId <= 0) throw std::invalid_argument(Usage);
    userIds.push_back(*userId);
  }
  return userIds;
}

int Run(const std::filesystem::path& self, const std::vector<std::string>& arguments) {
  engine::Application application;
  engine::Application::Scope scope(application);

  peer::MatchOrder order;
  auto argument = arguments.begin();
  for (; argument != arguments.end() && *argument != "--"; ++argument) {
    const auto roomId = int32_t(order.Parties.size() + 1);
    order.Parties.push_back(peer::SupervisorPeer::MakeParty(roomId, ReadUserIds(*argument)));
  }
  if (order.Parties.empty()) throw std::invalid_argument(Usage);
  std::vector<std::string> serverArguments = {"-package", "packages/server"};
  if (argument != arguments.end()) {
    serverArguments.insert(serverArguments.end(), argument + 1, arguments.end());
  }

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

// peer_supervisor: runs one match for the given users, and ends with its battle server's exit code.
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
