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
  // The whole seconds; nothing for a marker that does not count.
  void SetTime(float seconds);

  FIELDS(m_Image, m_Text)

 private:
  engine::Ref<engine::Image> m_Image;
  engine::Ref<engine::Label> m_Text;
};

// Markers that stand on the map for a while. Their time runs on while the map is hidden.
class ManagePinBase : public engine::Component {
 public:
  void SetView(const MapView& view) { m_View = view; }
  int PinCount() const { return int(m_PinList.size()); }

  void OnLateUpdate() override;

  FIELDS(m_PinParent, m_PinPool, m_DefineHalfSize)

 protected:
  // The point is metres from the corner of the map's picture. On the minimap the marker keeps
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
  engine::Vector2 m_DefineHalfSize{160, 160};  // Half the size of that box, in units.
  std::vector<Pin> m_PinList;
};

}  // namespace ui
