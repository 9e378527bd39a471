#pragma once

#include "framework/events/ZarnDomainEventSystem.h"
#include "hall/HallFeature.h"
#include "tutorial/flow/OnboardingEvents.h"

namespace hall {

// The hall's part in the tour for new players: it starts the tour, unlocks features as the tour
// continues, and lets the player skip it if it cannot continue.
class OnboardingFeature
    : public HallFeature,
      public framework::ZarnIDomainEventHandler<tutorial::OnboardingBaseEvent>,
      public framework::ZarnIDomainEventHandler<tutorial::OnboardingStatusEvent>,
      public framework::ZarnIDomainEventHandler<tutorial::OnboardingUnlockFeatureEvent> {
 public:
  using DomainEvents =
      framework::DomainEventList<tutorial::OnboardingBaseEvent, tutorial::OnboardingStatusEvent,
                                 tutorial::OnboardingUnlockFeatureEvent>;

  // There is no tour, or it has ended. True if it was skipped.
  engine::Event<bool> OnOver;
  // The tour starts again at its last checkpoint, which expects a newly loaded hall. Screens close,
  // and must forget what the player has begun in them.
  engine::Event<> OnStartAnew;

  // Asks the lobby for the checkpoint at which the tour continues.
  engine::Routine AskForIndex();
  // Starts the tour. If there is none, it raises OnOver at once.
  void Begin();

  void Start() override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void Stop() override;

  void Handle(const tutorial::OnboardingBaseEvent& evt) override;
  void Handle(const tutorial::OnboardingStatusEvent& evt) override;
  void Handle(const tutorial::OnboardingUnlockFeatureEvent& evt) override;

 private:
  void OnBoardingResponse(bool success, int32_t index);
  // Restarts at the last checkpoint, wherever the player is.
  void StartAnew();
  engine::Routine StartAnewAfterMatch();

  void OnAcceptQuestReward(int32_t questId);
  void OnUpdateOnboardingStep(bool success, int32_t index);

  void WarningOnboarding();
  void SendRequestSkipOnboarding();
  void OnResponseSkipOnboarding(bool success, int32_t index);
  void SkipOnboarding();
  // The account says again what is unlocked.
  void OnboardingFinish(bool hasSkipped);

  bool m_IsWaiting = false;  // for the checkpoint
  bool m_IsTouring = false;  // the tour is running in this visit
  int m_Warning = 0;         // the error that the tour has shown last
  engine::RoutineHandle m_Return;
};

}  // namespace hall
