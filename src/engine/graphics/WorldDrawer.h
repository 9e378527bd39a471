#pragma once

#include "engine/graphics/CanvasDrawer.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/MaterialShaders.h"
#include "engine/graphics/MatrixBuffer.h"
#include "engine/graphics/SkyDrawer.h"

namespace engine {

class Object;

// Draws everything that a camera sees.
class WorldDrawer {
 public:
  explicit WorldDrawer(CanvasDrawer& canvases);
  // Draws into the given parts of the current frame buffer, which are in pixels.
  void Draw(const Camera& camera, const std::vector<const CanvasPicture*>& canvases,
            std::span<const Rect> openings);

 private:
  void DrawAll(const Camera& camera);
  void FillMatrices();
  void FillScene(const CameraView& view);
  void DrawItems(const std::vector<DrawItem>& items);
  std::size_t DrawItemsAlike(const std::vector<DrawItem>& items, std::size_t first);
  void Use(const DrawItem& item);

  CanvasDrawer& m_Canvases;
  DrawList m_List;
  MatrixBuffer m_Matrices;
  bool m_IsFine = true;
  int m_NextMatrix = 0;
  MaterialShaders m_Shaders;
  DeviceHandle m_Scene{DeviceKind::Buffer};
  TriangleBuffer m_Flat;
  SkyDrawer m_Sky;
  const MaterialShaders::Program* m_Program = nullptr;
};

}  // namespace engine
