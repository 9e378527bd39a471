#pragma once

#include <unordered_map>
#include <vector>

#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "social/party/PartyLink.h"

namespace social {

// Fetches the players who can be invited, and sends invitations. Those that arrive wait until a
// screen can show them.
class Invitations : public engine::Tracked {
 public:
  explicit Invitations(PartyLink& link) : m_Link(link) {}

  void Bind();
  // Both are ignored while the list is being fetched.
  void OpenBoard();
  void Invite(int32_t userId);
  float GetInviteTime(int32_t userId) const;
  // Call it in every frame in which received invitations can be shown.
  void ShowReceived();

 private:
  struct Received {
    engine::Shared<net::UserInviteBroadcast> Invitation;
    double Time = 0;
  };

  void OnUserListResponse(const engine::Shared<net::InviteBoardResponse>& response);
  void OnUserInviteResponse(const engine::Shared<net::UserInviteResponse>& response);
  void OnUserInviteBroadcast(const engine::Shared<net::UserInviteBroadcast>& broadcast);

  PartyLink& m_Link;
  std::unordered_map<int32_t, float> m_InviteTimeDict;
  std::vector<Received> m_Received;
};

}  // namespace social
