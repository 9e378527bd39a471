#pragma once

#include <algorithm>
#include <cstdint>
#include <span>

namespace hall {

// An avatar that may be drawn.
struct ShowingActor {
  int32_t Id = 0;
  bool ForceShowing = false;  // the player, a friend or a member of the party
  float DistanceSquared = 0;  // Measured from the player.
  bool IsShown = false;
};

// Shows all who are forced. What room they leave below the cap goes to those within range, in the
// order of the list, so that the choice does not flicker as people walk.
inline void ChooseShown(std::span<ShowingActor> actors, int32_t cap, float rangeSquared) {
  auto room = cap - std::ranges::count_if(actors, &ShowingActor::ForceShowing);
  for (ShowingActor& actor : actors) {
    actor.IsShown = actor.ForceShowing || (actor.DistanceSquared < rangeSquared && room-- > 0);
  }
}

}  // namespace hall
