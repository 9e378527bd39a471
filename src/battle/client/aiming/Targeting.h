#pragma once

#include <vector>

#include "battle/client/aiming/Aim.h"
#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {
class Camera;
}

namespace battle::client {

// The actors that the aim would hit.
Scratch<ActorRef> FindAimed(VornActorBase& character, const Aim& aim);
// Whether an actor can remain a target of the character.
bool CanKeep(VornActorBase& target, VornActorBase& character, float range);

// The local player's targets: the actor selected by a touch, the automatic target that the last
// attack has left, and the actors that the present aim would hit.
class Targeting : public engine::Tracked {
 public:
  Ref<engine::Camera> Camera;  // the camera of the match; without it, touches select nothing

  engine::Event<ActorRef> OnSelectionChanged;  // It gets none when the selection ends.
  // An actor gets or loses its marker. The event may repeat the present state.
  engine::Event<ActorRef> OnTarget;
  engine::Event<ActorRef> OnUntarget;

  // Call these in each frame, in this order.
  void SelectTouched();
  void CheckValidSelectedTarget(VornActorBase& character);
  void UpdateTargetting(VornActorBase& character, Aim& aim);

  VornActorBase* SelectedActor() const { return m_SelectedActor.Get(); }
  // Touching the selected actor again ends the selection.
  void OnSelectActor(VornActorBase& actor);
  void ResetSelectedTarget();

  VornActorBase* AutoTargetActor() const { return m_AutoTargetActor.Get(); }
  // The automatic target is kept for a few seconds, while it stays roughly within the range.
  void SetAutoTarget(VornActorBase* actor, float range);
  void ResetAutoTarget();

  // Removes the markers of the aim.
  void ClearCachedTargetting();
  void CheckUnTargetOnTargetWarp(ActorRef actor);
  void Reset();

 private:
  void RaycastToActor(engine::Vector2 screenPosition);
  void KeepAutoTarget(VornActorBase& character);
  void Mark(std::span<const ActorRef> actors);

  ActorLife m_SelectedActor;
  ActorLife m_AutoTargetActor;
  float m_AutoTargetTime = 0;  // Seconds left.
  float m_AutoTargetRange = 0;
  ActorList m_CachedTargettingObjects;  // The actors that the aim has marked.
};

}  // namespace battle::client
