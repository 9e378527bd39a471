#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"

namespace net {

// Subscribes to the game's own advertisements.
struct RegisterAdsRequest : ZarnIUdpRakNetMessage {
  std::string InstallationId;
  FIELDS(InstallationId)
};

struct RegisterAdsResponse : EmptyResponse {
  std::string AccessToken;
  FIELDS(BASE(EmptyResponse), AS(Wire::Secret, AccessToken))
};

}  // namespace net
