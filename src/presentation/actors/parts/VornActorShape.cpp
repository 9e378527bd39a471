/*
 * Keeps a normal and a hiding material for the renderers that draw a body, in lists by attach
 * path. Without texture copying, AddShape fills one list for each part. A merged mesh gets its
 * list from AddBakedShapeRenderInformation, under a key of its own. SetMaterial and
 * SetMaterialColor go through all lists, so they work the same in both cases.
 */
#include "presentation/actors/parts/VornActorShape.h"

namespace presentation {

using engine::Material;
using engine::Object;
using engine::Ref;
using engine::Shared;

namespace {

constexpr float SourceAlpha = 5;

// The order of the result must match VornActorRenderingMode. The original is only read, so others
// can go on using it.
VornActorRenderingData WithOwnMaterials(Ref<engine::Renderer> renderer, const Material& original,
                                        Shared<engine::Texture> texture) {
  const auto idle = engine::New<Material>(original);
  idle->MainTexture = std::move(texture);
  idle->Color = engine::Color::White;
  // Cloned after the texture and colour are set, so both looks start out the same. A later tint of
  // the normal material does not reach this one.
  const auto hide = idle.Clone();
  hide->SetColor("_Color", {1, 1, 1, 0.5f});
  hide->SetFloat("_SrcBlendTCP2", SourceAlpha);
  renderer->SetSharedMaterial(idle);
  return {renderer, {idle, hide}};
}

}  // namespace

// The entries stay, but without materials, so SetMaterial and SetMaterialColor skip them until new
// ones are added.
void VornActorShape::Clear() {
  for (auto& [key, list] : m_EquipRenderingDataCollectionDict) {
    for (VornActorRenderingData& data : list) {
      data.Materials.clear();
      if (data.Renderer) data.Renderer->Materials.clear();
    }
  }
}

void VornActorShape::AddShape(uint32_t attachPath, Ref<Object> newObject,
                              Shared<Material> newMaterial, Shared<engine::Texture> newTexture,
                              bool isBody) {
  ZarnActorShape::AddShape(attachPath, newObject, newMaterial, newTexture, isBody);
  if (engine::CanCopyTextures()) return;
  m_Parts.At(attachPath).Source = newObject;
  auto& list = m_EquipRenderingDataCollectionDict[attachPath];
  // Adding to a path again replaces its former entries.
  list.clear();
  for (const RendererRef& renderer : m_Parts.At(attachPath).Renderers) {
    const Shared<Material> material = renderer->SharedMaterial();
    // A renderer without a material gets no entry, so changes of mode or colour pass it by.
    if (material) list.push_back(WithOwnMaterials(renderer, *material, material->MainTexture));
  }
}

Ref<Object> VornActorShape::RemoveShape(uint32_t attachPath) {
  // Only copied parts have materials of their own. The renderers of a monster belong to its
  // template.
  if (m_EquipRenderingDataCollectionDict.erase(attachPath) == 0) {
    Part& part = m_Parts.At(attachPath);
    part.Renderers.clear();
    // The exchange empties the slot, so a second call returns null.
    return std::exchange(part.Source, nullptr);
  }
  // The object must be read before the path is freed.
  const Ref<Object> source = GetShapeObject(attachPath);
  RemoveShapeByAttachPath(attachPath);
  return source;
}

void VornActorShape::AddBakedShapeRenderInformation(RendererRef renderer, const Material& original,
                                                    Shared<engine::Texture> atlas) {
  // The assignment drops the materials of the previous bake, and any tint with them.
  m_EquipRenderingDataCollectionDict[BakedSkinnedMeshKey] = {
      WithOwnMaterials(renderer, original, std::move(atlas))};
}

void VornActorShape::SetMaterial(VornActorRenderingMode mode) {
  for (const auto& [key, list] : m_EquipRenderingDataCollectionDict) {
    for (const VornActorRenderingData& data : list) data.SetMaterial(mode);
  }
}

void VornActorShape::SetMaterialColor(const engine::Color& color) {
  for (const auto& [key, list] : m_EquipRenderingDataCollectionDict) {
    for (const VornActorRenderingData& data : list) {
      if (!data.Materials.empty()) data.Materials.front()->Color = color;
    }
  }
}

}  // namespace presentation
