/*
 * Declares a floating number together with its two flight paths, one thrown to a side under
 * gravity and one rising straight at constant speed.
 */
#pragma once

#include "engine/ui/Label.h"
#include "presentation/overhead/numbers/FloatingObject.h"

namespace presentation {

// A floating number, which flies to a side and falls, or rises.
class DamageUIObject : public FloatingObject {
 public:
  void SetValue(int32_t dmg, const engine::Shared<engine::Font>& font, const engine::Color& color,
                bool isCrit, bool isMiss);
  // Sets the start of its movement.
  void SetActorWorldSpaceTargetPosition(const engine::Vector3& position);
  void SetAnimationRight() { Start(Thrown, 1); }
  void SetAnimationLeft() { Start(Thrown, -1); }
  void SetAnimationUp() { Start(Rising, 1); }

  void OnUpdate() override;

  engine::Ref<engine::Label> m_DamageText;
  engine::Ref<engine::Object> m_CritBackground;
  FIELDS(m_DamageText, m_CritBackground)

 private:
  struct Flight {
    engine::Vector3 Velocity;
    float Gravity;
    float Duration;
    float EndScale;
  };
  // Peaks 1.25 units above the start after 0.5 seconds and ends 3.75 below it, 2.7 to the side.
  static constexpr Flight Thrown{{1.8f, 5, 0}, -10, 1.5f, 0.7f};
  static constexpr Flight Rising{{0, 2, 0}, 0, 1, 1};

  void Start(const Flight& flight, float side);

  Flight m_Flight = Rising;
  float m_Timer = 0;
  // Stays fixed during the flight, so that a repeated start begins here again.
  engine::Vector3 m_TargetPosition;
};

}  // namespace presentation
