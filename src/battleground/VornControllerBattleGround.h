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

// The scene controller of a match on the client: builds the session behind the loading screen, and
// leaves nothing of the match behind when it ends. Its two kinds add a player's or an observer's
// side to the session.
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

  // Null before the start-up and from the shut-down on.
  MatchSession* Session() const { return m_Session.get(); }

  FIELDS(BASE(BattleLayer), m_View)

  // What every kind of match, with a server or without, clears away at its end.
  static void RemoveActors();
  static void RemoveManagers();

 protected:
  // Called once the common screens have been asked for, and before the session ends.
  virtual void InitializeExtends(MatchSession& session) = 0;
  virtual void ShutdownExtends() = 0;

 private:
  static void InitializeSystem();
  // The tour for newcomers goes on in the battle, and after it.
  static void CheckOnboarding(tutorial::OnboardingScene scene);
  static void ForgetEarlierMatch();

  engine::Ref<MatchView> m_View;
  LoadingProgress m_Progress;
  std::unique_ptr<MatchSession> m_Session;
};

}  // namespace battleground
