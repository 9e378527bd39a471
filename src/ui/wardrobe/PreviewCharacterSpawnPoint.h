#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class RectTransform;
}

namespace ui {

// Keeps the anchor of a preview at the same height in the world, even if its screen is scaled.
class PreviewCharacterSpawnPoint : public engine::Component {
 public:
  void CalculateNewPosition();
  void OnEnable() override { CalculateNewPosition(); }

  FIELDS(m_Camera, m_YPosition)

 private:
  engine::Ref<engine::RectTransform> m_Camera;
  float m_YPosition = 0;  // in world units
};

}  // namespace ui
