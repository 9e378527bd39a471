#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/position/Position.h"

namespace engine {
class Object;
class Sprite;
struct PointerEvent;
}  // namespace engine

namespace ui {

// The picture of the drop-in map, with the markers on it. Points of the map are seen from its
// middle; its lower left corner is the world's origin.
class DropoutMap : public engine::Component {
 public:
  engine::Callback<const net::Position&> OnDropoutPress;

  void SetMap(const engine::Shared<engine::Sprite>& sprite);
  engine::Vector2 GetMinimapPositionFromDropPosition(const net::Position& position) const;
  net::Position GetDropPositionFromMinimapPosition(engine::Vector2 point) const;

  // A party member has one marker, which moves. Orders count from 1.
  void PlaceAlly(int32_t memberOrder, const net::Position& position);
  void PlaceEnemy(const net::Position& position);
  void ClearMarkers();

  void OnPointerDown(engine::PointerEvent& event) override;

  FIELDS(m_AllyDropIcon, m_EnemyDropIcon)

 private:
  std::vector<engine::Ref<engine::Object>> m_AllyDropIcon;  // hidden until they are placed
  engine::Ref<engine::Object> m_EnemyDropIcon;              // a template
};

// Fades its marker out after a while, and destroys it.
class FadeDropoutIconEntity : public engine::Component {
 public:
  float FadeoutTime = 3;  // 0 or less: it stays
  FIELDS(FadeoutTime)

  void OnEnable() override;
};

}  // namespace ui
