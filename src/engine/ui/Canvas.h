#pragma once

#include "engine/graphics/CanvasPicture.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

class RectTransform;

ENUM(CanvasMode, uint8_t, Overlay, World);

// Shows the elements below it, either over the whole screen or as a board in the world. In the
// first case, world positions are pixels of the screen. A canvas inside another one belongs to it:
// it can show and hide its elements, and if its sorting order is not 0, they are drawn in front of
// the others.
class Canvas : public UiComponent {
 public:
  CanvasMode Mode = CanvasMode::Overlay;
  int SortingOrder = 0;  // overlays with a higher order are in front

  Vector2 Size() const;  // in units
  float PixelsPerUnit() const { return m_PixelsPerUnit; }
  // The point of the canvas at this point of the screen. False if the camera does not see it there.
  bool ScreenToWorld(Vector2 screenPoint, Vector3& world) const;

  // Adds the elements at this point of the screen that take touches, from front to back.
  void AddHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits);

  void OnEnable() override;
  void OnDisable() override;
  void Join(UiNode&) override {}
  void AddLook(Look& look) const override;

  FIELDS(Mode, SortingOrder)

 private:
  friend class CanvasList;
  // Fits the canvas to the screen, according to its scaler.
  void FitScreen();
  void Update();

  UiTree m_Tree;
  uint64_t m_Shown = 0;
  std::vector<CanvasPicture> m_Pictures;  // from back to front, every second one with particles
  float m_PixelsPerUnit = 1;
};

// The visible canvases, from back to front.
class CanvasList {
 public:
  CanvasList();
  static CanvasList& Current();

  void Add(Canvas& canvas) { m_Canvases.push_back(&canvas); }
  void Remove(Canvas& canvas);
  const std::vector<Ref<Canvas>>& InOrder();

 private:
  void Update();

  std::vector<Ref<Canvas>> m_Canvases;
};

}  // namespace engine
