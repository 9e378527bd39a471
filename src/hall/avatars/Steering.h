#pragma once

#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/map/MoveRecords.h"

namespace hall {

// Sends the joystick's direction to the lobby. The player's avatar moves when the lobby reports it,
// like all others. Without a server it moves directly.
class Steering : public engine::Tracked {
 public:
  Steering();

  // Sends every direction, even if it has not changed. Of several stops in a row, it sends only the
  // first.
  void NavigateCallback(engine::Vector2 direction, bool isAutoNavigated);
  // For scripts: steers only when the direction changes.
  void NavigationTo(engine::Vector2 direction);

 private:
  engine::Ref<net::User::Manager> m_UserManager;
  net::MoveCommandRequest m_MoveRequest;  // last direction sent
  engine::Vector2 m_LockDirection;
};

}  // namespace hall
