/*
 * Registers the onboarding and advertisement records that ServiceRecords.h declares.
 */
#include "net/protocol/user/ServiceRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(OnboardingStepRequest);
REGISTER_RECORD(OnboardingStepResponse);
REGISTER_RECORD(RegisterAdsRequest);
REGISTER_RECORD(RegisterAdsResponse);

}  // namespace net
