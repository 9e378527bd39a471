#pragma once

#include "engine/graphics/CanvasPicture.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/ui/UiTree.h"

namespace engine {

class RectTransform;

ENUM(CanvasMode, uint8_t, Overlay, World);

// Shows the elements below it: over everything, where positions in the world are pixels of the
// screen, or as a board that stands in the world. One canvas below another one belongs to it: it
// shows or hides what it holds, and a sorting order other than 0 brings that before all the rest.
class Canvas : public UiComponent {
 public:
  CanvasMode Mode = CanvasMode::Overlay;
  int SortingOrder = 0;  // Overlays with higher ones lie in front.

  Vector2 Size() const;  // in units
  float PixelsPerUnit() const { return m_PixelsPerUnit; }
  // The point of the canvas that is seen there; false where the camera sees none.
  bool ScreenToWorld(Vector2 screenPoint, Vector3& world) const;

  // The elements under a point of the screen that take touches, the front one first.
  void AddHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits);

  void OnEnable() override;
  void OnDisable() override;
  void Join(UiNode&) override {}
  void AddLook(Look& look) const override;

  FIELDS(Mode, SortingOrder)

 private:
  friend class CanvasList;
  // Covers the screen as the scaler says.
  void FitScreen();
  void Update();
  void Paint();

  UiTree m_Tree;
  uint64_t m_Shown = 0;
  CanvasPicture m_Picture;
  float m_PixelsPerUnit = 1;
};

// The canvases that are shown, the hindmost first.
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
