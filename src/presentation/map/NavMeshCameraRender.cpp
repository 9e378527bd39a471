/*
 * Copies the navigation triangles once, on creation, into a mesh with a colour at each vertex, and
 * shows it through a separate object that OnDestroy removes.
 */
#include "presentation/map/NavMeshCameraRender.h"

#include "engine/core/Object.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/navigation/Navigation.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(NavMeshCameraRender, "Zarn.Vorn.Map.NavMeshCameraRender");

void NavMeshCameraRender::OnCreate() {
  if (!Material) return;
  const engine::NavTriangles triangulation = engine::Navigation::Triangulate();
  const auto mesh = engine::New<engine::Mesh>();
  std::vector<uint32_t>& indices = mesh->SubMeshes.emplace_back();
  for (const int corner : triangulation.Indices) {
    // The indices so far count the corners handled, so corners 0 to 2 read area 0 of the list and
    // corners 3 to 5 read area 1.
    const int area = int(triangulation.Areas[indices.size() / 3]);
    // Corners are not shared between triangles, because neighbours may need different colours at
    // the same position.
    mesh->Vertices.push_back(triangulation.Vertices[corner] + engine::Vector3::Up * 0.1f);
    mesh->Colors.push_back(area == 0 ? walkableColor : area == 1 ? nonWalkableColor : unknownColor);
    indices.push_back(uint32_t(indices.size()));
  }
  mesh->Changed();
  m_Overlay = engine::Object::Create("NavMeshOverlay");
  const auto renderer = m_Overlay->AddComponent<engine::MeshRenderer>();
  renderer->SharedMesh = mesh;
  renderer->SetSharedMaterial(Material);
}

void NavMeshCameraRender::OnDestroy() {
  // Without a Material no overlay was created, so there may be nothing to destroy.
  if (m_Overlay) m_Overlay->Destroy();
}

}  // namespace presentation
