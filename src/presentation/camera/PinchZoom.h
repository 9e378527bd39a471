#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Measures a two-finger pinch outside of the controls. It does not zoom, because players choose
// from fixed zoom levels.
class PinchZoom : public engine::Component {
 public:
  // By how many pixels the fingers have moved apart in this frame. 0 without a pinch, or while a
  // finger is on a control.
  float Spread() const;
};

}  // namespace presentation
