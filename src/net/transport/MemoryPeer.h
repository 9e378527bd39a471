/*
 * Declares one end of connections that run through a shared MemoryNetwork. A pending Request gives
 * way to a Link once the other end accepts, and both carry the connection number chosen by the end
 * that asked. Received packets and the peer's own notices wait in one inbox until Receive takes
 * them out. The network lists the peer by a plain pointer from Start until Shutdown or
 * destruction.
 */
#pragma once

#include <deque>
#include <map>
#include <unordered_map>

#include "net/transport/MemoryNetwork.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"

namespace net {

// A peer of a MemoryNetwork.
class MemoryPeer : public Peer {
 public:
  MemoryPeer(MemoryNetwork& network, uint32_t ip);
  ~MemoryPeer() override;

  std::string Start(const PeerOptions& options) override;
  uint16_t Port() const override { return m_Address.Port; }
  Attempt Connect(const SystemAddress& server, const std::string& password, int attempts,
                  int millisecondsBetween, const std::optional<tunnel::Key>& serverKey) override;
  void Send(std::span<const uint8_t> packet, Priority priority, Reliability reliability,
            uint8_t orderingChannel, const SystemAddress& target) override;
  void Admit(const SystemAddress& client) override;
  bool Receive(BitStream& packet, SystemAddress& sender) override;
  void Close(const SystemAddress& other) override;
  bool IsConnected(const SystemAddress& other) const override;
  int Ping(const SystemAddress& other) const override;
  void Shutdown(int milliseconds) override;

 private:
  // The network looks peers up by m_Address, and Move changes it from outside.
  friend class MemoryNetwork;
  using Datagram = MemoryNetwork::Datagram;

  struct Request {
    uint64_t Connection = 0;
    std::string Password;
    // Requests still to be sent; once it is 0, the next due time brings the failure.
    int Left = 0;
    double SecondsBetween = 0;
    double NextAt = 0;
  };
  enum class State { Joining, Connected, Closing };
  struct Link {
    // The same at both ends. Datagrams with another number belong to another connection and are
    // dropped.
    uint64_t Connection = 0;
    uint64_t Other = 0;  // serial number of the other peer
    SystemAddress Address;
    State Is = State::Joining;
    double Since = 0;
    bool IsAdmitted = false;
    double EndsAt = 0;   // when a closing connection ends
    double HeardAt = 0;  // when the other end has last answered
    // Both maps are by channel and start empty with the link, so the numbering of the two ends
    // begins together.
    std::map<uint8_t, OrderingChannel> Sent;
    std::map<uint8_t, OrderingChannel> Received;
  };

  // Also raises the latest time of the network, which a peer that starts later takes as its
  // origin.
  double Now() const;
  void Update();
  void Ask(double now);
  void Handle(Datagram& datagram);
  void Answer(const Datagram& request);
  void Sort(Link& link, Datagram& datagram);
  void Deliver(Link& link, std::vector<uint8_t> bytes);
  void Watch(double now);
  void Report(Notice notice, const SystemAddress& about);
  void Transmit(Link& link, std::vector<uint8_t> bytes, Reliability reliability, uint8_t channel);
  Link* Find(const SystemAddress& address);
  // The oldest client that has not been admitted; none if all have.
  Link* FindWhoGivesWay();
  Link& AddLink(const Datagram& first);

  MemoryNetwork& m_Network;
  SystemAddress m_Address;
  uint64_t m_Serial = 0;
  PeerOptions m_Options;
  double m_StartedAt = 0;        // time of the network
  double m_ApplicationTime = 0;  // time of the application at the start
  std::unordered_map<SystemAddress, Request> m_Requests;
  std::map<uint16_t, Link> m_Links;  // by index
  std::deque<std::pair<SystemAddress, std::vector<uint8_t>>> m_Inbox;
};

}  // namespace net
