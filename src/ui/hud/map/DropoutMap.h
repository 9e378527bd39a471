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

// The picture of the map for choosing a landing place, with its markers. Positions on the picture
// are relative to its middle. Its lower left corner is the origin of the world.
class DropoutMap : public engine::Component {
 public:
  engine::Callback<const net::Position&> OnDropoutPress;

  void SetMap(const engine::Shared<engine::Sprite>& sprite);
  engine::Vector2 GetMinimapPositionFromDropPosition(const net::Position& position) const;
  net::Position GetDropPositionFromMinimapPosition(engine::Vector2 point) const;

  // Each party member has one marker, which is moved. The first member is 1.
  void PlaceAlly(int32_t memberOrder, const net::Position& position);
  void PlaceEnemy(const net::Position& position);
  void ClearMarkers();

  void OnPointerDown(engine::PointerEvent& event) override;

  FIELDS(m_AllyDropIcon, m_EnemyDropIcon)

 private:
  // Pins in the same place lean apart, so that each of them can be seen.
  void FanOutAllies();

  std::vector<engine::Ref<engine::Object>> m_AllyDropIcon;  // hidden until they are placed
  engine::Ref<engine::Object> m_EnemyDropIcon;              // template
};

// Fades its marker out after some time and destroys it.
class FadeDropoutIconEntity : public engine::Component {
 public:
  float FadeoutTime = 3;  // with 0 or less, it stays
  FIELDS(FadeoutTime)

  void OnEnable() override;
};

}  // namespace ui
