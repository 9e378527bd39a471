#pragma once

#include <string>

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class ToggleGroup;

// On or off. Without a graphic in its element it looks like the theme's tick box.
class Toggle : public Selectable {
 public:
  std::string Caption;  // for a toggle without a graphic of its own
  Ref<Object> Mark;     // shown while it is on
  // At once, and only when the value really changes.
  BoundEvent<bool> OnChange;

  bool IsOn() const { return m_IsOn; }
  // In a group, the others go off first, each with its event.
  void SetOn(bool isOn) { Set(isOn, true); }
  // Without this toggle's event; the group's rules hold all the same.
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
