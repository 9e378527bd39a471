#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class RectTransform;
}  // namespace engine

namespace ui {

// Keeps a marker, which is anchored to the left of a bar, where the bar's filled part ends.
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
