/*
 * Turns a finished text layout into textured rectangles in a mesh. AddText draws letters in the
 * colours of their runs and then the stripes, while AddTextShape draws the same letters in a
 * single colour. Both pass each letter to AddLetter, which converts pixels to units and slants
 * italics.
 */
#include "engine/ui/TextPainter.h"

#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

constexpr float Slant = 0.2f;

bool HasColors(const Glyph& glyph) {
  return glyph.Page >= 0 && GlyphAtlas::Current().HasColors(glyph.Page);
}

void AddLetter(GraphicMesh& mesh, const Glyph& glyph, Vector2 pen, float scale, Vector2 origin,
               uint32_t color, bool isItalic) {
  // A negative page means that there is no picture to draw, so it must not reach the atlas.
  if (glyph.Page < 0) return;
  if (HasColors(glyph)) color |= 0x00ffffff;  // only the opacity applies
  mesh.Use(GlyphAtlas::Current().Page(glyph.Page));
  const Vector2 min = pen + glyph.Box.Min(), max = pen + glyph.Box.Max();
  if (!isItalic) {
    mesh.AddRect({origin + min * scale, (max - min) * scale}, glyph.Uv, color);
    return;
  }
  // Each corner moves sideways by a fifth of its height above the pen. A box from -5 to 20 moves
  // by -1 at the bottom and 4 at the top, so the letter leans without leaving its place on the
  // line.
  const float low = glyph.Box.y * Slant, high = glyph.Box.Max().y * Slant;
  const Vector2 uvMin = glyph.Uv.Min(), uvMax = glyph.Uv.Max();
  const uint32_t first = mesh.AddVertex(origin + Vector2(min.x + low, min.y) * scale, color, uvMin);
  mesh.AddVertex(origin + Vector2(min.x + high, max.y) * scale, color, {uvMin.x, uvMax.y});
  mesh.AddVertex(origin + Vector2(max.x + high, max.y) * scale, color, uvMax);
  mesh.AddVertex(origin + Vector2(max.x + low, min.y) * scale, color, {uvMax.x, uvMin.y});
  // The corners run from lower left over the upper side to lower right. Both triangles share the
  // diagonal from the first to the third, so the four vertices must stay consecutive.
  mesh.AddTriangle(first, first + 1, first + 2);
  mesh.AddTriangle(first, first + 2, first + 3);
}

}  // namespace

void AddText(GraphicMesh& mesh, const TextLayout& layout, Vector2 origin, float pixelsPerUnit,
             const Color& color) {
  const float scale = 1 / pixelsPerUnit;
  const auto colorOf = [&](uint16_t run) {
    const TextRun& look = layout.Text().Runs[run];
    // The opacities multiply: a run of 0.5 in a text of 0.5 is drawn with 0.25. Runs without a
    // colour take the given one unchanged.
    return ToBytes(look.HasColor ? look.Color.WithAlpha(look.Color.a * color.a) : color);
  };
  for (const TextLayout::Letter& letter : layout.Letters()) {
    if (letter.IsBlank) continue;
    AddLetter(mesh, *letter.Picture, letter.Pen, scale, origin, colorOf(letter.Run),
              layout.IsItalic(letter));
  }
  for (const TextLayout::Stripe& stripe : layout.Stripes()) {
    // Letters have selected an atlas page, so the mesh must go back to plain colours before a
    // stripe.
    mesh.UsePlainColors();
    mesh.AddRect({origin + stripe.Place.Min() * scale, stripe.Place.Size() * scale},
                 colorOf(stripe.Run));
  }
}

void AddTextShape(GraphicMesh& mesh, const TextLayout& layout, Vector2 origin, float pixelsPerUnit,
                  const Color& color, int growth) {
  for (const TextLayout::Letter& letter : layout.Letters()) {
    if (letter.IsBlank) continue;
    const Glyph& glyph = growth > 0 ? layout.Outline(letter, growth) : *letter.Picture;
    // AddLetter keeps the colours of such pictures, so here they would appear as a second picture
    // instead of a shape in one colour.
    if (HasColors(glyph)) continue;
    AddLetter(mesh, glyph, letter.Pen, 1 / pixelsPerUnit, origin, ToBytes(color),
              layout.IsItalic(letter));
  }
}

}  // namespace engine
