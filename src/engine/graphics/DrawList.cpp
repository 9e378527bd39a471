/*
 * Collects what one camera view shows and puts it in drawing order. Gather clears the lists and
 * lets each visible renderer add its items through AddMesh, AddSkinnedMesh or AddQuad with
 * EndQuads, which all end in Add; there the material decides between Solid and SeenThrough.
 * AddCanvas relies on the view that Gather stored, so it comes after Gather and before Sort. The
 * items hold pointers to materials, meshes and matrices, which must outlive the list's use, as
 * must the view.
 */
#include "engine/graphics/DrawList.h"

#include <algorithm>
#include <tuple>

#include "engine/core/Guard.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/OutlineBehind.h"
#include "engine/graphics/SeenScene.h"
#include "engine/graphics/SkinnedMeshRenderer.h"

namespace engine {
namespace {

bool IsMirrored(const Matrix4& matrix) {
  const auto axis = [&](int column) { return matrix.Column(column).XYZ(); };
  // The triple product of the axes is negative if an odd number of them is flipped: a scale of
  // (-1, 1, 1) gives -1, but (-1, -1, 1) gives 1. Mirroring reverses the winding of triangles.
  return Dot(Cross(axis(0), axis(1)), axis(2)) < 0;
}

}  // namespace

CameraView::CameraView(const Camera& camera)
    : Source(camera),
      ToClip(camera.WorldToClip()),
      Position(camera.GetObject().Position()),
      Right(camera.GetObject().Right()),
      Up(camera.GetObject().Up()),
      Forward(camera.GetObject().Forward()),
      Layers(camera.CullingMask) {}

bool CameraView::Sees(const Bounds& box) const {
  // The box is outside if it lies completely beyond one side of the clip cube.
  const auto row = [this](int i) {
    return Vector4(ToClip.At(i, 0), ToClip.At(i, 1), ToClip.At(i, 2), ToClip.At(i, 3));
  };
  const Vector4 w = row(3);
  for (int axis = 0; axis < 3; ++axis) {
    // A point is inside if w - x and w + x are at least 0, and likewise for y and z. reach is how
    // far the box extends towards that side: with a centre at -3 and a reach of 2, even the best
    // corner is at -1, so the box is outside. A box near a corner of the view may pass although it
    // is not visible.
    for (const Vector4& side : {w - row(axis), w + row(axis)}) {
      const float reach = std::fabs(side.x) * box.extents.x + std::fabs(side.y) * box.extents.y +
                          std::fabs(side.z) * box.extents.z;
      if (Dot(side, Vector4(box.center, 1)) < -reach) return false;
    }
  }
  return true;
}

Bounds CameraView::InClip(const Bounds& box) const {
  const Vector3 ends[] = {box.Min(), box.Max()};
  Bounds result;
  // The bits of corner choose the lower or upper end for x, y and z. Corner 5, binary 101, takes
  // the highest x, the lowest y and the highest z.
  for (int corner = 0; corner < 8; ++corner) {
    const Vector4 place =
        ToClip * Vector4(ends[corner & 1].x, ends[corner >> 1 & 1].y, ends[corner >> 2].z, 1);
    if (place.w <= 0) return {{}, {2, 2, 2}};  // partly behind the camera, so it may be anywhere
    const Vector3 point = place.XYZ() / place.w;
    // Starts the box at a real corner, so that its default place is not included.
    if (corner == 0) result.center = point;
    result.Encapsulate(point);
  }
  return result;
}

DrawList::DrawList() {
  m_PlainFlat.Shader = Shader::Transparent;
  m_PlainAdditive.Shader = Shader::Additive;
}

void DrawList::Gather(const CameraView& view) {
  m_View = &view;
  Solid.clear();
  SeenThrough.clear();
  FlatVertices.clear();
  FlatIndices.clear();
  m_FirstQuad = 0;
  m_OutlinedLayers = 0;
  for (const Renderer* renderer : SeenScene::Current().Renderers()) {
    if (!(LayerMask(renderer->GetObject().Layer()) & view.Layers)) continue;
    Guard([&] {
      if (view.Sees(renderer->WorldBounds())) renderer->Draw(*this);
    });
  }
}

void DrawList::Sort() {
  // What is near comes first, since it hides what lies behind. Figures take a call each anyway and
  // go by distance alone; of the rest, equal looks stay together.
  // Outlines follow what may hide a figure, and precede the figures and what these carry.
  const auto turn = [this](const DrawItem& item) {
    // Without outlines, figures come first and the rest after them. With outlines, the turns are 0
    // for other layers, 1 for outlines and 2 for everything on an outlined layer.
    if (m_OutlinedLayers == 0) return int(item.Skin == nullptr);
    if (item.IsOutline) return 1;
    return LayerMask(item.Layer) & m_OutlinedLayers ? 2 : 0;
  };
  const auto key = [&](const DrawItem& item) {
    // For items without a skin the third entry is 0, so material and mesh decide before distance.
    // Sequence settles ties, since std::sort does not keep the order of equal items.
    return std::tuple(item.SortingOrder, turn(item), item.Skin ? item.Distance : 0,
                      item.Material->Shader, item.Material, item.Mesh, item.Part, item.Distance,
                      item.Sequence);
  };
  std::sort(Solid.begin(), Solid.end(),
            [&](const DrawItem& a, const DrawItem& b) { return key(a) < key(b); });
  // Has to follow the sorting, because it judges an outline by the items that precede it.
  if (m_OutlinedLayers != 0) DropUnseenOutlines();
  std::sort(SeenThrough.begin(), SeenThrough.end(), [](const DrawItem& a, const DrawItem& b) {
    // Distance is compared the other way round, so that the farthest comes first and nearer items
    // blend over it.
    return std::tie(a.SortingOrder, b.Distance, a.Sequence) <
           std::tie(b.SortingOrder, a.Distance, b.Sequence);
  });
}

Bounds DrawList::BoxOf(const DrawItem& item) const {
  if (item.Skin) return m_View->InClip(item.Skin->WorldBounds());
  if (item.Mesh) return m_View->InClip(BoundsInWorld(item.Mesh->Box, *item.ToWorld));
  // Quads have no mesh to measure, so they count as covering the whole view.
  return {{}, {2, 2, 2}};
}

// Keeps only those with something before them.
void DrawList::DropUnseenOutlines() {
  m_Covers.clear();
  std::erase_if(Solid, [this](const DrawItem& item) {
    Bounds box = BoxOf(item);
    if (!item.IsOutline) {
      m_Covers.push_back(box);
      return false;
    }
    // Stretches the box to the near plane at -1. An outline at depths 0.6 to 0.8 then reaches from
    // -1 to 0.8 and meets a wall at 0.3 that overlaps it on the screen, but not one at 0.9.
    box.Encapsulate({box.center.x, box.center.y, -1});
    return std::ranges::none_of(m_Covers, [&](const Bounds& c) { return c.Intersects(box); });
  });
}

void DrawList::Add(const Renderer& renderer, const engine::Material& material,
                   const Vector3& center, DrawItem item) {
  item.Material = &material;
  if (!renderer.Overrides.IsEmpty()) item.Overrides = &renderer.Overrides;
  item.SortingOrder = renderer.SortingOrder;
  item.Layer = renderer.GetObject().Layer();
  // The depth along the view direction, not the straight distance, so items side by side in a
  // plane facing the camera are equal.
  item.Distance = Dot(center - m_View->Position, m_View->Forward);
  std::vector<DrawItem>& items = material.IsTransparent() ? SeenThrough : Solid;
  item.Sequence = uint32_t(items.size());
  items.push_back(item);
}

void DrawList::AddParts(const Renderer& renderer, const Mesh& mesh, const Vector3& center,
                        DrawItem item) {
  if (mesh.Vertices.empty()) return;
  item.Mesh = &mesh;
  const auto& materials = renderer.Materials;
  // If there are more materials than sub-meshes, the last sub-mesh is drawn again with each
  // remaining material.
  const std::size_t count = std::max(mesh.SubMeshes.size(), materials.size());
  // Two sub-meshes with three materials give the parts 0, 1, 1. Three sub-meshes with one material
  // all use that one. Without sub-meshes the loop must not run, as size() - 1 would wrap around.
  for (std::size_t i = 0; i < count && !mesh.SubMeshes.empty(); ++i) {
    item.Part = std::min(i, mesh.SubMeshes.size() - 1);
    const engine::Material* material =
        materials.empty() ? nullptr : materials[std::min(i, materials.size() - 1)].Get();
    Add(renderer, material ? *material : m_Plain, center, item);
  }
}

void DrawList::AddMesh(const Renderer& renderer, const Mesh& mesh, const Matrix4& toWorld) {
  AddParts(renderer, mesh, toWorld.MultiplyPoint(mesh.Box.center),
           {.ToWorld = &toWorld, .IsMirrored = IsMirrored(toWorld)});
}

void DrawList::AddSkinnedMesh(const SkinnedMeshRenderer& renderer, const Mesh& mesh) {
  const Vector3 center = renderer.GetObject().Position();
  AddParts(renderer, mesh, center, {.Skin = &renderer});
  const auto outline = renderer.GetObject().GetComponent<OutlineBehind>();
  if (!outline || !outline->IsEnabled() || !outline->Look) return;
  // Sort uses this to move everything on the figure's layer behind the outlines, including what
  // the figure carries.
  m_OutlinedLayers |= LayerMask(renderer.GetObject().Layer());
  for (std::size_t part = 0; part < mesh.SubMeshes.size(); ++part) {
    Add(renderer, *outline->Look, center,
        {.Mesh = &mesh, .Part = part, .Skin = &renderer, .IsOutline = true});
  }
}

void DrawList::AddQuad(const std::array<FlatVertex, 4>& corners) {
  const uint32_t first = uint32_t(FlatVertices.size());
  FlatVertices.insert(FlatVertices.end(), corners.begin(), corners.end());
  // Two triangles share the diagonal from corner 0 to 2, so the corners must go round the quad.
  // The second quad in the list gets 4, 5, 6, 4, 6, 7.
  for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) FlatIndices.push_back(first + corner);
}

void DrawList::EndQuads(const Renderer& renderer, const Vector3& center, const Texture* picture,
                        bool isAdditive) {
  // Takes all quads added since the last call as one item. Two quads at the start give FirstIndex
  // 0 and IndexCount 12, and the next item begins at 12.
  const std::size_t first = std::exchange(m_FirstQuad, FlatIndices.size());
  if (first == m_FirstQuad) return;
  const Shared<engine::Material> material = renderer.SharedMaterial();
  Add(renderer,
      material     ? *material
      : isAdditive ? m_PlainAdditive
                   : m_PlainFlat,
      center,
      {.Picture = picture,
       .FirstIndex = uint32_t(first),
       .IndexCount = uint32_t(m_FirstQuad - first)});
}

void DrawList::AddCanvas(const CanvasPicture& canvas) {
  if (!(LayerMask(canvas.Layer) & m_View->Layers)) return;
  // The last column is the translation, and so the place of the canvas's centre.
  const Vector3 center = canvas.ToWorld.Column(3).XYZ();
  Bounds box;
  for (const CanvasVertex& vertex : canvas.Vertices)
    box.Encapsulate({vertex.Position.x, vertex.Position.y, 0});
  if (canvas.Indices.empty() || !m_View->Sees(BoundsInWorld(box, canvas.ToWorld))) return;
  SeenThrough.push_back({.Canvas = &canvas,
                         .SortingOrder = canvas.SortingOrder,
                         .Distance = Dot(center - m_View->Position, m_View->Forward),
                         .Sequence = uint32_t(SeenThrough.size())});
}

}  // namespace engine
