#pragma once

#include <list>
#include <vector>

#include "LobbyFeature.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/protocol/lobby/RoomRecords.h"

namespace peer {

struct Party {
  static constexpr std::size_t MaxMembers = 4;

  int32_t Id = 0;
  std::vector<int32_t> Members;  // in the order of joining; the first one is the leader
  net::GameMode Mode;

  int32_t OwnerId() const { return Members.front(); }
};

// Manages the parties. Each has at least two members.
class Parties : public LobbyFeature {
 public:
  // Raised before somebody joins or leaves, once for every player concerned.
  engine::Event<int32_t> OnChange;
  // Raised after somebody has joined, once for every member.
  engine::Event<int32_t> OnGrown;

  explicit Parties(LobbyPeer& lobby);

  // None if the player has no party.
  Party* Find(int32_t userId);
  // Returns all members of the player's party, or only the player if there is none.
  std::vector<int32_t> MembersWith(int32_t userId);
  // Adds the player to the inviter's party, and creates it if necessary. Throws a Refusal if that
  // is not possible.
  net::JoinRoomResponse Join(int32_t userId, int32_t inviterId, const net::GameMode& mode);

  void Start() override;

 private:
  net::LeaveRoomResponse Leave(Player& player, const net::EmptyRequest& request);
  void Kick(Player& player, const net::KickRequest& request);
  void ChangeMode(Player& player, const net::UpdatePartyGameModeRequest& request);
  // Returns the party as one of its members sees it.
  net::JoinRoomResponse Describe(const Party& party, int32_t userId) const;
  void Drop(int32_t userId);
  void OnJoin(Player& player, net::JoinLobbyResponse& response);
  void Remove(Party& party, int32_t userId);

  std::list<Party> m_Parties;
  int32_t m_LastId = 0;
};

}  // namespace peer
