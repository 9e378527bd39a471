#pragma once

#include <functional>
#include <map>
#include <vector>

#include "../../voice/Socket.h"

namespace peer {

// Stands in for the voice server. It forwards each player's packets to the other members of the
// party. It does not check the user id in a packet, so it only accepts connections from this
// machine.
class VoiceRelay {
 public:
  static constexpr const char* Ip = "127.0.0.1";
  // Returns all members of a player's party, including the player. Empty for an unknown player.
  using PartyOf = std::function<std::vector<int32_t>(int32_t userId)>;

  explicit VoiceRelay(PartyOf partyOf);

  uint16_t Port() const { return m_Socket.Port(); }
  // The time is in seconds, from any clock that never jumps.
  void Update(double now);

 private:
  struct Listener {
    voice::Address Address;
    double LastHeard = 0;
  };

  void Pass(const voice::Socket::Datagram& datagram, double now);

  PartyOf m_PartyOf;
  voice::Socket m_Socket;
  std::map<int32_t, Listener> m_Listeners;  // by user id
};

}  // namespace peer
