/*
 * Records where its object has been and draws a ribbon through these points. OnLateUpdate drops
 * expired points and adds a new one after enough movement; Draw derives width and colour from each
 * point's age.
 */
#include "engine/graphics/TrailRenderer.h"

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Ribbon.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::TrailRenderer, "Engine.TrailRenderer");

namespace engine {

void TrailRenderer::OnLateUpdate() {
  const double now = Time::Now();
  std::erase_if(m_Pieces, [&](const Piece& piece) { return piece.Time + Lifetime < now; });
  const Vector3 position = GetObject().Position();
  // Once the last piece has expired, a new one starts even at rest.
  if (m_Pieces.empty() || Distance(m_Pieces.back().Position, position) >= PieceLength) {
    m_Pieces.push_back({position, now});
  }
}

void TrailRenderer::OnDisable() {
  Renderer::OnDisable();
  // Otherwise a trail enabled again elsewhere could stretch from the old place.
  Clear();
}

Bounds TrailRenderer::WorldBounds() const {
  Bounds box(GetObject().Position(), {});
  for (const Piece& piece : m_Pieces) box.Encapsulate(piece.Position);
  box.extents += Vector3::One * std::max(StartWidth, EndWidth);
  return box;
}

void TrailRenderer::Draw(DrawList& list) const {
  struct Scratch : std::vector<RibbonPoint> {};
  std::vector<RibbonPoint>& ribbon = Local<Scratch>();
  ribbon.clear();
  const auto add = [&](const Vector3& position, double time) {
    // With the default values, a piece 0.25 seconds old has age 0.5 and width 0.1.
    const float age = InverseLerp(0, Lifetime, float(Time::Now() - time));
    ribbon.push_back({position, Lerp(StartWidth, EndWidth, age), Lerp(StartColor, EndColor, age)});
  };
  for (const Piece& piece : m_Pieces) add(piece.Position, piece.Time);
  // Closes the gap between the newest piece and the object.
  add(GetObject().Position(), Time::Now());
  AddRibbon(list, ribbon);
  list.EndQuads(*this, GetObject().Position());
}

}  // namespace engine
