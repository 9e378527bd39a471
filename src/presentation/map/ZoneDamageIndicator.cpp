/*
 * Fades the overlay out when the player's own character enters the trigger and in when it leaves.
 */
#include "presentation/map/ZoneDamageIndicator.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/physics/Collider.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(ZoneDamageIndicator, "Zarn.Vorn.Playzone.ZoneDamageIndicator");

namespace {

bool IsOwnCharacter(const engine::Collider& collider) {
  // The character component must be on the collider's own object. Colliders without one and the
  // characters of others leave the overlay unchanged.
  const auto character = collider.GetObject().GetComponent<battle::VornActorCharacter>();
  return character && character->CharacterType == framework::ZarnCharacterType::Self;
}

}  // namespace

void ZoneDamageIndicator::OnTriggerEnter(engine::Collider& other) {
  if (ZoneDamageLayer && IsOwnCharacter(other)) ZoneDamageLayer->FadeOut();
}

void ZoneDamageIndicator::OnTriggerExit(engine::Collider& other) {
  if (ZoneDamageLayer && IsOwnCharacter(other)) ZoneDamageLayer->FadeIn();
}

}  // namespace presentation
