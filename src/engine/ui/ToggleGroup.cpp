/*
 * Finds the active toggle and turns toggles off through Toggle::Set, so that marks and events
 * follow. The list itself is filled and emptied by the toggles.
 */
#include "engine/ui/ToggleGroup.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"

namespace engine {

REGISTER_CLASS(ToggleGroup, "Engine.ToggleGroup");

Ref<Toggle> ToggleGroup::Active() const {
  for (const Ref<Toggle>& toggle : m_Toggles) {
    if (toggle && toggle->IsOn()) return toggle;
  }
  return nullptr;
}

void ToggleGroup::SetAllOff(bool tells) {
  // Set refuses to turn off the last toggle while this flag is false, so it is raised during the
  // loop.
  const bool allows = std::exchange(AllowsAllOff, true);
  // A handler may change the group.
  for (const Ref<Toggle>& toggle : std::vector(m_Toggles)) {
    if (toggle) toggle->Set(false, tells);
  }
  AllowsAllOff = allows;
}

void ToggleGroup::SwitchOffOthers(const Toggle& on, bool tells) {
  for (const Ref<Toggle>& toggle : std::vector(m_Toggles)) {
    if (toggle && !(toggle == &on)) toggle->Set(false, tells);
  }
}

}  // namespace engine
