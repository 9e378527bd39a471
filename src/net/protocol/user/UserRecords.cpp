/*
 * Registers the records for creating a character, claiming daily rewards, learning and resetting
 * skills, and announcing state changes and notifications, so that the reflection layer knows them
 * by type.
 */
#include "net/protocol/user/UserRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(CreateCharacterRequest);
REGISTER_RECORD(CreateCharacterResponse);
REGISTER_RECORD(ClaimDailyRewardRequest);
REGISTER_RECORD(ClaimDailyRewardResponse);
REGISTER_RECORD(UserGetDailyLoginResponse);
REGISTER_RECORD(UserLearnSkillRequest);
REGISTER_RECORD(UserLearnSkillResponse);
REGISTER_RECORD(UserResetSkillRequest);
REGISTER_RECORD(UserResetSkillResponse);
REGISTER_RECORD(GameStateUpdateBroadcast);
REGISTER_RECORD(NotificationBroadcast);
REGISTER_RECORD(ChangeUserStateBroadcast);
REGISTER_RECORD(ChangeUserStateResponse);

}  // namespace net
