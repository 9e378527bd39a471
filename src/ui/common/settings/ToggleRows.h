#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Toggle.h"

namespace ui {

// Toggles of which only one can be on. The index of a toggle is its value.
using Choices = std::vector<engine::Ref<engine::Toggle>>;

// Raises no event. If no toggle has this value, all are turned off.
void ShowChoice(const Choices& toggles, int value);
// The handler gets the index of the toggle that was turned on.
void OnChoice(const Choices& toggles, engine::Tracked* owner, std::function<void(int)> handler);

// Shows objects while a toggle is on. It replaces the handlers of the toggle.
class ToggleChange : public engine::Component {
 public:
  engine::Ref<engine::Toggle> Toggle;
  std::vector<engine::Ref<engine::Object>> CheckMarkChilds;

  void AddEventIfNeed();
  void OnCreate() override { AddEventIfNeed(); }

  FIELDS(Toggle, CheckMarkChilds)
};

}  // namespace ui
