#pragma once

#include <string>

#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a text, which may contain tags (see RichText). New labels use the theme's look.
class Label : public Graphic {
 public:
  Label();

  std::string Text;
  Shared<engine::Font> Font;  // none: the theme's
  float FontSize = 0;
  // Above 0: the text becomes smaller until it fits, but not smaller than this.
  float MinFontSize = 0;
  engine::Alignment Alignment = engine::Alignment::Center;
  TextOverflow Overflow = TextOverflow::Show;
  bool Wraps = true;
  bool IsRich = true;
  bool IsBold = false;
  bool IsItalic = false;
  float LineSpacing = 1;
  // Makes text readable in front of pictures.
  float OutlineWidth = 0;
  engine::Color OutlineColor{0.1f, 0.12f, 0.2f};

  // Shows text from other players safely.
  void SetPlainText(std::string_view text);
  // The width of a text in this label's style, on a single line.
  float MeasureWidth(std::string_view text);
  // Whether the end of the text is missing because it does not fit.
  bool IsCut();
  // The id of the link at this point of the screen; empty if there is none.
  std::string LinkAt(Vector2 screenPoint);

  // The present layout of the text, in pixels from the upper left corner of the rectangle. Valid
  // until another label calls this.
  const TextLayout& Arrange(float pixelsPerUnit);
  float PixelsPerUnit() const;  // scale of its canvas

  float PreferredSize(int axis) override;
  void AddLook(Look& look) const override;

  FIELDS(BASE(Graphic), Text, Font, FontSize, MinFontSize, Alignment, Overflow, Wraps, IsRich,
         IsBold, IsItalic, LineSpacing, OutlineWidth, OutlineColor)

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;

 private:
  TextStyle Style() const;

  uint64_t m_MeasuredLook[2] = {};
  float m_Measured[2] = {};
};

}  // namespace engine
