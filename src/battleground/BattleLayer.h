#pragma once

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/VornBaseController.h"

namespace net {
struct UserData;
}  // namespace net

namespace battleground {

inline constexpr const char* PlayerLayer =
    "Scene/Controller/BattleGround/Client/VornControllerBattleGroundPlayerClient";
inline constexpr const char* ObserverLayer =
    "Scene/Controller/BattleGround/Client/VornControllerBattleGroundObserverClient";

// The interface of the battle layer that the hall uses to hand a player over.
class BattleLayer : public framework::VornBaseController {
 public:
  // Call it when the change of layers is complete and the battle channel is connected.
  virtual void Init(engine::Shared<net::UserData> userData) = 0;

  // The loading screen stays until the map is loaded.
  bool OverrideLoading() const override { return true; }

  FIELDS(BASE(VornBaseController))
};

}  // namespace battleground
