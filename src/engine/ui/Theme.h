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

// A rounded rectangle, as buttons and panels are made of it. Drawn without a picture, so that it is
// sharp at any size.
struct ShapeStyle {
  Color Top = Color::White;  // runs into Bottom
  Color Bottom = Color::White;
  float Radius = 16;
  float EdgeWidth = 0;
  Color Edge = Color::Clear;
  float LipHeight = 0;  // a darker rim below, as if the shape stood out
  Color Lip = Color::Clear;
  float ShadowSize = 0;
  float ShadowDrop = 0;  // how far below the shape its shadow lies
  Color Shadow = Color::Clear;

  FIELDS(Top, Bottom, Radius, EdgeWidth, Edge, LipHeight, Lip, ShadowSize, ShadowDrop, Shadow)

  void Draw(GraphicMesh& mesh, const Rect& rect, const Color& tint, float pixelsPerUnit) const;
};

// How the interface looks where no screen says otherwise: the asset "Ui/Theme".
class Theme : public Asset {
 public:
  static Theme& Current();

  Shared<engine::Font> Font;
  float FontSize = 26;
  Color Text{0.16f, 0.2f, 0.33f};
  Color FaintText{0.45f, 0.5f, 0.62f};
  Color ButtonText = Color::White;
  Color Selection{0.25f, 0.55f, 1, 0.3f};      // over chosen text
  Color Pressed{0.86f, 0.86f, 0.9f};           // multiplied with a control's own colours
  Color Disabled{0.75f, 0.77f, 0.82f, 0.65f};  // mixed into them
  Dict<std::string, Shared<ShapeStyle>> Shapes;

  // A plain white one for a name that the theme does not know.
  const ShapeStyle& Shape(std::string_view name);

  FIELDS(Font, FontSize, Text, FaintText, ButtonText, Selection, Pressed, Disabled, Shapes)
};

}  // namespace engine
