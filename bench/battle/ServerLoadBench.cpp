/*
 * Measures the CPU time that a server process needs for a hundred clients on local UDP. Every
 * datagram passes a relay, which notes its size, so that the same traffic can be replayed through
 * bare sockets as a baseline. The benchmark starts the server, lets the crowd settle, reads the
 * child's usage from /proc, plays for twenty seconds in ticks of five milliseconds, and reads the
 * usage again. Datagrams move only when the relay's Pass is called, so every loop that waits for
 * the server has to call it.
 */
#include <arpa/inet.h>
#include <benchmark/benchmark.h>
#include <sys/socket.h>
#include <time.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <numeric>

#include "../../tests/battle/ServerProcess.h"
#include "../../tests/battle/server/Requests.h"

namespace battle {
namespace {

using Clock = std::chrono::steady_clock;

// User ids run from 1 to this number. It has to be even, because neighbouring ids form pairs.
constexpr int32_t Players = 100;
constexpr int Seconds = 20;

double ThreadSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// A UDP socket on this machine, with a port of its own.
class Socket {
 public:
  Socket() {
    // Port 0 lets the system choose a free one, which Port() reads back.
    const sockaddr_in any = At(0);
    bind(m_Handle, reinterpret_cast<const sockaddr*>(&any), sizeof any);
  }
  // A copy would close the same handle twice.
  Socket(const Socket&) = delete;
  ~Socket() { close(m_Handle); }

  static sockaddr_in At(uint16_t port) {
    return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
  }
  uint16_t Port() const {
    sockaddr_in self{};
    socklen_t size = sizeof self;
    getsockname(m_Handle, reinterpret_cast<sockaddr*>(&self), &size);
    return ntohs(self.sin_port);
  }
  // Returns the size of the next datagram and its sender. -1 if none has arrived.
  ssize_t Receive(std::span<char> bytes, sockaddr_in& sender) const {
    socklen_t size = sizeof sender;
    // Does not wait, so that callers can empty the socket in a loop.
    return recvfrom(m_Handle, bytes.data(), bytes.size(), MSG_DONTWAIT,
                    reinterpret_cast<sockaddr*>(&sender), &size);
  }
  void Send(std::span<const char> bytes, const sockaddr_in& target) const {
    sendto(m_Handle, bytes.data(), bytes.size(), 0, reinterpret_cast<const sockaddr*>(&target),
           sizeof target);
  }

 private:
  int m_Handle = socket(AF_INET, SOCK_DGRAM, 0);
};

// Forwards the datagrams between the server and its clients, and notes their sizes.
class Relay {
 public:
  // Returns the port at which one more client can reach the server.
  uint16_t Open(uint16_t server) {
    // All lines share this address, so every call has to name the same server.
    m_Server = Socket::At(server);
    // A line for each client gives it a sender port of its own, by which the server can tell the
    // clients apart.
    return m_Lines.emplace_back(std::make_unique<Line>())->Near.Port();
  }
  // Learns the client's address from its datagrams, so a client has to send something before an
  // answer can reach it.
  void Pass() {
    char bytes[2048];
    sockaddr_in sender;
    for (const auto& line : m_Lines) {
      // An empty datagram has size 0 and is forwarded too. Only -1 ends the loop.
      for (ssize_t size; (size = line->Near.Receive(bytes, line->Client)) >= 0;) {
        line->Far.Send({bytes, std::size_t(size)}, m_Server);
        ToServer.push_back(size);
      }
      for (ssize_t size; (size = line->Far.Receive(bytes, sender)) >= 0;) {
        line->Near.Send({bytes, std::size_t(size)}, line->Client);
        ToClients.push_back(size);
      }
    }
  }

  std::vector<std::size_t> ToServer, ToClients;

 private:
  // Near faces the client, Far the server.
  struct Line {
    Socket Near, Far;
    sockaddr_in Client{};
  };
  // Pointers, because a Socket can be neither copied nor moved when the vector grows.
  std::vector<std::unique_ptr<Line>> m_Lines;
  sockaddr_in m_Server{};
};

// Returns the CPU time for sending the same datagrams through plain sockets, fifty times a second.
double SecondsOfPlainSockets(const Relay& relay) {
  const Socket server, client;
  const sockaddr_in toServer = Socket::At(server.Port()), toClient = Socket::At(client.Port());
  constexpr int Frames = Seconds * 50;
  std::vector<char> bytes(2048);
  sockaddr_in sender;
  // Rounds both ends of a share down, so that no size is lost or sent twice: 2500 sizes over 1000
  // frames give shares of 2, 3, 2, 3 and so on.
  const auto share = [](const std::vector<std::size_t>& sizes, int frame) {
    return std::span(sizes).subspan(
        sizes.size() * frame / Frames,
        sizes.size() * (frame + 1) / Frames - sizes.size() * frame / Frames);
  };
  double seconds = 0;
  for (int frame = 0; frame < Frames; ++frame) {
    for (const std::size_t size : share(relay.ToServer, frame))
      client.Send({bytes.data(), size}, toServer);
    // Only the server's half is timed: receiving the requests and sending the answers. The
    // client's socket is emptied afterwards, so that its buffer does not fill up.
    const double before = ThreadSeconds();
    while (server.Receive(bytes, sender) >= 0) continue;
    for (const std::size_t size : share(relay.ToClients, frame))
      server.Send({bytes.data(), size}, toClient);
    seconds += ThreadSeconds() - before;
    while (client.Receive(bytes, sender) >= 0) continue;
  }
  return seconds;
}

// The CPU time of all threads of the only child process, and the number of times they woke up.
struct Usage {
  double Seconds = 0;
  double WakeUps = 0;

  // Has to run on the thread that started the server, because the list names only the children of
  // the calling thread.
  static Usage OfServer() {
    std::string child;
    std::ifstream("/proc/thread-self/children") >> child;
    Usage usage;
    for (const auto& thread : std::filesystem::directory_iterator("/proc/" + child + "/task")) {
      double nanoseconds = 0;
      // The first number in this file is the thread's time on the CPU.
      std::ifstream(thread.path() / "schedstat") >> nanoseconds;
      usage.Seconds += nanoseconds * 1e-9;
      std::ifstream status(thread.path() / "status");
      for (std::string word; status >> word;) {
        double count = 0;
        // A voluntary switch means that the thread went to sleep, so each one stands for a
        // wake-up.
        if (word == "voluntary_ctxt_switches:" && status >> count) usage.WakeUps += count;
      }
    }
    return usage;
  }
};

// Pairs of enemies, spread over the map. Each player steers 25 times a second, attacks the other
// one twice a second, and sends requests that the server answers at once.
class Crowd {
 public:
  explicit Crowd(ServerProcess& server) : m_Server(server) {
    for (int32_t userId = 1; userId <= Players; ++userId) {
      ScriptedClient& client = server.Client(userId);
      const int pair = (userId - 1) / 2;
      net::DropoutInformRequest drop;
      // Both players of a pair drop at the same place, ten pairs to a row. Users 47 and 48 are
      // pair 23 and drop at (86, 110).
      drop.DropPosition =
          engine::New<net::Position>(20 + 22 * float(pair % 10), 40 + 35 * float(pair / 10));
      client.Send(drop);
    }
    // A second loop, so that everybody has asked to drop before the first wait.
    for (int32_t userId = 1; userId <= Players; ++userId) {
      server.Client(userId).Await<net::DropoutResponse>();
      net::DebugingToolRequest invincible;
      invincible.Command = "setinvincible";
      invincible.IsTrue = true;
      server.Client(userId).Send(invincible);
    }
  }

  // Does what one client does in one of its 25 steps per second.
  void Act(int32_t userId, int moment) {
    ScriptedClient& client = m_Server.Client(userId);
    // The direction changes every five steps, or 0.2 seconds, so that partners stay close to each
    // other.
    client.Move(moment % 10 < 5 ? 1.0F : -1.0F, 0);
    // An odd id attacks the next one and an even id the one before, so 7 and 8 attack each other.
    if (moment % 12 == 0) client.Attack(userId % 2 == 0 ? userId - 1 : userId + 1);
    // Once a second. The answer has to arrive before the next request, which overwrites the time.
    if (moment % 25 == 5) {
      client.Send(net::SortItemRequest());
      m_AskedAt[std::size_t(userId)] = Clock::now();
    }
  }
  void Listen(int32_t userId) {
    ScriptedClient& client = m_Server.Client(userId);
    client.Update();
    if (!client.Received<net::SortItemResponse>().empty()) {
      RoundTrips.push_back(
          std::chrono::duration<double>(Clock::now() - m_AskedAt[std::size_t(userId)]).count());
    }
    // Several clients may hear of the same hit, so only the one who made it counts it.
    for (const auto& hit : client.Received<net::HitBroadcast>()) Hits += hit.CasterId == userId;
    for (const auto& step : client.Received<net::MoveCommandBroadcast>()) {
      Steps += step.UserId != userId;
    }
    // Comes last, so that the next call does not count the same messages again.
    client.Forget();
  }

  // Includes the time in the relay and the wait for the next Listen, not just the server's delay.
  std::vector<double> RoundTrips;  // seconds
  int Hits = 0;
  int Steps = 0;  // of the other players

 private:
  ServerProcess& m_Server;
  // Indexed by user id, so place 0 stays unused.
  std::array<Clock::time_point, Players + 1> m_AskedAt;
};

void HundredClientsOfAServer(benchmark::State& state) {
  for (auto _ : state) {
    ChangedTables tables;
    tables.Configure("PARACHUTE_DELAY_TIME", "1");
    tables.Configure("MAX_BOT_GENERATE", "0");
    tables.Configure("SAFE_ZONE_START_COUNTDOWN", "600");
    tables.SetOnMap("max_player", Players);
    std::vector<int32_t> userIds(Players);
    std::iota(userIds.begin(), userIds.end(), 1);
    // Declared before the server, whose callbacks refer to it.
    Relay relay;
    ServerProcess server(tables, userIds,
                         {.Route = [&](uint16_t port) { return relay.Open(port); },
                          .OnFrame = [&] { relay.Pass(); }});
    Crowd crowd(server);
    server.RunFor(5);

    // Drops the traffic of the start, so that the baseline replays only what belongs to the
    // measured time.
    relay.ToServer.clear();
    relay.ToClients.clear();
    const Usage before = Usage::OfServer();
    const auto start = Clock::now();
    for (int tick = 0; tick < Seconds * 200; ++tick) {
      // Waiting for fixed times, instead of a fixed span, keeps delays from adding up over the
      // 4000 ticks.
      std::this_thread::sleep_until(start + tick * std::chrono::milliseconds(5));
      for (int32_t userId = 1; userId <= Players; ++userId) {
        // Every eighth tick is 40 milliseconds, which makes 25 steps a second. Adding the id
        // spreads the load: ids 8, 16 and so on act in tick 0, ids 7, 15 and so on in tick 1.
        if ((tick + userId) % 8 == 0) crowd.Act(userId, (tick + userId) / 8);
        crowd.Listen(userId);
      }
      // Sends off what the clients said in this tick. They hear the answers in the next tick at
      // the earliest.
      relay.Pass();
    }
    const double took = std::chrono::duration<double>(Clock::now() - start).count();
    const Usage after = Usage::OfServer();
    const double used = after.Seconds - before.Seconds;
    // An idle crowd would make the server look cheap. At least 500 hits and 2000 steps are
    // expected, while the clients send about 4000 attacks.
    if (crowd.Hits < Players * Seconds / 4 || crowd.Steps < Players * Seconds) {
      state.SkipWithError("the clients do not walk and hit");
    }
    // Sorted for the percentile below: of 2000 round trips, it reads the one at index 1900.
    std::ranges::sort(crowd.RoundTrips);
    state.SetIterationTime(used);
    state.counters["core_share"] = used / took;
    state.counters["over_plain_sockets"] = used / SecondsOfPlainSockets(relay);
    state.counters["wake_ups_per_s"] = (after.WakeUps - before.WakeUps) / took;
    state.counters["datagrams_per_s"] =
        double(relay.ToServer.size() + relay.ToClients.size()) / took;
    state.counters["round_trip_ms"] =
        std::accumulate(crowd.RoundTrips.begin(), crowd.RoundTrips.end(), 0.0) /
        double(crowd.RoundTrips.size()) * 1000;
    state.counters["p95_ms"] = crowd.RoundTrips[crowd.RoundTrips.size() * 95 / 100] * 1000;
    state.counters["hits"] = crowd.Hits;
    state.counters["steps_seen"] = crowd.Steps;
  }
}
BENCHMARK(HundredClientsOfAServer)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace battle
