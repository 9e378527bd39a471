/*
 * Adds up frame time after Count and calls CountdownsCallback once when m_CooldownConfig seconds
 * have passed.
 */
#include "ui/widgets/InteractiveCountDownButton.h"

#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(InteractiveCountDownButton, "Zarn.Vorn.Widget.InteractiveCountDownButton");

void InteractiveCountDownButton::OnCreate() {
  if (!m_IgnoreConfig) m_CooldownConfig = data::GameConfigModel::I().CooldownDisappear;
}

void InteractiveCountDownButton::Count() {
  m_CountdownTime = 0;
  m_UseCountdown = true;
}

void InteractiveCountDownButton::OnUpdate() {
  if (!m_UseCountdown) return;
  m_CountdownTime += engine::Time::Delta();
  if (m_CountdownTime < m_CooldownConfig) return;
  // Cleared before the callback, so that the callback can call Count to start another round.
  m_UseCountdown = false;
  CountdownsCallback();
}

}  // namespace ui
