#pragma once

#include "engine/reflect/Enum.h"
#include "net/protocol/base/BaseRecords.h"

namespace battle::server {

// Why the battle server refuses a user.
ENUM(HeadlessErrorCode, int16_t, NONE, NO_USER_FOUND, MATCH_ENDED);

template <class Response>
Response ResponseWith(HeadlessErrorCode code) {
  Response response;
  response.Success = code == HeadlessErrorCode::NONE;
  if (!response.Success) {
    response.ErrorData = engine::New<net::Error>(int16_t(code), engine::EnumText(code));
  }
  return response;
}

}  // namespace battle::server
