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

// A player's part of the voice chat. It sends the sound of the microphone to the relay and plays
// the sound that arrives from there.
// One thread calls Update, which does all the work. The other functions can be called from any
// thread and take effect in the next update. At first, the microphone and the speaker are off.
class Client {
 public:
  explicit Client(std::unique_ptr<Headset> headset) : m_Headset(std::move(headset)) {}

  // If the host is unknown or the port is 0, there is no connection.
  void Connect(std::string host, uint16_t port, int32_t userId);
  void Disconnect() { Connect("", 0, 0); }
  void SetMute(bool isMute) { m_IsMute = isMute; }
  void SetSpeaker(bool isOn) { m_IsSpeakerOn = isOn; }
  void SetVolume(float gain) { m_Gain = gain; }

  // The time is in seconds, from any clock that never jumps. Memory is only allocated when a
  // connection starts.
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
  // None if others are talking on all places.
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
  std::array<Talker, 3> m_Talkers;  // a party has up to three other members
};

}  // namespace voice
