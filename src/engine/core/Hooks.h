/*
 * Works out at compile time which hooks a component class overrides, as a bit mask. It relies on a
 * language rule: the address of an inherited member function has the type of the class that
 * declares it. So &T::OnUpdate is a member pointer of Component until T or a class between them
 * overrides it. Object::AddComponent<T> hands the mask to Attach, which stores it in the
 * component.
 */
#pragma once

#include <cstdint>
#include <type_traits>

#include "engine/core/Component.h"

namespace engine {

// The hooks that are called only for components whose class overrides them.
enum Hook : uint32_t {
  HookStart = 1 << 0,
  HookFixedStep = 1 << 1,
  HookUpdate = 1 << 2,
  HookLateUpdate = 1 << 3,
  HookGui = 1 << 4,
  HookTrigger = 1 << 5,
  HookTriggerStay = 1 << 6,
  HookPointerDown = 1 << 7,
  HookPointerUp = 1 << 8,
  HookPointerClick = 1 << 9,
  HookPointerEnter = 1 << 10,
  HookPointerExit = 1 << 11,
  HookDrag = 1 << 12,  // begin, drag and end
  HookDrop = 1 << 13,
  HookWheel = 1 << 14,
};

// The hooks that a component class overrides.
template <class T>
constexpr uint32_t HooksOf() {
  uint32_t hooks = 0;
  // A class that overrides just OnStart and OnUpdate gets 1 | 4 = 5. A component class must not
  // overload a hook's name, as its address would then be ambiguous and this would not compile.
  if (!std::is_same_v<decltype(&T::OnStart), void (Component::*)()>) hooks |= HookStart;
  if (!std::is_same_v<decltype(&T::OnFixedStep), void (Component::*)()>) hooks |= HookFixedStep;
  if (!std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>) hooks |= HookUpdate;
  if (!std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>) hooks |= HookLateUpdate;
  if (!std::is_same_v<decltype(&T::OnGui), void (Component::*)()>) hooks |= HookGui;
  using Trigger = void (Component::*)(Collider&);
  // One bit stands for both, so overriding either is enough.
  if (!std::is_same_v<decltype(&T::OnTriggerEnter), Trigger> ||
      !std::is_same_v<decltype(&T::OnTriggerExit), Trigger>) {
    hooks |= HookTrigger;
  }
  // Stay sets the general trigger bit too, giving 32 | 64 = 96, so a test for HookTrigger alone
  // also finds these classes.
  if (!std::is_same_v<decltype(&T::OnTriggerStay), Trigger>) hooks |= HookTrigger | HookTriggerStay;
  using Pointer = void (Component::*)(PointerEvent&);
  if (!std::is_same_v<decltype(&T::OnPointerDown), Pointer>) hooks |= HookPointerDown;
  if (!std::is_same_v<decltype(&T::OnPointerUp), Pointer>) hooks |= HookPointerUp;
  if (!std::is_same_v<decltype(&T::OnPointerClick), Pointer>) hooks |= HookPointerClick;
  if (!std::is_same_v<decltype(&T::OnPointerEnter), Pointer>) hooks |= HookPointerEnter;
  if (!std::is_same_v<decltype(&T::OnPointerExit), Pointer>) hooks |= HookPointerExit;
  if (!std::is_same_v<decltype(&T::OnDragBegin), Pointer> ||
      !std::is_same_v<decltype(&T::OnDrag), Pointer> ||
      !std::is_same_v<decltype(&T::OnDragEnd), Pointer>) {
    hooks |= HookDrag;
  }
  if (!std::is_same_v<decltype(&T::OnDrop), Pointer>) hooks |= HookDrop;
  if (!std::is_same_v<decltype(&T::OnWheel), Pointer>) hooks |= HookWheel;
  return hooks;
}

}  // namespace engine
