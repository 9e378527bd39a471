#pragma once

#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "net/transport/Reliability.h"

namespace net {

// The position of a packet in its ordering channel.
struct PacketOrder {
  uint32_t Ordered = 0;    // number of ordered packets before it
  uint32_t Sequenced = 0;  // number of sequenced packets since the last ordered one
};

// One direction of an ordering channel, with the rules of RakNet. Ordered packets wait for each
// other. Sequenced packets wait for the ordered ones before them, and are dropped if a later one
// has arrived. The sender numbers packets with Next, and the receiver sorts them with Receive.
class OrderingChannel {
 public:
  using Bytes = std::vector<uint8_t>;

  PacketOrder Next(Reliability reliability) {
    if (reliability != Reliability::ReliableOrdered) return {m_Ordered, m_Sequenced++};
    m_Sequenced = 0;
    return {m_Ordered++, IsOrdered};
  }

  // The packets that can be delivered now: none, this one, or also others that have waited for it.
  std::vector<Bytes> Receive(const PacketOrder& order, Bytes bytes) {
    std::vector<Bytes> ready;
    if (order.Ordered < m_Ordered) return ready;
    m_Held.emplace(std::pair(order.Ordered, order.Sequenced), std::move(bytes));
    while (!m_Held.empty() && m_Held.begin()->first.first == m_Ordered) {
      auto packet = m_Held.extract(m_Held.begin());
      const uint32_t sequenced = packet.key().second;
      if (sequenced == IsOrdered) {
        ++m_Ordered;
        m_Sequenced = 0;
      } else if (sequenced < m_Sequenced) {
        continue;
      } else {
        m_Sequenced = sequenced + 1;
      }
      ready.push_back(std::move(packet.mapped()));
    }
    return ready;
  }

 private:
  static constexpr uint32_t IsOrdered = UINT32_MAX;  // sorts after all sequenced packets

  uint32_t m_Ordered = 0;
  uint32_t m_Sequenced = 0;
  std::map<std::pair<uint32_t, uint32_t>, Bytes> m_Held;
};

}  // namespace net
