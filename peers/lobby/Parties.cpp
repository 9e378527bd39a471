#include "Parties.h"

#include <algorithm>

#include "Matches.h"
#include "Presence.h"

namespace peer {
namespace {

using Ids = net::Room::MessageId;

// Enough time to change the channel or to reconnect.
constexpr double SecondsToComeBack = 15;

}  // namespace

LOBBY_FEATURE(Parties);

Parties::Parties(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::RoomSystem) {
  Serve(Ids::LeaveRoomRequest, &Parties::Leave);
  Hear(Ids::KickRequest, &Parties::Kick);
  Hear(Ids::UpdatePartyGameModeRequest, &Parties::ChangeMode);
  lobby.OnGone.Add(this, [this](Player& player) { KeepPlaceForAWhile(player.UserId); });
  lobby.GetAccounts().OnLogin.Add(this, &Parties::OnLogin);
}

void Parties::Start() {
  Presence& presence = m_Lobby.Get<Presence>();
  presence.OnJoin.Add(this, &Parties::OnJoin);
  presence.OnQuit.Add(this, [this](Player& player) { Drop(player.UserId); });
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
  if (Find(userId) != nullptr) throw Refusal{Refusal::PlayerIsBusy};
  if (MembersWith(inviterId).size() >= Party::MaxMembers) throw Refusal{Refusal::PartyIsFull};
  OnChange(userId);
  OnChange(inviterId);
  Party* party = Find(inviterId);
  if (party == nullptr) party = &m_Parties.emplace_back(Party{++m_LastId, {inviterId}, mode});

  const net::JoinRoomResponse response = Describe(*party, userId);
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
  if (party == nullptr || party->OwnerId() != player.UserId) return;
  OnChange(request.UserId);
  net::KickBroadcast kick;
  kick.UserId = request.UserId;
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
  std::vector<int32_t> others = party->Members;
  std::erase(others, userId);
  for (const int32_t member : others) {
    Tell(member, Ids::LeaveRoomBroadcast, net::LeaveRoomBroadcast(others.front(), userId, false));
  }
  Remove(*party, userId);
}

// A party stays together during its match, so that the others can go on talking.
void Parties::KeepPlaceForAWhile(int32_t userId) {
  m_Lobby.Later(SecondsToComeBack, [this, userId] {
    if (m_Lobby.Find(userId) != nullptr) return;
    m_Lobby.Get<Matches>().CanReturn(userId) ? KeepPlaceForAWhile(userId) : Drop(userId);
  });
}

// After a new login, the game no longer knows its party.
void Parties::OnLogin(int32_t userId) {
  m_Lobby.Get<Matches>().CanReturn(userId) ? void(m_Forgetful.insert(userId)) : Drop(userId);
}

void Parties::OnJoin(Player& player, net::JoinLobbyResponse&) {
  const Party* party = Find(player.UserId);
  if (m_Forgetful.erase(player.UserId) > 0 && party != nullptr) {
    net::JoinRoomResponse reminder = Describe(*party, player.UserId);
    reminder.Success = true;
    return Tell(player.UserId, Ids::JoinRoomResponse, reminder);
  }
  // A game that has reconnected may still show a party that no longer exists. Otherwise it ignores
  // this message.
  if (!player.HasReconnected || party != nullptr) return;
  net::KickBroadcast kick;
  kick.UserId = player.UserId;
  Tell(player.UserId, Ids::KickBroadcast, kick);
}

void Parties::Remove(Party& party, int32_t userId) {
  std::erase(party.Members, userId);
  m_Parties.remove_if([](const Party& each) { return each.Members.size() < 2; });
}

}  // namespace peer
