/*
 * Declares the frame pictures of items, grouped by rarity and then by the size or place in which
 * the frame is drawn. The asset holds a list of RarityObject records, and its lookups search that
 * list by the Rarity field, so the order of the entries does not have to follow the enum.
 */
#pragma once

#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/reflect/Enum.h"
#include "net/protocol/inventory/ItemEnums.h"

namespace data {

// A new member also needs a sprite in RarityObject and a case in GetSprite, which otherwise
// returns none for it.
ENUM(ItemFrameType, int32_t, SuperLarge, Large, Medium, Normal, QuickSlot, CardDetail, Card);

struct RarityObject {
  net::ItemRarity Rarity = {};
  engine::Shared<engine::Sprite> ItemSuperLargeFrameSprite;
  engine::Shared<engine::Sprite> ItemLargeFrameSprite;
  engine::Shared<engine::Sprite> ItemMediumFrameSprite;
  engine::Shared<engine::Sprite> ItemNormalFrameSprite;
  engine::Shared<engine::Sprite> QuickSlotFrameSprite;
  engine::Shared<engine::Sprite> CardDetailFrameSprite;
  engine::Shared<engine::Sprite> CardFrameSprite;
  // GetSprite does not reach the two in-game sprites or the colour; read them from the record.
  engine::Shared<engine::Sprite> ItemRarityInGameSprite;
  engine::Shared<engine::Sprite> ItemBGRarityInGameSprite;
  // Fully transparent until the asset sets it, and so also in the record returned for an unlisted
  // rarity.
  engine::Color Color{0, 0, 0, 0};
  FIELDS(Rarity, ItemSuperLargeFrameSprite, ItemLargeFrameSprite, ItemMediumFrameSprite,
         ItemNormalFrameSprite, QuickSlotFrameSprite, CardDetailFrameSprite, CardFrameSprite,
         ItemRarityInGameSprite, ItemBGRarityInGameSprite, Color)

  engine::Shared<engine::Sprite> GetSprite(ItemFrameType frameType) const;
};

// The frames for each rarity.
class VornActorItemRarityObject : public engine::Asset {
 public:
  std::vector<RarityObject> Rarities;
  std::vector<engine::Shared<engine::Sprite>> CardPartSprites;
  FIELDS(Rarities, CardPartSprites)

  // The result has no pictures if the rarity is not listed.
  RarityObject GetRaritySprite(net::ItemRarity rarity) const;
  engine::Shared<engine::Sprite> GetRaritySprite(net::ItemRarity rarity,
                                                 ItemFrameType frameType) const;
};

}  // namespace data
