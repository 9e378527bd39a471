#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Moves its object with W, A, S and D, for trying a scene on a desktop.
class PlayerMovement : public engine::Component {
 public:
  float speed = 1.5f;  // In metres per second.
  // Raised with the object when the mouse button goes down.
  engine::Event<engine::Object&> Movement;

  void OnUpdate() override;

  FIELDS(speed)
};

}  // namespace presentation
