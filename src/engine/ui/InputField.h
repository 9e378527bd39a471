#pragma once

#include <algorithm>
#include <string>

#include "engine/input/Input.h"
#include "engine/reflect/Binding.h"
#include "engine/ui/Selectable.h"

namespace engine {

class Label;
class TextMarks;

// A field in which the player types text. It has a caret, a selection and the clipboard, and
// scrolls a text that is longer. On touch screens a menu replaces the keyboard shortcuts. Without a
// graphic of its own it uses the theme's look.
class InputField : public Selectable {
 public:
  MEMBER_ENUM(Content, uint8_t, Any, Number, Password);

  std::string Placeholder;  // shown while the field is empty
  int CharacterLimit = 0;   // in UTF-16 units; 0: no limit
  Content Kind = Content::Any;
  bool IsMultiline = false;
  bool IsLeftWithScreen = false;  // the back key does not end the typing, but closes the screen
  Ref<Label> TextLabel;
  Ref<Label> PlaceholderLabel;
  BoundEvent<std::string> OnChange;   // also raised when code changes the text
  BoundEvent<std::string> OnEndEdit;  // the player has left the field
  BoundEvent<std::string> OnSubmit;   // raised after OnEndEdit, if the player has pressed Enter

  const std::string& Text() const { return m_Text; }
  void SetText(std::string text);
  void Clear() { SetText(""); }
  bool IsEditing() const { return m_IsEditing; }
  static bool IsAnyEditing();
  void BeginEdit() { BeginAt(m_Text.size()); }
  void EndEdit();

  void Select(std::size_t begin, std::size_t end);  // in bytes; the caret is placed at the end
  void SelectAll() { Select(0, m_Text.size()); }
  std::string SelectedText() const;
  bool CanCopy() const { return m_Caret != m_Anchor && Kind != Content::Password; }
  void Copy();
  void Cut();
  void Paste();
  // Opens a menu with these actions next to the field.
  void OpenMenu();
  void CloseMenu();

  void OnCreate() override;
  void OnDisable() override;
  void OnUpdate() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnWheel(PointerEvent& event) override;

  FIELDS(BASE(Selectable), m_Text, Placeholder, CharacterLimit, Kind, IsMultiline, IsLeftWithScreen,
         TextLabel, PlaceholderLabel, OnChange, OnEndEdit, OnSubmit)
  OPERATIONS(&InputField::SetText, &InputField::Clear, &InputField::BeginEdit)

 private:
  void BeginAt(std::size_t caret);
  std::size_t SelectionBegin() const { return std::min(m_Caret, m_Anchor); }
  std::size_t SelectionEnd() const { return std::max(m_Caret, m_Anchor); }
  void PressLetters(std::string_view typed);
  // Replaces the selection with the typed text, without the characters that the field does not
  // accept.
  void Type(std::string_view typed);
  void Replace(std::size_t begin, std::size_t end, std::string_view with);
  void PressShortcuts();
  void PressKeys();
  void Press(Key key);
  void MoveCaret(std::size_t place, bool extendsSelection);
  std::size_t PlaceInLine(int linesBelow) const;
  void GoToNextField(bool isBackwards);
  void SelectWord(std::size_t place);

  // For passwords, one dot for each character.
  std::string Shown() const;
  std::size_t ToShown(std::size_t place) const;
  std::size_t FromShown(std::size_t byte) const;
  std::size_t PlaceAt(Vector2 screenPoint) const;
  void ShowText();
  void ShowMarks();
  void ShowCaret();
  // Moves the text by this distance, as far as it is longer than the field.
  void Scroll(Vector2 way);
  bool IsScrollable() const;
  Vector2 VisibleSize() const;

  std::string m_Text;
  bool m_IsEditing = false;
  int64_t m_BeganIn = 0;  // frame
  // Both ends of the selection, in bytes.
  std::size_t m_Caret = 0;
  std::size_t m_Anchor = 0;
  double m_CaretMovedAt = 0;
  double m_NextRepeat = 0;
  double m_HeldSince = -1;  // since when a finger has been held without moving
  bool m_WasHeld = false;
  int m_Clicks = 0;
  double m_ClickedAt = 0;
  // The offsets of the label when the text fits.
  Vector2 m_TextMin;
  Vector2 m_TextMax;
  Ref<TextMarks> m_Marks;
  Ref<Object> m_Menu;
};

}  // namespace engine
