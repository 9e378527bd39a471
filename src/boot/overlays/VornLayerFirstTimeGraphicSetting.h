#pragma once

#include <cstdint>

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Image;
}

namespace boot {

// Asks once on a new device for standard or high graphics.
class VornLayerFirstTimeGraphicSetting : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t> CallbackSelectGraphic;  // Gives the QualityLevelType.

  void OnStandardPointUp();
  void OnHDPointUp();

  // Highlights the button of the quality that is recommended for this device.
  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_StandardButton, m_HDButton)
  OPERATIONS(&VornLayerFirstTimeGraphicSetting::OnStandardPointUp,
             &VornLayerFirstTimeGraphicSetting::OnHDPointUp)

 private:
  void Select(int32_t quality);

  engine::Ref<engine::Image> m_StandardButton;
  engine::Ref<engine::Image> m_HDButton;
};

}  // namespace boot
