#pragma once

#include "engine/math/Vector3.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle::server {

struct DataMemberParty;
struct Player;

// The record of a user who enters the match, with the cards of all its classes.
engine::Shared<net::UserFullDetail> CreateUserFullDetail(const DataMemberParty& member,
                                                         int32_t weaponId, uint8_t level,
                                                         const engine::Vector3& position);

// The player's record, after it has taken place, health, statuses and cooldowns from the character.
engine::Shared<net::UserFullDetail> CurrentRecordOf(const Player& player);
// The same for an opponent, who is told of the looks, skills and equipment alone, and of place,
// health and statuses only in sight of the player.
engine::Shared<net::UserFullDetail> RecordForOpponent(const Player& player, bool isSeen);

}  // namespace battle::server
