/*
 * Declares the receiver for the events with which tutorial steps change the match. The base
 * classes, the DomainEvents list and the Handle overrides name the same events, so a new event has
 * to be added to all three.
 */
#pragma once

#include "framework/events/ZarnDomainEventSystem.h"
#include "tutorial/flow/TutorialEvents.h"

namespace presentation {
class ParticleEffect;
}

namespace tutorial {

class OfflineSession;

// Adds the characters, monsters, loot and markers for the tutorial's steps to the match, and
// prevents the death of the player's party.
class TutorialCast : public engine::Tracked,
                     public framework::ZarnIDomainEventHandler<SpawnCharacterEvent>,
                     public framework::ZarnIDomainEventHandler<SpawnMonsterEvent>,
                     public framework::ZarnIDomainEventHandler<SpawnRewardEvent>,
                     public framework::ZarnIDomainEventHandler<SetTargetEvent>,
                     public framework::ZarnIDomainEventHandler<ChangeClassEvent>,
                     public framework::ZarnIDomainEventHandler<AirdropNotificationEvent> {
 public:
  using DomainEvents =
      framework::DomainEventList<SpawnCharacterEvent, SpawnMonsterEvent, SpawnRewardEvent,
                                 SetTargetEvent, ChangeClassEvent, AirdropNotificationEvent>;

  // Registers for the events at once. The session is not copied and must outlive this object.
  explicit TutorialCast(OfflineSession& session);
  // Anyone but an enemy is also added to the session's party.
  void Handle(const SpawnCharacterEvent& event) override;
  void Handle(const SpawnMonsterEvent& event) override;
  void Handle(const SpawnRewardEvent& event) override;
  // IsSet decides between placing the marker and removing it.
  void Handle(const SetTargetEvent& event) override;
  void Handle(const ChangeClassEvent& event) override;
  void Handle(const AirdropNotificationEvent& event) override;

 private:
  OfflineSession& m_Session;
  // The looping marker of the present target, or none. It is returned when the next target event
  // arrives.
  engine::Ref<presentation::ParticleEffect> m_TargetEffect;
};

}  // namespace tutorial
