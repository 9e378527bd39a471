#pragma once

#include "engine/graphics/RenderSettings.h"

namespace framework {

// The fog and lighting of one map.
struct ZarnRenderSettingConfig : engine::RenderSettings {
  // These copy the settings from and to the running scene.
  void GetCapture() { static_cast<RenderSettings&>(*this) = Current(); }
  void ApplyCapture() const { Current() = *this; }

  FIELDS(BASE(RenderSettings))
};

}  // namespace framework
