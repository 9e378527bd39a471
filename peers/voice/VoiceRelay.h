#pragma once

#include <functional>
#include <map>
#include <vector>

#include "../../voice/Socket.h"

namespace peer {

// The voice server's stand-in: passes each player's packets on to the other members of their party.
// It believes the user id that a packet names, so it listens on this machine only.
class VoiceRelay {
 public:
  static constexpr const char* Ip = "127.0.0.1";
  // Everybody in a player's party, the player included; nobody for an unknown player.
  using PartyOf = std::function<std::vector<int32_t>(int32_t userId)>;

  explicit VoiceRelay(PartyOf partyOf);

  uint16_t Port() const { return m_Socket.Port(); }
  // Takes seconds on any steady clock.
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
