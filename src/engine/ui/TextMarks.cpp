/*
 * Draws one box per line behind the selected letters and a thin box for the caret. Positions come
 * from the label's own layout, which is in pixels, and are converted to units from the upper left
 * corner of the rectangle.
 */
#include "engine/ui/TextMarks.h"

#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"

namespace engine {

void TextMarks::AddLook(Look& look) const {
  Graphic::AddLook(look);
  // The marks follow the label's letters, so whatever changes its look changes theirs.
  if (Text) Text->AddLook(look);
  look.Add(Begin).Add(End).Add(Caret).Add(CaretShift).Add(ShowsCaret);
}

void TextMarks::Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) {
  if (!Text) return;
  const TextLayout& layout = Text->Arrange(pixelsPerUnit);
  const auto add = [&](float left, float right, float below, float above,
                       const engine::Color& color) {
    const Vector2 corner{rect.x + left / pixelsPerUnit,
                         rect.y + rect.height + below / pixelsPerUnit};
    mesh.AddRect({corner, Vector2(right - left, above - below) / pixelsPerUnit}, ToBytes(color));
  };
  const Theme& theme = Theme::Current();
  for (const TextLayout::Line& line : layout.Lines()) {
    const float below = line.Baseline - line.Descent, above = line.Baseline + line.Ascent;
    // These start values stand for an empty range. If no letter of the line begins within the
    // selection, left stays greater than right and no box is added.
    float left = TextLayout::Unlimited, right = 0;
    for (uint32_t i = line.First; i < line.End; ++i) {
      const TextLayout::Letter& letter = layout.Letters()[i];
      if (letter.Begin < Begin || letter.Begin >= End) continue;
      left = std::min(left, letter.Pen.x);
      right = std::max(right, letter.Pen.x + letter.Advance);
    }
    if (left < right) add(left, right, below, above, theme.Selection);
  }
  if (!ShowsCaret) return;
  const Vector2 place = layout.CaretAt(Caret);
  const float size = Text->FontSize * pixelsPerUnit;
  // A font size of 32 at 2 pixels per unit gives 64 pixels and a caret 8 wide. Small text still
  // gets 2 pixels.
  const float half = std::max(1.0f, size / 16);
  const float middle = place.x + CaretShift * pixelsPerUnit;
  add(middle - half, middle + half, place.y - size * 0.25f, place.y + size * 0.95f, theme.Text);
}

}  // namespace engine
