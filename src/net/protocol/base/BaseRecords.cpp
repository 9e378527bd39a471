/*
 * Registers the error record and the basic request and response.
 */
#include "net/protocol/base/BaseRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(Error);
REGISTER_RECORD(EmptyRequest);
REGISTER_RECORD(EmptyResponse);

}  // namespace net
