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

// Shows a new player around, over the game's own screens. The lobby keeps how far the player has
// come, as an index in the user's cache; a scene starts or continues the tour, and hears of it by
// the events of OnboardingEvents.h.
class VornOnboardingSystem : public framework::ZarnSingleton<VornOnboardingSystem> {
 public:
  using Answer = engine::Callback<bool, int32_t>;

  // How it last ended or paused.
  OnboardingStatus Status() const { return m_Status; }

  // Tells the lobby how far the player has come, or with -1 only asks. Without an answer it calls
  // back after a while all the same, with the index that is known.
  void SetOnboardingStep(Answer callback, int32_t step);
  // The same for the main quest at this place of their list, which has been paid.
  void SendOnboardingStepQuestAccept(Answer callback, int questIndex);
  // The features that are open at an index, as ui::FeatureType.
  engine::List<int32_t> GetUnlockFeatureByIndexOnboarding(int32_t index) const;

  // From the last checkpoint on. Without one for the player's index, the tour is over.
  void CheckOnboardingStep(OnboardingScene scene);
  // From the step at which another scene has left it.
  void ContinueOnboarding(OnboardingScene scene);
  // The scene is being left: nothing of the tour stays on the display.
  void Rest();

  void Init() override;

 private:
  using Place = VornOnboardingStateFlow::Place;

  void RequestCheckPoint(int32_t step) const;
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
  int m_RunCount = 0;  // recognises a blocker that comes when the scene has been left
  Answer m_OnboardingCallback;
  // Whoever asks shows that it waits, and goes on without an answer.
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
};

}  // namespace tutorial
