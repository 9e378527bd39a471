#pragma once

namespace net {
struct StartGameBroadcast;
}

namespace social {

// The match to which the lobby has called the player. It is stored on the device until the player
// is done with it, so that the next hall leads there from wherever the call was missed.
class OngoingMatch {
 public:
  // Whether the player has a match.
  static bool Exists();
  // Whether this is the player's match.
  static bool Is(const net::StartGameBroadcast& start);
  // Stores the match. Returns false if the player is done with it; the lobby has missed that, and
  // is told again.
  static bool Begin(const net::StartGameBroadcast& start);
  // The player has a result, has left, or cannot get into the match.
  static void Finish();
};

}  // namespace social
