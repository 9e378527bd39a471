/*
 * Registers the request and answer for a tutorial checkpoint.
 */
#include "net/protocol/user/OnboardingRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(OnboardingStepRequest);
REGISTER_RECORD(OnboardingStepResponse);

}  // namespace net
