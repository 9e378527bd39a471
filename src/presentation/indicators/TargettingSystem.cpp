/*
 * Puts pooled markers below the targeted actors and a ring below the selected one. Follow connects
 * the events of Targeting and the reset of the combat system to the methods here, which take
 * objects from the pool or give them back. OnLateUpdate then places each marker anew and drops
 * those whose actor has died or is gone. A Marker ties one actor to one pooled object, and
 * ReturnObject is the way back to the pool for both markers and ring.
 */
#include "presentation/indicators/TargettingSystem.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/aiming/Targeting.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace presentation {
namespace {

using battle::ActorRef;
using framework::ObjectType;
using framework::ZarnCharacterType;
using Pools = framework::VornObjectPoolingManager;

// Metres above the floor.
constexpr float MarkerHeight = 0.05f;
constexpr float RingHeight = 0.1f;
// A marker starts at this multiple of its size, shrinks onto its actor, and then keeps turning.
constexpr float StartScale = 1.6f;
constexpr float CloseInSeconds = 0.12f;
// One full turn takes 7.2 seconds.
constexpr float DegreesPerSecond = 50;
// The radius of the body for which the templates were made.
constexpr float TemplateRadius = 0.35f;

}  // namespace

void TargettingSystem::Follow(battle::client::Targeting& targeting) {
  targeting.OnTarget.Add(this, &TargettingSystem::Target);
  targeting.OnUntarget.Add(this, &TargettingSystem::Untarget);
  targeting.OnSelectionChanged.Add(this, &TargettingSystem::ShowSelection);
  battle::CombatSystem::I().OnReset.Add(this, &TargettingSystem::UntargetAll);
}

void TargettingSystem::Target(ActorRef target) {
  if (!target || target->GetIsDead() || target->CharacterType == ZarnCharacterType::None) return;
  // Keeps one marker per actor. Untarget removes just the first match, so a second marker for the
  // same actor would be left behind.
  if (std::ranges::any_of(m_Markers, [&](const Marker& m) { return target == m.Actor.Get(); }))
    return;
  // None was ruled out above, so every type other than Enemy gets the ally marker.
  const bool isEnemy = target->CharacterType == ZarnCharacterType::Enemy;
  m_Markers.push_back(
      Take(*target, isEnemy ? "TargettingObjectPrefabEnemy" : "TargettingObjectPrefabAlly"));
  target->OnActorSelected(true);
}

void TargettingSystem::Untarget(ActorRef target) {
  const auto marker =
      std::ranges::find_if(m_Markers, [&](const Marker& m) { return target == m.Actor.Get(); });
  // A null target could match a marker whose actor is gone, so it is refused here, and
  // OnLateUpdate clears such markers.
  if (!target || marker == m_Markers.end()) return;
  ReturnObject(*marker);
  m_Markers.erase(marker);
  // While the ring still belongs to this actor, it stays selected even though it is no longer
  // aimed at.
  if (target != m_TargetIndicator.Actor.Get()) target->OnActorSelected(false);
}

// Leaves the ring alone, which is up to ShowSelection and OnLateUpdate.
void TargettingSystem::UntargetAll() {
  for (Marker& marker : m_Markers) ReturnObject(marker);
  m_Markers.clear();
}

void TargettingSystem::ShowSelection(ActorRef selected) {
  // The old ring goes back first, also when nothing is selected now, because the assignment below
  // would otherwise lose its object.
  ReturnObject(m_TargetIndicator);
  if (!selected) return;
  const bool isAlly = battle::ObjectManager::IsSameParty(battle::LocalCharacter(), selected);
  m_TargetIndicator = Take(*selected, isAlly ? "SelectIndicatorAlly" : "SelectIndicatorEnemy");
}

void TargettingSystem::OnLateUpdate() {
  if (m_TargetIndicator.Object && !Place(m_TargetIndicator, RingHeight))
    ReturnObject(m_TargetIndicator);
  // Runs backwards, so that erasing an entry moves only those already handled. The index is tested
  // before it is decremented, so an empty list ends the loop at once.
  for (std::size_t index = m_Markers.size(); index-- > 0;) {
    if (Place(m_Markers[index], MarkerHeight)) continue;
    // The actor has to be read before ReturnObject, which resets the marker.
    battle::VornActorBase* actor = m_Markers[index].Actor.Get();
    ReturnObject(m_Markers[index]);
    m_Markers.erase(m_Markers.begin() + std::ptrdiff_t(index));
    if (actor) actor->OnActorSelected(false);
  }
}

TargettingSystem::Marker TargettingSystem::Take(battle::VornActorBase& actor,
                                                const std::string& name) {
  // A prefab is added to the pool when its name is first needed, for example
  // "Prefab/Indicator/SelectIndicatorAlly" under "SelectIndicatorAlly".
  if (!Pools::Contain(ObjectType::UI, name))
    Pools::Add(ObjectType::UI, "Prefab/Indicator/" + name, name);
  return {&actor, Pools::Get(ObjectType::UI, name, &GetObject())};
}

bool TargettingSystem::Place(Marker& marker, float height) {
  const battle::VornActorBase* actor = marker.Actor.GetActive();
  if (!actor || actor->GetIsDead()) return false;
  // With a living actor but no object there is nothing to place, yet the marker stays listed.
  if (!marker.Object) return true;
  marker.Age += engine::Time::Delta();
  // Larger bodies enlarge the marker, but smaller ones do not shrink it: a radius of 0.7 gives 2,
  // and 0.2 gives 1. For the radius of 0.7 the scale is 3.2 at first, 2.6 after 0.06 seconds and 2
  // after 0.12.
  const float scale = std::max(actor->ActorRadius() / TemplateRadius, 1.0f) *
                      engine::Lerp(StartScale, 1, marker.Age / CloseInSeconds);
  marker.Object->SetPlacement(actor->Position() + engine::Vector3::Up * height,
                              engine::Quaternion::Euler(0, marker.Age * DegreesPerSecond, 0));
  marker.Object->SetLocalScale({scale, 1, scale});
  // An invisible actor hides its marker without losing it, and Age runs on meanwhile.
  marker.Object->SetActive(actor->Dynamic().IsVisible);
  return true;
}

void TargettingSystem::ReturnObject(Marker& marker) {
  if (marker.Object) Pools::Return(ObjectType::UI, marker.Object);
  // Forgetting the object means that a second call cannot return it twice.
  marker = {};
}

}  // namespace presentation
