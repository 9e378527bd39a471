#pragma once

#include "engine/graphics/MeshShapes.h"
#include "engine/graphics/Renderer.h"

namespace engine {

// Shows a mesh where its object stands.
class MeshRenderer : public Renderer {
 public:
  Shared<Mesh> SharedMesh;
  MeshShape Shape = MeshShape::None;  // shown where there is no mesh

  Shared<Mesh> ShownMesh() const { return SharedMesh ? SharedMesh : GetMesh(Shape); }
  // This renderer's own mesh, to be written to: a copy of the shared one, or an empty one.
  Shared<Mesh> OwnMesh();

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;

  FIELDS(BASE(Renderer), SharedMesh, Shape)

 private:
  Shared<Mesh> m_OwnMesh;
};

}  // namespace engine
