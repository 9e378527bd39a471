#pragma once

#include <string>

#include "engine/content/Asset.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Dict.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "engine/text/Font.h"

namespace engine {

class GraphicMesh;

// The look of a rounded rectangle, for example of a button or panel. It uses no picture, so it is
// sharp at any size.
struct ShapeStyle {
  Color Top = Color::White;  // top of a gradient to Bottom
  Color Bottom = Color::White;
  float Radius = 16;
  float EdgeWidth = 0;
  Color Edge = Color::Clear;
  float LipHeight = 0;  // height of a darker rim at the bottom, which makes the shape stand out
  Color Lip = Color::Clear;
  float ShadowSize = 0;
  float ShadowDrop = 0;  // distance of the shadow below the shape
  Color Shadow = Color::Clear;

  FIELDS(Top, Bottom, Radius, EdgeWidth, Edge, LipHeight, Lip, ShadowSize, ShadowDrop, Shadow)

  void Draw(GraphicMesh& mesh, const Rect& rect, const Color& tint, float pixelsPerUnit) const;
};

// The default look of the interface: the asset "Ui/Theme".
class Theme : public Asset {
 public:
  static Theme& Current();

  Shared<engine::Font> Font;
  float FontSize = 26;
  Color Text{0.16f, 0.2f, 0.33f};
  Color FaintText{0.45f, 0.5f, 0.62f};
  Color ButtonText = Color::White;
  Color Selection{0.25f, 0.55f, 1, 0.3f};      // behind selected text
  Color Pressed{0.86f, 0.86f, 0.9f};           // multiplied with the colours of a control
  Color Disabled{0.75f, 0.77f, 0.82f, 0.65f};  // blended with the colours of a control
  Dict<std::string, Shared<ShapeStyle>> Shapes;

  // Plain white if the theme has no shape with this name.
  const ShapeStyle& Shape(std::string_view name);

  FIELDS(Font, FontSize, Text, FaintText, ButtonText, Selection, Pressed, Disabled, Shapes)
};

}  // namespace engine
