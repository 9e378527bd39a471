#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Measures a two-finger pinch on the world. It changes no zoom: players choose theirs in steps.
class PinchZoom : public engine::Component {
 public:
  // Returns the pixels that the fingers have spread in this frame; 0 without a pinch, or while a
  // finger is on a control.
  float Spread() const;
};

}  // namespace presentation
