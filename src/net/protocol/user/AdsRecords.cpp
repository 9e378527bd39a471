/*
 * Registers the request and answer for subscribing to advertisements.
 */
#include "net/protocol/user/AdsRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(RegisterAdsRequest);
REGISTER_RECORD(RegisterAdsResponse);

}  // namespace net
