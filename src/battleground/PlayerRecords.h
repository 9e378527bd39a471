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

// Whether a received record has all parts that are needed to create a character.
bool IsComplete(const engine::Shared<net::UserFullDetail>& detail);

// Stores the record of the player in the broadcast. False if the record is incomplete.
bool RememberNewcomer(const net::RegisterBroadcast& record);

// The class icon of the character's weapon; none if it has no asset.
engine::Shared<engine::Sprite> ClassIconOf(const battle::VornActorCharacter& actor);

}  // namespace battleground
