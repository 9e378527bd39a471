/*
 * The running countdown alone marks a first tap. The second tap stops it, so a third one starts a
 * new pair.
 */
#include "framework/behaviours/CheckDoubleClick.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(CheckDoubleClick, "Zarn.Vorn.Ui.CheckDoubleClick");

void CheckDoubleClick::TapScreen(std::function<void()> callback, float cooldown) {
  if (!m_Countdown.IsRunning()) {
    m_Countdown = CallAfter(cooldown, [] {});
    return;
  }
  m_Countdown.Stop();
  if (callback) callback();
}

}  // namespace framework
