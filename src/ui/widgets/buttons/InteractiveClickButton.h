#pragma once

#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveButton.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Uses the skill on a click. Releasing outside of the button cancels.
class InteractiveClickButton : public InteractiveButton {
 public:
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;

  FIELDS(BASE(InteractiveButton))
};

}  // namespace ui
