#pragma once

#include <string>

#include "net/transport/Message.h"

namespace net {

// The voice server to connect to.
struct SendVoiceBroadcast : ZarnIUdpRakNetMessage {
  std::string ExternalIP;
  uint16_t Port = 0;
  FIELDS(ExternalIP, Port)
};

// Never sent.
struct SendVoiceRequest : ZarnIUdpRakNetMessage {
  List<float> VoiceData;
  FIELDS(AS(Wire::Array, VoiceData))
};

}  // namespace net
