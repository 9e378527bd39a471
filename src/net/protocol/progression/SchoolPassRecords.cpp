/*
 * Registers one pass level and the request and response pairs for loading the pass, claiming a
 * reward, and buying with a type or a booster.
 */
#include "net/protocol/progression/SchoolPassRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserSchoolPass);
REGISTER_RECORD(GetSchoolPassRequest);
REGISTER_RECORD(GetSchoolPassResponse);
REGISTER_RECORD(SchoolPassClaimRewardRequest);
REGISTER_RECORD(SchoolPassClaimRewardResponse);
REGISTER_RECORD(SchoolPassBuyRequest);
REGISTER_RECORD(SchoolPassBuyResponse);
REGISTER_RECORD(SchoolPassBuyBoosterRequest);
REGISTER_RECORD(SchoolPassBuyBoosterResponse);

}  // namespace net
