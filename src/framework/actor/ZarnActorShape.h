#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SkinnedMeshRenderer.h"
#include "engine/reflect/OrderedMap.h"

namespace framework {

// The parts that a body is made of (hair, uniform...), by attach path: for each the object that
// brought it and its renderers. Where the device can copy textures they are only noted, for
// whoever builds the body to merge. Elsewhere they are copied onto the body's own skeleton.
class ZarnActorShape {
 public:
  using RendererRef = engine::Ref<engine::SkinnedMeshRenderer>;
  using RendererList = std::vector<RendererRef>;

  ZarnActorShape(engine::Ref<engine::Object> target, const std::vector<uint32_t>& keyList);
  virtual ~ZarnActorShape() = default;

  virtual void Clear() {}
  // Replaces what the path held; takes every renderer of the object, hidden ones too.
  virtual void AddShape(uint32_t attachPath, engine::Ref<engine::Object> newObject,
                        engine::Shared<engine::Material> newMaterial,
                        engine::Shared<engine::Texture> newTexture, bool isBody);
  // Frees the path and hands out the object that was there. Copies stay until they are replaced.
  virtual engine::Ref<engine::Object> RemoveShape(uint32_t attachPath);
  void RegisterShape(uint32_t attachPath, RendererRef renderer);
  // Shows or hides the renderer of that name.
  void SetEnableHairPath(uint32_t attachPath, std::string_view hairPath, bool isEnable);

  engine::Ref<engine::Object> GetShapeObject(uint32_t attachPath) const;
  // All, in the order of the paths. The same list is filled anew by each call.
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
  // Destroys the renderers of a path with their objects.
  void RemoveShapeByAttachPath(uint32_t attachPath);
  // The body gets a capsule like that of a part which is copied, or loses its own.
  virtual void TakeCollider(const engine::Object& part);

  engine::Ref<engine::Object> m_TargetObject;
  engine::OrderedMap<uint32_t, Part> m_Parts;

 private:
  void CopyShape(uint32_t attachPath, engine::Ref<engine::Object> newObject,
                 const engine::Shared<engine::Material>& newMaterial,
                 const engine::Shared<engine::Texture>& newTexture);
  // A renderer below the body that draws the same with the body's joints of the same names.
  RendererRef Retarget(const engine::SkinnedMeshRenderer& source) const;

  RendererList m_ShapeList;
};

}  // namespace framework
