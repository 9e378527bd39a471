#pragma once

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Object;
class RectTransform;
struct Vector4;
}  // namespace engine

namespace ui {

// Scrolls the minimap so that the followed object stays in the middle of the frame.
class CameraMiniMapFollowing : public engine::Component {
 public:
  void SetMainTarget(engine::Ref<engine::Object> target) { m_CurrentTarget = target; }

  // The padding contains the world position of the picture's corner, and how far the picture
  // extends beyond the opposite sides of the terrain.
  void SetMinimap(engine::Vector2 terrainSize, float scale, const engine::Vector4& padding);
  // Stops following until the next SetMinimap, and shows this position in the middle.
  void ForceMap(engine::Vector2 size, engine::Vector2 position);

  void OnLateUpdate() override;

  FIELDS(m_RectMiniMap, m_PivotMap)

 private:
  engine::Vector2 TargetPoint() const;
  void UpdatePositionMap(engine::Vector2 point);

  engine::Ref<engine::RectTransform> m_RectMiniMap;
  engine::Ref<engine::RectTransform> m_PivotMap;

  float m_MinimapScaleRatio = 1;
  engine::Vector2 m_PositionUpdate;  // world position in the middle
  engine::Vector2 m_MinimapPadding;
  bool m_IsForceMap = false;
  engine::Ref<engine::Object> m_CurrentTarget;
};

}  // namespace ui
