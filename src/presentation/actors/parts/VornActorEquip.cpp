/*
 * Keeps the rendering data of each worn item beside the item that the base class stores. Adding
 * and removing update both under the same socket name, so SetMaterial can switch everything worn
 * at once.
 */
#include "presentation/actors/parts/VornActorEquip.h"

namespace presentation {

using engine::Object;
using engine::Ref;

namespace {

void Wear(const Ref<VornActorRenderingDataCollection>& looks, VornActorRenderingMode mode) {
  // Equipment without such a component has a null entry and keeps its materials.
  if (!looks) return;
  for (const VornActorRenderingData& data : looks->Values) data.SetMaterial(mode);
}

}  // namespace

void VornActorEquip::AddToEquipItem(const std::string& attachPart, Ref<Object> parent,
                                    Ref<Object> newEquip,
                                    engine::Shared<engine::Material> newMaterial) {
  ZarnActorEquip::AddToEquipItem(attachPart, parent, newEquip, newMaterial);
  // The data is stored only if the base class really took the item.
  if (!newEquip || GetEquipItem(attachPart) != newEquip) return;
  m_EquipRenderingDataCollectionDict[attachPart] =
      newEquip->GetComponent<VornActorRenderingDataCollection>();
}

Ref<Object> VornActorEquip::RemoveToEquipItem(const std::string& attachPart) {
  // The look is reset before the object leaves, while its data is still at hand.
  if (const auto entry = m_EquipRenderingDataCollectionDict.extract(attachPart)) {
    Wear(entry.mapped(), VornActorRenderingMode::Normal);
  }
  return ZarnActorEquip::RemoveToEquipItem(attachPart);
}

void VornActorEquip::SetMaterial(VornActorRenderingMode mode) {
  for (const auto& [socket, looks] : m_EquipRenderingDataCollectionDict) Wear(looks, mode);
}

}  // namespace presentation
