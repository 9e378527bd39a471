#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Answers each new touch on any screen, as far as the settings allow: with a ripple under the
// finger, and with a short vibration where it lands on a control.
class TouchFeedback : public engine::Component {
 public:
  void OnUpdate() override;

  FIELDS(m_Ripples, m_RippleSeconds, m_VibrationMilliseconds)

 private:
  // The point is in pixels of the screen.
  engine::Routine Ripple(engine::Vector2 point);

  std::vector<engine::Ref<engine::Object>> m_Ripples;  // Hidden ones are free.
  float m_RippleSeconds = 0.3F;
  int32_t m_VibrationMilliseconds = 15;
};

}  // namespace ui
