#include "presentation/movers/RotateActorCharacter.h"

#include "engine/core/Object.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(RotateActorCharacter, "Zarn.Vorn.Actor.RotateActorCharacter");

void RotateActorCharacter::OnPointerDown(engine::PointerEvent& event) {
  _isRotating = true;
  _mouseReference = engine::Input::Current().PointerPosition();
}

void RotateActorCharacter::OnUpdate() {
  if (!_isRotating) return;
  const engine::Vector2 pointer = engine::Input::Current().PointerPosition();
  const engine::Vector2 offset = pointer - _mouseReference;
  GetObject().Turn({0, -(offset.x + offset.y) * _sensitivity, 0});
  _mouseReference = pointer;
}

}  // namespace presentation
