#pragma once

#include "engine/graphics/Mesh.h"

namespace presentation {

// The size of a picture and of the bands at its two ends, in pixels.
struct SlicedImage {
  float Width = 0;
  float Height = 0;
  float TopBorder = 0;
  float BottomBorder = 0;
};

// Replaces the content of a mesh by a flat shape that faces up, with z forward.
class ProceduralPririmitiveMeshDrawer {
 public:
  // Uses three slices if the image has borders and the rectangle is long enough.
  static void DrawRactangle(engine::Mesh& mesh, float width, float height, const SlicedImage& image,
                            engine::Color color, engine::Vector2 pivot);
  // The end bands keep their proportions, and the middle one is stretched.
  static void DrawThreeSliceRactangle(engine::Mesh& mesh, float width, float height,
                                      const SlicedImage& image, engine::Color color,
                                      engine::Vector2 pivot);
  static void DrawSimpleRactangle(engine::Mesh& mesh, float width, float height,
                                  engine::Color color, engine::Vector2 pivot);
  static void DrawFullRectangle(engine::Mesh& mesh, float width, float height, engine::Color color);
  // A sector with an angle of theta degrees around the forward axis, and `segment` points on its
  // arc. A second sub-mesh has the same shape, with a texture that runs inwards from both sides for
  // a border.
  static void DrawSimpleCircle(engine::Mesh& mesh, float radius, float theta, int segment,
                               engine::Color color);
};

}  // namespace presentation
