#pragma once

#include "net/protocol/base/BaseRecords.h"

namespace net {

// The checkpoint that was reached. The end of the tutorial is one too.
struct OnboardingStepRequest : ZarnIUdpRakNetMessage {
  int32_t OnboardingStep = 0;
  FIELDS(OnboardingStep)
};

struct OnboardingStepResponse : EmptyResponse {
  int32_t OnboardingStep = 0;
  FIELDS(BASE(EmptyResponse), OnboardingStep)
};

}  // namespace net
