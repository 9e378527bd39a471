#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "framework/events/ZarnDomainEventSystem.h"
#include "tutorial/flow/TutorialEvents.h"
#include "tutorial/flow/VornTutorialManager.h"
#include "tutorial/timeline/TimelineEvents.h"

namespace engine {
class AudioClip;
}

namespace presentation {
class AnimationCallback;
}

namespace tutorial {

class OfflineSession;
class TutorialStage;

// Runs the phases of the tutorial: prologue, warp, lessons, result and epilogue.
class TutorialPhases : public engine::Component,
                       public framework::ZarnIDomainEventHandler<RunTutorialStepEvent>,
                       public framework::ZarnIDomainEventHandler<FinishPlayingTimelineEvent> {
 public:
  using DomainEvents = framework::DomainEventList<RunTutorialStepEvent, FinishPlayingTimelineEvent>;

  engine::Event<int32_t> OnLesson;  // announces a lesson before it begins
  engine::Event<int32_t> OnLessonDone;
  engine::Event<> OnResult;  // the lessons have ended
  engine::Event<> OnEnd;

  // The local character must exist, and the session must last until Stop. The loading screen closes
  // when the hall is visible.
  void Start(OfflineSession& session);
  // Stops everything, in any phase.
  void Stop();
  // Reports to the analytics service which lesson is skipped, if one is running.
  void ReportSkip() const;
  engine::Routine Shutdown();
  VornTutorialManager& Manager() const { return *m_TutorialManager; }

  void Handle(const RunTutorialStepEvent& event) override;
  void Handle(const FinishPlayingTimelineEvent& event) override;

  FIELDS(m_TutorialManager, m_Stage, m_SpawnCharacterArray, m_SetupState, m_TutorialStates,
         m_EpilogueState, m_ResultAnimation, m_ResultBlackBG, m_PrologueBgm, m_TutorialBgm,
         m_EpilogueBgm)

 private:
  using State = VornTutorialManager::State;

  engine::Routine PlayPrologue();
  engine::Routine PlayDropout();
  engine::Routine OnEndDropout();
  void OnContinueToTutorial();
  void ShowResult();
  engine::Routine PlayEpilogue();
  // None if the id does not belong to one of the main states.
  State FindState(int32_t id) const;

  engine::Ref<VornTutorialManager> m_TutorialManager;
  engine::Ref<TutorialStage> m_Stage;
  std::vector<SpawnCharacterEvent> m_SpawnCharacterArray;  // the rest of the player's party
  State m_SetupState;
  std::vector<State> m_TutorialStates;
  State m_EpilogueState;
  engine::Ref<presentation::AnimationCallback> m_ResultAnimation;
  engine::Ref<engine::Object> m_ResultBlackBG;
  engine::Shared<engine::AudioClip> m_PrologueBgm;
  engine::Shared<engine::AudioClip> m_TutorialBgm;
  engine::Shared<engine::AudioClip> m_EpilogueBgm;

  engine::Ref<OfflineSession> m_Session;
  bool m_IsInPrologue = false;
  bool m_IsSetUp = false;
};

}  // namespace tutorial
