/*
 * Keeps the renderers of a body's parts in slots by attach path and has two ways to fill a slot.
 * Where textures can be copied, AddShape only records the source object and its renderers.
 * Elsewhere CopyShape clones the object, takes over its collider, rebuilds its skinned renderers
 * on the body's own bones and destroys the clone. Both ways fill the same map, so GetShapes works
 * for either, but only the first one records a source object.
 */
#include "framework/actor/ZarnActorShape.h"

#include "engine/animation/FindBelow.h"
#include "engine/core/Layers.h"
#include "engine/physics/CapsuleCollider.h"

namespace framework {

using engine::Object;
using engine::Ref;
using engine::Shared;

// The keys given here become the slots that the later lookups expect. No other method here adds
// one.
ZarnActorShape::ZarnActorShape(Ref<Object> target, const std::vector<uint32_t>& keyList)
    : m_TargetObject(target) {
  for (uint32_t key : keyList) m_Parts.Add(key, {});
}

void ZarnActorShape::AddShape(uint32_t attachPath, Ref<Object> newObject,
                              Shared<engine::Material> newMaterial,
                              Shared<engine::Texture> newTexture, bool) {
  // The material and the texture are used only on this path. The recording path below ignores
  // them.
  if (!engine::CanCopyTextures()) return CopyShape(attachPath, newObject, newMaterial, newTexture);
  Part& part = m_Parts.At(attachPath);
  part.Source = newObject;
  // This drops references only, since the renderers belong to the source object. A null object
  // therefore leaves an empty slot.
  part.Renderers.clear();
  if (newObject) {
    part.Renderers = newObject->GetComponentsInChildren<engine::SkinnedMeshRenderer>(true);
  }
}

void ZarnActorShape::CopyShape(uint32_t attachPath, Ref<Object> newObject,
                               const Shared<engine::Material>& newMaterial,
                               const Shared<engine::Texture>& newTexture) {
  // The old part must go before the new renderers are registered, or they would be destroyed with
  // it. With a null object, the call just empties the slot.
  RemoveShapeByAttachPath(attachPath);
  if (!newObject) return;
  // The source is switched on before it is cloned, so that the clone is active when its renderers
  // are searched. The source stays on afterwards.
  newObject->SetActive(true);
  const Ref<Object> copy = Object::Copy(newObject);
  TakeCollider(*copy);
  for (const RendererRef& source : copy->GetComponentsInChildren<engine::SkinnedMeshRenderer>()) {
    // The material has to be set before Retarget, which takes over the material list of the clone.
    // The texture is set on the final renderer instead.
    SetMaterial(source, newMaterial);
    const RendererRef renderer = Retarget(*source);
    RegisterShape(attachPath, renderer);
    SetTexture(renderer, newTexture);
  }
  // The new renderers sit on objects of their own below the body, so they outlive the clone.
  copy->DestroyNow();
}

void ZarnActorShape::TakeCollider(const Object& part) {
  if (const auto capsule = part.GetComponent<engine::CapsuleCollider>()) {
    const auto own = m_TargetObject->AddComponent<engine::CapsuleCollider>();
    own->SetCenter(capsule->Center());
    own->SetRadius(capsule->Radius());
    own->SetHeight(capsule->Height());
  } else if (const auto own = m_TargetObject->GetComponent<engine::CapsuleCollider>()) {
    own->Destroy();
  }
}

ZarnActorShape::RendererRef ZarnActorShape::Retarget(
    const engine::SkinnedMeshRenderer& source) const {
  const auto ownBone = [&](const Ref<Object>& bone) -> Ref<Object> {
    if (!bone) return nullptr;
    // The body is compared first, so a bone with the body's name maps to the body itself and not
    // to an object below it.
    return m_TargetObject->Name() == bone->Name()
               ? m_TargetObject
               : engine::FindBelow(*m_TargetObject, bone->Name());
  };
  const Ref<Object> object = Object::Create(source.GetObject().Name());
  const RendererRef renderer = object->AddComponent<engine::SkinnedMeshRenderer>();
  renderer->RootBone = ownBone(source.RootBone);
  // A bone that is null still gets an entry, because the mesh refers to its bones by their index
  // in this list.
  for (const Ref<Object>& bone : source.Bones) renderer->Bones.push_back(ownBone(bone));
  renderer->SharedMesh = source.SharedMesh;
  renderer->Materials = source.Materials;
  renderer->LocalBounds = source.LocalBounds;
  // It is attached to the body, because a renderer without a root bone is culled by its own
  // position.
  object->SetParent(m_TargetObject, false);
  object->SetLayer(engine::LayerIndex("Actor"));
  return renderer;
}

Ref<Object> ZarnActorShape::RemoveShape(uint32_t attachPath) {
  // Copied parts have no source object, so there is nothing to hand back.
  if (!engine::CanCopyTextures()) return nullptr;
  Part& part = m_Parts.At(attachPath);
  part.Renderers.clear();
  return std::exchange(part.Source, nullptr);
}

void ZarnActorShape::RemoveShapeByAttachPath(uint32_t attachPath) {
  Part* part = m_Parts.Find(attachPath);
  if (part == nullptr) return;
  // The list is moved out of the slot first, so the slot does not hold renderers that are being
  // destroyed.
  for (const RendererRef& renderer : std::exchange(part->Renderers, {})) {
    if (renderer) renderer->GetObject().DestroyNow();
  }
  part->Source = nullptr;
}

void ZarnActorShape::RegisterShape(uint32_t attachPath, RendererRef renderer) {
  m_Parts.At(attachPath).Renderers.push_back(renderer);
}

void ZarnActorShape::SetEnableHairPath(uint32_t attachPath, std::string_view hairPath,
                                       bool isEnable) {
  for (const RendererRef& renderer : GetShapes(attachPath)) {
    // Null entries are skipped, and only the first renderer with the name is switched.
    if (!renderer || renderer->GetObject().Name() != hairPath) continue;
    renderer->GetObject().SetActive(isEnable);
    return;
  }
}

Ref<Object> ZarnActorShape::GetShapeObject(uint32_t attachPath) const {
  const Part* part = m_Parts.Find(attachPath);
  return part ? part->Source : nullptr;
}

const ZarnActorShape::RendererList& ZarnActorShape::GetShapes() {
  m_ShapeList.clear();
  for (const auto& [path, part] : m_Parts) {
    m_ShapeList.insert(m_ShapeList.end(), part.Renderers.begin(), part.Renderers.end());
  }
  return m_ShapeList;
}

ZarnActorShape::RendererList ZarnActorShape::GetShapes(uint32_t attachPath) const {
  const Part* part = m_Parts.Find(attachPath);
  return part ? part->Renderers : RendererList();
}

void ZarnActorShape::SetMaterial(RendererRef renderer, const Shared<engine::Material>& material) {
  // The renderer gets a clone, so later changes to it leave the given material as it was.
  if (renderer && material) renderer->SetSharedMaterial(material.Clone());
}

void ZarnActorShape::SetTexture(RendererRef renderer, const Shared<engine::Texture>& texture) {
  if (!renderer || !texture) return;
  for (std::size_t i = 0; i < renderer->Materials.size(); ++i) {
    if (auto material = renderer->OwnMaterial(i)) material->MainTexture = texture;
  }
}

}  // namespace framework
