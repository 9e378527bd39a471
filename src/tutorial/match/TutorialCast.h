#pragma once

#include "framework/events/ZarnDomainEventSystem.h"
#include "tutorial/flow/TutorialEvents.h"

namespace presentation {
class ParticleEffect;
}

namespace tutorial {

class OfflineSession;

// Puts the characters, monsters, loot and markers that the steps ask for into the match, and keeps
// the player's party alive.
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

  explicit TutorialCast(OfflineSession& session);
  void Handle(const SpawnCharacterEvent& event) override;
  void Handle(const SpawnMonsterEvent& event) override;
  void Handle(const SpawnRewardEvent& event) override;
  void Handle(const SetTargetEvent& event) override;
  void Handle(const ChangeClassEvent& event) override;
  void Handle(const AirdropNotificationEvent& event) override;

 private:
  OfflineSession& m_Session;
  engine::Ref<presentation::ParticleEffect> m_TargetEffect;
};

}  // namespace tutorial
