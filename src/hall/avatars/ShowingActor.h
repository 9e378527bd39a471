#pragma once

#include <algorithm>
#include <cstdint>
#include <span>

namespace hall {

// An avatar that may be drawn.
struct ShowingActor {
  int32_t Id = 0;
  bool ForceShowing = false;  // the player, a friend or a party member
  float DistanceSquared = 0;  // Measured from the player.
  bool IsShown = false;
};

// Always shows the avatars with ForceShowing. The remaining places up to the cap go to those within
// range, in the order of the list, so that avatars do not flicker while people walk.
inline void ChooseShown(std::span<ShowingActor> actors, int32_t cap, float rangeSquared) {
  auto room = cap - std::ranges::count_if(actors, &ShowingActor::ForceShowing);
  for (ShowingActor& actor : actors) {
    actor.IsShown = actor.ForceShowing || (actor.DistanceSquared < rangeSquared && room-- > 0);
  }
}

}  // namespace hall
