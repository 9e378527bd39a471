#pragma once

namespace ui {

// The charges of a skill, and the seconds until the next one returns.
struct ButtonCharges {
  int Current = 1;
  int Max = 1;
  float Wait = 0;      // 0 if no charge is missing
  float Cooldown = 0;  // the whole wait for a charge

  bool IsCooldown() const { return Current < Max; }
  bool operator==(const ButtonCharges&) const = default;
};

}  // namespace ui
