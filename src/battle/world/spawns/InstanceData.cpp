/*
 * Keeps the state of one spawned thing and turns it into the record for clients. SetParent lends
 * it the position of its spawn point until SetPosition gives it its own. ToSpawnData copies the
 * stored rarity without computing it again, so SetItemRarity has to run after the contents change.
 */
#include "battle/world/spawns/InstanceData.h"

#include <algorithm>

#include "battle/actors/VornActorMonster.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace battle {
namespace {

using framework::ObjectType;

constexpr int32_t LooseMoney = 100;

net::ItemRarity RarityOf(const InstanceData& entry) {
  if (entry.ObjectType == ObjectType::Equipment) {
    if (const auto row = VornSpawnerSystem::LoadEquipment(entry.ID)) return row->Rarity;
  } else if (entry.ObjectType == ObjectType::Item) {
    if (const auto row = VornSpawnerSystem::LoadItem(entry.ID)) return row->Rarity;
  }
  return net::ItemRarity::NotSpecify;
}

}  // namespace

void InstanceData::SetPosition(const net::Position& position) {
  m_Position = position;
  m_HasPosition = true;
}

void InstanceData::SetParent(VornSpawnObjectPoint& point) {
  m_Point = &point;
  SpawnPointUID = point.UID();
  // A position set earlier wins, so joining a point does not move an instance that already has its
  // place.
  if (!m_HasPosition) m_Position = point.Position();
}

int32_t InstanceData::Quantity() const {
  // The slot decides even for currency; the fixed amount is for money without a slot.
  if (SlotData) return SlotData->Quantity;
  return ObjectType == ObjectType::Currency ? LooseMoney : 1;
}

void InstanceData::SetItemRarity() {
  // Starts afresh, so contents that were taken out no longer count. An empty list leaves
  // NotSpecify.
  ItemRarity = net::ItemRarity::NotSpecify;
  for (const auto& entry : InstanceList) ItemRarity = std::max(ItemRarity, RarityOf(*entry));
}

void InstanceData::SetActiveObject(bool isActive) {
  if (RefferenceObject) RefferenceObject->SetActive(isActive);
}

void InstanceData::Pool() {
  // The reference is cleared before the monster is returned, so a repeated call does nothing.
  const engine::Ref<engine::Object> object = std::exchange(RefferenceObject, nullptr);
  if (!object) return;
  if (const auto monster = object->GetComponent<VornActorMonster>()) monster->Return(false, 0);
}

engine::Shared<net::SpawnData> InstanceData::ToSpawnData(bool isAlwaysActive) const {
  auto data = engine::New<net::SpawnData>();
  data->ID = ID;
  data->UID = UID;
  data->ObjectType = ObjectType;
  data->DropItemType = DropItemType;
  data->Position = engine::New<net::Position>(m_Position);
  data->Rotation = Rotation;
  data->IsOpened = IsOpened;
  data->ItemRarity = ItemRarity;
  data->IsAlert = m_Point && m_Point->SpawnPoint().IsAlert;
  // -1 stands for no owner.
  data->OwnUid = Owner ? Owner->UID() : -1;
  data->Quantity = Quantity();
  data->AlwaysActive = isAlwaysActive;
  return data;
}

}  // namespace battle
