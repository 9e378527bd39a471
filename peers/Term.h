#pragma once

#include "engine/text/DateTime.h"

namespace peer {

// Half a year that begins in June or December. The present term is always the active season: the
// web server publishes its dates, and the lobby starts a new season pass with it.
struct Term {
  engine::DateTime Start;
  engine::DateTime End;  // its last second

  static Term Of(const engine::DateTime& day);
  // Returns the term that begins this many terms later.
  Term Later(int terms) const;
  // Returns the number that players see for this season.
  int Number() const;
};

}  // namespace peer
