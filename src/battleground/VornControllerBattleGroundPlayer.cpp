/*
 * Keeps a PlayerSide alive for one match session: InitializeExtends creates it for the given
 * session and ShutdownExtends destroys it.
 */
#include "battleground/VornControllerBattleGroundPlayer.h"

#include "battleground/MatchSession.h"
#include "battleground/PlayerSide.h"
#include "engine/reflect/Describe.h"

namespace battleground {

REGISTER_CLASS(VornControllerBattleGroundPlayer,
               "Zarn.Vorn.Controller.BattleGround.Client.VornControllerBattleGroundPlayer");

// Both are defined here, where PlayerSide is a complete type, because unique_ptr needs that to
// delete it.
VornControllerBattleGroundPlayer::VornControllerBattleGroundPlayer() = default;
VornControllerBattleGroundPlayer::~VornControllerBattleGroundPlayer() = default;

void VornControllerBattleGroundPlayer::InitializeExtends(MatchSession& session) {
  m_Player = std::make_unique<PlayerSide>(session);
}

void VornControllerBattleGroundPlayer::ShutdownExtends() {
  m_Player.reset();
}

}  // namespace battleground
