#pragma once

#include "engine/graphics/Texture.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Multiplies the opacity of everything below its element with that of a picture, which is stretched
// over the element. Without a picture of its own it uses that of the element's image.
class SoftMask : public UiComponent {
 public:
  Shared<engine::Sprite> Sprite;
  float Opacity = 1;

  Shared<engine::Sprite> GetSprite() const;

  void Join(UiNode& node) override { node.Mask = this; }
  void AddLook(Look& look) const override { look.Add(GetSprite()).Add(Opacity); }

  FIELDS(Sprite, Opacity)
};

}  // namespace engine
