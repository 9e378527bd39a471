/*
 * Registers the assets for actors and items, and picks the particles and the icon of an item. The
 * lookups walk short lists from the front, so the order of the entries decides between duplicates.
 */
#include "data/catalogue/VornActorObjects.h"

#include <algorithm>

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornActorBaseObject, "Zarn.Vorn.Actor.VornActorBaseObject");
REGISTER_RECORD(SubClassIcon);
REGISTER_CLASS(VornActorCharacterObject, "Zarn.Vorn.Actor.VornActorCharacterObject");
REGISTER_CLASS(VornActorMonsterObject, "Zarn.Vorn.Actor.VornActorMonsterObject");
REGISTER_RECORD(ItemParticle);
REGISTER_CLASS(VornActorItemObject, "Zarn.Vorn.Actor.VornActorItemObject");

engine::Ref<engine::Object> VornActorItemObject::GetParticle(ZarnPlayback playback,
                                                             net::ItemRarity itemRarity) const {
  for (const ItemParticle& particle : Particles) {
    if (particle.Playback == playback && particle.ItemRarity == itemRarity) return particle.Object;
  }
  // There is no fallback to another rarity; both values must match.
  return nullptr;
}

engine::Ref<engine::Object> VornActorItemObject::GetParticle(ZarnPlayback playback) const {
  // Ignores the rarity: if an item has one Loop effect per rarity, this returns the one listed
  // first.
  const auto found = std::ranges::find(Particles, playback, &ItemParticle::Playback);
  return found == Particles.end() ? nullptr : found->Object;
}

engine::Shared<engine::Sprite> VornActorItemObject::GetItemSpriteByGender(
    net::CharacterGender gender) const {
  if (CharacterModelList.empty() || gender == net::CharacterGender::None) return ItemSprite;
  const auto model = std::ranges::find(CharacterModelList, gender, &net::CharacterModel::Gender);
  // A list without this gender gives none, and not ItemSprite, so a caller can tell that the
  // picture is missing.
  return model == CharacterModelList.end() ? nullptr : model->ItemSprite;
}

}  // namespace data
