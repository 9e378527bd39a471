/*
 * Runs a timed bar: RunCurrent shows it and steps at once, OnUpdate steps in later frames, and
 * Clear hides it when the time is up.
 */
#include "ui/widgets/bars/TimeBarUI.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(TimeBarUI, "Zarn.Vorn.Common.UI.TimeBarUI");

void TimeBarUI::RunCurrent(float duration, float currentStart, bool isRevert) {
  Duration = duration;
  m_IsRunning = duration > 0;
  SetActiveUI(m_IsRunning);
  if (!m_IsRunning) return;
  m_IsRevert = isRevert;
  CurrentTime = currentStart;
  Step();
}

void TimeBarUI::Clear() {
  m_IsRunning = false;
  Duration = CurrentTime = 0;
  FillBarUI::Clear();
}

void TimeBarUI::OnUpdate() {
  // RunCurrent may have stepped in this frame already; the same delta must not be added twice.
  if (m_IsRunning && m_SteppedIn != engine::Time::Frame()) Step();
}

void TimeBarUI::Step() {
  if (CurrentTime > Duration) return Clear();
  m_SteppedIn = engine::Time::Frame();
  CurrentTime += engine::Time::Delta();
  // After 4 of 10 seconds the share is 0.4, or 0.6 if reverted.
  SetCurrent((m_IsRevert ? GetCurrentDuration() : CurrentTime) / Duration);
}

}  // namespace ui
