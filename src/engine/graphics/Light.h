#pragma once

#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {

// The sun, which shines along its object's forward direction. Only the first enabled light is used.
// Without any, there is a soft light from above.
class Light : public Component {
 public:
  engine::Color Color{1.0f, 0.96f, 0.88f};
  float Intensity = 1;

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(Color, Intensity)
};

}  // namespace engine
