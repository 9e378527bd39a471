#pragma once

#include <raknet/GetTime.h>
#include <raknet/Rand.h>
#include <raknet/ReliabilityLayer.h>

#include <string>
#include <vector>

namespace net {

// One end of a RakNet connection without a socket. The test passes it the datagrams and the time.
class Endpoint : private RakNet::RakNetSocket2 {
 public:
  static constexpr int SecondsUntilLost = 3600;

  std::vector<std::string> Sent;      // datagrams
  std::vector<std::string> Received;  // complete messages

  explicit Endpoint(bool isAdmitted = true) {
    m_Layer.Reset(true, Mtu, false);
    if (isAdmitted) m_Layer.SetTrust(RakNet::ReliabilityLayer::ADMITTED);
    m_Layer.SetTimeoutTime(SecondsUntilLost * 1000);
  }

  void Take(const std::string& datagram) {
    // The buffer has exactly this size, so that the sanitizer detects reading beyond its end.
    const std::vector<char> bytes(datagram.begin(), datagram.end());
    m_Layer.HandleSocketReceiveFromConnectedPlayer(bytes.data(), unsigned(bytes.size()), m_Other,
                                                   m_Plugins, Mtu, this, &m_Random, m_Now,
                                                   m_Scratch);
    unsigned char* data = nullptr;
    while (const auto bits = m_Layer.Receive(&data)) {
      Received.emplace_back(reinterpret_cast<char*>(data), BITS_TO_BYTES(bits));
      rakFree_Ex(data, _FILE_AND_LINE_);
    }
  }
  void SendMessage(std::string message) {
    m_Layer.Send(message.data(), unsigned(message.size() * 8), HIGH_PRIORITY, RELIABLE_ORDERED, 0,
                 true, Mtu, m_Now, 0);
  }
  // Advances the time by 10 ms.
  void Step() {
    m_Now += 10'000;
    m_Layer.Update(this, m_Other, Mtu, m_Now, 0, m_Plugins, &m_Random, m_Scratch);
  }
  void Sleep(int seconds) { m_Now += seconds * RakNet::TimeUS(1'000'000); }
  bool IsDead() const { return m_Layer.IsDeadConnection(); }

 private:
  static constexpr int Mtu = 1492;

  RakNet::RNS2SendResult Send(RakNet::RNS2_SendParameters* datagram, const char*,
                              unsigned) override {
    Sent.emplace_back(datagram->data, datagram->length);
    return datagram->length;
  }

  RakNet::ReliabilityLayer m_Layer;
  RakNet::SystemAddress m_Other;
  DataStructures::List<RakNet::PluginInterface2*> m_Plugins;
  RakNet::RakNetRandom m_Random;
  RakNet::BitStream m_Scratch;
  RakNet::TimeUS m_Now = RakNet::GetTimeUS();
};

}  // namespace net
