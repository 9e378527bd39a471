#pragma once

#include "engine/graphics/Mesh.h"

namespace presentation {

// The size of a picture and of its two end bands, in pixels.
struct SlicedImage {
  float Width = 0;
  float Height = 0;
  float TopBorder = 0;
  float BottomBorder = 0;
};

// Replaces what a mesh holds by a flat shape in the plane of x and z, facing up, with z forward.
class ProceduralPririmitiveMeshDrawer {
 public:
  // In three slices where the image has borders and the rectangle has room for them.
  static void DrawRactangle(engine::Mesh& mesh, float width, float height, const SlicedImage& image,
                            engine::Color color, engine::Vector2 pivot);
  // The end bands keep the image's proportions; the middle one stretches.
  static void DrawThreeSliceRactangle(engine::Mesh& mesh, float width, float height,
                                      const SlicedImage& image, engine::Color color,
                                      engine::Vector2 pivot);
  static void DrawSimpleRactangle(engine::Mesh& mesh, float width, float height,
                                  engine::Color color, engine::Vector2 pivot);
  static void DrawFullRectangle(engine::Mesh& mesh, float width, float height, engine::Color color);
  // A sector of theta degrees around the forward axis, with that many points on its arc. A second
  // part repeats it with a picture that runs inwards from both sides, for a border.
  static void DrawSimpleCircle(engine::Mesh& mesh, float radius, float theta, int segment,
                               engine::Color color);
};

}  // namespace presentation
