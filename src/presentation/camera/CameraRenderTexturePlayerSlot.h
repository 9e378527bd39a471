#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Camera;
}

namespace presentation {

// Shows one model with a separate camera, for a picture on a screen.
class CameraRenderTexturePlayerSlot : public engine::Component {
 public:
  // Takes the model below the slot and returns the texture that shows it.
  engine::Shared<engine::Texture> Init(engine::Object& model);

  FIELDS(m_Content, m_Camera, m_TextureSize)

 private:
  engine::Ref<engine::Object> m_Content;
  engine::Ref<engine::Camera> m_Camera;
  engine::Vector2 m_TextureSize{256, 256};  // In pixels.
};

}  // namespace presentation
