#pragma once

#include <functional>
#include <set>
#include <utility>
#include <vector>

#include "battle/server/match/MatchParties.h"
#include "engine/core/Event.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct RegisterRequest;
struct UserLeaveBroadcast;
}  // namespace net

namespace battle::server {

class MatchMap;
class PlayableWeapons;

// Admits players, observers and bots to the match, including those who return after a lost
// connection, and removes them. The supervisor's list of parties says who may enter. From then on
// the connection identifies the user.
class Registration : public engine::Tracked {
 public:
  // Raised before a player who is already in the match gets the present state.
  engine::Event<const Player&> OnReturning;
  // Raised after every admission, including repeated ones.
  engine::Event<const Player&> OnRegistered;
  // A new character stands on the map.
  engine::Event<const Player&> OnCharacterLoaded;
  // A user was removed before the match began.
  engine::Event<int32_t> OnUserRemoved;
  // Whether the party with this room id has been eliminated, so that nobody can join it any more.
  std::function<bool(int32_t)> IsPartyOut;

  Registration(MatchData& match, Roster& roster, const MatchParties& parties, const MatchMap& map,
               const PlayableWeapons& weapons);

  // The user must be in a party, and the map must be loaded.
  void Register(int32_t userId, const net::SystemAddress& address, int32_t weaponId, uint8_t level);
  // Whether the match would take this user: one who has not come yet, or one whose character lives.
  bool Expects(int32_t userId) const;
  // Answers the users who registered before the supervisor had named the map.
  void AdmitWaiting();
  // From the parachute phase on, the user's character and record are kept.
  void RemoveUser(int32_t userId);
  // Tells a player who has returned who has left since the parachute phase.
  void RepeatLeavers(const Player& player);

 private:
  void OnRegisterRequest(const engine::Shared<net::RegisterRequest>& request,
                         const net::SystemAddress& address);
  void Refuse(const net::SystemAddress& address, net::HeadlessErrorCode code) const;
  // True for everybody if the lobby hands out no keys.
  bool HasKey(const net::RegisterRequest& request) const;
  bool MayRegister(int32_t userId, const net::SystemAddress& address) const;
  // The party was eliminated before this user came.
  bool IsTooLate(int32_t userId) const;
  void Enter(const DataMemberParty& member, int32_t weaponId, uint8_t level);
  void LoadCharacter(const Player& player, const net::UserData& account);
  void ResponseGamePlayManager_Register(const Player& player, net::EnterMode mode,
                                        bool isNewObserver) const;
  void BroadcastGamePlayManager_Register(const Player& player, net::EnterMode mode) const;
  net::UserLeaveBroadcast DescribeLeaver(int32_t userId) const;
  void Forget(const Player& player);

  MatchData& m_Match;
  Roster& m_Roster;
  const MatchParties& m_Parties;
  const MatchMap& m_Map;
  const PlayableWeapons& m_Weapons;
  PlayerChannel m_GamePlay;
  engine::Ref<VornMapSystem> m_MapSystem;
  std::vector<std::pair<engine::Shared<net::RegisterRequest>, net::SystemAddress>> m_Waiting;
  std::set<int32_t> m_Leavers;  // whose characters are still there
};

}  // namespace battle::server
