/*
 * Turns the command line into one match and runs it to its end. Run divides the arguments at "--":
 * what stands before it becomes the parties, and the rest goes to the battle server. A step in the
 * application's loop updates the supervisor, whose callbacks print the events and finally quit the
 * loop with the exit code of the match. SIGINT and SIGTERM only set a flag that the same step
 * reads.
 */
#include <algorithm>
#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "SupervisorPeer.h"
#include "engine/core/Application.h"
#include "engine/text/Strings.h"
#include "framework/core/StartOptions.h"
#include "net/transport/Port.h"

namespace {

constexpr const char* Usage =
    "peer_supervisor PARTY... [-- ARGUMENTS OF THE BATTLE SERVER]\n"
    "A party is a list of user ids: peer_supervisor 1,2 3,4\n"
    "Several supervisors need different ports: peer_supervisor 1,2 -- -clientport 7401";

volatile std::sig_atomic_t isAskedToEnd = 0;

void AskToEnd(int) {
  isAskedToEnd = 1;
}

// The caller passes the same set for each party, so a repeated id is also refused across parties:
// 1,2 2,3 throws for user 2.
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

// An invalid port is reported by the server itself.
uint16_t ReadPort(const std::vector<std::string>& serverArguments, const char* name,
                  uint16_t otherwise) {
  const auto found = std::ranges::find(serverArguments, name);
  if (found == serverArguments.end() || found + 1 == serverArguments.end()) return otherwise;
  return net::TryParsePort(found[1]).value_or(otherwise);
}

int Run(const std::vector<std::string>& arguments) {
  const auto end = std::ranges::find(arguments, "--");
  // Without "--", end + 1 would lie past the end, so the range then starts at the end and is
  // empty.
  std::vector<std::string> serverArguments(end == arguments.end() ? end : end + 1, arguments.end());
  // Added before the content folders are looked up, so that this program and the server work with
  // the same package arguments.
  serverArguments.insert(serverArguments.end(), {"-package", "packages/server"});
  engine::Application application(
      {.ContentFolders = framework::FindContentFolders(serverArguments)});
  engine::Application::Scope scope(application);

  peer::MatchOrder order;
  order.Port = ReadPort(serverArguments, "-serverport", 0);
  std::set<int32_t> userIds;
  for (auto party = arguments.begin(); party != end; ++party) {
    const auto roomId = int32_t(order.Parties.size() + 1);
    order.Parties.push_back(peer::SupervisorPeer::MakeParty(roomId, ReadUserIds(*party, userIds)));
  }
  if (order.Parties.empty()) throw std::invalid_argument(Usage);
  order.OnReady = [](uint16_t port) { std::printf("The match takes players at port %d\n", port); };
  order.OnResult = [](const net::UserEndMatchData& result) {
    std::printf("User %d has earned %d experience\n", result.UserId, result.EarnedExp);
  };
  // The supervisor is declared after the application and is destroyed before it, so the reference
  // stays valid while the callback exists.
  order.OnEnded = [&](int exitCode) { application.Quit(exitCode); };

  // /proc/self/exe leads to the running program, so royale is found next to it from any working
  // directory.
  const auto programs = std::filesystem::canonical("/proc/self/exe").parent_path();
  peer::SupervisorPeer supervisor(peer::LaunchProcesses(programs / "royale", serverArguments),
                                  ReadPort(serverArguments, "-clientport", 7400));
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
  // Output into a pipe or a file would otherwise wait for a full buffer. Now each line appears at
  // once.
  std::setvbuf(stdout, nullptr, _IOLBF, 0);
  try {
    return Run({arguments + 1, arguments + count});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
