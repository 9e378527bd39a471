/*
 * Finds the pictures that belong to a weapon, its class and its rarity. ClassOfWeapon reads the
 * class id from the weapon's row and loads the asset of that class, from which ClassPortrait
 * chooses a picture. WeaponClassIcon takes the icon straight from the weapon's own asset instead.
 */
#include "ui/widgets/Catalogue.h"

#include "data/catalogue/CatalogAssetManager.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "engine/graphics/Texture.h"
#include "net/protocol/player/CharacterModel.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

Shared<data::VornActorCharacterObject> ClassOfWeapon(int32_t weaponId) {
  const Shared<data::Equipment> weapon = FindRow<data::Equipment>(weaponId);
  if (!weapon) return nullptr;
  return FindAsset<data::CharacterClass, data::VornActorCharacterObject>(weapon->CharacterClassId);
}

Shared<Sprite> WeaponClassIcon(int32_t weaponId) {
  const auto weapon =
      data::CatalogAssetManager::Get<data::Equipment, data::VornActorItemObject>(weaponId);
  return weapon ? weapon->ClassIcon : nullptr;
}

Shared<Sprite> ClassPortrait(int32_t weaponId, net::CharacterGender gender) {
  const auto characterClass = ClassOfWeapon(weaponId);
  if (!characterClass) return nullptr;
  for (const net::CharacterModel& model : characterClass->CharacterModelList) {
    // A model of the right gender without a picture is passed over, so a later one can still match
    // before the class icon is used.
    if (model.Gender == gender && model.ClassImageSprite) return model.ClassImageSprite;
  }
  return characterClass->ClassIcon;
}

Shared<Sprite> RarityFrame(const data::VornActorItemObject& item, net::ItemRarity rarity,
                           data::ItemFrameType type) {
  return item.RarityObject ? item.RarityObject->GetRaritySprite(rarity, type) : nullptr;
}

}  // namespace ui
