#pragma once

#include <memory>

#include "battleground/VornControllerBattleGround.h"
#include "engine/reflect/Fields.h"

namespace battleground {
class MatchSession;
class PlayerSide;
}  // namespace battleground

namespace battleground {

// The controller of a match that the user plays.
class VornControllerBattleGroundPlayer : public VornControllerBattleGround {
 public:
  VornControllerBattleGroundPlayer();
  ~VornControllerBattleGroundPlayer() override;

  // Null while there is no session.
  PlayerSide* Player() const { return m_Player.get(); }

  FIELDS(BASE(VornControllerBattleGround))

 private:
  void InitializeExtends(MatchSession& session) override;
  void ShutdownExtends() override;

  std::unique_ptr<PlayerSide> m_Player;
};

}  // namespace battleground
