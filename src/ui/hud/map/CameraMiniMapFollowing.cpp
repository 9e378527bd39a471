/*
 * Moves the minimap picture against the movement of its target. SetMinimap fixes the scale and the
 * padding and places the picture at once, and OnLateUpdate then follows the target until ForceMap
 * suspends this.
 */
#include "ui/hud/map/CameraMiniMapFollowing.h"

#include "engine/core/Object.h"
#include "engine/math/Mathf.h"
#include "engine/math/Vector3.h"
#include "engine/math/Vector4.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace ui {

using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

REGISTER_CLASS(CameraMiniMapFollowing, "Zarn.Vorn.Widget.CameraMiniMapFollowing");

namespace {

// Square of 0.1, so steps of up to 10 centimetres do not move the picture.
constexpr float MinSquaredStep = 0.01f;

float PixelPerfectClamp(float metres) {
  return float(engine::RoundHalfEven(metres * 100)) / 100;
}

}  // namespace

void CameraMiniMapFollowing::SetMinimap(Vector2 terrainSize, float scale, const Vector4& padding) {
  m_MinimapScaleRatio = scale;
  m_MinimapPadding = {padding.x, padding.y};
  // For a width of 100, a corner at -5, an extension of 5 and a scale of 2, the picture becomes (5
  // + 100 + 5) * 2 = 220 wide.
  m_RectMiniMap->SetSize((Vector2(padding.z, padding.w) + terrainSize - m_MinimapPadding) * scale);
  m_IsForceMap = false;
  // Without a target, the last position stays in the middle under the new scale.
  UpdatePositionMap(m_CurrentTarget ? TargetPoint() : m_PositionUpdate);
}

void CameraMiniMapFollowing::ForceMap(Vector2 size, Vector2 position) {
  m_IsForceMap = true;
  m_RectMiniMap->SetSize(size);
  m_PivotMap->SetAnchoredPosition(-position);
}

void CameraMiniMapFollowing::OnLateUpdate() {
  if (!m_CurrentTarget || m_IsForceMap) return;
  const Vector2 point = TargetPoint();
  if ((point - m_PositionUpdate).LengthSquared() > MinSquaredStep) UpdatePositionMap(point);
}

Vector2 CameraMiniMapFollowing::TargetPoint() const {
  const Vector3 position = m_CurrentTarget->Position();
  return {PixelPerfectClamp(position.x), PixelPerfectClamp(position.z)};
}

void CameraMiniMapFollowing::UpdatePositionMap(Vector2 point) {
  m_PositionUpdate = point;
  m_PivotMap->SetAnchoredPosition(-(point - m_MinimapPadding) * m_MinimapScaleRatio);
}

}  // namespace ui
