#pragma once

#include "framework/events/ZarnDomainEventSystem.h"
#include "hall/HallFeature.h"
#include "tutorial/flow/OnboardingEvents.h"

namespace hall {

// The hall's part in the tour for newcomers: it starts it, opens features as the tour goes on, and
// lets the player go where it cannot.
class OnboardingFeature
    : public HallFeature,
      public framework::ZarnIDomainEventHandler<tutorial::OnboardingBaseEvent>,
      public framework::ZarnIDomainEventHandler<tutorial::OnboardingStatusEvent>,
      public framework::ZarnIDomainEventHandler<tutorial::OnboardingUnlockFeatureEvent> {
 public:
  using DomainEvents =
      framework::DomainEventList<tutorial::OnboardingBaseEvent, tutorial::OnboardingStatusEvent,
                                 tutorial::OnboardingUnlockFeatureEvent>;

  // There is no tour any more; true if it was given up.
  engine::Event<bool> OnOver;

  // Learns where the tour is to go on, if there is one.
  engine::Routine AskForIndex();
  // Starts the tour, or raises OnOver at once.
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
  // Begins at the last checkpoint again, from wherever the player is.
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

  bool m_IsWaiting = false;  // for the index
  bool m_IsTouring = false;  // The tour has begun in this stay, and is not over.
  engine::RoutineHandle m_Return;
};

}  // namespace hall
