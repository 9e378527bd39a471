#pragma once

#include <optional>

namespace ui {

// The charges of a skill button and their times in seconds. Charges return one after the other.
// Between two uses there is a short pause, the interval.
class ButtonCharges {
 public:
  static constexpr int SpendOne = -1;

  int Current() const { return m_CurrentAmmo; }
  int Max() const { return m_MaxAmmo; }
  bool IsFull() const { return m_CurrentAmmo >= m_MaxAmmo; }

  bool IsCooldown() const { return m_IsCooldown; }
  float CooldownTime() const { return m_CooldownTime; }  // until the next charge
  float CooldownProgress() const;                        // progress of the next charge, 0 to 1

  bool IsIntervalCooldown() const { return m_IntervalCooldown > 0; }
  float IntervalCooldown() const { return m_IntervalCooldown; }
  float IntervalProgress() const;

  // Also restores all charges.
  void SetMax(int maxAmmo);
  void SetCurrent(int ammo);
  // Sets the number of charges, or uses one. A running cooldown continues unchanged. A cooldown of
  // 0 restores all charges.
  void Use(float cooldown, float intervalCooldown, int ammo);
  // These two only change a running cooldown.
  void SetCooldownTime(float seconds);
  void AddCooldownTime(float delta);
  // The new duration applies from the next charge on.
  void SetCooldownTimeMax(float seconds);

  // Works for any duration.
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
