#pragma once

#include <map>
#include <unordered_map>
#include <unordered_set>

#include "battle/server/match/MatchData.h"
#include "battle/server/players/PlayerChannel.h"
#include "net/protocol/position/Position.h"

namespace net {
struct DropoutInformBroadcast;
struct DropoutInformRequest;
}  // namespace net

namespace battle::server {

class ClassChange;
class PlayableWeapons;
class PlayerItems;

// The start of the match: players choose where to land, and then all drop at once with their start
// weapons. Until their phones have shown the fall, they can neither act nor be hurt.
class Landing : public engine::Tracked {
 public:
  Landing(const MatchData& match, const Roster& roster, const PlayableWeapons& weapons,
          ClassChange& classes, PlayerItems& items);

  // Tells a player who comes back before the drop where the party wants to land.
  void RepeatChoices(const Player& player);
  // Ends the sparring, and puts every character onto the map with its weapon.
  void DropAll();
  // The same for a player who registers after the others have landed.
  void DropLate(const Player& player);
  // Call it for each request. The first one after the bots have landed shows that the player can
  // act, and ends the fall.
  bool HasLanded(const Player& player);
  // Once a frame.
  void Update();

 private:
  struct Fall {
    double LandsAt = 0;  // the game time from which the player's first request ends the fall
    double EndsAt = 0;   // the game time at which it ends without one
  };

  void OnDropoutInformRequest(const net::DropoutInformRequest& request, const Player& sender);
  void ConfirmChoice(const Player& player) const;
  net::DropoutInformBroadcast ChoiceOf(const Player& player) const;
  void EndSparring(const Player& player);
  void Land(const Player& player);
  void RandomDropPosition(const Player& player);
  void DropActor(const Player& player, const net::Position& dropPosition);
  bool IsTaken(const engine::Vector3& place) const;
  void ResponseDropout(const Player& player) const;
  void GiveStartWeapon(const Player& player);
  // Waits for so many seconds after the landing until the phone can show it.
  void BeginFall(const Player& player, float patience);
  void EndFall(const Player& player);

  const MatchData& m_Match;
  const Roster& m_Roster;
  const PlayableWeapons& m_Weapons;
  ClassChange& m_Classes;
  PlayerItems& m_Items;
  PlayerChannel m_Dropout;
  std::unordered_set<int32_t> m_DropoutDict;  // users who have landed
  std::unordered_map<int32_t, net::Position> m_DropoutPositionDict;
  std::map<int32_t, Fall> m_Falls;  // by user id
};

}  // namespace battle::server
