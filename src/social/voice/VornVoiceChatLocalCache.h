#pragma once

#include "framework/cache/ZarnBaseLocalCache.h"

namespace social {

// Whether the player of this device has agreed to use voice chat.
class VornVoiceChatLocalCache : public framework::ZarnLocalCacheOf<VornVoiceChatLocalCache> {
 public:
  static constexpr const char* Key = "VOICE_CHAT";
  struct SerializableData {
    bool VoipEnable = false;
    FIELDS(VoipEnable)
  };
  SerializableData Data;
};

}  // namespace social
