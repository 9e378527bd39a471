#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/math/Random.h"
#include "net/transport/OrderingChannel.h"
#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"

namespace net {

class MemoryPeer;

// A network in memory for tests. It connects the peers of several applications, runs on their
// simulated time, and gives the same guarantees as the real transport. It must outlive the
// applications that use it.
class MemoryNetwork {
 public:
  struct Conditions {
    double Delay = 0.02;     // seconds in one direction
    double Jitter = 0;       // up to this many seconds more, so packets can arrive in another order
    double Loss = 0;         // 0 to 1; reliable packets arrive later
    double Duplication = 0;  // 0..1
    double BytesPerSecond = 0;  // that each peer can receive; 0: any number

    double RoundTrip() const { return 2 * Delay + Jitter; }
  };
  Conditions Weather;

  explicit MemoryNetwork(int32_t seed = 1) : m_Random(seed) {}

  // All peers that the current application creates after this call belong to this network and have
  // this address.
  void Join(const std::string& ip = "127.0.0.1");
  // Packets to and from an unplugged address are lost. With a port, these are only the packets
  // between this address and a server at that port.
  void SetPlugged(const std::string& ip, bool isPlugged, uint16_t serverPort = 0);
  // Gives a machine another address, like a phone that changes its network.
  void Move(const std::string& ip, const std::string& newIp);

 private:
  friend class MemoryPeer;

  struct Datagram {
    enum class Kind { Request, Refusal, Data };
    Kind What = Kind::Data;
    uint64_t Connection = 0;
    uint64_t Sender = 0;
    SystemAddress From;
    Reliability Promise = Reliability::ReliableOrdered;
    uint8_t Channel = 0;
    PacketOrder Order;
    std::vector<uint8_t> Bytes;
  };

  void Post(double now, const SystemAddress& to, Datagram datagram);
  std::vector<Datagram> Fetch(double now, const SystemAddress& at);
  bool IsCut(const SystemAddress& a, const SystemAddress& b) const;
  MemoryPeer* Find(const SystemAddress& address) const;
  bool Draw(double chance) { return chance > 0 && m_Random.NextFloat() < chance; }

  engine::Random m_Random;
  std::vector<MemoryPeer*> m_Peers;
  std::set<std::pair<uint32_t, uint16_t>> m_Unplugged;  // port 0: everything
  std::unordered_map<SystemAddress, std::multimap<double, Datagram>> m_InFlight;
  std::unordered_map<SystemAddress, double> m_BusyUntil;  // lines, by the peer that receives
  double m_Latest = 0;                                    // latest time of all peers
  uint64_t m_Serial = 0;
};

}  // namespace net
