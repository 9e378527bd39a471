#pragma once

#include "engine/text/DateTime.h"

namespace peer {

// Half a year, from December or from June on. The active season is always the present one: the web
// server publishes its dates so, and the lobby begins a new pass with it.
struct Term {
  engine::DateTime Start;
  engine::DateTime End;  // its last second

  static Term Of(const engine::DateTime& day);
  // The one that is so many later.
  Term Later(int terms) const;
};

}  // namespace peer
