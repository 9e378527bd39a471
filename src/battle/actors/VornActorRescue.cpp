/*
 * Contacts between trigger volumes that carry the same tag keep a shared list in the user cache
 * current. Entering adds a character after checks on its state and party, and leaving removes it.
 * Disabling a volume takes its own character off the list.
 */
#include "battle/actors/VornActorRescue.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "engine/physics/SphereCollider.h"
#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(VornActorRescue, "Zarn.Vorn.Actor.VornActorRescue");

namespace {

// Removing a character that is not listed changes nothing, so callers need not check first. A
// missing cache or character is ignored too.
void Unlist(CharacterRef character) {
  const auto cache = data::UserCache();
  if (cache && character) std::erase(cache->ActorOnIncapacitatedList, character.Get());
}

}  // namespace

void VornActorRescue::OnCreate() {
  m_Parent = GetObject().GetComponentInParent<VornActorCharacter>(true);
  GetObject().SetTag(TAG);
  GetObject().SetLayer(0);
  const auto sphere = GetObject().GetOrAddComponent<engine::SphereCollider>();
  sphere->SetRadius(Reach / 2);  // the volumes of both characters must touch
  sphere->SetTrigger(true);
}

CharacterRef VornActorRescue::CharacterOf(engine::Collider& other) const {
  if (!IsOwner || other.GetObject().Tag() != TAG) return nullptr;
  return other.GetObject().GetComponentInParent<VornActorCharacter>(true);
}

void VornActorRescue::OnTriggerEnter(engine::Collider& other) {
  const CharacterRef mate = CharacterOf(other);
  if (!mate || !mate->GetIsIncapacitated() || mate->GetIsDead()) return;
  if (mate->PartyId() != m_Parent->PartyId()) return;
  auto& listed = data::UserCache()->ActorOnIncapacitatedList;
  if (std::ranges::count_if(listed, [&](const auto& known) { return known == mate.Get(); }) == 0) {
    listed.push_back(mate);
  }
}

void VornActorRescue::OnTriggerExit(engine::Collider& other) {
  Unlist(CharacterOf(other));
}

void VornActorRescue::OnDisable() {
  // This does not ask for IsOwner: the listed characters are team mates, and their own volumes do
  // not belong to the local player.
  Unlist(m_Parent);
}

}  // namespace battle
