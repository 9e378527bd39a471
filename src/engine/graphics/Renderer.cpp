/*
 * Lists renderers in SeenScene while they are enabled, gives them materials of their own on
 * request and computes boxes in the world.
 */
#include "engine/graphics/Renderer.h"

#include <algorithm>

#include "engine/graphics/SeenScene.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Renderer, "Engine.Renderer");

namespace engine {

Shared<Material> Renderer::SharedMaterial() const {
  return Materials.empty() ? nullptr : Materials.front();
}

Shared<Material> Renderer::OwnMaterial(std::size_t index) {
  if (index >= Materials.size()) Materials.resize(index + 1);
  Shared<Material>& material = Materials[index];
  // m_Own tells the copies made here from shared materials. A second call returns the same copy,
  // while a shared material assigned since then is cloned again.
  if (std::find(m_Own.begin(), m_Own.end(), material) == m_Own.end() || !material) {
    material = material ? material.Clone() : New<Material>();
    // Copies that no slot uses any more are let go.
    std::erase_if(m_Own, [this](const Shared<Material>& own) {
      return std::find(Materials.begin(), Materials.end(), own) == Materials.end();
    });
    m_Own.push_back(material);
  }
  return material;
}

void Renderer::OnEnable() {
  SeenScene::Current().Add(*this);
}

void Renderer::OnDisable() {
  SeenScene::Current().Remove(*this);
}

Bounds BoundsInWorld(const Bounds& box, const Matrix4& toWorld) {
  Vector3 extents;
  for (int axis = 0; axis < 3; ++axis) {
    const Vector4 side = toWorld.Column(axis);
    const float reach = axis == 0 ? box.extents.x : axis == 1 ? box.extents.y : box.extents.z;
    // Absolute values keep the box around its turned corners: extents of 1, 0, 0 turned by 45
    // degrees about z become about 0.71, 0.71, 0.
    extents += Vector3(std::fabs(side.x), std::fabs(side.y), std::fabs(side.z)) * reach;
  }
  return {toWorld.MultiplyPoint(box.center), extents * 2};
}

}  // namespace engine
