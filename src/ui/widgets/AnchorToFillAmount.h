#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

namespace ui {

// Moves a marker to the end of the filled part of a bar. The marker must be anchored to the left
// side of the bar.
class AnchorToFillAmount : public engine::Component {
 public:
  void SetFillAmount(float amount);

  void OnUpdate() override;

  FIELDS(m_Transform, m_Target)

 private:
  engine::Ref<engine::RectTransform> m_Transform;
  engine::Ref<engine::Image> m_Target;
};

}  // namespace ui
