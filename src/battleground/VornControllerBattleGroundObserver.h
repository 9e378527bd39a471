#pragma once

#include <memory>

#include "battleground/VornControllerBattleGround.h"
#include "engine/reflect/Fields.h"

namespace battleground {
class MatchSession;
class ObserverSide;
}  // namespace battleground

namespace battleground {

// The controller of a match that the user only watches.
class VornControllerBattleGroundObserver : public VornControllerBattleGround {
 public:
  VornControllerBattleGroundObserver();
  ~VornControllerBattleGroundObserver() override;

  FIELDS(BASE(VornControllerBattleGround))

 private:
  void InitializeExtends(MatchSession& session) override;
  void ShutdownExtends() override;

  std::unique_ptr<ObserverSide> m_Observer;
};

}  // namespace battleground
