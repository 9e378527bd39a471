#pragma once

#include <string>

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "presentation/actors/parts/BodyParts.h"

namespace presentation {

using ItemAsset = engine::Shared<data::VornActorItemObject>;

// An empty model if the asset has none for this gender.
const net::CharacterModel& GenderModel(const data::VornActorBaseObject& asset, int32_t genderId);
// The template that shows an item: the common one, or the one for this gender if the item has
// different ones. Empty if that one is missing.
const std::string& ModelOf(const data::VornActorItemObject& item, eAttachDummy attachPart,
                           int32_t genderId);

// Finds colours and classes in the tables.
class LookCatalogue {
 public:
  // None if the item does not come in this colour.
  engine::Shared<data::ObjectColor> FindColor(int32_t objectId, int32_t colorId) const;
  // The first matching row, or none.
  engine::Shared<data::ClassEquipment> FindByClass(int32_t classId) const;
  engine::Shared<data::ClassEquipment> FindByWeapon(int32_t weaponId) const;

  // These load the asset before they return. None if it is missing.
  static ItemAsset LoadItem(int32_t equipmentId);
  static ItemAsset LoadVariant(const data::ObjectColor& row);
};

}  // namespace presentation
