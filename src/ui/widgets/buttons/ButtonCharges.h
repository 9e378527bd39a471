#pragma once

#include <optional>

namespace ui {

// The charges of a skill button and the times that bring them back, all in seconds. Charges return
// one after the other; between two uses of a stack there is a short lockout, the interval.
class ButtonCharges {
 public:
  static constexpr int SpendOne = -1;

  int Current() const { return m_CurrentAmmo; }
  int Max() const { return m_MaxAmmo; }
  bool IsFull() const { return m_CurrentAmmo >= m_MaxAmmo; }

  bool IsCooldown() const { return m_IsCooldown; }
  float CooldownTime() const { return m_CooldownTime; }  // The time until the next charge.
  float CooldownProgress() const;                        // The running charge's progress, 0..1.

  bool IsIntervalCooldown() const { return m_IntervalCooldown > 0; }
  float IntervalCooldown() const { return m_IntervalCooldown; }
  float IntervalProgress() const;

  // Fills the button.
  void SetMax(int maxAmmo);
  void SetCurrent(int ammo);
  // Leaves so many charges, or spends one. A running cooldown goes on as it is; a cooldown of 0
  // fills the button.
  void Use(float cooldown, float intervalCooldown, int ammo);
  // These two change a running cooldown only.
  void SetCooldownTime(float seconds);
  void AddCooldownTime(float delta);
  // A running charge keeps its length; the new one holds from the next.
  void SetCooldownTimeMax(float seconds);

  // However long the time is.
  void Advance(float seconds);

 private:
  void Recharge(float seconds);
  void Fill();

  int m_MaxAmmo = 1;
  int m_CurrentAmmo = 1;
  bool m_IsCooldown = false;
  float m_CooldownTime = 0;
  float m_CooldownTimeMax = 0;
  std::optional<float> m_NextCooldownTimeMax;
  float m_IntervalCooldown = 0;
  float m_IntervalCooldownTimeMax = 0;
};

}  // namespace ui
