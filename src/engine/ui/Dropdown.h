#pragma once

#include <string>
#include <vector>

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Label;

// Lets the player choose one of several options from a list. Without a graphic of its own it uses
// the theme's look. The open list is a child object, in which each option has a copy of the
// template's item.
class Dropdown : public Selectable {
 public:
  Ref<Label> Caption;
  Ref<Object> Template;  // the list, inactive; its first toggle is used for the options
  BoundEvent<int> OnChange;
  BoundEvent<> OnClick;  // the list was opened

  const std::vector<std::string>& Options() const { return m_Options; }
  void AddOptions(const std::vector<std::string>& options);
  void ClearOptions();
  int Value() const { return m_Value; }
  void SetValue(int value) { Set(value, true); }
  void SetSilently(int value) { Set(value, false); }
  // The chosen option; empty if there is none.
  std::string Chosen() const;

  bool IsOpen() const { return bool(m_List); }
  void Open();
  void Close();

  void OnCreate() override;
  void OnDisable() override;
  void OnUpdate() override;
  void OnPointerClick(PointerEvent&) override;

  FIELDS(BASE(Selectable), m_Options, m_Value, Caption, Template, OnChange, OnClick)
  OPERATIONS(&Dropdown::SetValue, &Dropdown::Open, &Dropdown::Close)

 private:
  void Set(int value, bool tells);
  void ShowCaption();
  void BuildTemplate();
  void Choose(int index);

  std::vector<std::string> m_Options;
  int m_Value = 0;
  Ref<Object> m_List;
  Ref<Object> m_Backdrop;
};

}  // namespace engine
