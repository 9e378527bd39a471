#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"

namespace engine {

// On the object of a skinned mesh: where something of another layer stands before it, its outline
// is seen in this look. Without one, there is no outline.
class OutlineBehind : public Component {
 public:
  Shared<Material> Look;

  FIELDS(Look)
};

}  // namespace engine
