#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/reflect/OrderedMap.h"

namespace framework {

// The parts of a body (hair, uniform, ...) by attach path. Each has the object that it came from
// and its renderers. On devices that can copy textures, the parts are only listed here, and
// BodyBaker merges them. On other devices they are copied to the skeleton of the body.
class ZarnActorShape {
 public:
  using RendererRef = engine::Ref<engine::SkinnedMeshRenderer>;
  using RendererList = std::vector<RendererRef>;

  ZarnActorShape(engine::Ref<engine::Object> target, const std::vector<uint32_t>& keyList);
  virtual ~ZarnActorShape() = default;

  virtual void Clear() {}
  // Replaces the present part of the path. Includes the hidden renderers of the object.
  virtual void AddShape(uint32_t attachPath, engine::Ref<engine::Object> newObject,
                        engine::Shared<engine::Material> newMaterial,
                        engine::Shared<engine::Texture> newTexture, bool isBody);
  // Removes the part and returns its object. Copies stay until they are replaced.
  virtual engine::Ref<engine::Object> RemoveShape(uint32_t attachPath);
  void RegisterShape(uint32_t attachPath, RendererRef renderer);
  // Shows or hides the renderer with this name.
  void SetEnableHairPath(uint32_t attachPath, std::string_view hairPath, bool isEnable);

  engine::Ref<engine::Object> GetShapeObject(uint32_t attachPath) const;
  // All renderers in the order of the paths. Each call refills and returns the same list.
  const RendererList& GetShapes();
  // Empty for a path that the body does not have.
  RendererList GetShapes(uint32_t attachPath) const;

  static void SetMaterial(RendererRef renderer, const engine::Shared<engine::Material>& material);
  static void SetTexture(RendererRef renderer, const engine::Shared<engine::Texture>& texture);

 protected:
  struct Part {
    engine::Ref<engine::Object> Source;
    RendererList Renderers;
  };
  // Destroys the renderers of a path together with their objects.
  void RemoveShapeByAttachPath(uint32_t attachPath);
  // Gives the body the same capsule collider as a part that is copied. Without one, the body loses
  // its own.
  virtual void TakeCollider(const engine::Object& part);

  engine::Ref<engine::Object> m_TargetObject;
  engine::OrderedMap<uint32_t, Part> m_Parts;

 private:
  void CopyShape(uint32_t attachPath, engine::Ref<engine::Object> newObject,
                 const engine::Shared<engine::Material>& newMaterial,
                 const engine::Shared<engine::Texture>& newTexture);
  // A renderer below the body that draws the same mesh with the body's joints, matched by name.
  RendererRef Retarget(const engine::SkinnedMeshRenderer& source) const;

  RendererList m_ShapeList;
};

}  // namespace framework
