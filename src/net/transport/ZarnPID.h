#pragma once

#include <string>
#include <string_view>

#include "engine/text/Hash.h"
#include "engine/text/Strings.h"

namespace net {

// Hash values as hexadecimal texts.
struct ZarnPID {
  static std::string MD5_GetHash(std::string_view text) { return engine::Md5(text); }
  // The letter case of the expected text does not matter.
  static bool MD5_VerifyHash(std::string_view text, std::string_view expected) {
    return MD5_GetHash(text) == engine::ToLower(expected);
  }
};

}  // namespace net
