#pragma once

#include "engine/core/Component.h"

namespace engine {

// On the object of a skinned mesh: where something of another layer stands before it, its outline
// is seen.
class OutlineBehind : public Component {};

}  // namespace engine
