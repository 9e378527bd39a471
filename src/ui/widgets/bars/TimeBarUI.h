#pragma once

#include <cstdint>

#include "ui/widgets/bars/FillBarUI.h"

namespace ui {

// A bar that fills or empties over some seconds and then hides itself.
class TimeBarUI : public FillBarUI {
 public:
  float Duration = 0;
  float CurrentTime = 0;

  // Begins `currentStart` seconds in; a reverted bar empties. Without a duration the bar is hidden.
  void RunCurrent(float duration, float currentStart, bool isRevert);
  // The seconds that are left.
  float GetCurrentDuration() const { return Duration - CurrentTime; }
  void Clear() override;

  void OnUpdate() override;

  FIELDS(BASE(FillBarUI))

 private:
  void Step();

  bool m_IsRunning = false;
  bool m_IsRevert = false;
  int64_t m_SteppedIn = 0;  // A frame number.
};

}  // namespace ui
