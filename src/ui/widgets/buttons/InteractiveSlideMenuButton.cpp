/*
 * Eases a menu toward a target. Both slides first put it at the opposite end and store the target
 * and the speed; OnUpdate then covers a share of the remaining way, so the steps shrink near the
 * end.
 */
#include "ui/widgets/buttons/InteractiveSlideMenuButton.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"

namespace ui {

using engine::Callback;
using engine::Lerp;
using engine::Time;
using engine::Vector2;
using engine::Vector3;

REGISTER_CLASS(InteractiveSlideMenuButton, "Zarn.Vorn.Widget.InteractiveSlideMenuButton");

void InteractiveSlideMenuButton::SlideRight(bool isAnimate, Callback<> done) {
  Slide(m_LeftPosition, m_RightPosition, isAnimate, std::move(done));
}

void InteractiveSlideMenuButton::SlideLeft(bool isAnimate, Callback<> done) {
  Slide(m_RightPosition, m_LeftPosition, isAnimate, std::move(done));
}

void InteractiveSlideMenuButton::Slide(Vector2 from, Vector2 to, bool isAnimate, Callback<> done) {
  if (m_MenuObject) m_MenuObject->SetLocalPosition({from.x, from.y, 0});
  m_TargetPosition = to;
  m_Speed = isAnimate ? m_SpeedConfig : 10 * m_SpeedConfig;
  // The callback waits for a fixed time, not for the arrival, and just as long without animation.
  if (done) CallAfter(m_WaitForEnd, std::move(done));
}

void InteractiveSlideMenuButton::OnUpdate() {
  if (!m_MenuObject) return;
  const Vector3 target{m_TargetPosition.x, m_TargetPosition.y, 0};
  // At a speed of 1 and frames of 0.02 s, a distance of 100 shrinks to 98, then to 96.04.
  m_MenuObject->SetLocalPosition(
      Lerp(m_MenuObject->LocalPosition(), target, Time::Delta() * m_Speed));
}

}  // namespace ui
