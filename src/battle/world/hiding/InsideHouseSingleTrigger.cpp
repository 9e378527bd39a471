/*
 * Switches a house object off while at least one listed character is inside and on again when the
 * list is empty. The relays put on the child objects forward their trigger events to OnEnter and
 * OnExit, which change the list and then reapply the visibility.
 */
#include "battle/world/hiding/InsideHouseSingleTrigger.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "engine/physics/Collider.h"
#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(ChildTriggerRelay, "Zarn.Vorn.Map.ChildTriggerRelay");
REGISTER_CLASS(InsideHouseSingleTrigger, "Zarn.Vorn.Map.InsideHouseSingleTrigger");

void InsideHouseSingleTrigger::OnStart() {
  for (engine::Object* child : GetObject().Children()) {
    const auto relay = child->GetOrAddComponent<ChildTriggerRelay>();
    relay->OnEnter = {this, &InsideHouseSingleTrigger::OnEnter};
    relay->OnExit = {this, &InsideHouseSingleTrigger::OnExit};
  }
  SetDoorOpen();
}

void InsideHouseSingleTrigger::OnEnter(engine::Collider& other) {
  const auto character = other.GetObject().GetComponent<VornActorCharacter>();
  if (!character || other.GetObject().Tag() != "Actor") return;
  if (character->CharacterType == framework::ZarnCharacterType::Enemy) return;
  m_Friends.push_back(&other);
  SetDoorOpen();
}

void InsideHouseSingleTrigger::OnExit(engine::Collider& other) {
  const auto found = std::find(m_Friends.begin(), m_Friends.end(), &other);
  if (found == m_Friends.end()) return;
  // Erases one entry only. A character that touches two child triggers is listed twice, so after
  // leaving one of them it still counts as inside.
  m_Friends.erase(found);
  SetDoorOpen();
}

void InsideHouseSingleTrigger::SetDoorOpen() {
  if (TriggerHouseObject) TriggerHouseObject->SetActive(m_Friends.empty());
}

}  // namespace battle
