#pragma once

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Shared.h"

namespace ui {

// The rows and assets that describe a weapon's class at one level.
struct CharacterSheet {
  engine::Shared<data::Equipment> Weapon;
  engine::Shared<data::EquipmentLevel> WeaponLevel;
  engine::Shared<data::CharacterClass> Class;
  engine::Shared<data::CharacterDepartment> Department;
  engine::Shared<data::CharacterSubClass> SubClass;
  engine::Shared<data::VornActorCharacterObject> ClassObject;
  engine::Shared<data::VornActorItemObject> WeaponObject;
  int32_t Level = 0;

  // Loads only what has changed. Returns false if a row or an asset is missing.
  bool Load(int32_t weaponId, int32_t level);
  engine::Shared<engine::Sprite> SubClassSprite() const;
};

}  // namespace ui
