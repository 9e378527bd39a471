#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Application.h"

namespace net {

enum class HttpWebRequestType : int32_t { Get, Post };
enum class HttpWebDataType : int32_t { Json, Protobuf };
enum class SendResult : int32_t { Success, Error };

// The settings for the web server.
struct ZarnHttpWebNetDefine {
  std::string FixedFrontServerIP;
  uint32_t FixedFrontServerPort = 0;
  std::string FixedFrontServerURL;
  std::string FixedAppSecret;
  std::string FixedLoginServerURL;
  std::string FixedMainServerURL;
  std::string FixedCommunityServerURL;

  static ZarnHttpWebNetDefine& Current() { return engine::Local<ZarnHttpWebNetDefine>(); }

  // Returns a number that identifies the message and its result.
  static constexpr int32_t GetErrorCode(uint8_t messageId, SendResult result) {
    return int32_t(result) + 100 * messageId;
  }
  // The message for players.
  static std::string ResultMessage(SendResult result) {
    if (result == SendResult::Success) return "";
    return "There is something wrong with the network.\nPlease try again later";
  }
};

}  // namespace net
