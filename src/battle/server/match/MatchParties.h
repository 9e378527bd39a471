#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "battle/server/match/MatchData.h"
#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Event.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/gameplay/PartyGameData.h"
#include "net/protocol/gameplay/PlaceKey.h"

namespace battle::server {

// A user in the supervisor's list.
struct DataMemberParty {
  engine::Shared<net::UserGameData> UserGameData;
  int32_t RoomId = 0;
  uint8_t OrderMember = 0;  // The place in the party, from 1.
  net::EnterMode PlayerState = {};
};

// The parties of players and of observers, as last received from the supervisor. It cannot change
// the parties of players once the parachute phase has begun.
class MatchParties {
 public:
  using Party = engine::Shared<net::PartyGameData>;
  using Store = engine::OrderedMap<int32_t, Party>;  // by room id

  // A user is no longer listed in its party.
  engine::Event<int32_t> OnUserLeft;

  MatchParties(const MatchData& match, const Roster& roster);

  // Parties that are missing from the list stay as they are. An empty list removes all parties.
  void Apply(const engine::List<Party>& parties);
  // Adds a member to a party of players, in any state of the match. Creates the party if there is
  // none.
  void AddMember(int32_t roomId, const engine::Shared<net::UserGameData>& member);

  const Store& Players() const { return m_PartyDataList; }
  const Store& Observers() const { return m_ObserverPartyDataDict; }
  std::vector<int32_t> ObserverIds() const;
  uint8_t ObserverNumber() const { return uint8_t(m_ObserverPartyDataDict.Count()); }
  // Searches the parties of players first.
  std::optional<DataMemberParty> GetDataMemberPartyByUserId(int32_t userId) const;
  bool IsObserver(int32_t userId) const;
  // The key that the user's game must name. 0 if the supervisor has sent none.
  net::PlaceKey PlaceKeyOf(int32_t userId) const;
  bool HasPlaceKeys() const { return !m_PlaceKeys.empty(); }
  // Whether the map system knows the party. Observers who have the same room id as a party of
  // players are left out, because they would count as team mates.
  bool IsOnMap(int32_t roomId, net::EnterMode mode) const;
  static std::vector<int32_t> UserIdsOf(const net::PartyGameData& party);

  // All parties of players as the map system knows them, to one user or to everybody.
  void SendAllPartyInfoBroadcast(std::optional<int32_t> userId) const;

 private:
  void SetParties(const engine::List<Party>& parties, net::EnterMode mode);
  void SetParty(const Party& party, Store& store);
  void StoreParty(const Party& party, Store& store, const engine::List<int32_t>& leaving);
  void RemapPartyIndex(const std::vector<int32_t>& userIds) const;
  void BroadcastPartyInfo(int32_t partyId, const std::vector<int32_t>& userIds,
                          const engine::List<int32_t>& leaving) const;

  const MatchData& m_Match;
  const Roster& m_Roster;
  PlayerChannel m_GamePlay;
  engine::Ref<VornMapSystem> m_MapSystem;
  Store m_PartyDataList;
  Store m_ObserverPartyDataDict;
  std::unordered_map<int32_t, net::PlaceKey> m_PlaceKeys;  // by user id
};

}  // namespace battle::server
