/*
 * Treats a row of toggles as one integer choice, and ties extra objects to the state of a single
 * toggle.
 */
#include "ui/common/settings/ToggleRows.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/ToggleGroup.h"

namespace ui {

REGISTER_CLASS(ToggleChange, "Zarn.Vorn.UI.ToggleChange");

void ShowChoice(const Choices& toggles, int value) {
  // The row must not be empty, since its first toggle supplies the group. With three toggles,
  // value 1 leaves only the second on, and -1 leaves none.
  if (const auto group = toggles.front()->GetGroup()) group->SetAllOff(false);
  for (int i = 0; i < std::ssize(toggles); ++i) toggles[i]->SetSilently(i == value);
}

void OnChoice(const Choices& toggles, engine::Tracked* owner, std::function<void(int)> handler) {
  for (int i = 0; i < std::ssize(toggles); ++i) {
    toggles[i]->OnChange.Add(owner, [handler, i](bool isOn) {
      if (isOn) handler(i);
    });
  }
}

void ToggleChange::AddEventIfNeed() {
  Toggle->OnChange.Clear();
  Toggle->OnChange.Add(this, [this](bool isOn) {
    for (const auto& child : CheckMarkChilds) child->SetActive(isOn);
  });
}

}  // namespace ui
