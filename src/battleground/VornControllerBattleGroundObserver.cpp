/*
 * Adds the observer's side to the common match controller: it is created on the session when the
 * base class starts up, and released when that shuts down.
 */
#include "battleground/VornControllerBattleGroundObserver.h"

#include "battleground/MatchSession.h"
#include "battleground/ObserverSide.h"
#include "engine/reflect/Describe.h"

namespace battleground {

REGISTER_CLASS(VornControllerBattleGroundObserver,
               "Zarn.Vorn.Controller.BattleGround.Client.VornControllerBattleGroundObserver");

VornControllerBattleGroundObserver::VornControllerBattleGroundObserver() = default;
VornControllerBattleGroundObserver::~VornControllerBattleGroundObserver() = default;

void VornControllerBattleGroundObserver::InitializeExtends(MatchSession& session) {
  m_Observer = std::make_unique<ObserverSide>(session);
}

// The base class destroys the session right after this call, so the side must go now.
void VornControllerBattleGroundObserver::ShutdownExtends() {
  m_Observer.reset();
}

}  // namespace battleground
