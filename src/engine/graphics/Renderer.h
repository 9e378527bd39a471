#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"

namespace engine {

class DrawList;

// Base of everything that cameras draw at the position of an object.
class Renderer : public Component {
 public:
  // Materials are shared, so changing one changes it for all renderers that use it. There is one
  // for each sub-mesh, and the last one also serves the remaining sub-meshes. Without a material,
  // the surface is plain white.
  std::vector<Shared<Material>> Materials;
  // They stay in effect when the materials change.
  ShaderOverrides Overrides;
  // Renderers with a higher order are drawn later, at any distance. Use it to put transparent
  // things in front, and to draw a solid floor last, when the hidden parts of it cost nothing.
  int SortingOrder = 0;

  Shared<Material> SharedMaterial() const;
  void SetSharedMaterial(Shared<Material> material) { Materials = {std::move(material)}; }
  // A copy of the material for this renderer alone. It is created by the first call and replaces
  // the shared one.
  Shared<Material> OwnMaterial(std::size_t index = 0);

  // The bounding box in the world. Renderers outside of the camera's view are skipped.
  virtual Bounds WorldBounds() const = 0;
  virtual void Draw(DrawList& list) const = 0;

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(Materials, SortingOrder)

 private:
  std::vector<Shared<Material>> m_Own;
};

// The bounding box of a box after a transformation.
Bounds BoundsInWorld(const Bounds& box, const Matrix4& toWorld);

}  // namespace engine
