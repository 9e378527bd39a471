/*
 * Registers the tutorial events that have FIELDS, so SetTargetEvent is not among them.
 * MonsterBehaviour is included because SpawnMonsterEvent holds one and its header only declares
 * the type.
 */
#include "tutorial/flow/TutorialEvents.h"

#include "battle/actors/monsters/MonsterBehaviour.h"
#include "engine/reflect/Describe.h"

namespace tutorial {

REGISTER_RECORD(SpawnCharacterEvent);
REGISTER_RECORD(SpawnMonsterEvent);
REGISTER_RECORD(SpawnRewardEvent);
REGISTER_RECORD(ChangeClassEvent);
REGISTER_RECORD(AirdropNotificationEvent);
REGISTER_RECORD(SetupPlayZoneEvent);
REGISTER_RECORD(SetPlayZoneCircleEvent);
REGISTER_RECORD(ShrinkPlayZoneEvent);
REGISTER_RECORD(EnableObstacleEvent);

}  // namespace tutorial
