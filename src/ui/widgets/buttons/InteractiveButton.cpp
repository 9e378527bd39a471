/*
 * Draws the state of a skill button: its charges, cooldown, pause and tint. Show takes the charges
 * from outside and redraws while something changes or counts down, going through ShowCharges,
 * ShowCooldown and ShowTint. Pause adds a wait of its own that blocks the button whatever the
 * charges are. The helpers for aiming and for the cancel area serve the derived classes.
 */
#include "ui/widgets/buttons/InteractiveButton.h"

#include <algorithm>
#include <utility>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/CancelWidget.h"

namespace ui {

using engine::Color;
using engine::RectOf;
using engine::Ref;
using engine::Shared;
using engine::Sprite;
using engine::Time;
using engine::ToText;
using engine::Vector2;

REGISTER_CLASS(InteractiveButton, "Zarn.Vorn.Widget.InteractiveButton");

void InteractiveButton::SetBg(const Shared<Sprite>& sprite) {
  if (ButtonBgImage && sprite) ButtonBgImage->Sprite = sprite;
}

void InteractiveButton::SetIcon(const Shared<Sprite>& sprite) {
  if (ButtonIconImage && sprite) ButtonIconImage->Sprite = sprite;
}

void InteractiveButton::SetDisable(bool isDisable) {
  m_IsDisable = isDisable;
  ShowTint();
}

bool InteractiveButton::IsInteractable() const {
  // A missing charge does not block the button as long as another one is left.
  return m_Charges.Current >= 1 && !m_IsDisable && PauseLeft() == 0;
}

void InteractiveButton::Show(const ButtonCharges& charges) {
  const bool isNew = std::exchange(m_Charges, charges) != charges;
  const bool isWaiting = IsCooldown() || PauseLeft() > 0;
  const bool wasWaiting = std::exchange(m_IsWaiting, isWaiting);
  // wasWaiting gives one last redraw after the wait has ended, which removes the sweep and the
  // countdown.
  if (isNew || isWaiting || wasWaiting) ShowCharges();
  // Plays when the whole wait is over, with all charges back and no pause, and not for each
  // returned charge.
  if (wasWaiting && !isWaiting) ParticleCallback(*this, CooldownParticleName);
}

void InteractiveButton::Pause(float seconds) {
  // The full length is kept as the base for the sweep's share. A new pause replaces a running one,
  // even a longer one.
  m_Pause = seconds;
  m_PauseEnd = Time::Now() + seconds;
}

float InteractiveButton::PauseLeft() const {
  // Never below 0, which the comparison with 0 in IsInteractable relies on.
  return std::max(float(m_PauseEnd - Time::Now()), 0.0f);
}

void InteractiveButton::OnEnable() {
  ShowCharges();
}

Vector2 InteractiveButton::AimOf(Vector2 dragged, float sensitivity) const {
  const Ref<engine::Canvas> canvas = RectOf(GetObject()).GetCanvas();
  // Dividing by the canvas scale turns pixels into the units in which the button's width is
  // measured.
  const Vector2 way = dragged * sensitivity / (canvas ? canvas->PixelsPerUnit() : 1);
  const float halfSize = RectOf(GetObject()).Width() / 2;
  // The aim is full at half the button's width. For a width of 200, moving 50 units gives a length
  // of 0.5, and 100 or more gives 1.
  return way.Length() >= halfSize ? way.Normalized() : way / halfSize;
}

void InteractiveButton::SetColor(const Color& color) {
  if (ButtonBgImage) ButtonBgImage->Color = color;
  if (ButtonIconImage) ButtonIconImage->Color = color;
}

void InteractiveButton::OpenCancelArea() {
  // A flag left over from an earlier press would make this one count as cancelled.
  if (CancellingWidget) CancellingWidget->IsCanceling = false;
  SetShown(CancellingWidget, true);
}

bool InteractiveButton::IsOverCancelArea() const {
  return CancellingWidget && CancellingWidget->IsCanceling;
}

void InteractiveButton::ShowCharges() {
  const bool isStack = m_Charges.Max > 1 && !m_IsNormalAttack;
  SetShown(StackBgImage, isStack);
  SetShown(AmmoText, isStack);
  if (isStack && AmmoText) AmmoText->Text = ToText(m_Charges.Current);

  SetShown(StackCooldownDashLineImage, isStack && IsCooldown());
  SetShown(StackCooldownImage, isStack && IsCooldown());
  if (isStack && StackCooldownImage) {
    const float progress = engine::InverseLerp(m_Charges.Cooldown, 0, m_Charges.Wait);
    // With 6 of 8 seconds left the progress is 0.25, which turns the image to -90 degrees.
    StackCooldownImage->GetObject().SetLocalEulerAngles({0, 0, -360 * progress});
  }
  ShowCooldown(isStack);
  ShowTint();
}

void InteractiveButton::ShowCooldown(bool isStack) {
  const bool isPaused = PauseLeft() > 0;
  // A pause takes precedence over the recharge, in the sweep as well as in the text.
  const float left = isPaused ? PauseLeft() : m_Charges.Wait;
  // With several charges the stack image shows the recharge, so the sweep is left to pauses. The
  // text still appears once no charge is left.
  const bool hasSweep = isPaused || (IsCooldown() && !isStack);
  const bool hasText = hasSweep || m_Charges.Current == 0;
  SetShown(CooldownImage, hasSweep);
  SetShown(CooldownText, hasText);
  if (hasSweep && CooldownImage) {
    const float progress = engine::InverseLerp(isPaused ? m_Pause : m_Charges.Cooldown, 0, left);
    // With 1 of 4 seconds left the progress is 0.75: a normal attack is filled to 0.75, while
    // other buttons are still covered to 0.25.
    CooldownImage->SetFillAmount(m_IsNormalAttack ? progress : 1 - progress);
  }
  // The last second is shown in tenths, earlier ones as whole numbers.
  if (hasText && CooldownText) CooldownText->Text = ToText(left, left < 1 ? "F1" : "F0");
}

void InteractiveButton::ShowTint() {
  // A normal attack is not tinted here and keeps its colours when blocked.
  if (!m_IsNormalAttack) SetColor(IsInteractable() ? Color::White : Color::Grey);
}

}  // namespace ui
