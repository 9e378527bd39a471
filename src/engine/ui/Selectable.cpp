/*
 * Tracks how far a control is pressed and colours its target to match. Pointer events switch the
 * pressed state through SetPressed, Pressure turns the time since that switch into a value from 0
 * to 1, and ShowState paints it as a tint, with a veil for controls that cannot be used.
 */
#include "engine/ui/Selectable.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Theme.h"

namespace engine {

REGISTER_CLASS(Selectable, "Engine.Selectable");

namespace {

constexpr float PressSeconds = 0.06f;
constexpr float ReleaseSeconds = 0.14f;

// A dark plate stays dark when disabled. Otherwise the light text on it could not be read.
Color VeilOver(const Graphic& target, Theme& theme) {
  const auto image = dynamic_cast<const Image*>(&target);
  if (image == nullptr || image->Shape.empty()) return theme.Disabled;
  const Color& plate = theme.Shape(image->Shape).Top;
  const bool isDark = std::max({plate.r, plate.g, plate.b}) < 0.5f;
  // A dark plate moves only a quarter of the way to the disabled colour: a channel of 0.2 with 0.6
  // there becomes 0.3.
  return isDark ? Lerp(plate, theme.Disabled, 0.25f) : theme.Disabled;
}

}  // namespace

bool Selectable::CanInteract() const {
  if (!IsInteractable || !IsActiveAndEnabled()) return false;
  // Starts at the object itself. One enabled group that refuses input blocks everything below it;
  // disabled groups have no say.
  for (Ref<Object> object = &GetObject(); object; object = object->Parent()) {
    const Ref<CanvasGroup> group = object->GetComponent<CanvasGroup>();
    if (group && group->IsEnabled() && !group->IsInteractable) return false;
  }
  return true;
}

float Selectable::Pressure() const {
  const float seconds = float(Time::UnscaledNow() - m_ChangedAt);
  if (m_IsPressed) return std::min(1.0f, m_PressureBefore + seconds / PressSeconds);
  return std::max(0.0f, m_PressureBefore - seconds / ReleaseSeconds);
}

void Selectable::ShowState(bool isInteractable) const {
  Graphic* target = GetTarget();
  if (target == nullptr) return;
  Theme& theme = Theme::Current();
  const bool isTinted = Transition == Answer::ColorTint;
  target->Tint = isTinted ? Lerp(Color::White, theme.Pressed, Pressure()) : Color::White;
  target->Veil = isTinted && !isInteractable ? VeilOver(*target, theme) : Color::Clear;
}

Graphic* Selectable::GetTarget() const {
  return Target ? Target.Get() : GetObject().GetComponent<Graphic>().Get();
}

void Selectable::OnPointerDown(PointerEvent&) {
  if (CanInteract()) SetPressed(true);
}

void Selectable::SetPressed(bool isPressed) {
  if (m_IsPressed == isPressed) return;
  // Must come before the two lines below, because Pressure still needs the old state and time.
  // After a press of 0.03 s the value falls from 0.5 and reaches 0 in 0.07 s, without a jump.
  m_PressureBefore = Pressure();
  m_ChangedAt = Time::UnscaledNow();
  m_IsPressed = isPressed;
}

void Selectable::AddLook(Look& look) const {
  look.Add(IsInteractable).Add(Transition).Add(Pressure());
}

}  // namespace engine
