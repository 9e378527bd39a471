#pragma once

#include "engine/math/Vector3.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle::server {

class PlayerChannel;
struct DataMemberParty;
struct Player;

// The record of a user who enters the match, including the cards of all its classes.
engine::Shared<net::UserFullDetail> CreateUserFullDetail(const DataMemberParty& member,
                                                         int32_t weaponId, uint8_t level,
                                                         const engine::Vector3& position);

// The player's record, updated from the character's position, health, statuses and cooldowns.
engine::Shared<net::UserFullDetail> CurrentRecordOf(const Player& player);
// The same for an opponent, with only the appearance, skills and equipment. Position, health and
// statuses are included only if the opponent sees the player.
engine::Shared<net::UserFullDetail> RecordForOpponent(const Player& player, bool isSeen);

// The record has no place for the experience, and the character that a client makes from the record
// starts without. Send it after the record of a character whose experience the user sees.
void SendExperience(const PlayerChannel& channel, const Player& of, int32_t to);

}  // namespace battle::server
