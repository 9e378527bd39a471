/*
 * Compares each list of parties with the stored one, finds out who has left, and passes the result
 * to the store, the map system, the members' order numbers and the clients. Apply and AddMember
 * both end in StoreParty, which keeps these in step; only Apply respects the phase of the match.
 * Players and observers have separate stores with the same rules, and room ids may occur in both.
 */
#include "battle/server/match/MatchParties.h"

#include <algorithm>

#include "battle/world/grid/VornMapSystem.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/player/UserFullDetail.h"

namespace battle::server {
namespace {

using Message = net::Gameplay::MessageId;
using Members = engine::List<engine::Shared<net::UserGameData>>;
using Party = MatchParties::Party;
using Store = MatchParties::Store;

Party WithoutMembers(const net::PartyGameData& party) {
  const Party copy = Party::New(party);
  // A new list, so that filling the copy does not change the received party.
  copy->UserGameDataList = Members::New();
  return copy;
}

// Combines the entries with the same room id into one party.
Store Merge(const engine::List<Party>& parties, net::EnterMode mode) {
  Store merged;
  for (const Party& party : parties) {
    // Entries that carry place keys are not parties; Apply has already read them.
    if (!party || party->PlayerState != mode || net::IsPlaceKey(*party)) continue;
    merged.Add(party->RoomId, WithoutMembers(*party));
    if (!party->UserGameDataList) continue;
    for (const auto& member : party->UserGameDataList) {
      // Members without data are dropped here, which lets the rest of this code read Data without
      // a test.
      if (member && member->Data) merged.At(party->RoomId)->UserGameDataList.Add(member);
    }
  }
  return merged;
}

// None if the party is new.
engine::List<int32_t> GetLeavingUserIds(const net::PartyGameData& party, const Store& store) {
  const Party* stored = store.Find(party.RoomId);
  if (stored == nullptr) return nullptr;
  std::vector<int32_t> leaving = MatchParties::UserIdsOf(**stored);
  // With 1, 2, 3 stored and 2, 3, 4 received, only 1 remains.
  for (const int32_t staying : MatchParties::UserIdsOf(party)) std::erase(leaving, staying);
  return engine::List<int32_t>(std::move(leaving));
}

std::optional<DataMemberParty> FindMember(const Store& store, int32_t userId) {
  for (const auto& [roomId, party] : store) {
    uint8_t order = 0;
    for (const auto& member : party->UserGameDataList) {
      // Raised before the comparison, so the first member has the order 1.
      ++order;
      if (member->Data->UserId == userId) return {{member, roomId, order, party->PlayerState}};
    }
  }
  return std::nullopt;
}

}  // namespace

MatchParties::MatchParties(const MatchData& match, const Roster& roster)
    : m_Match(match),
      m_Roster(roster),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem),
      m_MapSystem(framework::ZarnFramework::GetSystem<VornMapSystem>()) {}

void MatchParties::Apply(const engine::List<Party>& parties) {
  if (parties) {
    for (const Party& party : parties) {
      // In these entries HostId is the user and RoomId is the key. Keys are added or replaced but
      // not removed, and they are stored first, so handlers of OnUserLeft already see the new
      // ones.
      if (party && net::IsPlaceKey(*party)) m_PlaceKeys[party->HostId] = party->RoomId;
    }
  }
  SetParties(parties, net::EnterMode::Observer);
  // If players and observers arrive with the same room id, the players come last and so have the
  // last word in the map system.
  SetParties(parties, net::EnterMode::Player);
}

void MatchParties::SetParties(const engine::List<Party>& parties, net::EnterMode mode) {
  Store& store = mode == net::EnterMode::Player ? m_PartyDataList : m_ObserverPartyDataDict;
  Store changed;
  if (parties.IsNoneOrEmpty()) {
    // A party without members makes everyone in it a leaver, so removal takes the same path as any
    // other change.
    for (const auto& [roomId, party] : store) changed.Add(roomId, WithoutMembers(*party));
  } else {
    // If the list holds only parties of the other mode, nothing is merged and this store stays as
    // it is.
    changed = Merge(parties, mode);
  }
  // Walks a separate store, because StoreParty may remove entries from the real one.
  for (const auto& [roomId, party] : changed) SetParty(party, store);
}

void MatchParties::SetParty(const Party& party, Store& store) {
  // Must come before StoreParty, which replaces the party that this compares with.
  const engine::List<int32_t> leaving = GetLeavingUserIds(*party, store);
  // From the parachute phase on, a changed party of players is not stored, but its leavers are
  // still reported below. As they stay in the store, the next list without them reports them
  // again.
  if (party->PlayerState == net::EnterMode::Observer ||
      m_Match.IsBefore(net::MatchTimeState::Parachute)) {
    StoreParty(party, store, leaving);
  }
  if (!leaving) return;
  for (const int32_t userId : leaving) OnUserLeft(userId);
}

void MatchParties::AddMember(int32_t roomId, const engine::Shared<net::UserGameData>& member) {
  const Party* known = m_PartyDataList.Find(roomId);
  const Party party = known != nullptr ? known->Clone() : WithoutMembers({});
  party->RoomId = roomId;
  // The member must have its data, because this path does not go through the filter in Merge.
  party->UserGameDataList.Add(member);
  // Members are only added here, so nobody leaves: the list is empty for a known party and none
  // for a new one.
  StoreParty(party, m_PartyDataList, GetLeavingUserIds(*party, m_PartyDataList));
}

void MatchParties::StoreParty(const Party& party, Store& store,
                              const engine::List<int32_t>& leaving) {
  const std::vector<int32_t> userIds = UserIdsOf(*party);
  RemapPartyIndex(userIds);
  if (IsOnMap(party->RoomId, party->PlayerState)) {
    m_MapSystem->SetParty(party->RoomId, userIds,
                          leaving ? leaving.Items() : std::vector<int32_t>());
  }
  // Parties without members are not kept, so a stored party has at least one.
  if (userIds.empty()) {
    store.Remove(party->RoomId);
  } else {
    store.Set(party->RoomId, party);
  }
  BroadcastPartyInfo(party->RoomId, userIds, leaving);
}

bool MatchParties::IsOnMap(int32_t roomId, net::EnterMode mode) const {
  return mode == net::EnterMode::Player || m_PartyDataList.Find(roomId) == nullptr;
}

void MatchParties::RemapPartyIndex(const std::vector<int32_t>& userIds) const {
  int32_t order = 0;
  for (const int32_t userId : userIds) {
    // Counts users who are not in the roster as well: of 5, 8 and 9 with 8 absent, 9 still gets
    // the order 3.
    ++order;
    if (const auto player = m_Roster.Find(userId)) player->Detail->Data->MemberOrder = order;
  }
}

void MatchParties::BroadcastPartyInfo(int32_t partyId, const std::vector<int32_t>& userIds,
                                      const engine::List<int32_t>& leaving) const {
  net::PartyInfoBroadcast broadcast;
  broadcast.PartyId = partyId;
  broadcast.UserIds = engine::List<int32_t>(userIds);
  broadcast.LeavingUserIds = leaving;
  // Goes to those who remain; the leavers appear in the record but are not addressed.
  for (const int32_t userId : userIds) {
    m_GamePlay.Send(Message::PartyInfoBroadcast, userId, broadcast);
    m_GamePlay.SendToSpectatorsOf(Message::PartyInfoBroadcast, userId, broadcast);
  }
}

void MatchParties::SendAllPartyInfoBroadcast(std::optional<int32_t> userId) const {
  net::SendPartyInfoBroadcast broadcast;
  broadcast.PartyList = engine::List<engine::Shared<net::PartyInfo>>::New();
  for (const auto& [partyId, members] : m_MapSystem->GetAllParty()) {
    if (!m_PartyDataList.Find(partyId)) continue;  // observers
    const auto info = engine::New<net::PartyInfo>();
    info->PartyId = partyId;
    info->MemberIds = engine::List<int32_t>(members);
    broadcast.PartyList.Add(info);
  }
  if (userId) {
    m_GamePlay.Send(Message::SendPartyInfoBroadcast, *userId, broadcast);
  } else {
    m_GamePlay.SendToAll(Message::SendPartyInfoBroadcast, broadcast);
  }
}

std::optional<DataMemberParty> MatchParties::GetDataMemberPartyByUserId(int32_t userId) const {
  const std::optional<DataMemberParty> player = FindMember(m_PartyDataList, userId);
  return player ? player : FindMember(m_ObserverPartyDataDict, userId);
}

bool MatchParties::IsObserver(int32_t userId) const {
  return FindMember(m_ObserverPartyDataDict, userId).has_value();
}

net::PlaceKey MatchParties::PlaceKeyOf(int32_t userId) const {
  const auto found = m_PlaceKeys.find(userId);
  return found == m_PlaceKeys.end() ? 0 : found->second;
}

std::vector<int32_t> MatchParties::ObserverIds() const {
  std::vector<int32_t> userIds;
  for (const auto& [roomId, party] : m_ObserverPartyDataDict) {
    for (const auto& member : party->UserGameDataList) userIds.push_back(member->Data->UserId);
  }
  return userIds;
}

std::vector<int32_t> MatchParties::UserIdsOf(const net::PartyGameData& party) {
  std::vector<int32_t> userIds;
  for (const auto& member : party.UserGameDataList) userIds.push_back(member->Data->UserId);
  return userIds;
}

}  // namespace battle::server
