/*
 * Fills an overlay image in one of two ways. Cooldown starts a run that OnUpdate advances by
 * itself until the image is full and CooldownCallback is called. UpdateCooldown instead follows
 * steps given by the caller until IsUpdateDone is set.
 */
#include "ui/widgets/buttons/InteractiveCooldownButton.h"

#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"

namespace ui {

using engine::Image;
using engine::Ref;
using engine::Time;

REGISTER_CLASS(InteractiveCooldownButton, "Zarn.Vorn.Widget.InteractiveCooldownButton");

namespace {

// From this fill on, copied progress counts as complete, so small missing steps do not keep it
// open.
constexpr float NearlyFull = 0.95f;

}  // namespace

void InteractiveCooldownButton::OnEnable() {
  // Replaces the widget's own speed each time it is enabled, unless m_IgnoreConfig is set.
  if (!m_IgnoreConfig) m_CooldownConfig = data::GameConfigModel::I().Cooldown;
}

Ref<Image> InteractiveCooldownButton::GetImage() {
  // Looked up on first use; Advance relies on an earlier call, as it does not search itself.
  if (!m_Image) m_Image = GetObject().GetComponent<Image>();
  return m_Image;
}

void InteractiveCooldownButton::SetEnable(bool takesTouches) {
  if (GetImage()) m_Image->TakesTouches = takesTouches;
}

void InteractiveCooldownButton::SetDefault(float value, bool isActive) {
  if (GetImage()) m_Image->SetFillAmount(value);
  SetEnable(isActive);
}

void InteractiveCooldownButton::Cooldown() {
  if (m_UseCooldown) return;
  SetDefault(m_RevertScale ? 1 : 0, !m_RevertScale);
  m_UseCooldown = true;
}

void InteractiveCooldownButton::OnUpdate() {
  Advance(Time::Delta());
}

void InteractiveCooldownButton::Advance(float seconds) {
  if (!m_UseCooldown || !m_Image) return;
  // A speed of 0.25 fills the image in 4 seconds; a frame of 0.1 seconds adds 0.025.
  const float step = m_CooldownConfig * seconds;
  m_Image->SetFillAmount(m_Image->FillAmount() + step);
  UpdateCooldownCallback(step);
  if (m_Image->FillAmount() < 1) return;
  // Cleared before the callback, because Cooldown ignores calls during a run and could not be
  // restarted from there.
  m_UseCooldown = false;
  SetDefault(1, !m_DisableWhenDone);
  CooldownCallback();
}

void InteractiveCooldownButton::UpdateCooldown(float step, bool isActive) {
  if (IsUpdateDone || !GetImage()) return;
  const float fill = m_Image->FillAmount();
  if (m_RevertScale ? fill > 0 : fill < NearlyFull) {
    return m_Image->SetFillAmount(m_RevertScale ? fill - step : fill + step);
  }
  // A reverted overlay ends empty and without touches, whatever isActive says.
  const bool stays = isActive && !m_RevertScale;
  SetDefault(stays ? 1 : 0, stays);
  // Nothing in this class clears the flag, so the caller must do it before copying another run.
  IsUpdateDone = true;
}

}  // namespace ui
