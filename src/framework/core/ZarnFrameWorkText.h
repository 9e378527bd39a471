#pragma once

namespace framework {

// The keys under which a Google account is kept.
struct ZarnFrameWorkText {
  static constexpr const char* ZarnTextGoodleId = "TEXT_GOOGLE_ID";
  static constexpr const char* ZarnTextGoodleName = "TEXT_GOOGLE_NAME";
};

}  // namespace framework
