#pragma once

#include <map>
#include <string>

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "presentation/actors/parts/BodyParts.h"

namespace presentation {

using ItemAsset = engine::Shared<data::VornActorItemObject>;

// An empty model where the asset has none for the gender.
const net::CharacterModel& GenderModel(const data::VornActorBaseObject& asset, int32_t genderId);
// The template that shows an item: its own name, unless it differs by gender. Empty where it does
// and lacks this one.
const std::string& ModelOf(const data::VornActorItemObject& item, eAttachDummy attachPart,
                           int32_t genderId);

// What the tables say about colours and classes, read at the first question.
class LookCatalogue {
 public:
  // None where the item does not come in this colour.
  engine::Shared<data::ObjectColor> FindColor(int32_t objectId, int32_t colorId);
  // The first row that fits; none where there is none.
  engine::Shared<data::ClassEquipment> FindByClass(int32_t classId) const;
  engine::Shared<data::ClassEquipment> FindByWeapon(int32_t weaponId) const;

  // These load inside the call. Each gives none where the asset is missing.
  static ItemAsset LoadItem(int32_t equipmentId);
  static ItemAsset LoadVariant(const data::ObjectColor& row);

 private:
  std::map<std::pair<int32_t, int32_t>, engine::Shared<data::ObjectColor>> m_ObjectColorMapper;
};

}  // namespace presentation
