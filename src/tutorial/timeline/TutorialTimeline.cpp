/*
 * Plays two parts of one director's timeline when the tutorial's events ask for them, and raises
 * an event when the director stops after the prologue was requested. The object is itself the
 * TimeMachineObject that conditional clips ask, so its IsConditionMet decides whether they act. It
 * handles events only between OnEnable and OnDisable.
 */
#include "engine/animation/Director.h"
#include "engine/animation/Tween.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "framework/events/DomainEventClip.h"
#include "tutorial/flow/VornBaseTutorialStep.h"
#include "tutorial/timeline/TimeMachine.h"
#include "tutorial/timeline/TimelineEvents.h"

namespace tutorial {

REGISTER_RECORD(RunTutorialStepEvent);

namespace {

using framework::ZarnDomainEventSystem;
using framework::ZarnIDomainEventHandler;

class RunTutorialStepEventClip : public framework::DomainEventClip<RunTutorialStepEvent> {};
REGISTER_CLASS(RunTutorialStepEventClip, "Zarn.Vorn.Tutorial.Event.RunTutorialStepEventClip");

// Plays the prologue and the epilogue, which are two parts of the same timeline. If the timeline
// starts a tutorial step, it loops until that step is complete.
class TutorialTimeline : public TimeMachineObject,
                         public ZarnIDomainEventHandler<StartPrologueEvent>,
                         public ZarnIDomainEventHandler<StartEpilogueEvent>,
                         public ZarnIDomainEventHandler<FinishTutorialStepEvent> {
 public:
  using DomainEvents =
      framework::DomainEventList<StartPrologueEvent, StartEpilogueEvent, FinishTutorialStepEvent>;

  void OnEnable() override { ZarnDomainEventSystem::RegisterDomainEventHandler(this); }
  void OnDisable() override {
    ZarnDomainEventSystem::UnregisterDomainEventHandler(this);
    // The director may already be gone when this component is disabled.
    if (m_Director) m_Director->Stopped.RemoveAll(this);
  }

  void Handle(const StartPrologueEvent&) override {
    // Nothing but OnDisable takes this listener off, so a stop during the epilogue is reported
    // too.
    m_Director->Stopped.Add(this, [](engine::Director&) {
      ZarnDomainEventSystem::Raise(FinishPlayingTimelineEvent{});
    });
    PlayFrom(m_PrologueInitialTime);
    engine::Tween::Fade(m_BlackFade, 0, FadeSeconds);
  }
  void Handle(const StartEpilogueEvent&) override {
    // The epilogue does not fade in, so the image is switched off at once and cannot cover it.
    m_BlackFade->GetObject().SetActive(false);
    PlayFrom(m_EpilogueInitialTime);
  }
  // Clips that ask for IsConditionMet do nothing from now on, so a jump back is skipped and the
  // timeline runs on. The event's step is not compared, so the end of any step counts.
  void Handle(const FinishTutorialStepEvent&) override { IsConditionMet = false; }

  FIELDS(BASE(TimeMachineObject), m_Director, m_PrologueInitialTime, m_EpilogueInitialTime,
         m_BlackFade)

 private:
  static constexpr float FadeSeconds = 1;

  void PlayFrom(float seconds) {
    m_Director->StartTime = seconds;
    m_Director->SetTime(seconds);
    m_Director->Play();
  }

  engine::Ref<engine::Director> m_Director;
  float m_PrologueInitialTime = 0;  // seconds
  float m_EpilogueInitialTime = 0;
  engine::Ref<engine::Image> m_BlackFade;
};
REGISTER_CLASS(TutorialTimeline, "Zarn.Vorn.Controller.Tutorial.TutorialTimeline");

}  // namespace
}  // namespace tutorial
