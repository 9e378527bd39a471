/*
 * Keeps the shared party record in step with the lobby. The public methods only send requests; the
 * record changes in the handlers that Bind registers, and the events are raised after the change.
 * TeamDataList holds the other members without the player, so an empty list means that the player
 * is alone and the party ends. A party begins in one of two ways: the player joins one, or
 * somebody accepts the player's invitation and FoundParty fills the record.
 */
#include "social/party/Membership.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "net/protocol/MessageIds.h"

namespace social {
namespace {

using engine::Shared;
using Ids = net::Room::MessageId;

// No leader is named. After a join, the player leads. After somebody has left, the leader stays.
constexpr int32_t Unnamed = -1;
constexpr const char* Green = "00FF00FF";
constexpr const char* Yellow = "FFEB04FF";

std::string LineAbout(const net::UserData& member, const char* key, const char* color) {
  return engine::Format("{0} <color=#{1}>{2}</color>", engine::SafeName(member.UserName), color,
                        data::LocalizeSystem::Get(key));
}

}  // namespace

void Membership::Bind() {
  net::Room::Manager& room = *m_Link.Room;
  room.SetCallBack(Ids::JoinRoomBroadcast, this, &Membership::OnJoinRoomBroadcast);
  room.SetCallBack(Ids::JoinRoomResponse, this, &Membership::OnJoinRoomResponse);
  room.SetCallBack(Ids::LeaveRoomResponse, this, &Membership::OnLeaveRoomResponse);
  room.SetCallBack(Ids::LeaveRoomBroadcast, this, &Membership::OnLeaveRoomBroadcast);
  room.SetCallBack(Ids::KickBroadcast, this, &Membership::OnKickBroadcast);
  room.SetCallBack(Ids::UpdatePartyGameModeBroadcast, this, &Membership::OnGameModeBroadcast);
}

void Membership::AcceptInvite(int32_t inviterId) {
  // The entry stays open until OnJoinRoomResponse. Invitations also reads it, to drop a list of
  // players that arrives while a join is awaited.
  m_Link.Guard.Begin(Ids::JoinRoomRequest);
  m_Link.Send(Ids::JoinRoomRequest, net::JoinRoomRequest(inviterId));
}

void Membership::Leave() {
  m_Link.Ask(Ids::LeaveRoomRequest, net::EmptyRequest());
}

void Membership::Kick(int32_t userId) {
  net::KickRequest request;
  request.UserId = userId;
  // No guard entry is opened. The member stays in the list until OnKickBroadcast removes it.
  m_Link.Send(Ids::KickRequest, request);
}

void Membership::UpdateGameMode(const Shared<net::GameMode>& gameMode) {
  m_Link.Send(Ids::UpdatePartyGameModeRequest, net::UpdatePartyGameModeRequest(gameMode));
}

void Membership::OnJoinRoomResponse(const Shared<net::JoinRoomResponse>& response) {
  if (response->Success) {
    data::VornPartySetupCache& party = *m_Link.Party;
    party.SelfData = response->UserDetailData;
    party.TeamDataList =
        response->UserLobbyDetailList ? response->UserLobbyDetailList : Users::New();
    // Null entries and the player's own record go. The other methods rely on both: they read the
    // members without a null check, and they take an empty list for a party without others.
    std::erase_if(party.TeamDataList.Items(), [](const User& member) {
      return !member || member->UserId == data::UserCache()->OwnUserId();
    });
    // For example, an OwnerId of -1 makes the player the leader, while 42 makes user 42 the
    // leader.
    party.OwnerId =
        response->OwnerId == Unnamed ? data::UserCache()->OwnUserId() : response->OwnerId;
    party.GameMode = response->Mode;
    party.PartyId = response->PartyId;
    m_Link.Events.OnPartyJoined(party.SelfData, party.TeamDataList, party.OwnerId, party.GameMode);
  } else {
    m_Link.ReportError(*response);
  }
  // Released after both outcomes, and only once the handlers of the events have run. Until then,
  // the join still counts as awaited.
  m_Link.Guard.End(Ids::JoinRoomRequest);
}

void Membership::OnJoinRoomBroadcast(const Shared<net::JoinRoomBroadcast>& broadcast) {
  if (!broadcast->Data || IsKnown(broadcast->Data->UserId)) return;
  // Has to come before the member is added and PartyId is set: FoundParty fills in the player's
  // record, the owner and the mode, but neither of those two.
  if (!m_Link.Party->IsInParty()) FoundParty();
  m_Link.Party->TeamDataList.Add(broadcast->Data);
  m_Link.Party->PartyId = broadcast->PartyId;
  m_Link.Events.OnMemberJoined(broadcast->Data);
  m_Link.Events.OnMessage(LineAbout(*broadcast->Data, "MEMBER_JOIN_PARTY", Green));
}

void Membership::OnLeaveRoomResponse(const Shared<net::LeaveRoomResponse>& response) {
  m_Link.Guard.End(Ids::LeaveRoomRequest);
  response->Success ? EndParty() : m_Link.ReportError(*response);
}

void Membership::OnLeaveRoomBroadcast(const Shared<net::LeaveRoomBroadcast>& broadcast) {
  if (!m_Link.Party->IsInParty()) return;
  // The new leader is set before RemoveMember, which passes OwnerId on to the handlers of
  // OnMemberLeft. If the leader 7 leaves and 9 takes over, they get 7 and 9.
  if (broadcast->OwnerId != Unnamed) m_Link.Party->OwnerId = broadcast->OwnerId;
  RemoveMember(broadcast->UserId, "MEMBER_LEFT_PARTY", m_Link.Events.OnMemberLeft);
}

void Membership::OnKickBroadcast(const Shared<net::KickBroadcast>& broadcast) {
  if (!m_Link.Party->IsInParty()) return;
  if (broadcast->UserId == m_Link.Party->SelfData->UserId) {
    // Tell keeps the message if no scene listens at the moment, so the player still learns why the
    // party is gone.
    m_Link.Tell(data::LocalizeSystem::Get("REMOVED_FROM_PARTY"));
    return EndParty();
  }
  RemoveMember(broadcast->UserId, "MEMBER_KICKED", m_Link.Events.OnMemberKicked);
}

void Membership::OnGameModeBroadcast(const Shared<net::UpdatePartyGameModeBroadcast>& broadcast) {
  // The record takes the mode here, not in UpdateGameMode, which only sends it.
  m_Link.Party->GameMode = broadcast->GameMode;
  m_Link.Events.OnPartyGameModeChanged(broadcast->GameMode);
}

// The lobby may repeat an announcement, and may also send it to the newcomer.
bool Membership::IsKnown(int32_t userId) const {
  // The player is not in TeamDataList and so needs a separate check. Without it, an announcement
  // of the player's own join would add the player as another member.
  return userId == data::UserCache()->OwnUserId() ||
         std::ranges::any_of(m_Link.Party->TeamDataList,
                             [&](const User& member) { return member->UserId == userId; });
}

// The player had no party yet, and somebody has accepted the invitation.
void Membership::FoundParty() {
  data::VornPartySetupCache& party = *m_Link.Party;
  party.SelfData = data::UserCache()->CurrentCharacterFullData()->Data;
  party.OwnerId = party.SelfData->UserId;
  party.GameMode = PartyLink::StoredGameMode();
  // The lobby is told the mode because it was chosen on this device, from the player's last
  // choice.
  UpdateGameMode(party.GameMode);
}

void Membership::RemoveMember(int32_t userId, const char* reasonKey,
                              const engine::Event<int32_t, int32_t>& event) {
  auto& members = m_Link.Party->TeamDataList.Items();
  const auto isLeaver = [&](const User& member) { return member->UserId == userId; };
  // The line needs the member's name, so it is made before the record is erased. For an unknown id
  // there is no line, but the event is still raised.
  if (const auto leaver = std::ranges::find_if(members, isLeaver); leaver != members.end()) {
    m_Link.Tell(LineAbout(**leaver, reasonKey, Yellow));
  }
  std::erase_if(members, isLeaver);
  event(userId, m_Link.Party->OwnerId);
  // In a party of two, the list goes from one entry to none, so handlers get OnMemberLeft or
  // OnMemberKicked first and then OnPartyLeft.
  if (members.empty()) EndParty();
}

void Membership::EndParty() {
  // The record is reset first, so handlers of OnPartyLeft no longer find the old members in it.
  m_Link.Party->Reset();
  m_Link.Events.OnPartyLeft();
}

}  // namespace social
