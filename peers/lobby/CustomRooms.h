#pragma once

#include <list>
#include <string>
#include <vector>

#include "LobbyFeature.h"
#include "net/protocol/lobby/CustomRoomRecords.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Private rooms with a number and a password. The leader of a party enters and leaves with the
// whole party. A room is closed when its host leaves.
class CustomRooms : public LobbyFeature {
 public:
  explicit CustomRooms(LobbyPeer& lobby);

  // Throws a Refusal if the invitation would not fit the room: the inviter's team has no free
  // place, or the guest is the host of a room.
  void CheckInvitation(int32_t inviterId, int32_t guestId);
  bool IsInRoom(int32_t userId) { return SeatOf(userId).In != nullptr; }

  void Start() override;
  void Update() override;

 private:
  struct Team {
    int32_t Id = 0;
    std::vector<int32_t> Members;  // the leader comes first
    net::EnterMode Role = net::EnterMode::Player;
    bool IsReady = false;
  };
  struct Room {
    int32_t Id = 0;
    std::string Password;
    net::GameMode Mode;
    std::vector<Team> Teams;  // the host's team comes first
  };
  struct Seat {
    Room* In = nullptr;  // both are none for a player who is in no room
    Team* With = nullptr;
  };

  net::CreateCustomRoomResponse Create(Player& player, const net::CreateCustomRoomRequest& request);
  net::JoinCustomRoomResponse Join(Player& player, const net::JoinCustomRoomRequest& request);
  net::EmptyResponse Exit(Player& player, const net::ExitCustomRoomRequest&);
  void Ready(Player& player, const net::ReadyCustomRoomRequest&);
  void Unready(Player& player, const net::UnReadyCustomRoomRequest&);
  void Kick(Player& player, const net::KickCustomRoomRequest& request);
  void Destroy(Player& player, const net::DestroyCustomRoomRequest&);
  net::FindCustomRoomResponse Begin(Player& player, const net::StartCustomRoomRequest&);

  void OnJoin(Player& player, net::JoinLobbyResponse&);
  void OnBack(int32_t userId);
  // Returns false if the team's leader has joined another party, or if the party has become too
  // large.
  bool CanStay(const Room& room, const Team& team) const;
  // Updates the members of a team from its leader's party.
  void FollowParty(Room& room, Team& team);
  void OpenMatch(Room& room);
  void SetReady(const Room& room, Team& team, bool isReady);
  // Removes the team that this player leads, if there is one.
  void Drop(int32_t leaderId);

  Seat SeatOf(int32_t userId);
  // Both throw a Refusal if the player has another role.
  Seat SeatOfLeader(const Player& player);
  Room& RoomOfHost(const Player& player);
  // Returns the player's party as a new team of the room. Throws a Refusal if it may not enter.
  Team NewTeam(const Player& player, net::EnterMode role, const Room& room);
  bool IsPlaying(const Team& team) const;

  net::Shared<net::PartyGameData> Describe(const Team& team) const;
  net::JoinCustomRoomResponse Describe(const Room& room, const Team& viewer) const;
  // Sends the answer to a join request without a request, because it contains the whole state of
  // the room.
  void BringIn(int32_t userId, const Room& room, const Team& team);
  void TellRoom(const Room& room, Id id, const net::ZarnIUdpRakNetMessage& record);

  std::list<Room> m_Rooms;
  int32_t m_LastRoomId = 1000;
  int32_t m_LastTeamId = 0;
};

}  // namespace peer
