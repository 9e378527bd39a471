/*
 * Confirms at the press itself and, while the button is held, each time it turns from not
 * interactable to interactable. OnUpdate finds that change by comparing with the state it saved
 * the last time.
 */
#include "ui/widgets/buttons/InteractiveInstantButton.h"

#include <utility>

#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/PointerEvent.h"

namespace ui {

using engine::PointerEvent;
using engine::Vector2;

REGISTER_CLASS(InteractiveInstantButton, "Zarn.Vorn.Widget.InteractiveInstantButton");

void InteractiveInstantButton::OnEnable() {
  InteractiveButton::OnEnable();
  m_IsPressed = false;
}

void InteractiveInstantButton::OnUpdate() {
  const bool wasReady = std::exchange(m_IsReady, IsInteractable());
  if (m_IsPressed && m_IsReady && !wasReady) m_OnConfirmCallback(Vector2::Zero);
}

void InteractiveInstantButton::OnPointerDown(PointerEvent&) {
  ButtonAnimationCallback();
  // Set before the check, so that a press made too early still confirms once the button becomes
  // ready.
  m_IsPressed = true;
  if (!IsInteractable()) return;
  m_OnStartCallback(Vector2::Zero);
  m_OnConfirmCallback(Vector2::Zero);
  if (IsInteractable() && !IsNormalAttack) SetColor(m_pressedColor);
}

void InteractiveInstantButton::OnPointerUp(PointerEvent&) {
  if (IsInteractable() && !IsNormalAttack) SetColor(m_idleColor);
  m_OnCancelCallback();
  m_IsPressed = false;
}

}  // namespace ui
