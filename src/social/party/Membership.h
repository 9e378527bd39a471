/*
 * Declares the part of the party manager that sends membership requests and applies the lobby's
 * messages to the shared record, once Bind has registered the private handlers.
 */
#pragma once

#include "net/protocol/lobby/RoomRecords.h"
#include "social/party/PartyLink.h"

namespace social {

// Updates the party record from the lobby's messages: who joins, leaves or is kicked, and the mode.
class Membership : public engine::Tracked {
 public:
  explicit Membership(PartyLink& link) : m_Link(link) {}

  void Bind();
  void AcceptInvite(int32_t inviterId);
  void Leave();
  void Kick(int32_t userId);
  void UpdateGameMode(const engine::Shared<net::GameMode>& gameMode);

 private:
  void OnJoinRoomResponse(const engine::Shared<net::JoinRoomResponse>& response);
  void OnJoinRoomBroadcast(const engine::Shared<net::JoinRoomBroadcast>& broadcast);
  void OnLeaveRoomResponse(const engine::Shared<net::LeaveRoomResponse>& response);
  void OnLeaveRoomBroadcast(const engine::Shared<net::LeaveRoomBroadcast>& broadcast);
  void OnKickBroadcast(const engine::Shared<net::KickBroadcast>& broadcast);
  void OnGameModeBroadcast(const engine::Shared<net::UpdatePartyGameModeBroadcast>& broadcast);
  bool IsKnown(int32_t userId) const;
  void FoundParty();
  // Serves both leaving and being kicked: the caller picks the text key and the event. It also
  // ends the party when no other member remains.
  void RemoveMember(int32_t userId, const char* reasonKey,
                    const engine::Event<int32_t, int32_t>& event);
  void EndParty();

  // Not owned. The link has to outlive this object, so it is declared before it in the manager's
  // Parts.
  PartyLink& m_Link;
};

}  // namespace social
