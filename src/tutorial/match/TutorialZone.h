#pragma once

#include "engine/core/Component.h"
#include "framework/events/ZarnDomainEventSystem.h"
#include "tutorial/flow/TutorialEvents.h"

namespace presentation {
class VornPlayzoneSystemClient;
}

namespace tutorial {

// Moves the safe zone for the tutorial's steps, and damages the player outside of it. MatchClock
// shows the countdown.
class TutorialZone : public engine::Tracked,
                     public framework::ZarnIDomainEventHandler<SetupPlayZoneEvent>,
                     public framework::ZarnIDomainEventHandler<SetPlayZoneCircleEvent>,
                     public framework::ZarnIDomainEventHandler<ShrinkPlayZoneEvent> {
 public:
  using DomainEvents =
      framework::DomainEventList<SetupPlayZoneEvent, SetPlayZoneCircleEvent, ShrinkPlayZoneEvent>;

  explicit TutorialZone(presentation::VornPlayzoneSystemClient& playZone);
  void Update();
  void Handle(const SetupPlayZoneEvent& event) override { m_Harm = event; }
  void Handle(const SetPlayZoneCircleEvent& event) override;
  void Handle(const ShrinkPlayZoneEvent& event) override;

 private:
  void SetOutside(bool isOutside);

  presentation::VornPlayzoneSystemClient& m_PlayZone;
  SetupPlayZoneEvent m_Harm;
  float m_CachedTime = 0;  // seconds since the last damage
  bool m_IsOutside = false;
};

}  // namespace tutorial
