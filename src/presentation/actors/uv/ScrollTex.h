#pragma once

#include "engine/graphics/Renderer.h"

namespace presentation {

// Scrolls the texture of the renderer on the same object.
class ScrollTex : public engine::Component {
 public:
  // In texture widths per second.
  float scrollX = 0.9f;
  float scrollY = 0.9f;
  FIELDS(scrollX, scrollY)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  engine::Ref<engine::Renderer> m_Renderer;
};

}  // namespace presentation
