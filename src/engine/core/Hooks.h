#pragma once

#include <cstdint>
#include <type_traits>

#include "engine/core/Component.h"

namespace engine {

// The hooks that are called from lists, so that a component is only in the lists it needs.
enum Hook : uint32_t {
  HookStart = 1 << 0,
  HookFixedStep = 1 << 1,
  HookUpdate = 1 << 2,
  HookLateUpdate = 1 << 3,
  HookGui = 1 << 4,
  HookTrigger = 1 << 5,
  HookTriggerStay = 1 << 6,
};

// Which of them a component class overrides.
template <class T>
constexpr uint32_t HooksOf() {
  uint32_t hooks = 0;
  if (!std::is_same_v<decltype(&T::OnStart), void (Component::*)()>) hooks |= HookStart;
  if (!std::is_same_v<decltype(&T::OnFixedStep), void (Component::*)()>) hooks |= HookFixedStep;
  if (!std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>) hooks |= HookUpdate;
  if (!std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>) hooks |= HookLateUpdate;
  if (!std::is_same_v<decltype(&T::OnGui), void (Component::*)()>) hooks |= HookGui;
  using Trigger = void (Component::*)(Collider&);
  if (!std::is_same_v<decltype(&T::OnTriggerEnter), Trigger> ||
      !std::is_same_v<decltype(&T::OnTriggerExit), Trigger>) {
    hooks |= HookTrigger;
  }
  if (!std::is_same_v<decltype(&T::OnTriggerStay), Trigger>) hooks |= HookTrigger | HookTriggerStay;
  return hooks;
}

}  // namespace engine
