#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "ui/hud/map/MapView.h"

namespace engine {
class Polyline;
class Ring;
}  // namespace engine

namespace ui {

// Draws the safe zone on the map: a shade outside the present circle, the next circle, and a line
// towards it while the local character is outside. Circles are given by their diameter and centre
// in the world.
class UIMaskZone : public engine::Component {
 public:
  // Draws nothing until a circle is set.
  void Init(const MapView& view);
  void UpdateSizeMap(const MapView& view);

  void ShrinkingDamageCircle(float scale, engine::Vector2 centre);
  void SetNextCircle(float scale, engine::Vector2 centre);
  // False if there is no next circle.
  bool CheckUpdateLineToSaveZone(engine::Vector2 playerPosition);

  FIELDS(m_RedArea, m_GreenArea, m_Circle, m_LineToSaveZone, m_CircleNextBoader)

 private:
  struct Circle {
    float Diameter = 0;
    engine::Vector2 Centre;
  };

  void UpdateDamageCircle();
  void UpdateCircle();
  void UpdateLineToSaveZone();

  engine::Ref<engine::Ring> m_RedArea;    // its outer edge is outside of the map
  engine::Ref<engine::Ring> m_GreenArea;  // edge of the safe area
  engine::Ref<engine::Ring> m_Circle;
  engine::Ref<engine::Polyline> m_LineToSaveZone;
  float m_CircleNextBoader = 5;

  MapView m_View;
  std::optional<Circle> m_Present;
  std::optional<Circle> m_Next;
  engine::Vector2 m_PlayerPosition;
};

}  // namespace ui
