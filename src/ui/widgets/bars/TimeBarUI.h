#pragma once

#include <cstdint>

#include "ui/widgets/bars/FillBarUI.h"

namespace ui {

// A bar that is filled or emptied within some seconds, and then hides itself.
class TimeBarUI : public FillBarUI {
 public:
  float Duration = 0;
  float CurrentTime = 0;

  // Starts at `currentStart` seconds. With isRevert, the bar is emptied. Without a duration, it is
  // hidden.
  void RunCurrent(float duration, float currentStart, bool isRevert);
  // The remaining seconds.
  float GetCurrentDuration() const { return Duration - CurrentTime; }
  void Clear() override;

  void OnUpdate() override;

  FIELDS(BASE(FillBarUI))

 private:
  void Step();

  bool m_IsRunning = false;
  bool m_IsRevert = false;
  int64_t m_SteppedIn = 0;  // number of a frame
};

}  // namespace ui
