#pragma once

#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace net {

// One number that tells a message and its result.
constexpr uint16_t GetErrorCode(uint8_t messageId, ZarnNetworkRespondStatus result) {
  return uint16_t(int32_t(result) + 100 * messageId);
}

// What a player may read about a result.
inline const char* ResultMessage(ZarnNetworkRespondStatus result) {
  switch (result) {
    case ZarnNetworkRespondStatus::NotLoggedIn:
      return "You are not logged in.";
    case ZarnNetworkRespondStatus::NotConnected:
      return "There is no connection to the server.";
    default:
      return "";
  }
}

}  // namespace net
