#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/math/Bounds.h"
#include "engine/math/Matrix4.h"

namespace engine {

class DrawList;

// Something that cameras see where its object stands.
class Renderer : public Component {
 public:
  // Shared with others: changing one changes it for all. One for each part of a mesh; the last one
  // serves all parts that follow. None or missing: plain white.
  std::vector<Shared<Material>> Materials;
  // Kept whatever materials come and go.
  ShaderOverrides Overrides;
  // Higher ones are drawn later, whatever the distance. That puts transparent things in front, and
  // spares the hidden pixels of a solid floor.
  int SortingOrder = 0;

  Shared<Material> SharedMaterial() const;
  void SetSharedMaterial(Shared<Material> material) { Materials = {std::move(material)}; }
  // This renderer's own copy, made at the first call and used from then on.
  Shared<Material> OwnMaterial(std::size_t index = 0);

  // The box around it in the world; what lies outside a camera's view is left out.
  virtual Bounds WorldBounds() const = 0;
  virtual void Draw(DrawList& list) const = 0;

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(Materials, SortingOrder)

 private:
  std::vector<Shared<Material>> m_Own;
};

// The box around a box that has been moved, turned and scaled.
Bounds BoundsInWorld(const Bounds& box, const Matrix4& toWorld);

}  // namespace engine
