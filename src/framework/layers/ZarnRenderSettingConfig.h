#pragma once

#include "engine/graphics/RenderSettings.h"

namespace framework {

// A map's own air and light.
struct ZarnRenderSettingConfig : engine::RenderSettings {
  // From and to the running scene.
  void GetCapture() { static_cast<RenderSettings&>(*this) = Current(); }
  void ApplyCapture() const { Current() = *this; }

  FIELDS(BASE(RenderSettings))
};

}  // namespace framework
