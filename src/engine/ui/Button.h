#pragma once

#include <string>

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Label;

// Raises OnClick when it is tapped. Without a graphic of its own it uses the theme's look.
class Button : public Selectable {
 public:
  std::string Caption;  // used if the button has no label of its own
  // For what must not happen by mistake; see Pointers.
  bool IgnoresHurriedClicks = false;
  BoundEvent<> OnClick;

  // Sets the text of its first label.
  void SetCaption(std::string caption);
  // Acts like a tap, even if the button is disabled.
  void Click() { OnClick(); }

  void OnCreate() override;
  void OnPointerClick(PointerEvent&) override;

  FIELDS(BASE(Selectable), Caption, IgnoresHurriedClicks, OnClick)
  OPERATIONS(&Button::Click)
};

}  // namespace engine
