#include "engine/ui/InputField.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/device/Window.h"
#include "engine/input/Input.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Utf8.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Theme.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(InputField, "Engine.InputField");

namespace {

constexpr double FirstRepeat = 0.45;
constexpr double NextRepeat = 0.05;
constexpr double Blink = 0.5;

std::size_t CharacterBefore(std::string_view text, std::size_t place) {
  while (place > 0 && (text[--place] & 0xC0) == 0x80) {
  }
  return place;
}

}  // namespace

void InputField::OnCreate() {
  if (!HasGraphic(GetObject())) AddShape(GetObject(), "Field");
  if (!TextLabel) {
    RectTransform& area = AddPart(GetObject(), "Area");
    area.SetSizeDelta({-32, -8});
    area.GetObject().AddComponent<RectMask>();
    PlaceholderLabel = &AddLabel(area.GetObject(), "Placeholder", Placeholder);
    PlaceholderLabel->Color = Theme::Current().FaintText;
    PlaceholderLabel->Overflow = TextOverflow::Ellipsis;
    TextLabel = &AddLabel(area.GetObject(), "Text", "");
    for (Label* label : {PlaceholderLabel.Get(), TextLabel.Get()}) {
      label->Alignment = IsMultiline ? Alignment::TopLeft : Alignment::Left;
      label->Wraps = IsMultiline;
    }
  }
  TextLabel->IsRich = false;
  ShowText();
}

void InputField::OnDisable() {
  Selectable::OnDisable();
  EndEdit();
}

void InputField::SetText(std::string text) {
  if (CharacterLimit > 0) text = CutToUtf16Length(text, std::size_t(CharacterLimit));
  if (text == m_Text) return;
  m_Text = std::move(text);
  m_Caret = m_Text.size();
  ShowText();
  OnChange(m_Text);
}

void InputField::BeginEdit() {
  if (m_IsEditing || !CanInteract()) return;
  m_IsEditing = true;
  m_Caret = m_Text.size();
  m_CaretMovedAt = Time::UnscaledNow();
  Window::Current().SetTyping(true);
  ShowText();
}

void InputField::EndEdit() {
  if (!m_IsEditing) return;
  m_IsEditing = false;
  Window::Current().SetTyping(false);
  ShowText();
  OnEndEdit(m_Text);
}

void InputField::OnPointerClick(PointerEvent& event) {
  BeginEdit();
  if (!m_IsEditing || !TextLabel) return;
  const RectTransform& rect = TextLabel->GetRectTransform();
  Vector2 point;
  if (!rect.ScreenToLocal(event.Position, point)) return;
  const float scale = TextLabel->PixelsPerUnit();
  const Rect area = rect.GetRect();
  const uint32_t byte =
      TextLabel->Arrange(scale).ByteAt((point - Vector2(area.x, area.y + area.height)) * scale);
  if (Kind != Content::Password) m_Caret = std::min<std::size_t>(byte, m_Text.size());
  m_CaretMovedAt = Time::UnscaledNow();
}

void InputField::OnUpdate() {
  if (!m_IsEditing) return;
  const Input& input = Input::Current();
  if (input.PointerWentDown() && !RectOf(GetObject()).Contains(input.PointerPosition())) {
    EndEdit();
    return;
  }
  if (!input.Typed().empty()) Type(input.Typed());
  PressKeys();
  ShowCaret();
}

void InputField::Type(std::string_view typed) {
  std::string accepted;
  while (!typed.empty()) {
    const char32_t c = TakeCharacter(typed);
    const bool isDigit = c >= '0' && c <= '9';
    if (c >= ' ' && c != 0x7F && (Kind != Content::Number || isDigit)) AppendCharacter(accepted, c);
  }
  Replace(m_Caret, m_Caret, accepted);
}

void InputField::Replace(std::size_t begin, std::size_t end, std::string_view with) {
  std::string text = m_Text;
  text.replace(begin, end - begin, with);
  // What is too much is not typed: the end of the text stays.
  if (CharacterLimit > 0 && Utf16Length(text) > std::size_t(CharacterLimit)) return;
  SetText(std::move(text));
  m_Caret = std::min(begin + with.size(), m_Text.size());
  m_CaretMovedAt = Time::UnscaledNow();
}

void InputField::PressKeys() {
  Input& input = Input::Current();
  if (input.WentDown(Key::Enter)) {
    if (IsMultiline) {
      Replace(m_Caret, m_Caret, "\n");
    } else {
      EndEdit();
    }
    return;
  }
  for (Key key : {Key::Escape, Key::Back}) {
    if (!input.WentDown(key)) continue;
    input.UseUp(key);
    EndEdit();
    return;
  }
  if (input.WentDown(Key::Home)) m_Caret = 0;
  if (input.WentDown(Key::End)) m_Caret = m_Text.size();
  const double now = Time::UnscaledNow();
  for (Key key : {Key::Backspace, Key::Delete, Key::Left, Key::Right}) {
    if (!input.IsDown(key)) continue;
    const bool isFirst = input.WentDown(key);
    if (!isFirst && now < m_NextRepeat) continue;
    m_NextRepeat = now + (isFirst ? FirstRepeat : NextRepeat);
    const std::size_t before = CharacterBefore(m_Text, m_Caret);
    std::string_view rest = std::string_view(m_Text).substr(m_Caret);
    if (!rest.empty()) TakeCharacter(rest);
    const std::size_t after = m_Text.size() - rest.size();
    if (key == Key::Backspace && before < m_Caret) Replace(before, m_Caret, "");
    if (key == Key::Delete && after > m_Caret) Replace(m_Caret, after, "");
    if (key == Key::Left) m_Caret = before;
    if (key == Key::Right) m_Caret = after;
    m_CaretMovedAt = now;
  }
}

std::string InputField::Shown() const {
  if (Kind != Content::Password) return m_Text;
  std::string dots;
  for (std::string_view rest = m_Text; !rest.empty(); TakeCharacter(rest)) dots += "•";
  return dots;
}

void InputField::ShowText() {
  if (TextLabel) TextLabel->Text = Shown();
  if (PlaceholderLabel) PlaceholderLabel->SetEnabled(m_Text.empty());
  ShowCaret();
}

void InputField::ShowCaret() {
  if (!TextLabel) return;
  if (!m_CaretLine) {
    if (!m_IsEditing) return;
    m_CaretLine = &AddPart(TextLabel->GetObject(), "Caret");
    m_CaretLine->SetAnchors({0, 1}, {0, 1});
    m_CaretLine->SetPivot({0.5f, 0});
    m_CaretLine->SetSize({3, TextLabel->FontSize * 1.2f});
    Image& line = *m_CaretLine->GetObject().AddComponent<Image>();
    line.Color = Theme::Current().Text;
    line.TakesTouches = false;
  }
  const double age = Time::UnscaledNow() - m_CaretMovedAt;
  m_CaretLine->GetObject().SetActive(m_IsEditing && std::fmod(age, Blink * 2) < Blink);
  if (!m_IsEditing) return;
  const std::size_t characters = Utf16Length(std::string_view(m_Text).substr(0, m_Caret));
  const std::size_t byte = Kind == Content::Password ? characters * 3 : m_Caret;
  const float scale = TextLabel->PixelsPerUnit();
  const Vector2 place = TextLabel->Arrange(scale).CaretAt(uint32_t(byte)) / scale;
  m_CaretLine->SetAnchoredPosition({place.x, place.y - TextLabel->FontSize * 0.25f});
  // A text longer than its field is moved so that the caret is seen.
  if (IsMultiline) return;
  RectTransform& text = TextLabel->GetRectTransform();
  const Ref<Object> area = text.GetObject().Parent();
  const float room = area ? RectOf(*area).Width() : text.Width();
  const float shift = text.AnchoredPosition().x;
  const float needed = Clamp(shift, 4 - place.x, room - 4 - place.x);
  text.SetAnchoredPosition({std::min(needed, 0.0f), text.AnchoredPosition().y});
}

}  // namespace engine
