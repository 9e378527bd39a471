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

// The pictures and names of ranked tiers, for all screens that list players. Pictures are none if
// the tier has no row or no asset.
class VornLeaderboardManager {
 public:
  // 0 until the player has finished the placement matches.
  static int32_t TierShown(int32_t tier, int32_t rankMatchCount);
  static engine::Shared<engine::Sprite> GetRankIcon(int32_t tier);
  static engine::Shared<engine::Sprite> GetRankFrame(int32_t tier);
  // The frame for the tier in which this player is shown.
  static engine::Shared<engine::Sprite> GetRankFrame(const net::UserData& user);
  // The first word of a tier's name: "Pen" of "Pen II". Words that are joined by a no-break space
  // count as one.
  static std::string ClassNameOf(const std::string& tierName);
};

}  // namespace ui
