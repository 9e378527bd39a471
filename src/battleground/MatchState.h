#pragma once

#include <cstdint>

#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct UserData;
}  // namespace net

namespace battleground {

// What the parts of the battle client share about the match in addition to the user cache.
struct MatchState {
  engine::Shared<net::UserData> myDetail;  // the user of this device, even while watching others
  net::ZarnMatchType m_MatchType = net::ZarnMatchType::None;
  int32_t MapId = 0;
  bool m_IsLoggedIn = false;  // the local or watched character and the HUD are ready

  static bool IsOver();
  // True before the drop, when hits do no damage.
  static bool IsSparring(net::MatchTimeState state) {
    return state < net::MatchTimeState::Parachute;
  }
};

}  // namespace battleground
