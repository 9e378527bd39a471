#pragma once

#include <array>
#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "Codec.h"
#include "Headset.h"
#include "JitterBuffer.h"
#include "Socket.h"

namespace voice {

// One player's end of the voice chat: sends the microphone to the relay, and mixes what the relay
// passes on. One thread calls Update and does all the work. Any other may call the rest, which only
// leaves a wish for the next update. It starts muted and with the speaker off.
class Client {
 public:
  explicit Client(std::unique_ptr<Headset> headset) : m_Headset(std::move(headset)) {}

  // With an unknown host or port 0 it stays unconnected.
  void Connect(std::string host, uint16_t port, int32_t userId);
  void Disconnect() { Connect("", 0, 0); }
  void SetMute(bool isMute) { m_IsMute = isMute; }
  void SetSpeaker(bool isOn) { m_IsSpeakerOn = isOn; }
  void SetVolume(float gain) { m_Gain = gain; }

  // Takes seconds on any steady clock. It allocates only when a connection starts.
  void Update(double now);

 private:
  struct Destination {
    std::string Host;
    uint16_t Port = 0;
    int32_t UserId = 0;
  };
  struct Talker {
    int32_t UserId = 0;
    JitterBuffer Frames;
    Decoder Sound;
  };

  void FollowDestination();
  void Speak(double now);
  void Send(std::span<const uint8_t> frame, double now);
  void Listen();
  // None while all places are taken by others who talk.
  Talker* PlaceOf(int32_t userId);
  Samples Mix();

  std::atomic<bool> m_IsMute = true;
  std::atomic<bool> m_IsSpeakerOn = false;
  std::atomic<float> m_Gain = 1;
  std::mutex m_DestinationLock;
  std::optional<Destination> m_NewDestination;

  std::unique_ptr<Headset> m_Headset;
  Socket m_Socket;
  std::optional<Address> m_Relay;
  int32_t m_UserId = 0;
  Encoder m_Encoder;
  uint16_t m_Sequence = 0;
  double m_NextGreeting = 0;
  bool m_IsMicrophoneOpen = false;
  std::array<Talker, 3> m_Talkers;  // The largest party has three other members.
};

}  // namespace voice
