/*
 * Passes the shown mesh and its box to the renderer's callers, in the place of the object. OwnMesh
 * makes a private copy once, and again if SharedMesh has been replaced since, so earlier changes
 * are not carried over then.
 */
#include "engine/graphics/MeshRenderer.h"

#include "engine/core/Object.h"
#include "engine/graphics/DrawList.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::MeshRenderer, "Engine.MeshRenderer");

namespace engine {

Shared<Mesh> MeshRenderer::OwnMesh() {
  if (!m_OwnMesh || SharedMesh != m_OwnMesh) {
    const Shared<Mesh> shown = ShownMesh();
    SharedMesh = m_OwnMesh = shown ? shown.Clone() : New<Mesh>();
  }
  return m_OwnMesh;
}

Bounds MeshRenderer::WorldBounds() const {
  const Shared<Mesh> mesh = ShownMesh();
  return BoundsInWorld(mesh ? mesh->Box : Bounds(), GetObject().LocalToWorld());
}

void MeshRenderer::Draw(DrawList& list) const {
  if (const Shared<Mesh> mesh = ShownMesh()) list.AddMesh(*this, *mesh, GetObject().LocalToWorld());
}

}  // namespace engine
