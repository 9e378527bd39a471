/*
 * Tracks the actors inside a hiding place through trigger callbacks, hides them, and reveals the
 * enemies while a living ally is inside. The static queries instead ask physics which places an
 * actor touches, and IsShared then reads their visitor lists.
 */
#include "battle/world/hiding/HidingArea.h"

#include <algorithm>
#include <array>
#include <span>

#include "battle/actors/VornActorBase.h"
#include "engine/core/Layers.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

REGISTER_CLASS(HidingArea, "Zarn.Vorn.Map.HidingArea");

namespace {

engine::Ref<VornActorBase> ActorOf(const engine::Collider& collider) {
  const engine::Object& object = collider.GetObject();
  return object.Tag() == "Actor" ? object.GetComponent<VornActorBase>() : nullptr;
}

using Volumes = std::array<engine::Ref<engine::Collider>, 8>;

// The span points into the caller's array, which must outlive it. At most eight places are
// considered.
std::span<const engine::Ref<engine::Collider>> Find(const VornActorBase& actor, Volumes& volumes) {
  const int count =
      engine::Physics::OverlapSphere(actor.Position(), actor.ActorRadius(),
                                     engine::LayerMask(engine::LayerIndex("HidingArea")), volumes);
  return std::span(volumes).first(std::size_t(count));
}

}  // namespace

bool HidingArea::Covers(const VornActorBase& actor) {
  Volumes volumes;
  return !Find(actor, volumes).empty();
}

bool HidingArea::IsShared(const VornActorBase& actor, int32_t partyId) {
  Volumes volumes;
  return std::ranges::any_of(Find(actor, volumes), [&](const auto& volume) {
    const auto area = volume->GetObject().template GetComponent<HidingArea>();
    return area && std::ranges::any_of(area->m_Visitors, [&](const Visitor& visitor) {
             // The dead stay in the list until they leave, so they are ruled out here.
             return visitor.Actor && !visitor.Actor->GetIsDead() &&
                    visitor.Actor->PartyId() == partyId;
           });
  });
}

void HidingArea::OnTriggerEnter(engine::Collider& other) {
  const engine::Ref<VornActorBase> actor = ActorOf(other);
  if (!actor || !IsEnabled()) return;
  const bool isEnemy = actor->CharacterType == framework::ZarnCharacterType::Enemy;
  // On the server, a monster stays hidden, because IsShared tells who sees it.
  const bool isRevealed = isEnemy && (actor->IsCharacter() || !framework::IsServer());
  m_Visitors.push_back({actor, isRevealed, !isEnemy && !actor->GetIsDead()});
  actor->OnDead.Add(this, &HidingArea::OnDead);
  actor->SetHidingInHidingArea(true);
  // Runs after the visitor is added, so it serves both an ally who joins enemies and an enemy who
  // joins an ally.
  if (HasAlly()) SetEnemiesHiding(false);
}

void HidingArea::OnTriggerExit(engine::Collider& other) {
  const engine::Ref<VornActorBase> actor = ActorOf(other);
  const auto visitor = std::ranges::find(m_Visitors, actor, &Visitor::Actor);
  // A null actor could match a visitor whose reference is empty.
  if (!actor || visitor == m_Visitors.end()) return;
  // Must precede the erase, which would invalidate the entry.
  StopSharing(*visitor);
  m_Visitors.erase(visitor);
  actor->OnDead.RemoveAll(this);
  actor->SetHidingInHidingArea(false);
}

void HidingArea::OnDead(engine::Ref<VornActorBase> actor, engine::Ref<VornActorBase>) {
  const auto visitor = std::ranges::find(m_Visitors, actor, &Visitor::Actor);
  if (visitor != m_Visitors.end()) StopSharing(*visitor);
}

void HidingArea::OnDisable() {
  // Empties the list first, so nothing called in the loop can change what it walks.
  for (const Visitor& visitor : std::exchange(m_Visitors, {})) {
    if (!visitor.Actor) continue;
    visitor.Actor->OnDead.RemoveAll(this);
    visitor.Actor->SetHidingInHidingArea(false);
  }
}

void HidingArea::StopSharing(Visitor& visitor) {
  // Clears the flag before HasAlly looks, or the visitor would count itself. With two allies, only
  // the second to leave or die hides the enemies again. An ally who died and then leaves changes
  // nothing.
  if (std::exchange(visitor.IsAlly, false) && !HasAlly()) SetEnemiesHiding(true);
}

bool HidingArea::HasAlly() const {
  return std::any_of(m_Visitors.begin(), m_Visitors.end(),
                     [](const Visitor& visitor) { return visitor.IsAlly && visitor.Actor; });
}

void HidingArea::SetEnemiesHiding(bool isHiding) {
  for (const Visitor& visitor : m_Visitors) {
    // Monsters on the server have IsEnemy false, so they are passed over.
    if (visitor.IsEnemy && visitor.Actor) visitor.Actor->SetHiding(isHiding);
  }
}

}  // namespace battle
