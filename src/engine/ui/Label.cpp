/*
 * Measures and draws a text by giving its style, the available size and the canvas scale to a
 * TextLayout. Layouts work in pixels, while the sizes that layout groups ask for are in canvas
 * units, hence the divisions by the scale. Drawing, IsCut and LinkAt go through Arrange, which
 * fills one layout shared between labels; measuring fills another.
 */
#include "engine/ui/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TextPainter.h"
#include "engine/ui/Theme.h"

namespace engine {

REGISTER_CLASS(Label, "Engine.Label");

namespace {

// Two layouts, so that measuring a text does not overwrite the one that a caller has just received
// from Arrange.
struct Layouts {
  TextLayout Shown;
  TextLayout Measured;
};

}  // namespace

Label::Label() {
  // Color and size are copied once, but the font stays empty and is looked up in Style, so a later
  // change of the theme reaches only the font.
  const Theme& theme = Theme::Current();
  Color = theme.Text;
  FontSize = theme.FontSize;
  TakesTouches = false;
}

void Label::SetPlainText(std::string_view text) {
  Text = SafeLine(text);
}

TextStyle Label::Style() const {
  TextStyle style;
  style.Font = Font ? Font : Theme::Current().Font;
  style.Size = FontSize;
  style.MinSize = MinFontSize;
  style.LineSpacing = LineSpacing;
  style.Alignment = Alignment;
  style.Overflow = Overflow;
  style.Wraps = Wraps;
  style.HasTags = IsRich;
  style.IsBold = IsBold;
  style.IsItalic = IsItalic;
  return style;
}

float Label::PixelsPerUnit() const {
  const Ref<Canvas> canvas = GetRectTransform().GetCanvas();
  return canvas ? canvas->PixelsPerUnit() : 1;
}

float Label::MeasureWidth(std::string_view text) {
  const float scale = PixelsPerUnit();
  TextLayout& layout = Local<Layouts>().Measured;
  layout.Arrange(Style(), text, {TextLayout::Unlimited, TextLayout::Unlimited}, scale);
  return layout.Size().x / scale;
}

// The height depends on the present width, so the width must be settled before axis 1 is asked
// for. Each axis keeps its last result until the hash of width, scale and look changes. The width
// is rounded up to whole units: 52.3 and 52 both give 53.
float Label::PreferredSize(int axis) {
  const float scale = PixelsPerUnit();
  const float width = axis == 0 ? TextLayout::Unlimited : GetRectTransform().Width();
  Look look;
  look.Add(width).Add(scale);
  AddLook(look);
  if (m_MeasuredLook[axis] == look.Value()) return m_Measured[axis];
  m_MeasuredLook[axis] = look.Value();
  TextLayout& layout = Local<Layouts>().Measured;
  layout.Arrange(Style(), Text, {width, TextLayout::Unlimited}, scale);
  const Vector2 size = layout.Size() / scale;
  // Slightly more, because rounding could otherwise wrap the last word.
  return m_Measured[axis] = axis == 0 ? std::ceil(size.x + 0.01f) : size.y;
}

const TextLayout& Label::Arrange(float pixelsPerUnit) {
  TextLayout& layout = Local<Layouts>().Shown;
  layout.Arrange(Style(), Text, GetRectTransform().Size(), pixelsPerUnit);
  return layout;
}

bool Label::IsCut() {
  return std::ranges::any_of(Arrange(PixelsPerUnit()).Letters(), &TextLayout::Letter::IsEllipsis);
}

std::string Label::LinkAt(Vector2 screenPoint) {
  Vector2 point;
  if (!GetRectTransform().ScreenToLocal(screenPoint, point)) return "";
  const Rect rect = GetRectTransform().GetRect();
  const float scale = PixelsPerUnit();
  const TextLayout& layout = Arrange(scale);
  // Layouts start at the upper left corner with y negative below it: in a rectangle 40 high from y
  // 0, a point at y 30 with scale 2 becomes -20.
  const int link = layout.LinkAt((point - Vector2(rect.x, rect.y + rect.height)) * scale);
  return link < 0 ? "" : layout.Text().Links[std::size_t(link)];
}

// PreferredSize also relies on this hash, so a new field that affects the layout must be added
// here, or the old size and picture remain.
void Label::AddLook(Look& look) const {
  Graphic::AddLook(look);
  look.Add(Text).Add(Font).Add(FontSize).Add(MinFontSize).Add(LineSpacing);
  look.Add(Alignment).Add(Overflow).Add(Wraps).Add(IsRich).Add(IsBold).Add(IsItalic);
  look.Add(OutlineWidth).Add(OutlineColor);
  look.Add(GlyphAtlas::Current().Version());
}

void Label::Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) {
  const TextLayout& layout = Arrange(pixelsPerUnit);
  const Vector2 origin{rect.x, rect.y + rect.height};
  mesh.StaysOnPixels = true;
  mesh.PixelOrigin = origin;
  // An outline is at least one pixel wide: 0.2 units at scale 1 would round to 0. It is added
  // before the text, which then covers its inner part, and its alpha is multiplied by that of the
  // text so that both fade together.
  const int outline =
      OutlineWidth > 0 ? std::max(1, int(std::round(OutlineWidth * pixelsPerUnit))) : 0;
  if (outline > 0) {
    AddTextShape(mesh, layout, origin, pixelsPerUnit,
                 OutlineColor.WithAlpha(OutlineColor.a * Color.a), outline);
  }
  AddText(mesh, layout, origin, pixelsPerUnit, Color);
}

}  // namespace engine
