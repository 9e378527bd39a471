/*
 * Carries datagrams between peers that live in one process. Post works out when a datagram arrives
 * and files it under the receiver's address; nothing moves until that receiver calls Fetch, which
 * takes out what is due by its own time. Cut lines and losses are decided at that moment, so
 * unplugging an address also stops packets already on their way.
 */
#include "net/transport/MemoryNetwork.h"

#include <algorithm>

#include "net/transport/MemoryPeer.h"

namespace net {
namespace {

// How long a peer waits after a round trip before it takes a packet for lost.
constexpr double Patience = 0.03;

uint32_t ToIp(const std::string& text) {
  SystemAddress address;
  SystemAddress::Parse(text, 1, address);
  return address.Ip;
}

}  // namespace

void MemoryNetwork::Join(const std::string& ip) {
  UsePeers([this, ip = ToIp(ip)] { return std::make_unique<MemoryPeer>(*this, ip); });
}

void MemoryNetwork::SetPlugged(const std::string& ip, bool isPlugged, uint16_t serverPort) {
  const std::pair cut(ToIp(ip), serverPort);
  if (isPlugged) {
    m_Unplugged.erase(cut);
  } else {
    m_Unplugged.insert(cut);
  }
}

void MemoryNetwork::Move(const std::string& ip, const std::string& newIp) {
  for (MemoryPeer* peer : m_Peers) {
    if (peer->m_Address.Ip == ToIp(ip)) peer->m_Address.Ip = ToIp(newIp);
  }
}

void MemoryNetwork::Post(double now, const SystemAddress& to, Datagram datagram) {
  const bool isUnreliable = datagram.Promise == Reliability::Unreliable ||
                            datagram.Promise == Reliability::UnreliableSequenced;
  // Packets to one receiver queue for its line. At 1000 bytes per second, two packets of 500 bytes
  // posted at time 0 are through at 0.5 and 1.0, and the delay comes on top.
  if (Weather.BytesPerSecond > 0) {
    double& busyUntil = m_BusyUntil[to];
    now = busyUntil =
        std::max(now, busyUntil) + double(datagram.Bytes.size()) / Weather.BytesPerSecond;
  }
  auto arrival = [&] { return now + Weather.Delay + Weather.Jitter * m_Random.NextFloat(); };
  auto& inFlight = m_InFlight[to];
  if (isUnreliable && Draw(Weather.Duplication)) inFlight.emplace(arrival(), datagram);
  inFlight.emplace(arrival(), std::move(datagram));
}

std::vector<MemoryNetwork::Datagram> MemoryNetwork::Fetch(double now, const SystemAddress& at) {
  std::vector<Datagram> arrived;
  const auto found = m_InFlight.find(at);
  if (found == m_InFlight.end()) return arrived;
  auto& inFlight = found->second;
  while (!inFlight.empty() && inFlight.begin()->first <= now) {
    auto next = inFlight.extract(inFlight.begin());
    Datagram& datagram = next.mapped();
    if (!IsCut(datagram.From, at) && !Draw(Weather.Loss)) {
      arrived.push_back(std::move(datagram));
      continue;
    }
    // A lost reliable packet goes back in with a later arrival, 0.07 s with the default
    // conditions, as if its sender had repeated it. It is given up once no peer has the sender's
    // address.
    const bool isReliable = datagram.What == Datagram::Kind::Data &&
                            datagram.Promise != Reliability::Unreliable &&
                            datagram.Promise != Reliability::UnreliableSequenced;
    if (!isReliable || Find(datagram.From) == nullptr) continue;
    next.key() += Weather.RoundTrip() + Patience;
    inFlight.insert(std::move(next));
  }
  return arrived;
}

bool MemoryNetwork::IsCut(const SystemAddress& a, const SystemAddress& b) const {
  const auto isLost = [this](const SystemAddress& from, const SystemAddress& to) {
    // An entry for address A and port 7000 stops the traffic between A and that port in both
    // directions, whatever port A itself uses.
    return m_Unplugged.contains({from.Ip, 0}) || m_Unplugged.contains({from.Ip, to.Port});
  };
  return isLost(a, b) || isLost(b, a);
}

MemoryPeer* MemoryNetwork::Find(const SystemAddress& address) const {
  const auto found = std::find_if(m_Peers.begin(), m_Peers.end(), [&](const MemoryPeer* peer) {
    return peer->m_Address == address;
  });
  return found == m_Peers.end() ? nullptr : *found;
}

}  // namespace net
