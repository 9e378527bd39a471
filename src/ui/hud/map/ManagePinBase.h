#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "ui/hud/map/MapView.h"

namespace engine {
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace framework {
class VornObjectPool;
}  // namespace framework

namespace ui {

// The marker of a pin.
class NotificationUI : public engine::Component {
 public:
  void SetImage(const engine::Shared<engine::Sprite>& sprite);
  // Shows whole seconds. Ignored by markers without a countdown.
  void SetTime(float seconds);

  FIELDS(m_Image, m_Text)

 private:
  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Label> m_Text;
};

// Markers that stay on the map for some time. Their time continues while the map is hidden.
class ManagePinBase : public engine::Component {
 public:
  void SetView(const MapView& view) { m_View = view; }
  int PinCount() const { return int(m_PinList.size()); }

  void OnLateUpdate() override;

  FIELDS(m_PinParent, m_PinPool, m_DefineHalfSize)

 protected:
  // The point is in metres from the corner of the map's picture. On the minimap, the marker stays
  // within a box around the actor, if there is one.
  void SpawnIcon(const engine::Shared<engine::Sprite>& sprite, engine::Vector2 point, float seconds,
                 engine::Ref<engine::Object> actor = nullptr);

  MapView m_View;

 private:
  struct Pin {
    engine::Ref<NotificationUI> Marker;
    engine::Vector2 Point;
    engine::Ref<engine::Object> Actor;
    double EndTime = 0;
  };

  void Show(const Pin& pin) const;

  engine::Ref<engine::Object> m_PinParent;
  engine::Ref<framework::VornObjectPool> m_PinPool;
  engine::Vector2 m_DefineHalfSize{160, 160};  // half the size of that box, in units
  std::vector<Pin> m_PinList;
};

}  // namespace ui
