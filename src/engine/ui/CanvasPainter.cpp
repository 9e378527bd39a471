/*
 * Turns the elements of a tree into pictures for drawing. Paint walks the nodes once, with parents
 * before their children, and gives each node a copy of its parent's inherited state: clip, mask,
 * opacity, interactivity and the squeeze of a pressed control. Apply changes this copy by the
 * node's own components, and the Add methods then bring vertices into canvas space, colour them
 * and pass them to the batch collector. Each particle system that is drawn ends the current
 * picture and gets one of its own, so graphics and particles alternate.
 */
#include "engine/ui/CanvasPainter.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Layers.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/SoftMask.h"

namespace engine {
namespace {

// Changes the colours of an element's vertices according to its control and groups.
class Colouring {
 public:
  // Factors are fixed-point numbers in which 256 is 1. A white veil of opacity 0.5 over a white
  // tint gives factor 128 and sum 127, so a channel of 255 becomes 127 + 127 = 254.
  Colouring(const Color& tint, const Color& veil, float alpha) {
    const float tints[] = {tint.r, tint.g, tint.b, tint.a * alpha};
    const float veils[] = {veil.r, veil.g, veil.b, 0};
    for (int i = 0; i < 4; ++i) {
      // The veil mixes into red, green and blue only; opacity comes from the tint and the groups.
      const float share = i < 3 ? veil.a : 0;
      m_Factors[i] = uint32_t(Clamp01(tints[i] * (1 - share)) * 256 + 0.5f);
      m_Sums[i] = uint32_t(Clamp01(veils[i] * share) * 255);
      m_Changes = m_Changes || m_Factors[i] != 256 || m_Sums[i] != 0;
    }
  }

  uint32_t operator()(uint32_t color) const {
    if (!m_Changes) return color;
    uint32_t result = 0;
    for (int i = 0; i < 4; ++i) {
      // With tints and veils from 0 to 1, a channel stays at 255 or below and does not carry into
      // the next one.
      result |= (((color >> i * 8 & 0xff) * m_Factors[i] >> 8) + m_Sums[i]) << i * 8;
    }
    return result;
  }

 private:
  uint32_t m_Factors[4];
  uint32_t m_Sums[4];
  bool m_Changes = false;
};

constexpr float PressedSize = 0.95f;

}  // namespace

// All four corners are needed, because under rotation any of them can be the outermost. The result
// is the upright box around the turned rectangle.
Rect CanvasPainter::Placement::Bounds(const Rect& rect) const {
  const Vector2 min = rect.Min(), max = rect.Max();
  const Vector2 corners[] = {(*this)(min), (*this)(max), (*this)({min.x, max.y}),
                             (*this)({max.x, min.y})};
  Vector2 low = corners[0], high = corners[0];
  for (Vector2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low, high - low};
}

void CanvasPainter::Paint(const UiTree& tree, const Object& canvas, bool onlyParticles) {
  static const int hiddenLayer = LayerIndex("HiddenUI");
  std::vector<Inherited>& states = m_Scratch.States;
  m_Scratch.Batches.Begin(m_Size);
  const std::vector<UiNode>& nodes = tree.Nodes();
  // Only grows, so the memory is reused; entries beyond the nodes are not read.
  states.resize(std::max(states.size(), nodes.size()));
  m_ToCanvas = canvas.WorldToLocal();
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    const UiNode& node = nodes[i];
    Inherited& state = states[i];
    // The parent's entry is already final here, because parents have lower indices. A hidden state
    // is copied too, which hides everything below.
    state = node.Parent < 0 ? Inherited() : states[std::size_t(node.Parent)];
    if (state.IsHidden) continue;
    if (node.IsRaised) {
      state.IsClipped = false;
      state.Mask = nullptr;
    }
    // The layer hides only the element's own graphic and particles. Its group, clip and mask still
    // act on what lies below it, so Apply runs first.
    const bool isShown = node.Owner->Layer() != hiddenLayer;
    const bool mayMatter = node.Graphic || node.Group || node.Clip || node.Mask || node.Control ||
                           node.Particles || node.IsHidden;
    // Elements without any of these only pass on the copied state, which saves computing their
    // matrix.
    if (!mayMatter) continue;
    const Placement placement = Place(node, state);
    Apply(node, placement, state);
    if (state.IsHidden || !isShown) continue;
    if (node.Graphic != nullptr && !onlyParticles &&
        (!state.IsClipped || state.Clip.Overlaps(placement.Bounds(node.Rect->GetRect())))) {
      Guard([&] {
        // Apply has just set the squeeze of this control, so its own graphic must be placed again
        // to shrink with it.
        Add(*node.Graphic, node.Control != nullptr ? Place(node, state) : placement, state);
      });
    }
    if (node.Particles == nullptr || node.Particles->Count() == 0) continue;
    // Closes what lies behind the particles. If only particles are painted, the picture of the
    // last full painting is kept.
    Finish(!onlyParticles);
    Add(*node.Particles, state);
    Finish(true);
  }
  Finish(!onlyParticles);
  // Drops pictures left from a painting that had more of them.
  m_Pictures.resize(m_Finished);
}

void CanvasPainter::Finish(bool isPainted) {
  if (m_Finished == m_Pictures.size()) m_Pictures.emplace_back();
  CanvasPicture& picture = m_Pictures[m_Finished++];
  // The index is used up even if nothing is painted, so that graphics stay at even and particles
  // at odd places, as Canvas expects.
  if (!isPainted) return;
  picture.Size = m_Size;
  m_Scratch.Batches.MoveTo(picture);
  m_Scratch.Batches.Begin(m_Size);
}

CanvasPainter::Placement CanvasPainter::Place(const UiNode& node, const Inherited& state) const {
  const Matrix4 matrix = m_ToCanvas * node.Owner->LocalToWorld();
  Placement place{{matrix.At(0, 0), matrix.At(1, 0)},
                  {matrix.At(0, 1), matrix.At(1, 1)},
                  {matrix.At(0, 3), matrix.At(1, 3)}};
  if (state.Squeeze < 1) {
    place.X *= state.Squeeze;
    place.Y *= state.Squeeze;
    // Moves the origin towards the centre of the control: at 0.95, a distance of 100 becomes 95.
    // Everything below the control thus shrinks as one piece.
    place.Origin = state.SqueezeCenter + (place.Origin - state.SqueezeCenter) * state.Squeeze;
  }
  return place;
}

void CanvasPainter::Apply(const UiNode& node, const Placement& placement, Inherited& state) const {
  if (node.Group != nullptr) {
    state.Alpha *= Clamp01(node.Group->Alpha);
    state.IsInteractable = state.IsInteractable && node.Group->IsInteractable;
  }
  if (node.Control != nullptr) {
    const Selectable& control = *node.Control;
    // The group was applied above, so a group on the same element can disable the control too.
    control.ShowState(state.IsInteractable && control.IsInteractable);
    const Rect rect = node.Rect->GetRect();
    // What is as wide as the canvas is the background of a window, and no button.
    if (rect.Size().x < m_Size.x) state.Squeeze = 1 - (1 - PressedSize) * control.Pressure();
    state.SqueezeCenter = placement(rect.Center());
  }
  state.IsHidden = node.IsHidden || state.Alpha <= 0;
  if (node.Clip != nullptr) ClipTo(placement.Bounds(node.Rect->GetRect()), state);
  if (node.Mask == nullptr) return;
  const Rect area = placement.Bounds(node.Rect->GetRect());
  ClipTo(area, state);
  state.Alpha *= Clamp01(node.Mask->Opacity);
  const Shared<Sprite> sprite = node.Mask->GetSprite();
  if (!sprite || !sprite->Picture) return;
  const Texture& picture = *sprite->Picture;
  Rect part = sprite->Region;
  // A region without width stands for the whole picture.
  if (part.width <= 0) part = {0, 0, float(picture.Width()), float(picture.Height())};
  // The mask area is that of the whole picture, chosen so that the sprite's part covers the
  // element.
  const Vector2 scale{area.width / part.width, area.height / part.height};
  // An inner mask replaces the picture of an outer one, but the outer area still counts through
  // the clip.
  state.Mask = sprite->Picture;
  // For the right half of a 100 x 100 picture on an element of 200 x 100 at (0, 0), the scale is
  // (4, 1) and the mask area runs from x = -200 to 200.
  state.MaskArea = {area.Min() - Scale(part.Min(), scale),
                    {float(picture.Width()) * scale.x, float(picture.Height()) * scale.y}};
}

void CanvasPainter::ClipTo(const Rect& area, Inherited& state) {
  // Nested clips can only make the visible area smaller.
  state.Clip = state.IsClipped ? Intersect(state.Clip, area) : area;
  state.IsClipped = true;
}

void CanvasPainter::Add(Graphic& graphic, Placement placement, const Inherited& state) {
  const GraphicMesh& mesh = graphic.GetMesh(m_PixelsPerUnit);
  if (mesh.Indices().empty()) return;
  const bool isUpright = placement.X == Vector2(1, 0) && placement.Y == Vector2(0, 1);
  // Only an element that is neither turned, scaled nor squeezed is moved to whole pixels. In a
  // world canvas, pixels of the canvas are not those of the screen.
  if (mesh.StaysOnPixels && m_IsOverlay && isUpright) {
    const Vector2 half = m_Screen / 2;
    const Vector2 pixel = placement(mesh.PixelOrigin) * m_PixelsPerUnit + half;
    const Vector2 whole{std::round(pixel.x), std::round(pixel.y)};
    // An origin at pixel 10.3 moves by -0.3 pixels, converted back into units.
    placement.Origin += (whole - pixel) / m_PixelsPerUnit;
  }
  const Colouring colouring(graphic.Tint, graphic.Veil, state.Alpha);
  // Elements that only take touches are invisible and often cover the whole screen, so they are
  // skipped.
  const auto isClear = [&](const CanvasVertex& vertex) {
    // The opacity is in the highest byte.
    return colouring(vertex.Color) >> 24 == 0;
  };
  if (std::ranges::all_of(mesh.Vertices(), isClear)) return;
  std::vector<CanvasVertex>& vertices = m_Scratch.Vertices;
  vertices.clear();
  for (const CanvasVertex& vertex : mesh.Vertices()) {
    vertices.push_back({placement(vertex.Position), vertex.Uv, colouring(vertex.Color)});
  }
  for (const GraphicMesh::Piece& piece : mesh.Pieces()) {
    // Each piece gets all vertices, since its indices count from the start of the mesh; the
    // collector picks out those in use.
    m_Scratch.Batches.Add(KindOf(piece.Picture, piece.IsAdditive, state), vertices,
                          std::span(mesh.Indices()).subspan(piece.FirstIndex, piece.IndexCount));
  }
}

void CanvasPainter::Add(const ParticleSystem& particles, const Inherited& state) {
  std::vector<FlatVertex>& corners = m_Scratch.Particles;
  corners.clear();
  particles.DrawInCanvas(m_ToCanvas * particles.GetObject().LocalToWorld(), corners);
  if (corners.empty()) return;
  // Particles take only the opacity of their groups and masks, with no tint or veil.
  const Colouring colouring(Color::White, Color::Clear, state.Alpha);
  std::vector<CanvasVertex>& vertices = m_Scratch.Vertices;
  vertices.clear();
  for (const FlatVertex& corner : corners) {
    vertices.push_back({corner.Position.XY(), corner.Uv, colouring(corner.Color)});
  }
  const CanvasBatch kind = KindOf(particles.ShownPicture(), particles.IsAdditive, state);
  // Every four corners form two triangles. Each quad is added alone, so that its own small area
  // decides which batch it can join and whether the clip leaves it out.
  for (uint32_t quad = 0; quad < corners.size(); quad += 4) {
    m_Scratch.Batches.Add(kind, vertices,
                          std::array{quad, quad + 1, quad + 2, quad, quad + 2, quad + 3});
  }
}

CanvasBatch CanvasPainter::KindOf(const Shared<Texture>& picture, bool isAdditive,
                                  const Inherited& state) {
  return {.Picture = picture,
          .IsClipped = state.IsClipped,
          .Clip = state.Clip,
          .IsAdditive = isAdditive,
          .Mask = state.Mask,
          .MaskArea = state.MaskArea};
}

}  // namespace engine
