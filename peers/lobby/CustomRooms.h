#pragma once

#include <list>
#include <string>
#include <vector>

#include "LobbyFeature.h"
#include "net/protocol/lobby/CustomRoomRecords.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Private rooms with a number and a password. A leader brings the whole party in and takes it out
// again, and a room ends when its host leaves.
class CustomRooms : public LobbyFeature {
 public:
  explicit CustomRooms(LobbyPeer& lobby);

  // Throws a Refusal where an invitation would break a room up: when the inviter's team has no free
  // seat, or the guest is a host.
  void CheckInvitation(int32_t inviterId, int32_t guestId);

  void Start() override;
  void Update() override;

 private:
  struct Team {
    int32_t Id = 0;
    std::vector<int32_t> Members;  // The leader comes first.
    net::EnterMode Role = net::EnterMode::Player;
    bool IsReady = false;
  };
  struct Room {
    int32_t Id = 0;
    std::string Password;
    net::GameMode Mode;
    std::vector<Team> Teams;  // The host's team comes first.
  };
  struct Seat {
    Room* In = nullptr;  // Both are none for somebody who is in no room.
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
  // False where the team's leader has joined somebody else's party, or leads too many.
  bool CanStay(const Room& room, const Team& team) const;
  // Brings a team in line with its leader's party.
  void FollowParty(Room& room, Team& team);
  void OpenMatch(Room& room);
  void SetReady(const Room& room, Team& team, bool isReady);
  // Takes out the team that this player leads, if any.
  void Drop(int32_t leaderId);

  Seat SeatOf(int32_t userId);
  // These throw a Refusal for anybody else.
  Seat SeatOfLeader(const Player& player);
  Room& RoomOfHost(const Player& player);
  // The player's party as it would enter the room. Throws a Refusal where it cannot.
  Team NewTeam(const Player& player, net::EnterMode role, const Room& room);
  bool IsPlaying(const Team& team) const;

  net::Shared<net::PartyGameData> Describe(const Team& team) const;
  net::JoinCustomRoomResponse Describe(const Room& room, const Team& viewer) const;
  // Sends the answer to a join to somebody who has not asked, as it tells a game all about its
  // room.
  void BringIn(int32_t userId, const Room& room, const Team& team);
  void TellRoom(const Room& room, Id id, const net::ZarnIUdpRakNetMessage& record);

  std::list<Room> m_Rooms;
  int32_t m_LastRoomId = 1000;
  int32_t m_LastTeamId = 0;
};

}  // namespace peer
