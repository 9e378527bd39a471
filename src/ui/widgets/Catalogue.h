#pragma once

#include <cstdint>

#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/masterdata/Rows.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/inventory/ItemEnums.h"

namespace data {
class VornActorCharacterObject;
class VornActorItemObject;
}  // namespace data

namespace engine {
class Sprite;
}  // namespace engine

namespace ui {

// Finds rows and assets for the screens of a match. All functions return none if a row or an asset
// is missing.

using data::FindRow;

// The asset at the AssetPath of the row.
template <class Row, class Content>
engine::Shared<Content> FindAsset(int32_t id) {
  const engine::Shared<Row> row = FindRow<Row>(id);
  if (!row) return nullptr;
  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  return resources->Loader()->LoadAssetBundleAsset<Content>(row->AssetPath, true);
}

engine::Shared<data::VornActorCharacterObject> ClassOfWeapon(int32_t weaponId);
engine::Shared<engine::Sprite> WeaponClassIcon(int32_t weaponId);
// The class's icon if it has no picture for this gender.
engine::Shared<engine::Sprite> ClassPortrait(int32_t weaponId, net::CharacterGender gender);
engine::Shared<engine::Sprite> RarityFrame(const data::VornActorItemObject& item,
                                           net::ItemRarity rarity, data::ItemFrameType type);

}  // namespace ui
