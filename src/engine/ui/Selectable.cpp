#include "engine/ui/Selectable.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Theme.h"

namespace engine {

REGISTER_CLASS(Selectable, "Engine.Selectable");

namespace {

constexpr float PressSeconds = 0.06f;
constexpr float ReleaseSeconds = 0.14f;

}  // namespace

bool Selectable::CanInteract() const {
  if (!IsInteractable || !IsActiveAndEnabled()) return false;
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
  const Theme& theme = Theme::Current();
  const bool isTinted = Transition == Answer::ColorTint;
  target->Tint = isTinted ? Lerp(Color::White, theme.Pressed, Pressure()) : Color::White;
  target->Veil = isTinted && !isInteractable ? theme.Disabled : Color::Clear;
}

Graphic* Selectable::GetTarget() const {
  return Target ? Target.Get() : GetObject().GetComponent<Graphic>().Get();
}

void Selectable::OnPointerDown(PointerEvent&) {
  if (CanInteract()) SetPressed(true);
}

void Selectable::SetPressed(bool isPressed) {
  if (m_IsPressed == isPressed) return;
  m_PressureBefore = Pressure();
  m_ChangedAt = Time::UnscaledNow();
  m_IsPressed = isPressed;
}

void Selectable::AddLook(Look& look) const {
  look.Add(IsInteractable).Add(Transition).Add(Pressure());
}

}  // namespace engine
