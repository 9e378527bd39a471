#pragma once

#include <functional>

#include "engine/core/Component.h"

namespace framework {

// Calls back on the second of two taps within the cooldown.
class CheckDoubleClick : public engine::Component {
 public:
  void TapScreen(std::function<void()> callback, float cooldown);

 private:
  engine::RoutineHandle m_Countdown;
};

}  // namespace framework
