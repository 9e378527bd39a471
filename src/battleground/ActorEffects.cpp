/*
 * Shows short feedback on actors: gestures, particle effects and sounds for used items and
 * collected money. Items, assets and effects are looked up by id, path or name, and whatever is
 * not found is left out without an error. The particle effects of items and money both go through
 * PlayEffectOn.
 */
#include "battleground/ActorEffects.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/AnimationType.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundObject.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace battleground {

using battle::InventoryHelper;
using data::AnimationType;

void PlayEffectOn(battle::VornActorBase& actor, const std::string& name) {
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, name);
  if (!effect) return;
  effect->IsCheckVisible = true;
  effect->Attach(&actor.GetObject());
}

void ShowItemUse(battle::VornActorCharacter& user, int32_t itemId) {
  const auto item = InventoryHelper::GetItem(itemId);
  if (!item) return;
  // The general gesture stays for subtypes other than potions and food.
  AnimationType gesture = AnimationType::UseItem;
  if (item->ItemSubType == net::ItemSubType::Potion) gesture = AnimationType::UseItemDrink;
  if (item->ItemSubType == net::ItemSubType::Food) gesture = AnimationType::UseItemEat;
  user.AC->SetTrigger(gesture);

  const auto asset = InventoryHelper::GetItemObject(item->AssetPath);
  // An item without a sound of its own, or without an asset, gets the sound that belongs to the
  // gesture.
  if (asset && asset->ItemSound) {
    user.AC->PlayOneShot(asset->ItemSound);
  } else {
    user.AC->PlayOneShot(gesture);
  }
  // By now the gesture and the sound have been started, so a missing asset costs only the
  // particles. The default name below is for an asset that exists but names no particle.
  if (!asset) return;
  PlayEffectOn(user, asset->ParticleName.empty() ? "P_ItemUse" : asset->ParticleName);
}

void ShowMoneyCollected(const net::PickupCurrencyResponse& record) {
  const battle::CharacterRef collector = battle::FindCharacter(record.UserId);
  // The collector may be unknown here, and an income of 0 or less, as when money is spent, shows
  // nothing.
  if (!collector || record.Income <= 0) return;
  PlayEffectOn(*collector, "P_Collected");
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::CollectMoney);
}

void PlayItemSound(const std::string& assetPath) {
  const auto asset = InventoryHelper::GetItemObject(assetPath);
  // Unlike in ShowItemUse, there is no substitute: an item without its own sound stays silent.
  if (asset && asset->ItemSound)
    framework::SoundManager::PlayOneShot(framework::SoundType::SoundEffect, asset->ItemSound);
}

}  // namespace battleground
