/*
 * Defines the enums for actors, matches, play zones and entering a battle.
 */
#pragma once

#include "engine/reflect/Enum.h"

namespace net {

// Values count up from 0, so Falcon is 3 and a new name belongs at the end.
ENUM(eActorType, int32_t, None, Character, Monster, Falcon, Summon);
ENUM(CharacterGender, int32_t, None, Male, Female, All);
ENUM(ZarnExtendedDeadByEnvironment, int32_t, None, AreaEffect, AreaZone, BleedOut, ForceDefeated);
ENUM(ZarnActionType, int32_t, Dead, Beatdown);
ENUM(MatchTimeState, int32_t, Waiting, MatchCountdown, Parachute, MatchStart, MatchEnd,
     CountdownNextCricle, Warning);
// There is no None here, so a zero value means Player.
ENUM(EnterMode, int32_t, Player, Observer);
ENUM(ZarnMatchType, int32_t, None, Casual, Ranked, Custom);
ENUM(PlayZoneState, int32_t, CountDown, Shrinking);
// Why the battle server refuses a user.
ENUM(HeadlessErrorCode, int16_t, NONE, NO_USER_FOUND, MATCH_ENDED);

}  // namespace net
