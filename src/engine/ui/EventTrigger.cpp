/*
 * Tells which pointer hooks have a listener, so that the other events can pass on to the parents.
 */
#include "engine/ui/EventTrigger.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(EventTrigger, "Engine.EventTrigger");

bool EventTrigger::Wants(uint32_t hook) const {
  // Code handlers and template bindings both count. The three drag triggers share one hook, so any
  // of them claims it.
  const auto isHeard = [&](uint32_t own, const Trigger& trigger) {
    return (hook & own) != 0 && !(trigger.IsEmpty() && trigger.Bindings.empty());
  };
  return isHeard(HookPointerDown, Press) || isHeard(HookPointerUp, Release) ||
         isHeard(HookPointerClick, Click) || isHeard(HookPointerEnter, Enter) ||
         isHeard(HookPointerExit, Exit) || isHeard(HookDrag, DragBegin) ||
         isHeard(HookDrag, Drag) || isHeard(HookDrag, DragEnd) || isHeard(HookDrop, Drop);
}

}  // namespace engine
