/*
 * Draws the texture, or the part of it that UvRect selects, over the rectangle, tinted with the
 * color.
 */
#include "engine/ui/RawImage.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(RawImage, "Engine.RawImage");

float RawImage::PreferredSize(int axis) {
  // Without a texture it asks for no room. A UvRect.width of 0.5 halves the preferred width.
  if (!Texture) return 0;
  return axis == 0 ? float(Texture->Width()) * UvRect.width
                   : float(Texture->Height()) * UvRect.height;
}

void RawImage::AddLook(Look& look) const {
  Graphic::AddLook(look);
  look.Add(Texture).Add(UvRect);
}

void RawImage::Draw(GraphicMesh& mesh, const Rect& rect, float /*pixelsPerUnit*/) {
  mesh.Use(Texture);
  mesh.AddRect(rect, UvRect, ToBytes(Color));
}

}  // namespace engine
