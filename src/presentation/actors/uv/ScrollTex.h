#pragma once

#include "engine/graphics/Renderer.h"

namespace presentation {

// Lets the texture of the renderer beside it flow.
class ScrollTex : public engine::Component {
 public:
  // In widths of the texture a second.
  float scrollX = 0.9f;
  float scrollY = 0.9f;
  FIELDS(scrollX, scrollY)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  engine::Ref<engine::Renderer> m_Renderer;
};

}  // namespace presentation
