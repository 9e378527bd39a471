#pragma once

#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"
#include "online/requests/RequestGuard.h"
#include "tutorial/flow/OnboardingEvents.h"
#include "tutorial/flow/VornOnboardingManager.h"
#include "tutorial/flow/VornOnboardingStateFlow.h"

namespace net {
struct OnboardingStepResponse;
}
namespace ui {
class VornLayerBlockUI;
}

namespace tutorial {

// The guided tour for new players in the game's own screens. The lobby stores the player's progress
// as an index, which is also in the user cache. A scene starts or continues the tour, and receives
// the events in OnboardingEvents.h.
class VornOnboardingSystem : public framework::ZarnSingleton<VornOnboardingSystem> {
 public:
  using Answer = engine::Callback<bool, int32_t>;

  // How the tour has last ended or paused.
  OnboardingStatus Status() const { return m_Status; }

  // Sends the player's progress to the lobby. With -1, it only asks for it. If there is no answer
  // after some time, it calls back with the known index.
  void SetOnboardingStep(Answer callback, int32_t step);
  // The same after the reward of a main quest was collected. The index is the quest's position in
  // their list.
  void SendOnboardingStepQuestAccept(Answer callback, int questIndex);
  // The features that are unlocked at this index, as ui::FeatureType.
  engine::List<int32_t> GetUnlockFeatureByIndexOnboarding(int32_t index) const;

  // Starts at the last checkpoint. If there is none for the player's index, the tour is over.
  void CheckOnboardingStep(OnboardingScene scene);
  // Continues at the step at which it left another scene.
  void ContinueOnboarding(OnboardingScene scene);
  // Call it when the scene ends. Removes everything of the tour from the screen.
  void Rest();

  void Init() override;

 private:
  using Place = VornOnboardingStateFlow::Place;

  void OnStepResponse(const engine::Shared<net::OnboardingStepResponse>& response);
  void Reach(int32_t index) const;
  void RunState(OnboardingScene scene, Place place);
  void Block(bool isBlocked);
  void Pause(OnboardingStatus status);

  void OnStepRun(std::size_t state, std::size_t step);
  void OnStepEnd(std::size_t state, std::size_t step);
  void OnAllStatesComplete();

  OnboardingStatus m_Status = OnboardingStatus::None;
  engine::Ref<VornOnboardingManager> m_VornOnboardingManager;
  engine::Shared<VornOnboardingStateFlow> m_OnboardingStateFlow;
  engine::Ref<ui::VornLayerBlockUI> m_LayerBlockUI;
  int m_RunCount = 0;  // increases with each run, to ignore a blocker that is created too late
  Answer m_OnboardingCallback;
  // Without handlers, because the caller shows that it waits, and continues without an answer.
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
};

}  // namespace tutorial
