#pragma once

#include <functional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Toggle.h"

namespace ui {

// Exclusive toggles, of which number i stands for the value i.
using Choices = std::vector<engine::Ref<engine::Toggle>>;

// Calls no handler. A value without a toggle leaves all of them off.
void ShowChoice(const Choices& toggles, int value);
// Calls the handler with the number of the toggle that was switched on.
void OnChoice(const Choices& toggles, engine::Tracked* owner, std::function<void(int)> handler);

// Shows objects while the toggle that it watches is on. It replaces the toggle's listeners.
class ToggleChange : public engine::Component {
 public:
  engine::Ref<engine::Toggle> Toggle;
  std::vector<engine::Ref<engine::Object>> CheckMarkChilds;

  void AddEventIfNeed();
  void OnCreate() override { AddEventIfNeed(); }

  FIELDS(Toggle, CheckMarkChilds)
};

}  // namespace ui
