#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Message.h"

namespace net {

// Record the onboarding checkpoint reached (also sent when the tutorial completes).
struct OnboardingStepRequest : ZarnIUdpRakNetMessage {
  int32_t OnboardingStep = 0;
  FIELDS(OnboardingStep)
};

// The checkpoint stored.
struct OnboardingStepResponse : EmptyResponse {
  int32_t OnboardingStep = 0;
  FIELDS(BASE(EmptyResponse), OnboardingStep)
};

// Register this installation for in-house ads.
struct RegisterAdsRequest : ZarnIUdpRakNetMessage {
  std::string InstallationId;
  FIELDS(InstallationId)
};

struct RegisterAdsResponse : EmptyResponse {
  std::string AccessToken;
  FIELDS(BASE(EmptyResponse), AS(Wire::Secret, AccessToken))
};

}  // namespace net
