/*
 * Finds the frame picture for an item in two steps: the rarity selects a RarityObject, and the
 * frame type selects one of its sprites. A miss in either step ends in an empty sprite, not in an
 * error.
 */
#include "data/catalogue/VornActorItemRarityObject.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_RECORD(RarityObject);
REGISTER_CLASS(VornActorItemRarityObject, "Zarn.Vorn.Actor.VornActorItemRarityObject");

engine::Shared<engine::Sprite> RarityObject::GetSprite(ItemFrameType frameType) const {
  switch (frameType) {
    case ItemFrameType::SuperLarge:
      return ItemSuperLargeFrameSprite;
    case ItemFrameType::Large:
      return ItemLargeFrameSprite;
    case ItemFrameType::Medium:
      return ItemMediumFrameSprite;
    case ItemFrameType::Normal:
      return ItemNormalFrameSprite;
    case ItemFrameType::QuickSlot:
      return QuickSlotFrameSprite;
    case ItemFrameType::CardDetail:
      return CardDetailFrameSprite;
    case ItemFrameType::Card:
      return CardFrameSprite;
  }
  // Reached only by a number that is no member of the enum.
  return nullptr;
}

RarityObject VornActorItemRarityObject::GetRaritySprite(net::ItemRarity rarity) const {
  // If a rarity is listed twice, the first entry wins.
  const auto found = std::ranges::find(Rarities, rarity, &RarityObject::Rarity);
  // The substitute has the zero value as its Rarity, not the one that was asked for.
  return found == Rarities.end() ? RarityObject() : *found;
}

engine::Shared<engine::Sprite> VornActorItemRarityObject::GetRaritySprite(
    net::ItemRarity rarity, ItemFrameType frameType) const {
  return GetRaritySprite(rarity).GetSprite(frameType);
}

}  // namespace data
