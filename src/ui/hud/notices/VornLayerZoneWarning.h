#pragma once

#include <string_view>

#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Label;
class Object;
class Slider;
}  // namespace engine

namespace ui {

// The countdown to the next shrinking of the safe zone.
class VornLayerZoneWarning : public framework::ZarnBaseDialog {
 public:
  void Init();
  void ActiveUI(bool isActive);
  // Shows or hides the warning sign. Hiding it also empties the bar.
  void SetWarning(bool isWarning);
  void SetMaxValue(float max);
  void SetFillAmount(float value);
  void SetCountDownText(std::string_view text);

  FIELDS(BASE(ZarnBaseDialog), m_WarningBar, m_WarningSign, m_WarningSlider, m_CountDownText)

 private:
  engine::Ref<engine::Object> m_WarningBar;
  engine::Ref<engine::Object> m_WarningSign;
  engine::Ref<engine::Slider> m_WarningSlider;
  engine::Ref<engine::Label> m_CountDownText;
};

}  // namespace ui
