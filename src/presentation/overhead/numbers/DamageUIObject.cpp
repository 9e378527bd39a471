/*
 * Runs the flight of one floating number. The text and colours are filled in first, then the
 * starting point, and one of the animation calls begins the flight from that point, so the point
 * must be set before it. Each update moves the number in world space, and the base class projects
 * it onto the overlay in its late update.
 */
#include "presentation/overhead/numbers/DamageUIObject.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/numbers/NumberColors.h"

namespace presentation {

using engine::Vector3;

REGISTER_CLASS(DamageUIObject, "Zarn.Vorn.Actor.DamageUIObject");

void DamageUIObject::SetValue(int32_t dmg, const engine::Shared<engine::Font>& font,
                              const engine::Color& color, bool isCrit, bool isMiss) {
  m_DamageText->Font = font;
  m_DamageText->Color = color;
  m_DamageText->OutlineColor = NumberOutline(color);
  m_DamageText->Text = isMiss ? "MISS" : std::to_string(dmg);
  m_CritBackground->SetActive(isCrit && !isMiss);
}

void DamageUIObject::SetActorWorldSpaceTargetPosition(const Vector3& position) {
  m_TargetPosition = m_CurrentPosition = position;
}

void DamageUIObject::Start(const Flight& flight, float side) {
  m_Flight = flight;
  m_Flight.Velocity.x *= side;
  m_Timer = 0;
  m_CurrentPosition = m_TargetPosition;
  SetAlpha(1);
  GetObject().SetLocalScale(Vector3::One);
  RepositionUI();
}

void DamageUIObject::OnUpdate() {
  constexpr float fadingSeconds = 0.5f;
  if (m_Timer >= m_Flight.Duration) return GetObject().SetActive(false);
  const float step = engine::Time::Delta();
  const Vector3 before = m_Flight.Velocity;
  m_Flight.Velocity.y += m_Flight.Gravity * step;
  // The mean of the old and new speed gives the exact path under constant gravity at any frame
  // rate.
  m_CurrentPosition += (before + m_Flight.Velocity) * (step / 2);
  // A flight of 1.5 seconds stays opaque for 1 second and has an alpha of 0.5 at 1.25.
  SetAlpha(std::min(1.0f, (m_Flight.Duration - m_Timer) / fadingSeconds));
  const float scale = 1 - m_Timer / m_Flight.Duration * (1 - m_Flight.EndScale);
  GetObject().SetLocalScale(Vector3::One * scale);
  m_Timer += step;
}

}  // namespace presentation
