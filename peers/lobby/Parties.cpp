/*
 * Keeps the list of parties and tells their members about each change. Join creates or extends a
 * party, while Leave, a player who quits, and Kick all end in Remove. Each of these raises
 * OnChange before it touches the members, so that listeners such as Matchmaking still see the old
 * party and can end its search. OnGrown follows once the new member is in the list.
 */
#include "Parties.h"

#include <algorithm>

#include "Presence.h"

namespace peer {
namespace {

using Ids = net::Room::MessageId;

}  // namespace

LOBBY_FEATURE(Parties);

Parties::Parties(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::RoomSystem) {
  Serve(Ids::LeaveRoomRequest, &Parties::Leave);
  Hear(Ids::KickRequest, &Parties::Kick);
  Hear(Ids::UpdatePartyGameModeRequest, &Parties::ChangeMode);
}

void Parties::Start() {
  Presence& presence = m_Lobby.Get<Presence>();
  presence.OnJoin.Add(this, &Parties::OnJoin);
  presence.OnQuit.Add(this, &Parties::Drop);
}

Party* Parties::Find(int32_t userId) {
  const auto found = std::ranges::find_if(
      m_Parties, [&](const Party& party) { return std::ranges::count(party.Members, userId) > 0; });
  return found == m_Parties.end() ? nullptr : &*found;
}

std::vector<int32_t> Parties::MembersWith(int32_t userId) {
  const Party* party = Find(userId);
  return party != nullptr ? party->Members : std::vector{userId};
}

net::JoinRoomResponse Parties::Join(int32_t userId, int32_t inviterId, const net::GameMode& mode) {
  // Both checks come before OnChange, so a refused invitation does not disturb a running search.
  if (Find(userId) != nullptr) throw Refusal{Refusal::PlayerIsBusy};
  if (MembersWith(inviterId).size() >= Party::MaxMembers) throw Refusal{Refusal::PartyIsFull};
  OnChange(userId);
  OnChange(inviterId);
  Party* party = Find(inviterId);
  // The mode is used only for a new party; an existing one keeps its own. The new party has a
  // single member until the player is added below.
  if (party == nullptr) party = &m_Parties.emplace_back(Party{++m_LastId, {inviterId}, mode});

  const net::JoinRoomResponse response = Describe(*party, userId);
  // The player is not in the list yet, so this reaches only the earlier members. The player learns
  // of them from the response.
  for (const int32_t member : party->Members) {
    Tell(member, Ids::JoinRoomBroadcast,
         net::JoinRoomBroadcast(m_Lobby.Introduce(userId), party->Id));
  }
  party->Members.push_back(userId);
  for (const int32_t member : party->Members) OnGrown(member);
  return response;
}

net::JoinRoomResponse Parties::Describe(const Party& party, int32_t userId) const {
  net::JoinRoomResponse response;
  response.UserDetailData = m_Lobby.Describe(userId);
  response.OwnerId = party.OwnerId();
  response.Mode = net::New<net::GameMode>(party.Mode);
  response.PartyId = party.Id;
  response.UserLobbyDetailList = net::List<net::Shared<net::UserData>>::New();
  for (const int32_t member : party.Members) {
    if (member != userId) response.UserLobbyDetailList.Add(m_Lobby.Introduce(member));
  }
  return response;
}

net::LeaveRoomResponse Parties::Leave(Player& player, const net::EmptyRequest&) {
  Drop(player.UserId);
  return {};
}

void Parties::Kick(Player& player, const net::KickRequest& request) {
  Party* party = Find(request.UserId);
  // Only the leader can remove somebody, and only from their own party, because the party is
  // looked up by the player to be removed.
  if (party == nullptr || party->OwnerId() != player.UserId) return;
  OnChange(request.UserId);
  net::KickBroadcast kick;
  kick.UserId = request.UserId;
  // Sent before the removal, so that the removed player gets the message as well.
  for (const int32_t member : party->Members) Tell(member, Ids::KickBroadcast, kick);
  Remove(*party, request.UserId);
}

void Parties::ChangeMode(Player& player, const net::UpdatePartyGameModeRequest& request) {
  Party* party = Find(player.UserId);
  if (party == nullptr || party->OwnerId() != player.UserId || !request.GameMode) return;
  party->Mode = *request.GameMode;
  net::UpdatePartyGameModeBroadcast change;
  change.GameMode = request.GameMode;
  for (const int32_t member : party->Members) {
    Tell(member, Ids::UpdatePartyGameModeBroadcast, change);
  }
}

void Parties::Drop(int32_t userId) {
  Party* party = Find(userId);
  if (party == nullptr) return;
  OnChange(userId);
  // If the leader goes, the next in the list takes over. When 7 leaves the party 7, 8, 9, the
  // others are told that 8 is now the owner. The list cannot be empty here, because a party has at
  // least two members.
  std::vector<int32_t> others = party->Members;
  std::erase(others, userId);
  for (const int32_t member : others) {
    Tell(member, Ids::LeaveRoomBroadcast, net::LeaveRoomBroadcast(others.front(), userId, false));
  }
  Remove(*party, userId);
}

void Parties::OnJoin(Player& player, net::JoinLobbyResponse&) {
  // A player who is already informed needs no repetition. Others get the state of their party, or
  // a message that clears an old one.
  if (player.IsInformed) return;
  if (const Party* party = Find(player.UserId)) {
    net::JoinRoomResponse present = Describe(*party, player.UserId);
    present.Success = true;
    return Tell(player.UserId, Ids::JoinRoomResponse, present);
  }
  // A game that knows of no party ignores this message.
  net::KickBroadcast kick;
  kick.UserId = player.UserId;
  Tell(player.UserId, Ids::KickBroadcast, kick);
}

void Parties::Remove(Party& party, int32_t userId) {
  std::erase(party.Members, userId);
  // A party of two ends when one of them goes. This can destroy the party passed in, so callers
  // must not use it afterwards.
  m_Parties.remove_if([](const Party& each) { return each.Members.size() < 2; });
}

}  // namespace peer
