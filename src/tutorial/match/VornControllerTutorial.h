#pragma once

#include <memory>
#include <optional>

#include "framework/layers/VornBaseController.h"
#include "tutorial/match/TutorialCast.h"
#include "tutorial/match/TutorialPhases.h"
#include "tutorial/match/TutorialZone.h"

namespace battleground {
class MatchView;
}

namespace net {
struct OnboardingStepResponse;
}

namespace ui {
class VornLayerDownload;
class VornLayerNPCDialog;
class VornLayerPopupBanner;
class VornLayerTutorial;
}  // namespace ui

namespace tutorial {

// The controller of the tutorial, a scripted first match. It runs the phases in an offline session,
// informs the lobby when a new player has finished or skipped them, and leads on to the hall.
class VornControllerTutorial : public framework::VornBaseController {
 public:
  VornControllerTutorial();
  ~VornControllerTutorial() override;

  // None before the start and after the end.
  OfflineSession* Session() const { return m_Session.get(); }
  VornTutorialManager& Manager() const { return m_Phases->Manager(); }

  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;
  bool OverrideLoading() const override { return true; }
  bool EscapeLayer() override;
  void OnUpdate() override;

  FIELDS(BASE(VornBaseController), m_View, m_Phases, m_MapAsset, m_MapSize, m_WeaponId,
         m_StartTutorialPoint, m_StartTutorialAngle)

 private:
  void AddScreens();
  engine::Routine ShowPatch();
  engine::Routine PostInit();
  void ListLessons();
  void Skip();
  void CompleteTutorial();
  void OnOnboardingStepResponse(const net::OnboardingStepResponse& response);
  void GoToNextLayer();

  engine::Ref<battleground::MatchView> m_View;
  engine::Ref<TutorialPhases> m_Phases;
  std::string m_MapAsset;
  int32_t m_MapSize = 0;
  int32_t m_WeaponId = 0;
  engine::Vector3 m_StartTutorialPoint;
  float m_StartTutorialAngle = 0;

  std::unique_ptr<OfflineSession> m_Session;
  std::optional<TutorialCast> m_Cast;
  std::optional<TutorialZone> m_Zone;
  engine::Ref<ui::VornLayerNPCDialog> m_LayerNPCDialog;
  engine::Ref<ui::VornLayerPopupBanner> m_LayerPopupBanner;
  engine::Ref<ui::VornLayerTutorial> m_LayerTutorial;
  engine::Ref<framework::ZarnBaseDialog> m_LayerLessons;
  engine::Ref<ui::VornLayerDownload> m_LayerDownload;
  bool m_IsCompleted = false;
  bool m_IsLeaving = false;
};

}  // namespace tutorial
