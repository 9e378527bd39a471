/*
 * Turns the keys held down into a step along the world's x and z axes in each update, and reports
 * pointer presses through Movement.
 */
#include "presentation/movers/PlayerMovement.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(PlayerMovement, "Zarn.Vorn.Actor.PlayerMovement");

void PlayerMovement::OnUpdate() {
  using engine::Key;
  const engine::Input& input = engine::Input::Current();
  // Opposite keys cancel out: A and D together give 0.
  const engine::Vector3 direction(float(input.IsDown(Key::D) - input.IsDown(Key::A)), 0,
                                  float(input.IsDown(Key::W) - input.IsDown(Key::S)));
  GetObject().SetPosition(GetObject().Position() + direction * (speed * engine::Time::Delta()));
  if (input.PointerWentDown()) Movement(GetObject());
}

}  // namespace presentation
