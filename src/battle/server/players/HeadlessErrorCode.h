/*
 * Builds a response record from one error code: NONE means success and leaves ErrorData untouched,
 * and another code supplies its number and text.
 */
#pragma once

#include "engine/reflect/Enum.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace battle::server {

using net::HeadlessErrorCode;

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
