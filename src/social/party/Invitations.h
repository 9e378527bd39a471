#pragma once

#include <unordered_map>

#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "social/party/PartyLink.h"

namespace social {

// Fetches the players who can be invited, sends invitations, and announces those that arrive.
class Invitations : public engine::Tracked {
 public:
  explicit Invitations(PartyLink& link) : m_Link(link) {}

  void Bind();
  // Both are ignored while the list is being fetched.
  void OpenBoard();
  void Invite(int32_t userId);
  float GetInviteTime(int32_t userId) const;

 private:
  void OnUserListResponse(const engine::Shared<net::InviteBoardResponse>& response);
  void OnUserInviteResponse(const engine::Shared<net::UserInviteResponse>& response);
  void OnUserInviteBroadcast(const engine::Shared<net::UserInviteBroadcast>& broadcast);

  PartyLink& m_Link;
  std::unordered_map<int32_t, float> m_InviteTimeDict;  // without those that were refused
  int32_t m_LastInvited = 0;
};

}  // namespace social
