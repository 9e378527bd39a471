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

  void Start() override;
  void Update() override;

 private:
  struct Team {
    int32_t Id = 0;
    std::vector<int32_t> Members;  // the leader first
    net::EnterMode Role = net::EnterMode::Player;
    bool IsReady = false;
  };
  struct Room {
    int32_t Id = 0;
    std::string Password;
    net::GameMode Mode;
    std::vector<Team> Teams;  // the host's first
  };
  struct Seat {
    Room* In = nullptr;  // none for somebody who is in no room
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
  // Brings a team in line with its leader's party. Returns false where it no longer fits the room.
  bool FollowParty(Room& room, Team& team);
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
  // For those who did not ask themselves; the answer to a join tells a game all about its room.
  void BringIn(const Room& room, const Team& team, int32_t exceptId);
  void TellRoom(const Room& room, Id id, const net::ZarnIUdpRakNetMessage& record);

  std::list<Room> m_Rooms;
  int32_t m_LastRoomId = 1000;
  int32_t m_LastTeamId = 0;
};

}  // namespace peer
