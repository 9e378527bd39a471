#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"

namespace presentation {

// Lets the player spin a preview by dragging on the collider beside it.
class RotateActorCharacter : public engine::Component {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override { _isRotating = false; }
  void OnDisable() override { _isRotating = false; }
  void OnUpdate() override;

 private:
  static constexpr float _sensitivity = 0.4f;  // In degrees per pixel.
  engine::Vector2 _mouseReference;
  bool _isRotating = false;
};

}  // namespace presentation
