#pragma once

#include "engine/core/Component.h"

namespace engine {

// For buttons that end, sell or destroy something. A click on this object only counts if the player
// has had time to see it; see Pointers::WasTooSoon.
class SeenFirst : public Component {};

}  // namespace engine
