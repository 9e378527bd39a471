#pragma once

#include <cstdint>

#include "framework/layers/ZarnBaseDialog.h"

namespace boot {

// Asks once on a new device for standard or high graphics.
class VornLayerFirstTimeGraphicSetting : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t> CallbackSelectGraphic;  // with the QualityLevelType

  void OnStandardPointUp();
  void OnHDPointUp();

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&VornLayerFirstTimeGraphicSetting::OnStandardPointUp,
             &VornLayerFirstTimeGraphicSetting::OnHDPointUp)

 private:
  void Select(int32_t quality);
};

}  // namespace boot
