#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/Shared.h"

namespace engine {
class Sprite;
}
namespace net {
struct UserData;
}

namespace ui {

// How ranked tiers are shown wherever players are listed. Pictures are none for a tier without a
// row or without art.
class VornLeaderboardManager {
 public:
  // 0 until the player's placement matches are over.
  static int32_t TierShown(int32_t tier, int32_t rankMatchCount);
  static engine::Shared<engine::Sprite> GetRankIcon(int32_t tier);
  static engine::Shared<engine::Sprite> GetRankFrame(int32_t tier);
  // The frame of the tier that is shown for this player.
  static engine::Shared<engine::Sprite> GetRankFrame(const net::UserData& user);
  // The first word of a tier's name: "Pen" of "Pen II". A no-break space keeps two words together.
  static std::string ClassNameOf(const std::string& tierName);
};

}  // namespace ui
