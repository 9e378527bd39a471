#pragma once

#include <string>

#include "net/transport/Message.h"

namespace net {

// Why a request has failed. The message for the player depends on the status.
struct Error : ZarnIUdpRakNetMessage {
  int32_t Status = 0;
  std::string Message;

  Error() = default;
  Error(int16_t status, std::string message) : Status(status), Message(std::move(message)) {}
  FIELDS(Status, Message)
};

// A request without members.
struct EmptyRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

// The first members of every response.
struct EmptyResponse : ZarnIUdpRakNetMessage {
  bool Success = false;
  Shared<Error> ErrorData;

  EmptyResponse() = default;
  EmptyResponse(bool success, Shared<Error> error)
      : Success(success), ErrorData(std::move(error)) {}
  FIELDS(Success, ErrorData)

  // 0 if there is no error record.
  int32_t Status() const { return ErrorData ? ErrorData->Status : 0; }
};

}  // namespace net
