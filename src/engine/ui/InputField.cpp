/*
 * Edits a line or block of UTF-8 text. m_Caret and m_Anchor are byte offsets into m_Text, and the
 * selection lies between them. Typing, pasting and deleting go through Replace to SetText, which
 * updates the label and reports the change; caret movements go through MoveCaret, which updates
 * the marks and scrolls. The label may show dots instead of the text, so ToShown and FromShown
 * convert offsets whenever the layout is involved. While a field is edited, OnUpdate feeds it the
 * keys of each frame.
 */
#include "engine/ui/InputField.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Application.h"
#include "engine/core/Hooks.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/device/Window.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/text/TextSteps.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EditMenu.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TextMarks.h"
#include "engine/ui/Theme.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(InputField, "Engine.InputField");

namespace {

constexpr double FirstRepeat = 0.45;
constexpr double NextRepeat = 0.05;
constexpr double Blink = 0.5;
constexpr double DoubleClick = 0.4;
constexpr double LongPress = 0.5;
constexpr float CaretRoom = 4;
constexpr float WheelStep = 60;
constexpr std::string_view Bullet = "• ";

// Only one field is edited at a time.
struct EditedField {
  // Stays set after the field has stopped editing, so readers must also ask IsEditing().
  Ref<InputField> Field;
};

bool IsMouse(const PointerEvent& event) {
  return event.FingerId == 0;
}

}  // namespace

// Parts are built only if no label has been assigned, so a field can also be given its own. In
// that case there may be no placeholder.
void InputField::OnCreate() {
  if (!HasGraphic(GetObject())) AddShape(GetObject(), "Field");
  if (!TextLabel) {
    RectTransform& area = AddPart(GetObject(), "Area");
    area.SetSizeDelta({-28, IsMultiline ? -24.0f : -8.0f});
    area.GetObject().AddComponent<RectMask>();
    PlaceholderLabel = &AddLabel(area.GetObject(), "Placeholder", Placeholder);
    PlaceholderLabel->Color = Theme::Current().FaintText;
    PlaceholderLabel->Overflow = TextOverflow::Ellipsis;
    TextLabel = &AddLabel(area.GetObject(), "Text", "");
    for (Label* label : {PlaceholderLabel.Get(), TextLabel.Get()}) {
      label->Alignment = IsMultiline ? Alignment::TopLeft : Alignment::Left;
      label->Wraps = IsMultiline;
      label->GetRectTransform().SetSizeDelta({-4, 0});  // space for a caret at the edge
    }
  }
  // Typed text must appear as it is, without being read as formatting.
  TextLabel->IsRich = false;
  // The resting place of the label. Scroll moves and enlarges the label relative to it, so it must
  // be recorded after the size is set and before the first scroll.
  m_TextMin = TextLabel->GetRectTransform().OffsetMin();
  m_TextMax = TextLabel->GetRectTransform().OffsetMax();
  ShowText();
}

void InputField::OnDisable() {
  Selectable::OnDisable();
  EndEdit();
}

// The text is cut before the comparison, so input that is entirely beyond the limit causes no
// event. If nothing changes, the caret stays where it is; otherwise it goes to the end.
void InputField::SetText(std::string text) {
  if (CharacterLimit > 0) text = CutToUtf16Length(text, std::size_t(CharacterLimit));
  if (text == m_Text) return;
  m_Text = std::move(text);
  m_Caret = m_Anchor = m_Text.size();
  ShowText();
  OnChange(m_Text);
}

// Makes this the edited field. Another field is ended first, which runs its handler, so the
// conditions are checked again afterwards. If this field is already being edited, the caret is not
// moved here; callers do that themselves.
void InputField::BeginAt(std::size_t caret) {
  if (!CanInteract()) return;
  Ref<InputField>& edited = Local<EditedField>().Field;
  if (edited && edited != Ref(this)) {
    edited->EndEdit();
    // The handler may have moved the focus back, or closed the screen of this field.
    if (!CanInteract() || (edited && edited->IsEditing())) return;
  }
  edited = this;
  // Also needed if the field is being edited already, because the player may have closed the
  // keyboard.
  const auto corners = RectOf(GetObject()).WorldCorners();
  // Corners 0 and 2 are opposite each other and span the rectangle that is reported as the place
  // of typing.
  const Vector2 low{corners[0].x, corners[0].y}, high{corners[2].x, corners[2].y};
  Window::Current().SetTyping(true, {low, high - low});
  if (m_IsEditing) return;
  // Must be set before the caret is moved, because ShowMarks creates the marks only for a field
  // that is being edited.
  m_IsEditing = true;
  m_BeganIn = Time::Frame();
  MoveCaret(caret, false);
  ShowText();
}

bool InputField::IsAnyEditing() {
  const Ref<InputField> edited = Local<EditedField>().Field;
  return edited && edited->IsEditing();
}

// The flag is cleared first and the handler called last. A handler that disables this field gets
// here again and returns at once.
void InputField::EndEdit() {
  if (!m_IsEditing) return;
  m_IsEditing = false;
  Window::Current().SetTyping(false);
  CloseMenu();
  ShowText();
  OnEndEdit(m_Text);
}

// The anchor is set first, and the caret then extends from it to the end. Offsets beyond the text
// are cut to its length.
void InputField::Select(std::size_t begin, std::size_t end) {
  m_Anchor = std::min(begin, m_Text.size());
  MoveCaret(end, true);
}

std::string InputField::SelectedText() const {
  return m_Text.substr(SelectionBegin(), SelectionEnd() - SelectionBegin());
}

void InputField::Copy() {
  if (CanCopy()) Device::SetClipboard(SelectedText());
}

void InputField::Cut() {
  if (!CanCopy()) return;
  Copy();
  Replace(SelectionBegin(), SelectionEnd(), "");
}

// Pasted text passes the same filter as typed text, so line breaks are dropped in a field with a
// single line.
void InputField::Paste() {
  Type(Device::Clipboard());
}

void InputField::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  // A negative time means that no long press is pending. With a mouse there is none.
  m_HeldSince = IsMouse(event) ? -1 : Time::UnscaledNow();
  m_WasHeld = false;
}

void InputField::OnPointerUp(PointerEvent& event) {
  Selectable::OnPointerUp(event);
  m_HeldSince = -1;
}

void InputField::OnPointerClick(PointerEvent& event) {
  // The release after a long press must not replace the selected word with a plain caret.
  if (event.IsDragging || m_WasHeld) return;
  const bool wasEditing = m_IsEditing;
  // Found before BeginAt, which may scroll the text under the pointer.
  const std::size_t place = PlaceAt(event.Position);
  const bool isAtCaret = wasEditing && place == m_Caret;
  BeginAt(place);
  if (!m_IsEditing) return;
  const double now = Time::UnscaledNow();
  // Each click counts on if it comes within 0.4 seconds of the previous one: the first places the
  // caret, the second selects the word, and further ones select everything.
  m_Clicks = now - m_ClickedAt < DoubleClick ? m_Clicks + 1 : 1;
  m_ClickedAt = now;
  if (m_Clicks == 1) {
    MoveCaret(place, wasEditing && Input::Current().IsDown(Key::Shift));
  } else if (m_Clicks == 2) {
    SelectWord(place);
  } else {
    SelectAll();
  }
  CloseMenu();
  // With a finger, the menu opens after a repeated tap or a tap on the place where the caret
  // already was.
  if (!IsMouse(event) && (isAtCaret || m_Clicks > 1)) OpenMenu();
}

void InputField::OnDragBegin(PointerEvent& event) {
  // With a finger, the drag scrolls the text or the surrounding list.
  if (!IsMouse(event)) {
    // Ends the pending long press, since the finger is moving.
    OnPointerUp(event);
    if (IsScrollable()) return;
    return Pointers::PassOn(*this, HookDrag, &Component::OnDragBegin, event);
  }
  // The selection starts where the button went down, not where the movement was recognised as a
  // drag.
  const std::size_t place = PlaceAt(event.PressPosition);
  BeginAt(place);
  MoveCaret(place, false);
}

void InputField::OnDrag(PointerEvent& event) {
  if (IsMouse(event)) {
    if (m_IsEditing) MoveCaret(PlaceAt(event.Position), true);
  } else if (IsScrollable()) {
    // The movement is in pixels, while Scroll expects units.
    Scroll(event.Delta / TextLabel->PixelsPerUnit());
  } else {
    Pointers::PassOn(*this, HookDrag, &Component::OnDrag, event);
  }
}

void InputField::OnDragEnd(PointerEvent& event) {
  // Matches the choice in OnDragBegin, so that whoever was given the start of the drag is also
  // given its end.
  if (IsMouse(event) || IsScrollable()) return;
  Pointers::PassOn(*this, HookDrag, &Component::OnDragEnd, event);
}

void InputField::OnWheel(PointerEvent& event) {
  if (IsScrollable()) return Scroll({0, -event.WheelSteps * WheelStep});
  Pointers::PassOn(*this, HookWheel, &Component::OnWheel, event);
}

// Handles the long press first, since that can start the editing, then the touches and keys of a
// field that is being edited. The marks are updated at the end of each such frame to make the
// caret blink.
void InputField::OnUpdate() {
  const Input& input = Input::Current();
  const auto isHere = [this](const Touch& touch) {
    return RectOf(GetObject()).Contains(touch.Position);
  };
  const auto finger = std::ranges::find_if(input.Touches(), isHere);
  // The finger must still be over the field after half a second. The word is taken from where it
  // is now.
  if (m_HeldSince >= 0 && Time::UnscaledNow() - m_HeldSince > LongPress &&
      finger != input.Touches().end()) {
    m_HeldSince = -1;
    m_WasHeld = true;
    const std::size_t place = PlaceAt(finger->Position);
    BeginAt(place);
    SelectWord(place);
    OpenMenu();
  }
  // The key press that has moved the focus to this field must not have another effect here.
  if (!m_IsEditing || m_BeganIn == Time::Frame()) return;
  // Only a touch that begins outside of the field and its menu ends the editing. A selection may
  // be dragged beyond the edge.
  const auto isElsewhere = [&](const Touch& touch) {
    return touch.Phase == TouchPhase::Began && !isHere(touch) &&
           !(m_Menu && RectOf(*m_Menu).Contains(touch.Position));
  };
  if (std::ranges::any_of(input.Touches(), isElsewhere)) return EndEdit();
  // Characters that arrive while Control is down, as with AltGr on Windows, are typed and do not
  // trigger a shortcut.
  const bool isText = input.Typed().find_first_not_of(Input::Backspace) != std::string::npos;
  if (!isText && input.IsDown(Key::Control)) PressShortcuts();
  PressLetters(input.Typed());
  PressKeys();
  ShowMarks();
}

// Keeps the order in which letters and deletions were typed within one frame: "ab", a backspace
// and "c" become "ac".
void InputField::PressLetters(std::string_view typed) {
  std::size_t end = 0;
  while ((end = typed.find(Input::Backspace)) != typed.npos) {
    Type(typed.substr(0, end));
    Press(Key::Backspace);
    typed.remove_prefix(end + 1);
  }
  Type(typed);
}

// Collects the accepted characters and inserts them in one step, so a long paste causes one change
// event. Control characters are dropped, and numbers take digits only, without sign or point. If
// nothing is accepted, the selection is not deleted.
void InputField::Type(std::string_view typed) {
  std::string accepted;
  while (!typed.empty()) {
    const char32_t c = TakeCharacter(typed);
    const bool isDigit = c >= '0' && c <= '9';
    const bool isText = (c >= ' ' && c != 0x7F) || (c == '\n' && IsMultiline);
    if (isText && (Kind != Content::Number || isDigit)) AppendCharacter(accepted, c);
  }
  if (!accepted.empty()) Replace(SelectionBegin(), SelectionEnd(), accepted);
}

// Expects begin <= end, both within the text. With a limit of 5, replacing the "b" of "abcd" by
// "xyz" leaves "acd" and room for 2, so the result is "axycd" with the caret at 3.
void InputField::Replace(std::size_t begin, std::size_t end, std::string_view with) {
  std::string text = m_Text;
  text.erase(begin, end - begin);
  // Text beyond the limit is not inserted. The end of the existing text is kept.
  if (CharacterLimit > 0) {
    const std::size_t used = Utf16Length(text), limit = std::size_t(CharacterLimit);
    // The existing text may already be longer than the limit. Without the minimum, the subtraction
    // would wrap around to a huge number.
    with = CutToUtf16Length(with, limit - std::min(used, limit));
  }
  text.insert(begin, with);
  SetText(std::move(text));
  // Must follow SetText, which puts the caret at the end. A change handler may have shortened the
  // text by now, but MoveCaret limits the offset to its length.
  MoveCaret(begin + with.size(), false);
  CloseMenu();
}

void InputField::PressShortcuts() {
  const Input& input = Input::Current();
  if (input.WentDown(Key::A)) SelectAll();
  if (input.WentDown(Key::C)) Copy();
  if (input.WentDown(Key::X)) Cut();
  if (input.WentDown(Key::V)) Paste();
}

void InputField::PressKeys() {
  const Input& input = Input::Current();
  if (input.WentDown(Key::Enter)) {
    if (IsMultiline) return Type("\n");
    // The field is closed before the submission is reported, so OnEndEdit comes before OnSubmit.
    EndEdit();
    return OnSubmit(m_Text);
  }
  if (input.WentDown(Key::Tab)) return GoToNextField(input.IsDown(Key::Shift));
  if (!IsLeftWithScreen && TakeBackKey()) return EndEdit();
  const double now = Time::UnscaledNow();
  // Backspace is not in this list because it arrives among the typed letters.
  for (Key key : {Key::Delete, Key::Left, Key::Right, Key::Up, Key::Down, Key::Home, Key::End}) {
    if (!input.IsDown(key) && !input.WentDown(key)) continue;
    const bool isFirst = input.WentDown(key);
    if (!isFirst && now < m_NextRepeat) continue;
    // A held key acts at once, again after 0.45 seconds and then every 0.05 seconds, but at most
    // once per frame. The keys share this time.
    m_NextRepeat = now + (isFirst ? FirstRepeat : NextRepeat);
    Press(key);
  }
}

// Finds the neighbouring places first, then deletes up to them or moves the caret there. Control
// goes by words. In a password it goes to the start or the end, and single steps go by character,
// since there is one dot for each.
void InputField::Press(Key key) {
  const bool byWord = Input::Current().IsDown(Key::Control);
  const bool extends = Input::Current().IsDown(Key::Shift);
  const bool hasSelection = m_Caret != m_Anchor;
  // In passwords, words must not be recognisable.
  const bool isPassword = Kind == Content::Password;
  const std::size_t before = byWord       ? (isPassword ? 0 : WordBefore(m_Text, m_Caret))
                             : isPassword ? CharacterBefore(m_Text, m_Caret)
                                          : LetterBefore(m_Text, m_Caret);
  const std::size_t after = byWord       ? (isPassword ? m_Text.size() : WordAfter(m_Text, m_Caret))
                            : isPassword ? CharacterAfter(m_Text, m_Caret)
                                         : LetterAfter(m_Text, m_Caret);
  switch (key) {
    case Key::Backspace:
    case Key::Delete:
      // A selection is deleted as a whole, whichever of the two keys is pressed.
      if (hasSelection) {
        Replace(SelectionBegin(), SelectionEnd(), "");
      } else if (key == Key::Delete) {
        Replace(m_Caret, after, "");
      } else {
        // If the last character is a mark, only the mark is deleted.
        Replace(byWord ? before : CharacterBefore(m_Text, m_Caret), m_Caret, "");
      }
      break;
    case Key::Left:
      // Without Shift, an arrow key first reduces a selection to its edge and does not step beyond
      // it.
      MoveCaret(hasSelection && !extends ? SelectionBegin() : before, extends);
      break;
    case Key::Right:
      MoveCaret(hasSelection && !extends ? SelectionEnd() : after, extends);
      break;
    case Key::Up:
      MoveCaret(PlaceInLine(-1), extends);
      break;
    case Key::Down:
      MoveCaret(PlaceInLine(1), extends);
      break;
    case Key::Home:
      // In the first line nothing is found, and npos + 1 wraps to 0, the start of the text. In
      // "ab\ncd" with the caret at 4, the break is at 2 and the caret goes to 3. Wrapped lines do
      // not count here.
      MoveCaret(std::string_view(m_Text).substr(0, m_Caret).rfind('\n') + 1, extends);
      break;
    default:
      // In the last line this is npos, which MoveCaret limits to the end of the text.
      MoveCaret(m_Text.find('\n', m_Caret), extends);
  }
}

// The time is noted so that the caret is visible right after a movement. ShowMarks must run before
// ShowCaret, which reads the new offset from the marks.
void InputField::MoveCaret(std::size_t place, bool extendsSelection) {
  m_Caret = std::min(place, m_Text.size());
  if (!extendsSelection) m_Anchor = m_Caret;
  m_CaretMovedAt = Time::UnscaledNow();
  ShowMarks();
  ShowCaret();
}

// Looks for the place one line height above or below the caret at the same x. The y axis points
// up, so lines below have smaller values. Above the first line the result is the start of the
// text, and below the last line its end.
std::size_t InputField::PlaceInLine(int linesBelow) const {
  const TextLayout& layout = TextLabel->Arrange(TextLabel->PixelsPerUnit());
  const TextLayout::Line& line = layout.Lines().front();
  const Vector2 caret = layout.CaretAt(uint32_t(ToShown(m_Caret)));
  const float height = (line.Ascent + line.Descent) * TextLabel->LineSpacing;
  const float y = caret.y - height * float(linesBelow);
  if (y > line.Baseline + line.Ascent) return 0;
  if (y < layout.Lines().back().Baseline - line.Descent) return m_Text.size();
  return FromShown(layout.ByteAt({caret.x, y}));
}

// Goes through the fields of the canvas that can be used and wraps around at the end. BeginEdit on
// the next field is expected to be enough here, as no EndEdit is called for this one.
void InputField::GoToNextField(bool isBackwards) {
  const Ref<Canvas> canvas = RectOf(GetObject()).GetCanvas();
  if (!canvas) return;
  auto fields = canvas->GetObject().GetComponentsInChildren<InputField>();
  std::erase_if(fields, [](const Ref<InputField>& field) { return !field->CanInteract(); });
  if (isBackwards) std::reverse(fields.begin(), fields.end());
  const auto self = std::find(fields.begin(), fields.end(), Ref(this));
  if (self == fields.end()) return;
  const Ref<InputField> next = self + 1 == fields.end() ? fields.front() : *(self + 1);
  if (next == Ref(this)) return;
  next->BeginEdit();
  next->SelectAll();
}

void InputField::SelectWord(std::size_t place) {
  // Selecting a single word would reveal where the words of the password begin and end.
  if (Kind == Content::Password) return SelectAll();
  const auto [begin, end] = WordAt(m_Text, place);
  Select(begin, end);
}

void InputField::OpenMenu() {
  CloseMenu();
  m_Menu = OpenEditMenu(*this);
}

void InputField::CloseMenu() {
  if (m_Menu) m_Menu->Destroy();
  m_Menu = nullptr;
}

std::string InputField::Shown() const {
  if (Kind != Content::Password) return m_Text;
  std::string dots;
  for (std::string_view rest = m_Text; !rest.empty(); TakeCharacter(rest)) dots += Bullet;
  return dots;
}

// The dot takes three bytes in UTF-8 and the blank one, so the place after two characters of a
// password is byte 8 of the shown text.
std::size_t InputField::ToShown(std::size_t place) const {
  if (Kind != Content::Password) return place;
  std::size_t shown = 0;
  for (std::size_t at = 0; at < place; at = CharacterAfter(m_Text, at)) shown += Bullet.size();
  return shown;
}

// The reverse of ToShown. In a password, byte 3 lies between the first dot and its blank; it is
// raised to 4 and gives one character. Byte 0 becomes 1, which is less than a whole bullet, and
// gives the start.
std::size_t InputField::FromShown(std::size_t byte) const {
  if (Kind != Content::Password) return byte;
  // A position between a dot and its blank counts as after the dot.
  std::size_t place = 0;
  for (++byte; byte >= Bullet.size(); byte -= Bullet.size()) place = CharacterAfter(m_Text, place);
  return place;
}

std::size_t InputField::PlaceAt(Vector2 screenPoint) const {
  const RectTransform& rect = TextLabel->GetRectTransform();
  Vector2 point;
  // If the point cannot be converted, the caret stays where it is.
  if (!rect.ScreenToLocal(screenPoint, point)) return m_Caret;
  const float scale = TextLabel->PixelsPerUnit();
  const Rect area = rect.GetRect();
  const Vector2 corner(area.x, area.y + area.height);
  // The layout is measured in pixels from the upper left corner of the label.
  return FromShown(TextLabel->Arrange(scale).ByteAt((point - corner) * scale));
}

void InputField::ShowText() {
  if (TextLabel) {
    TextLabel->Text = Shown();
    // The dots of fonts are small, so they get an outline.
    TextLabel->OutlineWidth = Kind == Content::Password ? 2 : 0;
    TextLabel->OutlineColor = TextLabel->Color;
  }
  if (PlaceholderLabel) PlaceholderLabel->SetEnabled(m_Text.empty());
  ShowMarks();
  ShowCaret();
}

void InputField::ShowMarks() {
  // The marks are created when the field is first edited. Fields that are never used do without
  // them.
  if (!TextLabel || (!m_Marks && !m_IsEditing)) return;
  if (!m_Marks) {
    m_Marks = AddPart(TextLabel->GetObject(), "Marks").GetObject().AddComponent<TextMarks>();
    m_Marks->Text = TextLabel;
  }
  const double age = Time::UnscaledNow() - m_CaretMovedAt;
  // The caret is shown for the first half of each second since its last movement: at 1.3 seconds
  // it is visible, at 0.7 it is not. A selection replaces it.
  m_Marks->ShowsCaret = m_IsEditing && m_Caret == m_Anchor && std::fmod(age, Blink * 2) < Blink;
  m_Marks->Caret = uint32_t(ToShown(m_Caret));
  // For passwords, the caret is placed between two dots.
  m_Marks->CaretShift = Kind == Content::Password && m_Caret > 0 ? TextLabel->FontSize / -8 : 0;
  m_Marks->Begin = m_IsEditing ? uint32_t(ToShown(SelectionBegin())) : 0;
  m_Marks->End = m_IsEditing ? uint32_t(ToShown(SelectionEnd())) : 0;
}

// The size of the field without scrolling. Scroll makes the label larger, so the growth is taken
// off again: a label 250 wide whose left edge moved by -30 and right edge by 20 gives 250 - 20 -
// 30 = 200.
Vector2 InputField::VisibleSize() const {
  const RectTransform& text = TextLabel->GetRectTransform();
  return text.Size() - (text.OffsetMax() - m_TextMax) + (text.OffsetMin() - m_TextMin);
}

bool InputField::IsScrollable() const {
  return IsMultiline && m_Marks && TextLabel->PreferredHeight() > VisibleSize().y;
}

// Scrolls just as far as needed to bring the caret into view. The caret is first converted to the
// coordinates of the field by adding the present scroll offset.
void InputField::ShowCaret() {
  if (!m_Marks) return;
  const RectTransform& text = TextLabel->GetRectTransform();
  const Vector2 corner{text.OffsetMin().x - m_TextMin.x, text.OffsetMax().y - m_TextMax.y};
  // Without a caret, a single line shows its start.
  if (!m_IsEditing) return Scroll(IsMultiline ? Vector2() : corner * -1);
  const float scale = TextLabel->PixelsPerUnit(), letter = TextLabel->FontSize;
  const Vector2 caret = corner + TextLabel->Arrange(scale).CaretAt(m_Marks->Caret) / scale;
  const Vector2 field = VisibleSize();
  if (IsMultiline) {
    // With a height of 100 and letters of 20, the caret is kept between -95 and -20. At -130, the
    // text moves up by 35.
    Scroll({0, Clamp(caret.y, letter * 0.25f - field.y, -letter) - caret.y});
  } else {
    // In a width of 200, a caret at 230 is brought to 196, so the text moves left by 34.
    Scroll({Clamp(caret.x, CaretRoom, field.x - CaretRoom) - caret.x, 0});
  }
}

// Moves the text by the given way, limited to the part that does not fit. A text that fits returns
// to its resting place.
void InputField::Scroll(Vector2 way) {
  RectTransform& text = TextLabel->GetRectTransform();
  const Vector2 field = VisibleSize();
  // The label is as long as its text. Otherwise it could leave the field while its text is visible.
  const Vector2 beyond{
      IsMultiline ? 0 : std::max(TextLabel->PreferredWidth() + CaretRoom * 2 - field.x, 0.0f),
      IsMultiline ? std::max(TextLabel->PreferredHeight() - field.y, 0.0f) : 0};
  // The left edge can only move left and the top edge only up, each by no more than the hidden
  // length.
  const float left = Clamp(text.OffsetMin().x - m_TextMin.x + way.x, -beyond.x, 0.0f);
  const float top = Clamp(text.OffsetMax().y - m_TextMax.y + way.y, 0.0f, beyond.y);
  // Both edges are set so that the label gets the size of its text: with 60 units hidden and 25
  // scrolled, the lower edge moves by -35 and the upper one by 25.
  text.SetOffsetMin(m_TextMin + Vector2(left, top - beyond.y));
  text.SetOffsetMax(m_TextMax + Vector2(left + beyond.x, top));
}

}  // namespace engine
