/*
 * Registers the broadcasts for a monster's defeat and its skill commands.
 */
#include "net/protocol/monster/MonsterRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(MonsterDefeatBroadcast);
REGISTER_RECORD(MonsterSkillCommandBroadcast);

}  // namespace net
