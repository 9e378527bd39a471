#pragma once

#include <string>

#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Label;
class RectTransform;

// A line of text that the player types. Without a graphic in its element it looks as the theme
// says.
class InputField : public Selectable {
 public:
  MEMBER_ENUM(Content, uint8_t, Any, Number, Password);

  std::string Placeholder;  // seen while there is no text
  int CharacterLimit = 0;   // in UTF-16 units; 0: none
  Content Kind = Content::Any;
  bool IsMultiline = false;
  Ref<Label> TextLabel;
  Ref<Label> PlaceholderLabel;
  BoundEvent<std::string> OnChange;   // also when code changes the text
  BoundEvent<std::string> OnEndEdit;  // when the player is done

  const std::string& Text() const { return m_Text; }
  void SetText(std::string text);
  void Clear() { SetText(""); }
  bool IsEditing() const { return m_IsEditing; }
  void BeginEdit();
  void EndEdit();

  void OnCreate() override;
  void OnDisable() override;
  void OnUpdate() override;
  void OnPointerClick(PointerEvent& event) override;

  FIELDS(BASE(Selectable), m_Text, Placeholder, CharacterLimit, Kind, IsMultiline, TextLabel,
         PlaceholderLabel, OnChange, OnEndEdit)
  OPERATIONS(&InputField::SetText, &InputField::Clear, &InputField::BeginEdit)

 private:
  void Type(std::string_view typed);
  void Replace(std::size_t begin, std::size_t end, std::string_view with);
  void PressKeys();
  std::string Shown() const;
  void ShowText();
  void ShowCaret();

  std::string m_Text;
  bool m_IsEditing = false;
  std::size_t m_Caret = 0;  // byte
  double m_CaretMovedAt = 0;
  double m_NextRepeat = 0;
  Ref<RectTransform> m_CaretLine;
};

}  // namespace engine
