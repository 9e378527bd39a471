#pragma once

#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveButton.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Confirms with a click; a release beside it cancels.
class InteractiveClickButton : public InteractiveButton {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;

  FIELDS(BASE(InteractiveButton))
};

}  // namespace ui
