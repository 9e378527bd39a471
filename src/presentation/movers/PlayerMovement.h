#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// Moves its object with W, A, S and D, to test a scene on a desktop.
class PlayerMovement : public engine::Component {
 public:
  float speed = 1.5f;  // metres per second
  // Raised when the mouse button is pressed.
  engine::Event<engine::Object&> Movement;

  void OnUpdate() override;

  FIELDS(speed)
};

}  // namespace presentation
