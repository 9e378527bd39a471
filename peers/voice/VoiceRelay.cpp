/*
 * Passes voice packets between the members of a party through a socket on the loopback address.
 * Update first forgets listeners who have been silent for too long and then empties the socket. A
 * player's own packets tell Pass where to send the voices of the others.
 */
#include "VoiceRelay.h"

#include <netinet/in.h>

#include <array>

#include "../../voice/Packet.h"

namespace peer {
namespace {

// After this time without a packet, the listener has switched voice chat off.
constexpr double SilenceSeconds = 5;

}  // namespace

VoiceRelay::VoiceRelay(PartyOf partyOf)
    : m_PartyOf(std::move(partyOf)), m_Socket({.Ip = INADDR_LOOPBACK}) {}

void VoiceRelay::Update(double now) {
  std::erase_if(m_Listeners,
                [now](const auto& entry) { return now - entry.second.LastHeard > SilenceSeconds; });
  std::array<uint8_t, voice::Packet::MaxBytes> buffer;
  while (const auto datagram = m_Socket.Receive(buffer)) Pass(*datagram, now);
}

void VoiceRelay::Pass(const voice::Socket::Datagram& datagram, double now) {
  const auto packet = voice::Packet::Read(datagram.Bytes);
  if (!packet) return;
  for (const int32_t member : m_PartyOf(packet->UserId)) {
    if (member == packet->UserId) {
      // A packet with an empty frame also counts here, so a player who says nothing stays
      // registered.
      m_Listeners[member] = {datagram.From, now};
    } else if (const auto found = m_Listeners.find(member);
               found != m_Listeners.end() && !packet->Frame.empty()) {
      m_Socket.Send(found->second.Address, datagram.Bytes);
    }
  }
}

}  // namespace peer
