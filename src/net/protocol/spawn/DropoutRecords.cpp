/*
 * Registers the records for choosing a landing place and for the drop itself.
 */
#include "net/protocol/spawn/DropoutRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(DropoutInformRequest);
REGISTER_RECORD(DropoutInformResponse);
REGISTER_RECORD(DropoutInformBroadcast);
REGISTER_RECORD(DropoutResponse);
REGISTER_RECORD(DropoutBroadcast);

}  // namespace net
