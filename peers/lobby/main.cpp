/*
 * Runs a login server and a lobby in one process and lets HTTP requests from the same machine
 * steer them. main reads the options, claims the account folder, builds the servers, configures
 * the lobby and then stays in the application loop until a signal arrives. HTTP requests are
 * handled on threads of their own, so they do not touch the servers directly but post their work
 * to the application. The lobby is configured before the control ports open, so that no command
 * meets it half set up.
 */
#include <httplib.h>

#include <csignal>
#include <cstdio>
#include <exception>
#include <filesystem>
#include <future>
#include <map>
#include <random>
#include <span>
#include <stdexcept>
#include <thread>

#include "../GameServers.h"
#include "Calendars.h"
#include "Characters.h"
#include "Conduct.h"
#include "Grants.h"
#include "Mailbox.h"
#include "Marketplace.h"
#include "Matches.h"
#include "Matchmaking.h"
#include "Onboarding.h"
#include "Periods.h"
#include "engine/device/Files.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "framework/core/StartOptions.h"
#include "net/transport/Port.h"

namespace {

// A signal can interrupt the program at any instruction, and this is the type that C++ lets a
// handler write. The step in main polls it.
volatile std::sig_atomic_t isAskedToEnd = 0;

void AskToEnd(int) {
  isAskedToEnd = 1;
}

// A missing parameter counts as 0. std::stoi throws if the text does not begin with a number, but
// takes "12abc" as 12.
int ReadNumber(const httplib::Request& request, const char* name) {
  return request.has_param(name) ? std::stoi(request.get_param_value(name)) : 0;
}

// The result is complete: whatever the address leaves out becomes 0 or false, and nothing is
// carried over from an earlier request. The delay is divided, so delay=1500 gives 1.5.
peer::ServerTrouble ReadTrouble(const httplib::Request& request) {
  const auto number = [&](const char* name) { return ReadNumber(request, name); };
  return {.Delay = number("delay") / 1000.0,
          .IsSilent = number("silent") != 0,
          .IsGone = number("gone") != 0,
          .Status = number("status"),
          .Queue = number("queue"),
          .HandsOutWrongTokens = number("wrong") != 0};
}

void MoveOn(peer::LobbyPeer& lobby, int days) {
  lobby.Do([&] { lobby.Get<peer::Periods>().MoveOn(days); });
}

// A missing port and one that cannot be parsed end in the same exception, which Execute turns into
// status 400.
std::string Join(peer::LobbyPeer& lobby, const httplib::Params& parameters) {
  const auto port = parameters.find("port");
  const auto number = port == parameters.end() ? std::nullopt : net::TryParsePort(port->second);
  if (!number) throw std::invalid_argument("Name the port of a match, as in port=20000");
  return "Players on their way to the match: " +
         std::to_string(lobby.Get<peer::Matchmaking>().SendAllTo(*number));
}

// A command gets the parameters of the address and returns a message to show. It throws
// std::invalid_argument if they are wrong.
using Command = std::string (*)(peer::LobbyPeer&, const httplib::Params&);
using CommandAnswer = std::pair<int, std::string>;  // an HTTP status and a message

// Wrong parameters are caught inside the call, so that Do sees a normal return and the 400 gets
// out as the answer. If Do itself reports a refusal, the answer is dropped even if the command has
// already filled in 200, because it would announce a change that was not kept.
CommandAnswer Execute(Command command, peer::LobbyPeer& lobby, const httplib::Params& parameters) {
  CommandAnswer answer;
  const int32_t refusal = lobby.Do([&] {
    try {
      answer = {200, command(lobby, parameters)};
    } catch (const std::invalid_argument& error) {
      answer = {400, error.what()};
    }
  });
  return refusal == 0 ? answer : CommandAnswer(507, "The change cannot be saved");
}

// Accepts commands by HTTP. Simulate errors at the port of the server concerned: curl
// '127.0.0.1:7300/trouble?status=1040012'. The others work at both ports: curl
// '127.0.0.1:7300/grant?player=Anna&currency2=500'.
class Control {
 public:
  // The handlers keep references to both arguments, which must therefore outlive this object. They
  // are registered before the thread starts to listen.
  Control(peer::GameServers& servers, peer::GameServer& server) {
    engine::Application& application = servers.Application();
    // The parameters are read here, because the request only lives as long as the handler. The
    // posted calls carry plain values. Nobody waits for them, so the reply does not tell whether
    // they have run.
    m_Http.Get("/trouble", [&](const httplib::Request& request, httplib::Response&) {
      application.Post([&server, trouble = ReadTrouble(request)] { server.Make(trouble); });
      const int days = ReadNumber(request, "days");
      if (days > 0) application.Post([&servers, days] { MoveOn(servers.Lobby(), days); });
    });
    Serve("/grant", &peer::Grant, servers);
    Serve("/join", &Join, servers);
    // HTTP uses TCP and the game's RakNet transport UDP, so both can have the same port number.
    // Binding here and not in the new thread lets a failure reach main as an exception.
    if (!m_Http.bind_to_port("127.0.0.1", server.Port())) {
      throw std::runtime_error("port " + std::to_string(server.Port()) +
                               " is in use; another peer_lobby may be running");
    }
    // listen_after_bind blocks until the server is stopped and so needs its own thread. The
    // constructor waits until it runs, because a stop that comes earlier would have no effect and
    // the destructor would then hang in join.
    m_Thread = std::thread([this] { m_Http.listen_after_bind(); });
    while (!m_Http.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // The thread must be joined before the members go, since destroying a std::thread that is still
  // joinable terminates the program.
  ~Control() {
    m_Http.stop();
    m_Thread.join();
  }

 private:
  // Connects two threads: the posted call runs the command and fills the promise, while the HTTP
  // thread waits for the future. Both share the promise, because the HTTP side may give up first
  // and the late call still needs something to write to.
  void Serve(const char* path, Command command, peer::GameServers& servers) {
    m_Http.Get(path, [=, &servers](const httplib::Request& request, httplib::Response& response) {
      const auto answer = std::make_shared<std::promise<CommandAnswer>>();
      servers.Application().Post([&servers, command, answer, parameters = request.params] {
        answer->set_value(Execute(command, servers.Lobby(), parameters));
      });
      auto result = answer->get_future();
      // Giving up does not withdraw the command. After a 503 it can still take effect once the
      // application gets to it.
      const bool isThere = result.wait_for(std::chrono::seconds(5)) == std::future_status::ready;
      const auto [status, text] = isThere ? result.get() : CommandAnswer(503, "The lobby is busy");
      response.status = status;
      response.set_content(text + "\n", "text/plain");
    });
  }

  httplib::Server m_Http;
  std::thread m_Thread;
};

constexpr const char* Usage =
    "peer_lobby [-loginport 7300] [-port 7100] [-web http://127.0.0.1:7080] [-folder FOLDER]\n"
    "           [-countdown SECONDS] [-cheats] [-notour] [-package FOLDER]\n"
    "  -folder     where accounts are stored\n"
    "  -countdown  the waiting time before each match\n"
    "  -cheats     allows the testers' console in matches\n"
    "  -notour     new players skip the tutorial and the tour of the hall\n"
    "  -package    files that replace the game's own, such as the network configuration";

// The options of the command line with their values.
class Options {
 public:
  // Only names that are already in m_Values are accepted. With "-port 7200 -cheats", the first
  // word takes the second as its value and "-cheats" becomes "on". A "-port" at the very end has
  // no value and leads to the usage text.
  explicit Options(std::span<char*> arguments) {
    for (std::size_t i = 0; i < arguments.size(); ++i) {
      const auto option = m_Values.find(arguments[i]);
      const bool isSwitch = option != m_Values.end() && option->second == Off;
      const bool isComplete = option != m_Values.end() && (isSwitch || i + 1 < arguments.size());
      if (!isComplete) throw std::invalid_argument(Usage);
      option->second = isSwitch ? "on" : arguments[++i];
    }
  }

  bool IsOn(const std::string& flag) const { return m_Values.at(flag) != Off; }
  const std::string& Text(const std::string& flag) const { return m_Values.at(flag); }
  // The range makes the cast lossless and excludes port 0.
  uint16_t Port(const std::string& flag) const { return uint16_t(Number(flag, 1, 65535)); }
  // Text that is no number and a number out of range end in the same message: 601 for -countdown
  // is answered with the range from 0 to 600.
  int32_t Number(const std::string& flag, int32_t least, int32_t most) const {
    const auto number = engine::TryParseInt(Text(flag));
    if (number && *number >= least && *number <= most) return *number;
    throw std::invalid_argument(engine::Format(
        "{0} takes a number from {1} to {2}, and not \"{3}\"", flag, least, most, Text(flag)));
  }

 private:
  static constexpr const char* Off = "off";  // the value of an option that was given without one

  // These defaults are also the list of known options. A new option needs an entry here, and the
  // default Off makes it a switch that takes no value.
  std::map<std::string, std::string> m_Values = {
      {"-loginport", "7300"}, {"-port", "7100"},    {"-web", "http://127.0.0.1:7080"},
      {"-folder", ""},        {"-countdown", "20"}, {"-cheats", Off},
      {"-notour", Off},       {"-package", ""}};
};

// New players create a character, and each match is a separate process of the game.
void SetUp(peer::LobbyPeer& lobby, std::vector<std::string> arguments, const Options& options) {
  const std::string& web = options.Text("-web");
  lobby.Get<peer::Characters>().AsksNewcomers = true;
  lobby.Get<peer::Onboarding>().TeachesNewcomers = !options.IsOn("-notour");
  lobby.Get<peer::Mailbox>().WelcomesNewcomers = true;
  lobby.Get<peer::Calendars>().IsOpen = true;
  lobby.Get<peer::Marketplace>().HasSchoolStall = true;
  lobby.Get<peer::Conduct>().UseResultsOf(web);
  lobby.Get<peer::Matches>().CountdownTime = float(options.Number("-countdown", 0, 600));
  arguments.insert(arguments.end(),
                   {"-package", "packages/server", "-metadataurl", web + "/masterdata", "-patchurl",
                    web + "/patches", "-apiurl", web});
  if (options.IsOn("-cheats")) arguments.emplace_back("-cheats");
  // On Linux this link leads to the running program, so that "royale" is found beside it whatever
  // the current folder is.
  const auto programs = std::filesystem::canonical("/proc/self/exe").parent_path();
  lobby.Get<peer::Matches>().UseLauncher(peer::LaunchProcesses(programs / "royale", arguments));
}

// Returns the folder of the accounts. Two lobbies would overwrite each other's changes, but the
// last one may only need a moment to end: about three seconds if it has 16 matches.
std::string TakeAccounts(std::string folder) {
  if (folder.empty()) folder = engine::DataFolder("royale-peers");
  std::filesystem::create_directories(folder);
  // Fifty tries with pauses of 100 milliseconds last about five seconds, which is longer than the
  // last lobby should need.
  for (int tries = 0; tries < 50; ++tries) {
    if (engine::TakeFolder(folder)) return folder;
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
  }
  throw std::runtime_error("Another peer_lobby uses the accounts in " + folder);
}

}  // namespace

// Runs the login server and the lobby until the program is interrupted.
int main(int count, char** values) {
  // Installed first, so that an interruption during the start is remembered and ends the loop as
  // soon as it runs.
  std::signal(SIGINT, &AskToEnd);
  std::signal(SIGTERM, &AskToEnd);
  try {
    const Options options(std::span(values, std::size_t(count)).subspan(1));
    std::vector<std::string> packages;
    if (!options.Text("-package").empty()) packages = {"-package", options.Text("-package")};
    // The initializers run in this order. The folder is thus claimed before GameServers exists and
    // can open the accounts.
    const peer::GameServersOptions places{.Folder = TakeAccounts(options.Text("-folder")),
                                          .ContentFolders = framework::FindContentFolders(packages),
                                          .LoginPort = options.Port("-loginport"),
                                          .LobbyPort = options.Port("-port")};
    peer::GameServers servers(places);
    engine::Application& application = servers.Application();
    {
      // Makes this application the current one for the seeding and the setup.
      const engine::Application::Scope scope(application);
      // Without a random seed, the same prizes would follow after every start.
      engine::Local<engine::Random>().Seed(int32_t(std::random_device()()));
      SetUp(servers.Lobby(), packages, options);
    }
    application.SetTargetFrameRate(100);
    // A signal handler may do very little, so it only sets the flag and the loop calls Quit from
    // here.
    application.AddStep(engine::Phase::Arrivals, [&] {
      if (isAskedToEnd) application.Quit();
    });
    // Declared last and so destroyed first: the HTTP threads end while the servers and the
    // application still exist.
    const Control login(servers, servers.Login());
    const Control lobby(servers, servers.Lobby());
    std::printf("Login on port %d, lobby on port %d; the accounts are in %s\n",
                servers.Login().Port(), servers.Lobby().Port(), places.Folder.c_str());
    // Output to a pipe or a file is buffered, and a program that waits for this line would not see
    // it yet.
    std::fflush(stdout);
    return application.Run();
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
  }
}
