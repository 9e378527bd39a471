#pragma once

#include "engine/reflect/Shared.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace engine {
class Sprite;
}  // namespace engine

namespace net {
struct RegisterBroadcast;
struct UserFullDetail;
}  // namespace net

namespace battleground {

// Whether a record that has arrived has all the parts that characters are built from.
bool IsComplete(const engine::Shared<net::UserFullDetail>& detail);

// Keeps the record of whom the broadcast is about. False for one that is not complete.
bool RememberNewcomer(const net::RegisterBroadcast& record);

// Brings hit points, level, knock-down and death in line with the character's record, after the
// messages about them were lost.
void CatchUpWithRecord(battle::VornActorCharacter& actor);
// Takes off the statuses that the character's record no longer lists.
void CancelEndedStatuses(battle::VornActorCharacter& actor);

// Of the character's weapon; none where that has no asset.
engine::Shared<engine::Sprite> ClassIconOf(const battle::VornActorCharacter& actor);

}  // namespace battleground
