#pragma once

#include "engine/graphics/MeshShapes.h"
#include "engine/graphics/Renderer.h"

namespace engine {

// Shows a mesh at the position of its object.
class MeshRenderer : public Renderer {
 public:
  Shared<Mesh> SharedMesh;
  MeshShape Shape = MeshShape::None;  // used if there is no mesh

  Shared<Mesh> ShownMesh() const { return SharedMesh ? SharedMesh : GetMesh(Shape); }
  // A mesh that only this renderer uses and that may be changed: a copy of the shared one, or an
  // empty one.
  Shared<Mesh> OwnMesh();

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;

  FIELDS(BASE(Renderer), SharedMesh, Shape)

 private:
  Shared<Mesh> m_OwnMesh;
};

}  // namespace engine
