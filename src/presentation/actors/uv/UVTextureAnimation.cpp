/*
 * Derives the tile from the time on each update and sets the material's texture scale and offset
 * to show it.
 */
#include "presentation/actors/uv/UVTextureAnimation.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(UVTextureAnimation, "Zarn.Vorn.Actor.UVTextureAnimation");

void UVTextureAnimation::OnCreate() {
  m_Renderer = GetObject().GetComponent<engine::Renderer>();
}

void UVTextureAnimation::OnUpdate() {
  // Keeps the divisions below from dividing by zero.
  if (uvTileX < 1 || uvTileY < 1) return;
  const int64_t index = int64_t(engine::Time::Now() * fps) % (uvTileX * uvTileY);
  const engine::Vector2 size{1.0f / float(uvTileX), 1.0f / float(uvTileY)};
  const auto column = float(index % uvTileX), row = float(index / uvTileX);
  engine::Material& material = *m_Renderer->OwnMaterial();
  material.TextureScale = size;
  // The offset counts from the bottom, so rows are subtracted from 1. With 4 by 4 tiles, index 5
  // is column 1, row 1, at 0.25 and 0.5.
  material.TextureOffset = {column * size.x, 1 - size.y - row * size.y};
}

}  // namespace presentation
