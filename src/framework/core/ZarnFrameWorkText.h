#pragma once

namespace framework {

// The keys under which a Google account is stored.
struct ZarnFrameWorkText {
  static constexpr const char* ZarnTextGoodleId = "TEXT_GOOGLE_ID";
  static constexpr const char* ZarnTextGoodleName = "TEXT_GOOGLE_NAME";
};

}  // namespace framework
