/*
 * Tells whether the match has ended, judging by the cached time state.
 */
#include "battleground/MatchState.h"

#include "data/cache/VornUserCache.h"

namespace battleground {

bool MatchState::IsOver() {
  return data::UserCache()->TimeState == net::MatchTimeState::MatchEnd;
}

}  // namespace battleground
