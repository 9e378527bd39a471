#pragma once

#include "engine/graphics/Texture.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a whole texture, such as a downloaded picture or the picture of a camera.
class RawImage : public Graphic {
 public:
  Shared<engine::Texture> Texture;
  Rect UvRect{0, 0, 1, 1};

  float PreferredSize(int axis) override;
  void AddLook(Look& look) const override;

  FIELDS(BASE(Graphic), Texture, UvRect)

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;
};

}  // namespace engine
