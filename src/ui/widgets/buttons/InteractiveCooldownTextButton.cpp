/*
 * Runs a countdown on a button. Cooldown() stops the image from taking touches and shows the
 * labels; OnUpdate then subtracts the frame time, writes the rest and gives touches back at zero.
 * A call during a countdown starts it again from the full time.
 */
#include "ui/widgets/buttons/InteractiveCooldownTextButton.h"

#include <string>

#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;
using engine::Image;
using engine::Ref;
using engine::Time;

REGISTER_CLASS(InteractiveCooldownTextButton, "Zarn.Vorn.Widget.InteractiveCooldownTextButton");

void InteractiveCooldownTextButton::OnCreate() {
  if (!m_IgnoreConfig) m_CooldownConfig = data::GameConfigModel::I().Cooldown;
}

void InteractiveCooldownTextButton::Cooldown() {
  m_CooldownTime = m_CooldownConfig;
  SetTakesTouches(false);
  ShowText("");
  SetShown(m_Text, true);
  SetShown(m_TextMesh, true);
  m_UseCooldown = true;
}

void InteractiveCooldownTextButton::OnUpdate() {
  if (!m_UseCooldown) return;
  m_CooldownTime -= Time::Delta();
  ShowText(Format("{0:0}", m_CooldownTime));
  if (m_CooldownTime <= 0) {
    // Cleared before the callback, so that a CooldownCallback which calls Cooldown() starts a
    // countdown that stays in force.
    m_UseCooldown = false;
    SetTakesTouches(true);
    SetShown(m_TextMesh, false);
    CooldownCallback();
  }
  // Also runs in the last frame, where the value can be below zero: 0.01 s left and a frame of
  // 0.02 s give -0.01.
  UpdateCooldownCallback(m_CooldownTime);
}

void InteractiveCooldownTextButton::ShowText(const std::string& text) {
  if (m_Text) m_Text->Text = text;
  if (m_TextMesh) m_TextMesh->Text = text;
}

void InteractiveCooldownTextButton::SetTakesTouches(bool takesTouches) {
  if (const Ref<Image> image = GetObject().GetComponent<Image>())
    image->TakesTouches = takesTouches;
}

}  // namespace ui
