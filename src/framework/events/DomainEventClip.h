#pragma once

#include "engine/animation/Timeline.h"
#include "framework/events/ZarnDomainEventSystem.h"

namespace framework {

// Raises its event when the timeline plays it for the first time, and never again.
template <class T>
class DomainEventBehaviour : public engine::TimelineBehaviour {
 public:
  explicit DomainEventBehaviour(T evt) : Event(std::move(evt)) {}
  void OnEnter(const engine::TimelineMoment& moment) override {
    if (!std::exchange(m_IsExecuted, true)) ZarnDomainEventSystem::Raise<T>(Event);
  }

  T Event;

 private:
  bool m_IsExecuted = false;
};

// A timeline clip that raises an event. Each type of event needs a registered class of its own:
//   class RunTutorialStepEventClip : public DomainEventClip<RunTutorialStepEvent> {};
template <class T>
class DomainEventClip : public engine::TimelineClip {
 public:
  T Event;
  FIELDS(BASE(engine::TimelineClip), Event)

  std::unique_ptr<engine::TimelineBehaviour> CreateBehaviour() const override {
    return std::make_unique<DomainEventBehaviour<T>>(Event);
  }
};

// A track of such clips.
class DomainEventTrack : public engine::TimelineTrack {};

}  // namespace framework
