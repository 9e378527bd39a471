#pragma once

#include <memory>

#include "framework/layers/VornBaseController.h"
#include "hall/HallScene.h"
#include "hall/LoadingReport.h"
#include "hall/SessionResume.h"

namespace hall {

class HallFeature;
struct Hall;
enum class JoinReason;

// The scene controller of the community hall, where players meet between matches. It controls the
// start and the end of a visit. The parts and features of Hall do the work.
class VornControllerCommunityHall : public framework::VornBaseController {
 public:
  VornControllerCommunityHall();
  ~VornControllerCommunityHall() override;

  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;
  bool OverrideLoading() const override { return true; }
  // For the practice room, when the change of layers is complete. With the flag, a match was found
  // there and starts after the delay in seconds.
  void Init(bool isLobby, int32_t delayTime);

  // None before the start-up and after the shut-down.
  Hall* GetHall() const { return m_Hall.get(); }
  // True when the loading screen has closed.
  bool IsEntered() const { return m_IsEntered; }

  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnQuit() override;

  FIELDS(BASE(VornBaseController), m_Scene)

 private:
  engine::Routine CreateScreens();
  void InitLoadCommunityHall() { StartRoutine(LoadCommunityHall()); }
  engine::Routine LoadCommunityHall();
  engine::Routine LoadPlayers(bool isReconnect);
  void Enter();
  void StartLoginFlow(bool hasSkippedTour);
  void OnJoined(JoinReason reason);
  void OnReleased();
  template <class... Args>
  void TellFeatures(void (HallFeature::*hook)(Args...), std::type_identity_t<Args>... args);

  HallScene m_Scene;
  std::unique_ptr<Hall> m_Hall;
  SessionResume m_Resume;
  LoadingReport m_Report;
  bool m_IsInit = false;
  bool m_HasRoom = false;
  bool m_IsEntered = false;
  // The player has joined again on the way to a match. The hall is loaded if that falls through.
  bool m_IsOutdated = false;
};

}  // namespace hall
