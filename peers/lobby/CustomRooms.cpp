/*
 * Runs private rooms in which whole parties sit as teams, either to play or to observe. All state
 * is in m_Rooms, and SeatOf searches it for a player's room and team. The request handlers first
 * check the player's role through SeatOfLeader or RoomOfHost, then change the room and tell its
 * members. Two orders carry meaning everywhere: the first team is the host's, and the first member
 * of a team is its leader. Update keeps the teams in step with the parties, and Begin hands a
 * ready room to Matches, which reports back through callbacks.
 */
#include "CustomRooms.h"

#include <algorithm>

#include "Matches.h"
#include "Parties.h"
#include "Presence.h"
#include "Progress.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/MapTables.h"
#include "social/party/TeamSize.h"

namespace peer {
namespace {

using Ids = net::Room::MessageId;
using net::EnterMode;

constexpr int32_t NoSuchRoom =
    2020001;  // also used for a wrong password, so that nobody can find out which rooms exist
constexpr int32_t RoomIsFull = 2020002;
constexpr int32_t PartyIsTooLarge = 2020003;
constexpr int32_t MatchIsRunning = 2020004;
constexpr int32_t InRoomAlready = 2020005;
constexpr int32_t NobodyPlays = 2020006;
constexpr int32_t NotReady = 2020007;
constexpr int32_t NotTheLeader = 2020008;
constexpr int32_t BadSetUp = 2020009;

constexpr int32_t CustomModeId = 3;

// For broadcasts that name just a team. Their PartyId holds Team::Id, the number that Kick also
// searches for.
template <class Broadcast>
Broadcast About(int32_t teamId) {
  Broadcast broadcast;
  broadcast.PartyId = teamId;
  return broadcast;
}

// The team size limits players only, so a party of observers may have any size.
bool Fits(std::size_t members, EnterMode role, const net::GameMode& mode) {
  return role != EnterMode::Player || int(members) <= social::SeatsOf(mode.TeamSize);
}

int32_t MaxTeams(EnterMode role, const net::GameMode& mode) {
  if (role != EnterMode::Player) return data::GameConfigModel::I().CustomModeMaxObserver;
  // The division rounds down: a map for 50 players with teams of 4 takes 12 teams. The map's row
  // must exist, which Create checks before it stores a mode.
  return FindRow<data::WorldMap>(mode.MapId)->MaxPlayer / social::SeatsOf(mode.TeamSize);
}

}  // namespace

LOBBY_FEATURE(CustomRooms);

CustomRooms::CustomRooms(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::RoomSystem) {
  Serve(Ids::CreateCustomRoomRequest, &CustomRooms::Create);
  Serve(Ids::JoinCustomRoomRequest, &CustomRooms::Join);
  Serve(Ids::ExitCustomRoomRequest, &CustomRooms::Exit);
  Serve(Ids::FindCustomRoomRequest, &CustomRooms::Begin);
  Hear(Ids::ReadyCustomRoomRequest, &CustomRooms::Ready);
  Hear(Ids::UnreadyCustomRoomRequest, &CustomRooms::Unready);
  Hear(Ids::KickCustomRoomRequest, &CustomRooms::Kick);
  Hear(Ids::DestroyCustomRoomRequest, &CustomRooms::Destroy);
}

void CustomRooms::CheckInvitation(int32_t inviterId, int32_t guestId) {
  // Only a host is turned away as a guest. Leaving would close the host's room, while another
  // guest can change parties and Update sorts out the teams.
  const Seat guest = SeatOf(guestId);
  if (guest.In && guest.With == &guest.In->Teams.front()) throw Refusal{Refusal::PlayerIsBusy};
  const auto [room, team] = SeatOf(inviterId);
  // The guest is counted in: a full team of 4 would become 5 and no longer fit.
  if (room && !Fits(team->Members.size() + 1, team->Role, room->Mode)) {
    throw Refusal{PartyIsTooLarge};
  }
}

void CustomRooms::Start() {
  Presence& presence = m_Lobby.Get<Presence>();
  presence.OnJoin.Add(this, &CustomRooms::OnJoin);
  presence.OnQuit.Add(this, &CustomRooms::Drop);
  m_Lobby.Get<Progress>().OnListening.Add(this, &CustomRooms::OnBack);
}

void CustomRooms::Update() {
  // A player who has joined the party of another team leaves the old team first.
  std::vector<int32_t> leaving;
  // Leaders are collected first, because Drop erases teams and rooms and would break these loops.
  for (const Room& room : m_Rooms) {
    for (const Team& team : room.Teams) {
      if (!CanStay(room, team)) leaving.push_back(team.Members.front());
    }
  }
  // This has to happen before FollowParty, which would otherwise fill the old team with the
  // members of the leader's new party. Drop searches afresh for each leader, so it does no harm if
  // the room has already been closed.
  for (const int32_t leaderId : leaving) Drop(leaderId);
  for (Room& room : m_Rooms) {
    for (Team& team : room.Teams) FollowParty(room, team);
  }
}

net::CreateCustomRoomResponse CustomRooms::Create(Player& player,
                                                  const net::CreateCustomRoomRequest& request) {
  const auto& mode = request.GameModeData;
  // The test for a missing mode comes first because the others read from it. The map must be
  // known, since MaxTeams relies on its row.
  const bool isSound = mode && mode->ModeId == CustomModeId && !request.Password.empty() &&
                       FindRow<data::WorldMap>(mode->MapId);
  if (!isSound) throw Refusal{BadSetUp};
  // The room is built on the side and stored last. If NewTeam refuses, neither the list nor the
  // room number has changed. The first room gets 1001.
  Room room{m_LastRoomId + 1, request.Password, *mode};
  const Team team = room.Teams.emplace_back(NewTeam(player, request.PlayerState, room));
  m_LastRoomId = room.Id;
  m_Rooms.push_back(room);

  net::CreateCustomRoomBroadcast created;
  created.RoomId = room.Id;
  created.HostId = player.UserId;
  created.PlayerState = team.Role;
  created.GameModeData = mode;
  created.PartyInfo = Describe(team);
  // The whole party learns of the room through this broadcast, the creator included, so the
  // response itself stays empty.
  for (const int32_t member : team.Members) Tell(member, Ids::CreateCustomRoomBroadcast, created);
  return {};
}

net::JoinCustomRoomResponse CustomRooms::Join(Player& player,
                                              const net::JoinCustomRoomRequest& request) {
  const auto room = std::ranges::find(m_Rooms, request.RoomId, &Room::Id);
  if (room == m_Rooms.end() || room->Password != request.Password) throw Refusal{NoSuchRoom};
  // One team in a match is enough to close the room to newcomers.
  if (std::ranges::any_of(room->Teams, [this](const Team& each) { return IsPlaying(each); })) {
    throw Refusal{MatchIsRunning};
  }
  const Team team = NewTeam(player, request.PlayerState, *room);
  net::JoinCustomRoomBroadcast arrival;
  arrival.Data = Describe(team);
  // Sent before the team is added, so only those already in the room hear of the arrival. The
  // newcomers get the whole room instead, described after the team is in it: the leader as the
  // response, the others through BringIn.
  TellRoom(*room, Ids::JoinCustomRoomBroadcast, arrival);
  room->Teams.push_back(team);
  for (const int32_t member : team.Members) {
    if (member != player.UserId) BringIn(member, *room, team);
  }
  return Describe(*room, team);
}

net::EmptyResponse CustomRooms::Exit(Player& player, const net::ExitCustomRoomRequest&) {
  // Called for its refusals. Drop alone would silently ignore a player who leads no team.
  SeatOfLeader(player);
  Drop(player.UserId);
  return {};
}

void CustomRooms::Ready(Player& player, const net::ReadyCustomRoomRequest&) {
  const Seat seat = SeatOfLeader(player);
  if (m_Lobby.Get<Matches>().IsPlaying(player.UserId)) return;  // the request was repeated
  SetReady(*seat.In, *seat.With, true);
}

void CustomRooms::Unready(Player& player, const net::UnReadyCustomRoomRequest&) {
  const Seat seat = SeatOfLeader(player);
  SetReady(*seat.In, *seat.With, false);
}

void CustomRooms::Kick(Player& player, const net::KickCustomRoomRequest& request) {
  Room& room = RoomOfHost(player);
  const auto team = std::ranges::find(room.Teams, request.PartyId, &Team::Id);
  // An unknown team is ignored, and so is the host's own, which can only go by closing the room.
  if (team == room.Teams.end() || team == room.Teams.begin()) return;
  // The broadcast comes before the erasure, so the kicked team hears of it too and its id can
  // still be read.
  TellRoom(room, Ids::KickCustomRoomBroadcast, About<net::KickCustomRoomBroadcast>(team->Id));
  room.Teams.erase(team);
}

void CustomRooms::Destroy(Player& player, const net::DestroyCustomRoomRequest&) {
  // The room is not needed here, only the refusal for players who are not the host. Drop then
  // closes the room because the host leads its first team.
  RoomOfHost(player);
  Drop(player.UserId);
}

net::FindCustomRoomResponse CustomRooms::Begin(Player& player, const net::StartCustomRoomRequest&) {
  Room& room = RoomOfHost(player);
  if (m_Lobby.Get<Matches>().IsPlaying(player.UserId)) return {};  // the request was repeated
  // Observers alone cannot start a match.
  if (std::ranges::count(room.Teams, EnterMode::Player, &Team::Role) == 0) {
    throw Refusal{NobodyPlays};
  }
  for (const Team& team : room.Teams) {
    // The host's team needs no ready mark, since its leader is the one who starts. Every other
    // condition applies to it as well: all members are found in the lobby and none is in a match.
    const bool isHosts = &team == &room.Teams.front();
    const bool isThere = std::ranges::all_of(
        team.Members, [this](int32_t userId) { return m_Lobby.Find(userId) != nullptr; });
    if (!isThere || IsPlaying(team) || !(team.IsReady || isHosts)) throw Refusal{NotReady};
  }
  OpenMatch(room);
  return {};
}

void CustomRooms::OnJoin(Player& player, net::JoinLobbyResponse&) {
  const Seat seat = SeatOf(player.UserId);
  // A game that has reconnected may still show a room that no longer exists. Otherwise it ignores
  // this message.
  if (seat.In == nullptr) {
    return Tell(player.UserId, Ids::DestroyCustomRoomBroadcast, net::DestroyCustomRoomBroadcast());
  }
  if (!player.IsInformed) BringIn(player.UserId, *seat.In, *seat.With);
}

// Observers have no ready button. They count as ready as soon as they are back in the hall.
void CustomRooms::OnBack(int32_t userId) {
  const Seat seat = SeatOf(userId);
  // OpenMatch clears the marks of all teams, so this is where observers get theirs back. Teams of
  // players have to send a new ready request.
  if (seat.In && seat.With->Role != EnterMode::Player) SetReady(*seat.In, *seat.With, true);
}

bool CustomRooms::CanStay(const Room& room, const Team& team) const {
  // The party is looked up through the team's leader. If its first member is somebody else, the
  // leader now follows another player.
  const std::vector<int32_t> members = m_Lobby.Get<Parties>().MembersWith(team.Members.front());
  return members.front() == team.Members.front() && Fits(members.size(), team.Role, room.Mode);
}

void CustomRooms::FollowParty(Room& room, Team& team) {
  const std::vector<int32_t> members = m_Lobby.Get<Parties>().MembersWith(team.Members.front());
  // The order counts too, so a mere change of order is also sent to the room.
  if (members == team.Members) return;
  // The old list is kept to find the differences. Those who left get an exit message, newcomers
  // get the whole room, and then everybody in the room gets the new state of the team.
  const std::vector<int32_t> before = std::exchange(team.Members, members);
  for (const int32_t userId : before) {
    if (std::ranges::count(members, userId) > 0) continue;
    Tell(userId, Ids::ExitCustomRoomBroadcast, About<net::ExitCustomRoomBroadcast>(team.Id));
  }
  for (const int32_t userId : members) {
    if (std::ranges::count(before, userId) == 0) BringIn(userId, room, team);
  }
  net::UpdatePartyCustomRoomBroadcast change;
  change.Data = Describe(team);
  TellRoom(room, Ids::UpdateCustomRoomBroadcast, change);
}

void CustomRooms::OpenMatch(Room& room) {
  Matches& matches = m_Lobby.Get<Matches>();
  Matches::Plan plan{.Mode = room.Mode};
  for (Team& team : room.Teams) {
    // Cleared at the start, so a mark never carries over into the next match.
    team.IsReady = false;
    // Parties in the plan are numbered from 1 in the order of the teams, independently of
    // Team::Id. The host's team is 1.
    plan.Parties.push_back(
        matches.DescribeParty(int32_t(plan.Parties.size()) + 1, team.Members, team.Role));
  }
  // The callbacks run for single players after this method has set up the plan. They capture no
  // reference to the room, which may have been closed by then.
  plan.OnFound = [this, &matches](int32_t userId) {
    net::FindCustomRoomBroadcast found;
    found.ReadyTime = int32_t(matches.SecondsToGetReady);
    Tell(userId, Ids::FindCustomRoomBroadcast, found);
  };
  plan.OnStart = [this](int32_t userId, const std::string& address, uint16_t port) {
    net::StartCustomRoomBroadcast start;
    start.Ip = address;
    start.Port = port;
    Tell(userId, Ids::StartCustomRoomBroadcast, start);
  };
  // Uses the response type of Begin to report a failure that comes after Begin has answered.
  // OnBack then marks observers as ready again.
  plan.OnFailed = [this](int32_t userId) {
    net::FindCustomRoomResponse failure;
    failure.ErrorData = net::New<net::Error>();
    failure.ErrorData->Status = Refusal::MatchFailed;
    Tell(userId, Ids::FindCustomRoomResponse, failure);
    OnBack(userId);
  };
  matches.Open(std::move(plan));
}

void CustomRooms::SetReady(const Room& room, Team& team, bool isReady) {
  team.IsReady = isReady;
  if (isReady) {
    TellRoom(room, Ids::ReadyCustomRoomBroadcast, About<net::ReadyCustomRoomBroadcast>(team.Id));
  } else {
    TellRoom(room, Ids::UnreadyCustomRoomBroadcast,
             About<net::UnReadyCustomRoomBroadcast>(team.Id));
  }
}

void CustomRooms::Drop(int32_t leaderId) {
  const auto [room, team] = SeatOf(leaderId);
  // Members who are not leaders change nothing here, so when one of them quits, the team stays.
  if (room == nullptr || team->Members.front() != leaderId) return;
  if (team == &room->Teams.front()) {
    // The room itself is the list of receivers, so they must be told before it is erased.
    TellRoom(*room, Ids::DestroyCustomRoomBroadcast, net::DestroyCustomRoomBroadcast());
    m_Rooms.erase(std::ranges::find(m_Rooms, room->Id, &Room::Id));
  } else {
    TellRoom(*room, Ids::ExitCustomRoomBroadcast, About<net::ExitCustomRoomBroadcast>(team->Id));
    // Erasing moves the later teams in the vector, so a Seat or Team pointer obtained earlier must
    // not be used afterwards.
    room->Teams.erase(std::ranges::find(room->Teams, team->Id, &Team::Id));
  }
}

// The pointers lead into m_Rooms and are meant for immediate use. Adding or removing teams can
// make them invalid.
CustomRooms::Seat CustomRooms::SeatOf(int32_t userId) {
  for (Room& room : m_Rooms) {
    for (Team& team : room.Teams) {
      if (std::ranges::count(team.Members, userId) > 0) return {&room, &team};
    }
  }
  return {};
}

CustomRooms::Seat CustomRooms::SeatOfLeader(const Player& player) {
  const Seat seat = SeatOf(player.UserId);
  if (seat.In == nullptr) throw Refusal{NoSuchRoom};
  if (seat.With->Members.front() != player.UserId) throw Refusal{NotTheLeader};
  return seat;
}

CustomRooms::Room& CustomRooms::RoomOfHost(const Player& player) {
  const Seat seat = SeatOfLeader(player);
  // Being the host is not stored anywhere: it means leading the first team.
  if (seat.With != &seat.In->Teams.front()) throw Refusal{NotTheLeader};
  return *seat.In;
}

CustomRooms::Team CustomRooms::NewTeam(const Player& player, EnterMode role, const Room& room) {
  // Any role other than Player is turned into Observer, so the rest of the code has just two
  // cases.
  if (role != EnterMode::Player) role = EnterMode::Observer;
  // The number is used up even if a check below refuses the team, so team ids can have gaps.
  // Observers start out ready.
  const Team team{++m_LastTeamId, m_Lobby.Get<Parties>().MembersWith(player.UserId), role,
                  role == EnterMode::Observer};
  if (team.Members.front() != player.UserId) throw Refusal{NotTheLeader};
  // Every member is checked, not only the leader, so one member who already sits in a room keeps
  // the whole party out.
  if (std::ranges::any_of(team.Members, [this](int32_t userId) { return SeatOf(userId).In; })) {
    throw Refusal{InRoomAlready};
  }
  if (!Fits(team.Members.size(), role, room.Mode)) throw Refusal{PartyIsTooLarge};
  // Teams are counted per role, so observers take no places from players. With a limit of 12, the
  // twelfth team still gets in and the thirteenth is refused.
  if (std::ranges::count(room.Teams, role, &Team::Role) >= MaxTeams(role, room.Mode)) {
    throw Refusal{RoomIsFull};
  }
  return team;
}

bool CustomRooms::IsPlaying(const Team& team) const {
  return std::ranges::any_of(
      team.Members, [this](int32_t userId) { return m_Lobby.Get<Matches>().IsPlaying(userId); });
}

net::Shared<net::PartyGameData> CustomRooms::Describe(const Team& team) const {
  const auto party = net::New<net::PartyGameData>();
  // RoomId carries the team's id here, not the number of the room.
  party->RoomId = team.Id;
  party->HostId = team.Members.front();
  party->IsReady = team.IsReady;
  party->PlayerState = team.Role;
  party->UserGameDataList = net::List<net::Shared<net::UserGameData>>::New();
  for (const int32_t userId : team.Members) {
    const auto member = net::New<net::UserGameData>();
    member->Data = m_Lobby.Introduce(userId);
    party->UserGameDataList.Add(member);
  }
  return party;
}

net::JoinCustomRoomResponse CustomRooms::Describe(const Room& room, const Team& viewer) const {
  net::JoinCustomRoomResponse response;
  response.Success = true;
  response.RoomId = room.Id;
  response.HostId = room.Teams.front().Members.front();
  // The role is that of the viewer's team, so the answer differs between teams of one room. The
  // rest is the same for all.
  response.PlayerState = viewer.Role;
  response.GameModeData = net::New<net::GameMode>(room.Mode);
  response.PartyInfoList = net::List<net::Shared<net::PartyGameData>>::New();
  for (const Team& team : room.Teams) response.PartyInfoList.Add(Describe(team));
  return response;
}

void CustomRooms::BringIn(int32_t userId, const Room& room, const Team& team) {
  Tell(userId, Ids::JoinCustomRoomResponse, Describe(room, team));
}

void CustomRooms::TellRoom(const Room& room, Id id, const net::ZarnIUdpRakNetMessage& record) {
  // Reaches only those who are members at this moment, so the order of telling and changing the
  // room decides who hears of a change.
  for (const Team& team : room.Teams) {
    for (const int32_t member : team.Members) Tell(member, id, record);
  }
}

}  // namespace peer
