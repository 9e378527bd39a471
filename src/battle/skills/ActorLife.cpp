/*
 * Keeps the id and life number that an actor had when the handle was made and compares both on
 * lookup, so a pooled object that now serves another actor no longer matches.
 */
#include "battle/skills/ActorLife.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle {

// Made from null, the handle stays empty and Get returns null.
ActorLife::ActorLife(VornActorBase* actor) : m_Actor(actor) {
  if (actor == nullptr) return;
  m_Uid = actor->UID();
  m_Life = actor->ActorSkill().Life();
}

VornActorBase* ActorLife::Get() const {
  VornActorBase* actor = m_Actor.Get();
  return actor && actor->UID() == m_Uid && actor->ActorSkill().Life() == m_Life ? actor : nullptr;
}

VornActorBase* ActorLife::GetActive() const {
  VornActorBase* actor = Get();
  return actor && actor->IsActiveInScene() ? actor : nullptr;
}

bool ActorLife::IsOrWas(const VornActorBase* actor) const {
  return actor != nullptr && m_Actor.Get() == actor;
}

bool IsStanding(const VornActorBase& actor) {
  return !actor.GetIsDead() && !actor.GetIsIncapacitated();
}

}  // namespace battle
