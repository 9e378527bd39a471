#pragma once

#include <string>

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class ToggleGroup;

// Can be turned on and off. Without a graphic of its own it looks like the theme's tick box.
class Toggle : public Selectable {
 public:
  std::string Caption;  // used if the toggle has no graphic of its own
  Ref<Object> Mark;     // visible while it is on
  // Raised at once, and only if the value has changed.
  BoundEvent<bool> OnChange;

  bool IsOn() const { return m_IsOn; }
  // In a group, the other toggles are turned off first and raise their events.
  void SetOn(bool isOn) { Set(isOn, true); }
  // Does not raise this toggle's event. The rules of the group still apply.
  void SetSilently(bool isOn) { Set(isOn, false); }
  Ref<ToggleGroup> GetGroup() const { return m_Group; }
  void SetGroup(Ref<ToggleGroup> group);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnAnimated() override { ShowMark(); }
  void OnPointerClick(PointerEvent&) override;

  FIELDS(BASE(Selectable), Caption, m_IsOn, Mark, m_Group, OnChange)
  OPERATIONS(&Toggle::SetOn)

 private:
  friend class ToggleGroup;
  void Set(bool isOn, bool tells);
  void ShowMark();

  bool m_IsOn = false;
  Ref<ToggleGroup> m_Group;
};

}  // namespace engine
