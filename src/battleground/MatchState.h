#pragma once

#include <cstdint>

#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct UserData;
}  // namespace net

namespace battleground {

// What the parts of the battle client share about the match, beyond the user cache.
struct MatchState {
  engine::Shared<net::UserData> myDetail;  // The user at this device, also while watching others.
  net::ZarnMatchType m_MatchType = net::ZarnMatchType::None;
  int32_t MapId = 0;
  bool m_IsLoggedIn = false;  // The own or watched character stands and the HUD is up.

  static bool IsOver();
  // Before the drop, when hits do no harm.
  static bool IsSparring(net::MatchTimeState state) {
    return state < net::MatchTimeState::Parachute;
  }
};

}  // namespace battleground
