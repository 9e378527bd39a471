#pragma once

#include <vector>

#include "engine/core/Application.h"
#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/FlatVertex.h"
#include "engine/ui/BatchCollector.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Combines the elements of a canvas into one picture. Only particles get pictures of their own
// between the others, because they change in every frame.
class CanvasPainter {
 public:
  // Overlays are aligned to whole pixels.
  CanvasPainter(std::vector<CanvasPicture>& pictures, Vector2 size, float pixelsPerUnit,
                bool isOverlay, Vector2 screen)
      : m_Pictures(pictures),
        m_Size(size),
        m_PixelsPerUnit(pixelsPerUnit),
        m_IsOverlay(isOverlay),
        m_Screen(screen) {}

  // If no element has changed since the last time, only the particles are painted again.
  void Paint(const UiTree& tree, const Object& canvas, bool onlyParticles = false);

 private:
  // The settings that an element passes on to those below it.
  struct Inherited {
    float Alpha = 1;
    bool IsHidden = false;
    bool IsInteractable = true;
    float Squeeze = 1;  // from a pressed control, towards its centre
    Vector2 SqueezeCenter;
    bool IsClipped = false;
    Rect Clip;
    Shared<Texture> Mask;
    Rect MaskArea;
  };
  // The transformation from an element's units to those of the canvas.
  struct Placement {
    Vector2 X, Y, Origin;
    Vector2 operator()(Vector2 point) const { return Origin + X * point.x + Y * point.y; }
    Rect Bounds(const Rect& rect) const;
  };
  Placement Place(const UiNode& node, const Inherited& state) const;
  void Apply(const UiNode& node, const Placement& placement, Inherited& state) const;
  static void ClipTo(const Rect& area, Inherited& state);
  void Add(Graphic& graphic, Placement placement, const Inherited& state);
  void Add(const ParticleSystem& particles, const Inherited& state);
  // Ends the present picture, which stays as it was if it has not been painted.
  void Finish(bool isPainted);
  static CanvasBatch KindOf(const Shared<Texture>& picture, bool isAdditive,
                            const Inherited& state);

  // Its memory is used again for each canvas.
  struct Scratch {
    std::vector<Inherited> States;
    std::vector<FlatVertex> Particles;
    std::vector<CanvasVertex> Vertices;
    BatchCollector Batches;
  };
  Scratch& m_Scratch = Local<Scratch>();
  std::vector<CanvasPicture>& m_Pictures;
  std::size_t m_Finished = 0;
  Vector2 m_Size;
  float m_PixelsPerUnit;
  bool m_IsOverlay;
  Vector2 m_Screen;
  Matrix4 m_ToCanvas;
};

}  // namespace engine
