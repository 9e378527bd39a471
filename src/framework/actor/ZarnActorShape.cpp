#include "framework/actor/ZarnActorShape.h"

namespace framework {

using engine::Object;
using engine::Ref;
using engine::Shared;

ZarnActorShape::ZarnActorShape(Ref<Object> target, const std::vector<uint32_t>& keyList)
    : m_TargetObject(target) {
  for (uint32_t key : keyList) m_Parts.Add(key, {});
}

void ZarnActorShape::AddShape(uint32_t attachPath, Ref<Object> newObject, Shared<engine::Material>,
                              Shared<engine::Texture>, bool) {
  Part& part = m_Parts.At(attachPath);
  part.Source = newObject;
  part.Renderers.clear();
  if (newObject) {
    part.Renderers = newObject->GetComponentsInChildren<engine::SkinnedMeshRenderer>(true);
  }
}

Ref<Object> ZarnActorShape::RemoveShape(uint32_t attachPath) {
  Part& part = m_Parts.At(attachPath);
  part.Renderers.clear();
  return std::exchange(part.Source, nullptr);
}

void ZarnActorShape::RemoveShapeByAttachPath(uint32_t attachPath) {
  Part* part = m_Parts.Find(attachPath);
  if (part == nullptr) return;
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
  if (renderer && material) renderer->SetSharedMaterial(material.Clone());
}

void ZarnActorShape::SetTexture(RendererRef renderer, const Shared<engine::Texture>& texture) {
  if (!renderer || !texture) return;
  for (std::size_t i = 0; i < renderer->Materials.size(); ++i) {
    if (auto material = renderer->OwnMaterial(i)) material->MainTexture = texture;
  }
}

}  // namespace framework
