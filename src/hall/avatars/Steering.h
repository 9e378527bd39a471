#pragma once

#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/map/MoveRecords.h"

namespace hall {

// Sends the joystick's direction to the lobby. The own avatar walks when the lobby says so, like
// all others; only without a server does it walk by itself.
class Steering : public engine::Tracked {
 public:
  Steering();

  // Sends every direction, changed or not, but of several stops only the first.
  void NavigateCallback(engine::Vector2 direction, bool isAutoNavigated);
  // For scripts: steers only when the direction changes.
  void NavigationTo(engine::Vector2 direction);

 private:
  engine::Ref<net::User::Manager> m_UserManager;
  net::MoveCommandRequest m_MoveRequest;  // holds the direction that was sent last
  engine::Vector2 m_LockDirection;
};

}  // namespace hall
