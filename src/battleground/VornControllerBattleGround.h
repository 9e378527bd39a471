#pragma once

#include <memory>

#include "battleground/BattleLayer.h"
#include "battleground/LoadingProgress.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "tutorial/flow/VornOnboardingStep.h"

namespace battleground {
class MatchSession;
class MatchView;
}  // namespace battleground

namespace net {
struct UserData;
}  // namespace net

namespace battleground {

// The scene controller of a match on the client. It builds the session behind the loading screen,
// and removes everything when the match ends. The two derived classes add the player's or the
// observer's side.
class VornControllerBattleGround : public BattleLayer {
 public:
  VornControllerBattleGround();
  ~VornControllerBattleGround() override;

  void Init(engine::Shared<net::UserData> userData) override;
  engine::Routine Initialize() override;
  engine::Routine Shutdown() override;
  // The back key opens the menu of the match.
  bool EscapeLayer() override;
  void OnUpdate() override;

  // Null before the start-up and after the shut-down.
  MatchSession* Session() const { return m_Session.get(); }

  FIELDS(BASE(BattleLayer), m_View)

  // Removes what every kind of match leaves at its end, with or without a server.
  static void RemoveActors();
  static void RemoveManagers();

 protected:
  // Called when the common screens have been requested, and before the session ends.
  virtual void InitializeExtends(MatchSession& session) = 0;
  virtual void ShutdownExtends() = 0;

 private:
  static void InitializeSystem();
  // Continues the tour for new players during and after the battle.
  static void CheckOnboarding(tutorial::OnboardingScene scene);
  static void ForgetEarlierMatch();

  engine::Ref<MatchView> m_View;
  LoadingProgress m_Progress;
  std::unique_ptr<MatchSession> m_Session;
};

}  // namespace battleground
