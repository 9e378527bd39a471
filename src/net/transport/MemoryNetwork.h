#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/math/Random.h"
#include "net/transport/OrderingChannel.h"
#include "net/transport/Reliability.h"
#include "net/transport/SystemAddress.h"

namespace net {

class MemoryPeer;

// A network inside the process, for tests: joins the peers of several applications, runs on the
// time that is handed to them, and keeps the same promises as the real transport. Must outlive the
// applications that have joined it.
class MemoryNetwork {
 public:
  struct Conditions {
    double Delay = 0.02;     // seconds, one way
    double Jitter = 0;       // up to so much more, so that packets overtake each other
    double Loss = 0;         // 0..1; what is reliable comes later
    double Duplication = 0;  // 0..1
  };
  Conditions Weather;

  explicit MemoryNetwork(int32_t seed = 1) : m_Random(seed) {}

  // The peers that the current application makes from now on are in this network, at this address.
  void Join(const std::string& ip = "127.0.0.1");
  // Nothing gets to an unplugged address, or away from it.
  void SetPlugged(const std::string& ip, bool isPlugged);
  // Gives a machine another address, as a phone gets when it changes its network.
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
  std::set<uint32_t> m_Unplugged;
  std::unordered_map<SystemAddress, std::multimap<double, Datagram>> m_InFlight;
  double m_Latest = 0;  // The latest time on any peer's clock.
  uint64_t m_Serial = 0;
};

}  // namespace net
