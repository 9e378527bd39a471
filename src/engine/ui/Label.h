#pragma once

#include <string>

#include "engine/text/TextLayout.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Text, plain or with tags (see RichText). New labels look as the theme says.
class Label : public Graphic {
 public:
  Label();

  std::string Text;
  Shared<engine::Font> Font;  // none: the theme's
  float FontSize = 0;
  float MinFontSize = 0;  // above 0: shrinks down to this until it fits
  engine::Alignment Alignment = engine::Alignment::Center;
  TextOverflow Overflow = TextOverflow::Show;
  bool Wraps = true;
  bool IsRich = true;
  bool IsBold = false;
  bool IsItalic = false;
  float LineSpacing = 1;
  // For text over pictures.
  float OutlineWidth = 0;
  engine::Color OutlineColor{0.1f, 0.12f, 0.2f};
  Vector2 ShadowOffset;
  engine::Color ShadowColor{0, 0, 0, 0.4f};

  // Shows a text that others wrote, whatever it holds.
  void SetPlainText(std::string_view text);
  // How wide a text would be without wrapping, with this label's look.
  float MeasureWidth(std::string_view text);
  // The id of the link under a point of the screen; empty where there is none.
  std::string LinkAt(Vector2 screenPoint);

  // The text as it stands in the label, until the next label asks. In pixels from the upper left
  // corner of the rectangle.
  const TextLayout& Arrange(float pixelsPerUnit);
  float PixelsPerUnit() const;  // The scale of its canvas.

  float PreferredSize(int axis) override;
  void AddLook(Look& look) const override;

  FIELDS(BASE(Graphic), Text, Font, FontSize, MinFontSize, Alignment, Overflow, Wraps, IsRich,
         IsBold, IsItalic, LineSpacing, OutlineWidth, OutlineColor, ShadowOffset, ShadowColor)

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;

 private:
  TextStyle Style() const;

  uint64_t m_MeasuredLook[2] = {};
  float m_Measured[2] = {};
};

}  // namespace engine
