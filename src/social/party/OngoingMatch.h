#pragma once

#include <cstdint>
#include <string>

namespace net {
struct StartGameBroadcast;
}

namespace social {

// The match to which the lobby has called the player. It is kept until the player is done with it,
// so that the next hall leads there from wherever the call was missed. If the configuration allows
// it, it is also stored on the device for the next start of the game.
class OngoingMatch {
 public:
  // Whether the player has a match.
  static bool Exists();
  // Whether this is the player's match.
  static bool Is(const net::StartGameBroadcast& start);
  // Keeps the match. Returns false if the player is done with it and the lobby has missed that. A
  // player who has returned is then reported again. If the lobby repeats the call, the role stays,
  // because the room that gave it may be closed by then.
  static bool Begin(const net::StartGameBroadcast& start, bool isObserver = false);
  static bool IsObserver();
  // The game looks for this match. Meanwhile, the lobby may call the player to the next one.
  static void Enter(const std::string& ip, uint16_t port);
  // The player has a result, has left, or cannot get into the match. It may still be running.
  static void Finish();
  // The player goes to the hall. The lobby is told once for each match.
  static void Return();
  // The lobby knows everything that the game has told, or has found the next match. If it now calls
  // the player to the address of the last match, that is another match.
  static void ForgetLast();
};

}  // namespace social
