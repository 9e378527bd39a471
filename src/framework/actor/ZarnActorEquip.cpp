/*
 * Maps each part name to one attached object. Lookups go through GetEquipItem, which treats an
 * entry with an empty reference like a missing one, so such a part can be filled again.
 */
#include "framework/actor/ZarnActorEquip.h"

#include "engine/graphics/Renderer.h"

namespace framework {

using engine::Object;
using engine::Ref;

void ZarnActorEquip::AddToEquipItem(const std::string& attachPart, Ref<Object> parent,
                                    Ref<Object> newEquip,
                                    engine::Shared<engine::Material> newMaterial) {
  // If the part is taken, the new object is left untouched: it gets no parent and no material.
  if (!newEquip || GetEquipItem(attachPart)) return;
  if (parent) {
    newEquip->SetParent(parent);
    // These values are relative to the parent, so they are reset after it is set.
    newEquip->SetLocalRotation({});
    newEquip->SetLocalScale(engine::Vector3::One);
    newEquip->SetLocalPosition(engine::Vector3::Zero);
  }
  Ref<engine::Renderer> renderer = newEquip->GetComponent<engine::Renderer>();
  if (renderer && newMaterial) renderer->SetSharedMaterial(newMaterial);
  m_EquipItems.Set(attachPart, newEquip);
}

Ref<Object> ZarnActorEquip::RemoveToEquipItem(const std::string& attachPart) {
  const Ref<Object> equip = GetEquipItem(attachPart);
  // Just the entry goes; the object keeps its parent, and the caller decides what happens to it.
  if (equip) m_EquipItems.Remove(attachPart);
  return equip;
}

// Calls add up: a rate of 2 and then 0.5 leads back to the first size.
void ZarnActorEquip::SetScaleToEquipItem(const std::string& attachPart, float rate) {
  if (Ref<Object> equip = GetEquipItem(attachPart))
    equip->SetLocalScale(equip->LocalScale() * rate);
}

Ref<Object> ZarnActorEquip::GetEquipItem(const std::string& attachPart) const {
  const Ref<Object>* equip = m_EquipItems.Find(attachPart);
  return equip && *equip ? *equip : nullptr;
}

std::vector<Ref<Object>> ZarnActorEquip::GetEquipItems() const {
  std::vector<Ref<Object>> all;
  for (const auto& [part, equip] : m_EquipItems) {
    if (equip) all.push_back(equip);
  }
  return all;
}

}  // namespace framework
