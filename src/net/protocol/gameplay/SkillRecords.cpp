/*
 * Registers the messages for skills, hits, status effects, pushes, kills and experience.
 */
#include "net/protocol/gameplay/SkillRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(SkillCommandRequest);
REGISTER_RECORD(SkillCommandResponse);
// Not a message that stands for itself here: SkillCommandBroadcast holds one as a field.
REGISTER_RECORD(ChargeRatio);
REGISTER_RECORD(SkillCommandBroadcast);
REGISTER_RECORD(HitBroadcast);
REGISTER_RECORD(ApplyStatusBroadcast);
REGISTER_RECORD(CancelStatusBroadcast);
REGISTER_RECORD(PushBroadcast);
REGISTER_RECORD(StopPushBroadcast);
REGISTER_RECORD(KillBroadcast);
REGISTER_RECORD(ReceiveExpBroadcast);
REGISTER_RECORD(LevelUpBroadcast);
REGISTER_RECORD(ProjectileBroadcast);

}  // namespace net
