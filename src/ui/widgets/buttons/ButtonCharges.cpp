/*
 * Counts a button's charges, the wait for the next one and the gap between two uses. Use spends
 * through SetCurrent, which starts the recharge; Advance runs both timers down, and Recharge
 * returns charges until Fill ends the cooldown.
 */
#include "ui/widgets/buttons/ButtonCharges.h"

#include <algorithm>
#include <utility>

#include "engine/math/Mathf.h"

namespace ui {

using engine::Clamp;

float ButtonCharges::CooldownProgress() const {
  // Rises from 0 to 1: with 2 of 8 seconds left it is 0.75.
  return engine::InverseLerp(m_CooldownTimeMax, 0, m_CooldownTime);
}

float ButtonCharges::IntervalProgress() const {
  return engine::InverseLerp(m_IntervalCooldownTimeMax, 0, m_IntervalCooldown);
}

void ButtonCharges::SetMax(int maxAmmo) {
  m_MaxAmmo = std::max(maxAmmo, 1);
  Fill();
}

void ButtonCharges::SetCurrent(int ammo) {
  m_CurrentAmmo = Clamp(ammo, 0, m_MaxAmmo);
  if (IsFull()) return Fill();
  // A running recharge keeps its remaining time when another charge is spent.
  if (m_IsCooldown) return;
  m_IsCooldown = true;
  m_CooldownTime = m_CooldownTimeMax;
}

void ButtonCharges::Use(float cooldown, float intervalCooldown, int ammo) {
  if (!m_IsCooldown) m_CooldownTimeMax = cooldown;
  if (engine::Approximately(cooldown, 0)) return Fill();
  SetCurrent(ammo == SpendOne ? m_CurrentAmmo - 1 : ammo);
  // The gap only matters if a second charge could follow at once, and a running gap is not
  // restarted.
  if (m_MaxAmmo >= 2 && !IsFull() && !IsIntervalCooldown()) {
    m_IntervalCooldown = m_IntervalCooldownTimeMax = intervalCooldown;
  }
}

void ButtonCharges::SetCooldownTime(float seconds) {
  if (m_IsCooldown && seconds > 0) m_CooldownTime = seconds;
}

void ButtonCharges::AddCooldownTime(float delta) {
  Recharge(-delta);
}

void ButtonCharges::SetCooldownTimeMax(float seconds) {
  if (m_IsCooldown) {
    // Waits until the next charge returns, so the progress of the current wait does not jump.
    m_NextCooldownTimeMax = seconds;
  } else {
    m_CooldownTimeMax = seconds;
  }
}

void ButtonCharges::Advance(float seconds) {
  m_IntervalCooldown = std::max(m_IntervalCooldown - seconds, 0.0f);
  Recharge(seconds);
}

void ButtonCharges::Recharge(float seconds) {
  if (!m_IsCooldown) return;
  m_CooldownTime -= seconds;
  // Surplus time counts towards the next charge: with 2 seconds left and 5 per charge, 8 seconds
  // return two charges and leave a wait of 4, unless the button is full earlier.
  while (m_CooldownTime <= 0) {
    ++m_CurrentAmmo;
    m_CooldownTimeMax = std::exchange(m_NextCooldownTimeMax, {}).value_or(m_CooldownTimeMax);
    // Without a positive length the loop could not move on, so all charges return.
    if (IsFull() || m_CooldownTimeMax <= 0) return Fill();
    m_CooldownTime += m_CooldownTimeMax;
  }
}

void ButtonCharges::Fill() {
  m_CurrentAmmo = m_MaxAmmo;
  m_IsCooldown = false;
  m_CooldownTime = m_IntervalCooldown = 0;
  m_NextCooldownTimeMax.reset();
}

}  // namespace ui
