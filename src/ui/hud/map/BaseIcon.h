#pragma once

#include <cstdint>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Object;
class Sprite;
}  // namespace engine

namespace ui {

struct MapView;

// An icon on the map.
class BaseIcon : public engine::Component {
 public:
  engine::Vector2 WorldPosition;

  // Makes it visible, without the mark of the relic.
  void Init(int32_t id, float baseScale);
  int32_t GetId() const { return m_Id; }
  void SetSprite(const engine::Shared<engine::Sprite>& sprite);

  // Moves it to its world position, and scales it for the present map.
  void UpdatePosition(const MapView& view);
  void UpdateIconPosition(engine::Vector2 position);
  void SetScaleIcon(float scale);

  bool IsVisible() const;
  void SetVisible(bool isVisible);
  void SetActiveRelicIndicator(bool isActive);
  // Shows a red disc behind the picture of an enemy.
  void SetHostile(bool isHostile);

  FIELDS(m_RectScale, m_IconImg, m_RelicIndicator, m_HostileMark)

 private:
  engine::Ref<engine::Object> m_RectScale;  // contains everything that is visible
  engine::Ref<engine::Image> m_IconImg;
  engine::Ref<engine::Object> m_RelicIndicator;
  engine::Ref<engine::Object> m_HostileMark;

  int32_t m_Id = 0;
  float m_BaseIconScale = 1;
};

// The icon of the local character or a team mate, with an arrow and the badge of its class.
class PartyIcon : public BaseIcon {
 public:
  void SetSpriteArrow(const engine::Shared<engine::Sprite>& sprite);
  void SetActiveArrow(bool isActive);
  void PointArrow(engine::Vector2 direction);
  void SetNewWeaponIcon(const engine::Shared<engine::Sprite>& sprite);

  FIELDS(BASE(BaseIcon), m_ArrowImg, m_PivotArrowRect, m_WeaponIcon)

 private:
  engine::Ref<engine::Image> m_ArrowImg;
  engine::Ref<engine::Object> m_PivotArrowRect;
  engine::Ref<engine::Image> m_WeaponIcon;
};

}  // namespace ui
