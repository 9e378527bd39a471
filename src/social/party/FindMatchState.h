#pragma once

namespace social {

enum class FindMatchState { Idle, FindMatch, MatchFound, MatchStarted };

}  // namespace social
