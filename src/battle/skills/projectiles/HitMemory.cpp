/*
 * Keeps the actors that were hit with the time of the hit; AddHitActor asks Knows first, so an
 * actor stands in the list at most once and keeps its first time.
 */
#include "battle/skills/projectiles/HitMemory.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"

namespace battle {

bool HitMemory::Knows(const VornActorBase& actor) const {
  return std::ranges::any_of(m_Hits, [&](const Entry& hit) { return hit.Actor.Get() == &actor; });
}

void HitMemory::AddHitActor(VornActorBase& actor) {
  if (!Knows(actor)) m_Hits.push_back({&actor, engine::Time::Now()});
}

void HitMemory::ForgetOlderThan(float seconds) {
  std::erase_if(m_Hits,
                [=](const Entry& hit) { return engine::Time::Now() - hit.Time >= seconds; });
}

void HitMemory::ForgetAllBut(const ActorList& kept, ActorList& forgotten) {
  std::erase_if(m_Hits, [&](const Entry& hit) {
    // An entry whose actor is gone is dropped as well, but not reported in forgotten.
    const ActorRef actor = hit.Actor.Get();
    if (actor && std::ranges::count(kept, actor) > 0) return false;
    if (actor) forgotten.push_back(actor);
    return true;
  });
}

}  // namespace battle
