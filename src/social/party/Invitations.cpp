/*
 * Asks the lobby for the players who can be invited, sends invitations and hands arriving ones to
 * the event handlers. Bind has to run first, since the answers come back through the room's
 * callbacks. A request opens an entry in the shared Guard, and its response closes that entry
 * before the result is looked at, so a refusal releases it too. The times kept here are what the
 * manager's CanInviteAgain reads to hold back repeated invitations.
 */
#include "social/party/Invitations.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "net/protocol/MessageIds.h"

namespace social {
namespace {

using engine::Shared;
using Ids = net::Room::MessageId;

bool IsOnboarding() {
  return framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->IsTouring();
}

}  // namespace

void Invitations::Bind() {
  net::Room::Manager& room = *m_Link.Room;
  room.SetCallBack(Ids::UserInviteResponse, this, &Invitations::OnUserInviteResponse);
  room.SetCallBack(Ids::UserInviteBroadcast, this, &Invitations::OnUserInviteBroadcast);
  room.SetCallBack(Ids::UserListResponse, this, &Invitations::OnUserListResponse);
}

void Invitations::OpenBoard() {
  if (m_Link.Guard.IsWaiting(Ids::UserListRequest)) return;
  m_Link.Guard.Begin(Ids::UserListRequest);
  m_Link.Send(Ids::UserListRequest, net::EmptyRequest());
}

void Invitations::Invite(int32_t userId) {
  if (m_Link.Guard.IsWaiting(Ids::UserListRequest)) return;
  net::UserInviteRequest request;
  request.UserId = userId;
  request.Mode = m_Link.ModeInForce();
  m_Link.Guard.BeginQuietly(Ids::UserInviteRequest);
  m_Link.Send(Ids::UserInviteRequest, request);
  // The time is taken at sending, not at the answer, so the pause before the next invitation
  // starts at once. OnUserInviteResponse takes the entry back after a refusal.
  m_InviteTimeDict[userId] = float(engine::Time::UnscaledNow());
  m_LastInvited = userId;
}

float Invitations::GetInviteTime(int32_t userId) const {
  const auto found = m_InviteTimeDict.find(userId);
  return found == m_InviteTimeDict.end() ? 0 : found->second;
}

void Invitations::OnUserListResponse(const Shared<net::InviteBoardResponse>& response) {
  m_Link.Guard.End(Ids::UserListRequest);
  if (!response->Success) return m_Link.ReportError(*response);
  // Whoever joins another party cannot invite any more.
  if (m_Link.Guard.IsWaiting(Ids::JoinRoomRequest)) return;
  m_Link.Events.OnUserOpenInviteBoardResponse(response);
}

void Invitations::OnUserInviteResponse(const Shared<net::UserInviteResponse>& response) {
  m_Link.Guard.End(Ids::UserInviteRequest);
  if (!response->Success) {
    // Without the entry, GetInviteTime returns 0 again, and the player can be invited anew without
    // a pause.
    m_InviteTimeDict.erase(m_LastInvited);
    m_Link.Events.OnInviteRefused();
    return m_Link.ReportError(*response);
  }
  m_Link.Events.OnMessage(data::LocalizeSystem::Get("INVITE_SUCCESS"));
}

void Invitations::OnUserInviteBroadcast(const Shared<net::UserInviteBroadcast>& broadcast) {
  // Dropped without any answer to the lobby. The check for data comes first, so handlers of the
  // event can rely on it.
  if (!broadcast->Data || IsOnboarding() || m_Link.Party->IsInParty()) return;
  m_Link.Events.OnUserInviteBroadcast(broadcast);
}

}  // namespace social
