/*
 * Runs the voice chat in steps, one for each call of Update. A step adopts a new destination,
 * opens or closes the microphone, sends what was recorded, sorts arriving frames into the places
 * of their talkers, and mixes sound while the speaker has room. Only the destination needs the
 * lock, since the other settings that come from other threads are atomic.
 */
#include "Client.h"

#include <algorithm>
#include <utility>

namespace voice {
namespace {

// Even without sound, a client sends a packet this often, so that the relay knows its address.
constexpr double GreetingSeconds = 1;
// Limits the work of an update if very many datagrams arrive.
constexpr int MaxDatagramsPerUpdate = 64;
// Limits it as well if the speaker has been unplugged, because it then accepts any number of
// frames.
constexpr int MaxFramesPerUpdate = 8;

}  // namespace

// Only leaves a note for Update, so the host is looked up on that thread. If this is called
// several times between two updates, the last call wins.
void Client::Connect(std::string host, uint16_t port, int32_t userId) {
  const std::lock_guard guard(m_DestinationLock);
  m_NewDestination = {std::move(host), port, userId};
}

void Client::Update(double now) {
  FollowDestination();
  const bool isMicrophoneOpen = m_Relay && !m_IsMute;
  // Acts only on a change, because opening the device anew discards recorded sound. This comes
  // before the return below so that a disconnect closes the microphone too.
  if (std::exchange(m_IsMicrophoneOpen, isMicrophoneOpen) != isMicrophoneOpen) {
    m_Headset->SetMicrophoneOpen(isMicrophoneOpen);
    m_Encoder.Forget();
  }
  if (!m_Relay) return;
  Speak(now);
  Listen();
  for (int i = 0; i < MaxFramesPerUpdate && m_Headset->HasRoom(); ++i) m_Headset->Play(Mix());
}

void Client::FollowDestination() {
  std::unique_lock lock(m_DestinationLock);
  const std::optional<Destination> destination = std::exchange(m_NewDestination, {});
  // The lookup of the host happens without the lock, so it does not hold up a caller of Connect.
  lock.unlock();
  if (!destination) return;
  m_Relay = Address::Find(destination->Host, destination->Port);
  m_UserId = destination->UserId;
  m_NextGreeting = 0;
}

void Client::Speak(double now) {
  Samples samples;
  while (m_IsMicrophoneOpen && m_Headset->Record(samples)) {
    if (!m_Encoder.Add(samples)) continue;
    if (const auto frame = m_Encoder.Encode(); !frame.empty()) Send(frame, now);
    // Silent packets are counted although they are not sent. The receiver thus sees a gap in the
    // numbers and keeps the timing.
    ++m_Sequence;
  }
  if (now >= m_NextGreeting) Send({}, now);
}

// Needs a relay, which Update has checked. Each packet postpones the next greeting, so greetings
// only fill pauses.
void Client::Send(std::span<const uint8_t> frame, double now) {
  std::array<uint8_t, Packet::MaxBytes> buffer;
  m_Socket.Send(*m_Relay, Packet{m_UserId, m_Sequence, frame}.Write(buffer));
  m_NextGreeting = now + GreetingSeconds;
}

void Client::Listen() {
  std::array<uint8_t, Packet::MaxBytes> buffer;
  for (int i = 0; i < MaxDatagramsPerUpdate; ++i) {
    const auto datagram = m_Socket.Receive(buffer);
    if (!datagram) return;
    const auto packet = Packet::Read(datagram->Bytes);
    // Frame points into the buffer, which the next datagram overwrites; Put therefore copies it.
    if (datagram->From != m_Relay || !packet || packet->Frame.empty()) continue;
    if (Talker* talker = PlaceOf(packet->UserId))
      talker->Frames.Put(packet->Sequence, packet->Frame);
  }
}

// A talker's own place takes precedence over a silent one, so the search ends early only on a
// match. The frames of a silent place need no reset, because its next Put starts anew.
Client::Talker* Client::PlaceOf(int32_t userId) {
  Talker* silent = nullptr;
  for (Talker& talker : m_Talkers) {
    if (talker.UserId == userId) return &talker;
    if (talker.Frames.IsSilent()) silent = &talker;
  }
  if (silent == nullptr) return nullptr;
  silent->UserId = userId;
  silent->Sound.Reset();
  return silent;
}

// A packet lasts for several rounds, so the next one is taken only when the last is used up. With
// the speaker off, frames are still consumed, at a gain of 0, and do not pile up.
Samples Client::Mix() {
  const float gain = m_IsSpeakerOn ? m_Gain.load() : 0;
  std::array<float, FrameSamples> sum{};
  Samples samples;
  for (Talker& talker : m_Talkers) {
    if (talker.Sound.IsEmpty()) {
      if (const auto frame = talker.Frames.Take()) talker.Sound.Decode(*frame);
    }
    if (!talker.Sound.Take(samples)) continue;
    for (std::size_t i = 0; i < sum.size(); ++i) sum[i] += gain * float(samples[i]);
  }
  // The sum is a float so that loud talkers are clipped instead of wrapping around: 30000 + 30000
  // becomes 32767.
  std::transform(sum.begin(), sum.end(), samples.begin(), [](float value) {
    return int16_t(std::clamp<float>(value, INT16_MIN, INT16_MAX));
  });
  return samples;
}

}  // namespace voice
