#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Base of the touch widgets. It does not pass press, release, click and drag events on to its
// parents.
class InteractiveWidget : public engine::Component {
 public:
  void OnPointerDown(engine::PointerEvent&) override {}
  void OnPointerUp(engine::PointerEvent&) override {}
  void OnPointerClick(engine::PointerEvent&) override {}
  void OnDrag(engine::PointerEvent&) override {}
};

}  // namespace ui
