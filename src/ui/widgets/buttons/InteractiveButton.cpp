#include "ui/widgets/buttons/InteractiveButton.h"

#include <algorithm>
#include <utility>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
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

namespace {

constexpr int MaxNormalAttackAmmo = 5;

}  // namespace

template <class Change>
void InteractiveButton::ChangeCharges(Change change) {
  const bool wasCooldown = IsCooldown();
  const double now = std::max(Time::Now(), m_ChargesTime);
  m_Charges.Advance(float(now - std::exchange(m_ChargesTime, now)));
  change();
  if (wasCooldown && !IsCooldown() && !ForceDisable) m_IsDisable = false;
  ShowCharges();
}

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
  return m_Charges.Current() >= 1 && !m_IsDisable && !m_Charges.IsIntervalCooldown();
}

void InteractiveButton::SetAmmo(int amount, bool isReloaded) {
  if (isReloaded) return ReloadAmmo(amount);
  ChangeCharges(
      [&] { m_Charges.SetMax(m_IsNormalAttack ? std::min(amount, MaxNormalAttackAmmo) : amount); });
}

void InteractiveButton::ReloadAmmo(int amount) {
  ChangeCharges([&] { m_Charges.SetCurrent(m_Charges.Current() + amount); });
}

void InteractiveButton::UpdateCurrentAmmo(int ammo) {
  ChangeCharges([&] { m_Charges.SetCurrent(ammo); });
}

void InteractiveButton::SetCooldownTimer(float cooldown, float intervalCooldown, int ammo) {
  ChangeCharges([&] { m_Charges.Use(cooldown, intervalCooldown, ammo); });
}

void InteractiveButton::UpdateCooldownTimer(float cooldown) {
  ChangeCharges([&] { m_Charges.SetCooldownTime(cooldown); });
}

void InteractiveButton::AddCooldownTimer(float delta) {
  ChangeCharges([&] { m_Charges.AddCooldownTime(delta); });
}

void InteractiveButton::UpdateMaxCooldownTimer(float max) {
  ChangeCharges([&] { m_Charges.SetCooldownTimeMax(max); });
}

void InteractiveButton::OnEnable() {
  ChangeCharges([] {});
}

void InteractiveButton::OnUpdate() {
  if (!IsCooldown()) return;
  ChangeCharges([] {});
  m_OnCooldownCallback(m_Charges.Current() > 0 ? 0 : m_Charges.CooldownTime());
  if (!IsCooldown()) ParticleCallback(*this, CooldownParticleName);
}

Vector2 InteractiveButton::AimOf(Vector2 dragged, float sensitivity) const {
  const Ref<engine::Canvas> canvas = RectOf(GetObject()).GetCanvas();
  const Vector2 way = dragged * sensitivity / (canvas ? canvas->PixelsPerUnit() : 1);
  const float halfSize = RectOf(GetObject()).Width() / 2;
  return way.Length() >= halfSize ? way.Normalized() : way / halfSize;
}

void InteractiveButton::SetColor(const Color& color) {
  if (ButtonBgImage) ButtonBgImage->Color = color;
  if (ButtonIconImage) ButtonIconImage->Color = color;
}

void InteractiveButton::OpenCancelArea() {
  if (CancellingWidget) CancellingWidget->IsCanceling = false;
  SetShown(CancellingWidget, true);
}

bool InteractiveButton::IsOverCancelArea() const {
  return CancellingWidget && CancellingWidget->IsCanceling;
}

void InteractiveButton::ShowCharges() {
  const bool isStack = m_Charges.Max() > 1 && !m_IsNormalAttack;
  SetShown(StackBgImage, isStack);
  SetShown(AmmoText, isStack);
  if (isStack && AmmoText) AmmoText->Text = ToText(m_Charges.Current());

  SetShown(StackCooldownDashLineImage, isStack && IsCooldown());
  SetShown(StackCooldownImage, isStack && IsCooldown());
  if (isStack && StackCooldownImage) {
    StackCooldownImage->GetObject().SetLocalEulerAngles(
        {0, 0, -360 * m_Charges.CooldownProgress()});
  }
  ShowCooldown(isStack);
  ShowTint();
}

void InteractiveButton::ShowCooldown(bool isStack) {
  const bool isInterval = m_Charges.IsIntervalCooldown();
  const bool hasSweep = isInterval || (IsCooldown() && !isStack);
  const bool hasText = hasSweep || m_Charges.Current() == 0;
  SetShown(CooldownImage, hasSweep);
  SetShown(CooldownText, hasText);
  if (hasSweep && CooldownImage) {
    const float progress = isInterval ? m_Charges.IntervalProgress() : m_Charges.CooldownProgress();
    CooldownImage->SetFillAmount(m_IsNormalAttack ? progress : 1 - progress);
  }
  if (hasText && CooldownText) {
    const float left = isInterval ? m_Charges.IntervalCooldown() : m_Charges.CooldownTime();
    CooldownText->Text = ToText(left, left < 1 ? "F1" : "F0");
  }
}

void InteractiveButton::ShowTint() {
  if (!m_IsNormalAttack) SetColor(IsInteractable() ? Color::White : Color::Grey);
}

}  // namespace ui
