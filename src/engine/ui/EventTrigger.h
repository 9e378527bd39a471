#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Binding.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Offers the pointer events of its element to code and templates: <EventTrigger Press="Close"/>.
// Events without a handler continue to the parents.
class EventTrigger : public Component {
 public:
  using Trigger = BoundEvent<PointerEvent&>;

  Trigger Press, Release, Click, Enter, Exit, DragBegin, Drag, DragEnd, Drop;

  bool Wants(uint32_t hook) const;

  void OnPointerDown(PointerEvent& event) override { Press(event); }
  void OnPointerUp(PointerEvent& event) override { Release(event); }
  void OnPointerClick(PointerEvent& event) override { Click(event); }
  void OnPointerEnter(PointerEvent& event) override { Enter(event); }
  void OnPointerExit(PointerEvent& event) override { Exit(event); }
  void OnDragBegin(PointerEvent& event) override { DragBegin(event); }
  void OnDrag(PointerEvent& event) override { Drag(event); }
  void OnDragEnd(PointerEvent& event) override { DragEnd(event); }
  void OnDrop(PointerEvent& event) override { Drop(event); }

  FIELDS(Press, Release, Click, Enter, Exit, DragBegin, Drag, DragEnd, Drop)
};

}  // namespace engine
