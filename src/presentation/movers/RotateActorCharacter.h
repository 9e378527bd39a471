#pragma once

#include "framework/behaviours/RotatableObject.h"

namespace presentation {

// Lets the player spin a preview by dragging on its own collider.
class RotateActorCharacter : public framework::RotatableObject {
 public:
  void OnCreate() override { RotateObject = &GetObject(); }
};

}  // namespace presentation
