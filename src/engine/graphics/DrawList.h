#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/graphics/FlatVertex.h"
#include "engine/graphics/Material.h"
#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"

namespace engine {

class Camera;
struct CanvasPicture;
class Mesh;
class Renderer;
class SkinnedMeshRenderer;

// The position and the view of a camera while it draws.
struct CameraView {
  explicit CameraView(const Camera& camera);

  const Camera& Source;
  Matrix4 ToClip;
  Vector3 Position;
  Vector3 Right, Up, Forward;
  uint32_t Layers;

  bool Sees(const Bounds& box) const;
  // The box around another one in clip coordinates.
  Bounds InClip(const Bounds& box) const;
};

// One thing to draw.
struct DrawItem {
  const engine::Material* Material = nullptr;  // never none, except for canvases
  const Texture* Picture = nullptr;            // replaces the picture of the material
  const ShaderOverrides* Overrides = nullptr;

  // A part of a mesh at a position or on bones, or flat triangles, or a canvas.
  const engine::Mesh* Mesh = nullptr;
  std::size_t Part = 0;
  const Matrix4* ToWorld = nullptr;
  const SkinnedMeshRenderer* Skin = nullptr;
  uint32_t FirstIndex = 0;
  uint32_t IndexCount = 0;
  const CanvasPicture* Canvas = nullptr;

  int SortingOrder = 0;
  float Distance = 0;
  uint32_t Sequence = 0;
  bool IsMirrored = false;
  int Layer = 0;
  bool IsOutline = false;  // seen only where something stands before it
};

// Everything that one camera draws in a frame, collected from the visible renderers.
class DrawList {
 public:
  DrawList();
  // Called by renderers to add what they show.
  void AddMesh(const Renderer& renderer, const Mesh& mesh, const Matrix4& toWorld);
  void AddSkinnedMesh(const SkinnedMeshRenderer& renderer, const Mesh& mesh);
  void AddQuad(const std::array<FlatVertex, 4>& corners);
  // Assigns all quads since the last call to this renderer. They use its first material or, if it
  // has none, a transparent or additive one.
  void EndQuads(const Renderer& renderer, const Vector3& center, const Texture* picture = nullptr,
                bool isAdditive = false);
  void AddCanvas(const CanvasPicture& canvas);
  const CameraView& View() const { return *m_View; }

  // Calls every visible renderer.
  void Gather(const CameraView& view);
  // Sorts the items in the order in which they must be drawn.
  void Sort();

  std::vector<DrawItem> Solid;
  std::vector<DrawItem> SeenThrough;
  std::vector<FlatVertex> FlatVertices;
  std::vector<uint32_t> FlatIndices;

 private:
  void AddParts(const Renderer& renderer, const Mesh& mesh, const Vector3& center, DrawItem item);
  void Add(const Renderer& renderer, const engine::Material& material, const Vector3& center,
           DrawItem item);
  Bounds BoxOf(const DrawItem& item) const;
  void DropUnseenOutlines();

  const CameraView* m_View = nullptr;
  std::size_t m_FirstQuad = 0;  // in FlatIndices
  engine::Material m_Plain;
  engine::Material m_PlainFlat;
  engine::Material m_PlainAdditive;
  uint32_t m_OutlinedLayers = 0;
  std::vector<Bounds> m_Covers;
};

}  // namespace engine
