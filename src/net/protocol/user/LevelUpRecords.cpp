#include "net/protocol/user/LevelUpRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(LevelUpAPRequest);
REGISTER_RECORD(LevelUpAPBroadcast);
REGISTER_RECORD(LevelUpApResponse);

}  // namespace net
