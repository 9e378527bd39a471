#pragma once

#include <string>

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Label;

// Calls when it is tapped. Without a graphic in its element it looks like the theme's button.
class Button : public Selectable {
 public:
  std::string Caption;  // for a button without a label of its own
  BoundEvent<> OnClick;

  // The text of its first label.
  void SetCaption(std::string caption);
  // As a tap does, even where the button cannot be used.
  void Click() { OnClick(); }

  void OnCreate() override;
  void OnPointerClick(PointerEvent&) override;

  FIELDS(BASE(Selectable), Caption, OnClick)
  OPERATIONS(&Button::Click)
};

}  // namespace engine
