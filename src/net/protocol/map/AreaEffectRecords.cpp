/*
 * Registers the area effect messages and the value record that their responses list.
 */
#include "net/protocol/map/AreaEffectRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ValueResponse);
REGISTER_RECORD(EnterAreaEffectResponse);
REGISTER_RECORD(ExitAreaEffectResponse);
REGISTER_RECORD(EnterAreaEffectRequest);
REGISTER_RECORD(ExitAreaEffectRequest);

}  // namespace net
