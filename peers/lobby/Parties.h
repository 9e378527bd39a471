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
  std::vector<int32_t> Members;  // in order of joining; the first one leads
  net::GameMode Mode;

  int32_t OwnerId() const { return Members.front(); }
};

// Who plays together. A party has at least two members.
class Parties : public LobbyFeature {
 public:
  // Before somebody joins or leaves, with everybody whom it concerns.
  engine::Event<int32_t> OnChange;
  // After somebody has joined, with every member.
  engine::Event<int32_t> OnGrown;

  explicit Parties(LobbyPeer& lobby);

  // None for somebody who is alone.
  Party* Find(int32_t userId);
  // Somebody alone, or all of the party.
  std::vector<int32_t> MembersWith(int32_t userId);
  // Founds the party where the inviter has none. Throws a Refusal.
  net::JoinRoomResponse Join(int32_t userId, int32_t inviterId, const net::GameMode& mode);

  void Start() override;

 private:
  net::LeaveRoomResponse Leave(Player& player, const net::EmptyRequest& request);
  void Kick(Player& player, const net::KickRequest& request);
  void ChangeMode(Player& player, const net::UpdatePartyGameModeRequest& request);
  void Drop(int32_t userId);
  void KeepPlaceForAWhile(Player& player);
  void TellIfAlone(Player& player, net::JoinLobbyResponse& response);
  void Remove(Party& party, int32_t userId);

  std::list<Party> m_Parties;
  int32_t m_LastId = 0;
};

}  // namespace peer
