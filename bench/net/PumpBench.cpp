/*
 * Compares the processor time that a server needs for one round of player movements, once with the
 * bare transport library and once with the game's server module. A crowd of local connections
 * sends the moves, and a pump then takes in what has arrived and sends the answers. Both variants
 * go through the same loop, which times only the pump. The server has to listen before the crowd
 * is made, because the crowd connects to its port.
 */
#include <benchmark/benchmark.h>
#include <raknet/MessageIdentifiers.h>
#include <raknet/RakPeerInterface.h>
#include <time.h>

#include <chrono>
#include <thread>
#include <vector>

#include "../../tests/net/transport/Machine.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/map/MoveRecords.h"

namespace net {
namespace {

// The CPU time of this thread only. The threads of the transport library and of the players run at
// the same time.
double ProcessorSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

constexpr int Players = 50;

// The connections of fifty players, without a game behind them.
class Crowd {
 public:
  explicit Crowd(uint16_t port) {
    for (int i = 0; i < Players; ++i) {
      RakNet::RakPeerInterface* peer = RakNet::RakPeerInterface::GetInstance();
      RakNet::SocketDescriptor socket(0, nullptr);
      peer->Startup(1, &socket, 1);
      peer->Connect("127.0.0.1", port, nullptr, 0);
      m_Peers.push_back(peer);
    }
  }
  ~Crowd() {
    for (RakNet::RakPeerInterface* peer : m_Peers) RakNet::RakPeerInterface::DestroyInstance(peer);
  }
  // Each player sends one movement. Returns when all packets have arrived.
  void Move() {
    BitStream stream;
    // The first byte has to be the value that PumpBareRakNet compares with data[0], or it would
    // count no moves.
    stream.WriteByte(134 + 32);
    stream.WriteByte(1);
    MoveCommandRequest request;
    request.Direction = engine::New<Position>(0.6f, -0.8f);
    request.WriteToBitStream(stream);
    for (RakNet::RakPeerInterface* peer : m_Peers) {
      while (RakNet::Packet* packet = peer->Receive()) peer->DeallocatePacket(packet);
      peer->Send(reinterpret_cast<const char*>(stream.Bytes().data()), int(stream.Bytes().size()),
                 IMMEDIATE_PRIORITY, RELIABLE_ORDERED, 0, RakNet::SystemAddress(), true);
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(30));
  }

 private:
  std::vector<RakNet::RakPeerInterface*> m_Peers;
};

MoveCommandBroadcast Answer(const Shared<Position>& direction) {
  MoveCommandBroadcast broadcast;
  broadcast.UserPosition = broadcast.Direction = direction;
  return broadcast;
}

template <class Pump>
void Measure(benchmark::State& state, uint16_t port, Pump pump) {
  Crowd crowd(port);
  // Connect only starts a connection, so these untimed rounds let the players join before the
  // measurement. Each Move sleeps for 30 ms, so they take at least 600 ms.
  for (int i = 0; i < 20; ++i) {
    crowd.Move();
    pump();
  }
  int64_t moves = 0;
  for (auto _ : state) {
    crowd.Move();
    const double start = ProcessorSeconds();
    moves += pump();
    state.SetIterationTime(ProcessorSeconds() - start);
  }
  // The average is 50 if every player's move arrives in its round. With a lower number, the
  // measured time covers less work.
  state.counters["moves"] = benchmark::Counter(double(moves), benchmark::Counter::kAvgIterations);
}

// The time that the transport library alone needs to receive and send the same packets.
void PumpBareRakNet(benchmark::State& state) {
  RakNet::RakPeerInterface* peer = RakNet::RakPeerInterface::GetInstance();
  peer->SetMaximumIncomingConnections(Players);
  RakNet::SocketDescriptor socket(0, nullptr);
  peer->Startup(Players, &socket, 1);
  std::vector<RakNet::SystemAddress> players;
  BitStream answer;
  answer.WriteUshort(0);  // the message's header
  Answer(engine::New<Position>()).WriteToBitStream(answer);
  Measure(state, peer->GetMyBoundAddress().GetPort(), [&] {
    int moves = 0;
    while (RakNet::Packet* packet = peer->Receive()) {
      if (packet->data[0] == ID_NEW_INCOMING_CONNECTION) players.push_back(packet->systemAddress);
      if (packet->data[0] == 134 + 32) {
        ++moves;
        for (const RakNet::SystemAddress& player : players) {
          // The sender gets no answer. With 50 connected players, a full round is 50 moves and 50
          // * 49 = 2450 sends.
          if (player == packet->systemAddress) continue;
          peer->Send(reinterpret_cast<const char*>(answer.Bytes().data()),
                     int(answer.Bytes().size()), HIGH_PRIORITY, UNRELIABLE_SEQUENCED, 0, player,
                     false);
        }
      }
      peer->DeallocatePacket(packet);
    }
    return moves;
  });
  RakNet::RakPeerInterface::DestroyInstance(peer);
}

void PumpServerModule(benchmark::State& state) {
  Machine server(true);
  server.Config->ConnectionPassword = "";
  server.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", 0));
  server.Start();
  uint16_t port = 0;
  server.Run([&] {
    server.Server->Connect(0, 0, nullptr);
    // The port is taken from the server's log. The 5 skips the length of "port ", and stoi reads
    // the digits up to the first other character.
    port = uint16_t(std::stoi(server.Log.substr(server.Log.find("port ") + 5)));
  });
  const auto manager = server.Server->GetManager<Navigation::ServerManager>();
  int moves = 0;
  manager->SetCallBack<MoveCommandRequest>(
      Navigation::MessageId::MoveCommandRequest,
      [&](const Shared<MoveCommandRequest>& request, const SystemAddress& sender) {
        ++moves;
        manager->BroadcastData(Navigation::MessageId::MoveCommandBroadcast, sender,
                               Answer(request->Direction), Reliability::UnreliableSequenced);
      });
  Measure(state, port, [&] {
    server.Run([&] { server.Server->UpdateModule(); });
    // Hands over the count and sets it to zero, so that no move counts in two rounds.
    return std::exchange(moves, 0);
  });
}

// The manual time leaves out the 30 ms that each round sleeps, so the number of rounds is fixed.
// Sixty of them sleep for 1.8 seconds in all.
BENCHMARK(PumpBareRakNet)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(60);
BENCHMARK(PumpServerModule)->UseManualTime()->Unit(benchmark::kMicrosecond)->Iterations(60);

}  // namespace
}  // namespace net
