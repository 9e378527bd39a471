/*
 * Decides which connections may enter the match and brings their users in. A request waits while
 * the map is not loaded. After that it must pass the key check and MayRegister before Register
 * binds the connection to the user. Register then either sends the present state to a known user
 * or lets Enter create the record and, except for observers, the character. RemoveUser does the
 * reverse before the parachute phase, and later only notes the leaver in m_Leavers. The roster's
 * cache holds the shared state, and since Roster::Find reads it, the record must be stored before
 * a user can be looked up.
 */
#include "battle/server/players/Registration.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/match/MatchMap.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/players/HeadlessErrorCode.h"
#include "battle/server/players/PlayerRecords.h"
#include "battle/server/results/MatchResultCalculator.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "engine/core/Log.h"
#include "engine/text/Format.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace battle::server {

using framework::ZarnCharacterType;
using framework::ZarnFramework;
using net::EnterMode;
using net::MatchTimeState;
using net::SystemAddress;
using Message = net::Gameplay::MessageId;

Registration::Registration(MatchData& match, Roster& roster, const MatchParties& parties,
                           const MatchMap& map, const PlayableWeapons& weapons)
    : m_Match(match),
      m_Roster(roster),
      m_Parties(parties),
      m_Map(map),
      m_Weapons(weapons),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem),
      m_MapSystem(ZarnFramework::GetSystem<VornMapSystem>()) {
  m_GamePlay.Manager().SetCallBack(Message::RegisterRequest, this,
                                   &Registration::OnRegisterRequest);
  // Drops the waiting request of a connection that has ended. Otherwise AdmitWaiting would later
  // bind a user to an address where nobody listens.
  const auto forget = [this](const SystemAddress& address) {
    std::erase_if(m_Waiting, [&](const auto& entry) { return entry.second == address; });
  };
  ServerModule().OnClientDisconnect.Add(this, forget);
  ServerModule().OnClientConnectionLost.Add(this, forget);
}

void Registration::OnRegisterRequest(const Shared<net::RegisterRequest>& request,
                                     const SystemAddress& address) {
  if (!m_Match.m_WorldMap) {
    // A client may repeat its request while it waits. The newest one replaces the earlier, so an
    // address has at most one entry.
    std::erase_if(m_Waiting, [&](const auto& entry) { return entry.second == address; });
    m_Waiting.emplace_back(request, address);
  } else if (!HasKey(*request)) {
    Refuse(address, HeadlessErrorCode::NO_USER_FOUND);
    // Guessing takes a new connection each time. The right key is accepted at once, so that nobody
    // can keep out the real player.
    ServerModule().CloseConnection(address);
  } else if (MayRegister(request->UserId, address)) {
    // The weapon and level matter only for a user who is new to the match. One who returns keeps
    // the record with the present values.
    Register(request->UserId, address, PlayableWeapons::m_DefaultWeapon, 1);
  } else {
    Refuse(address, IsTooLate(request->UserId) ? HeadlessErrorCode::MATCH_ENDED
                                               : HeadlessErrorCode::NO_USER_FOUND);
  }
}

void Registration::Refuse(const SystemAddress& address, HeadlessErrorCode code) const {
  // Sent to the address and not to a user id, because a refused connection has not been assigned
  // to a user by this request.
  m_GamePlay.Manager().SendData(Message::RegisterResponse, address,
                                ResponseWith<net::RegisterResponse>(code));
}

bool Registration::HasKey(const net::RegisterRequest& request) const {
  // The request carries the key in its RoomId. With a key of 57 only RoomId 57 passes; with a key
  // of 0 every RoomId does.
  const net::PlaceKey key = m_Parties.PlaceKeyOf(request.UserId);
  return key == 0 || request.RoomId == key;
}

void Registration::AdmitWaiting() {
  // The list is emptied before the loop starts. If the map is still missing, OnRegisterRequest
  // adds the request to m_Waiting again, which must not change the list that is being walked.
  for (const auto& [request, address] : std::exchange(m_Waiting, {})) {
    OnRegisterRequest(request, address);
  }
}

// A bot is not expected, because it has no client. An observer is expected at any time. A player
// already in the match must have a living character, and one who has not come yet needs a party
// that is still in.
bool Registration::Expects(int32_t userId) const {
  const std::optional<DataMemberParty> member = m_Parties.GetDataMemberPartyByUserId(userId);
  if (!member || member->UserGameData->Data->IsBot) return false;
  if (member->PlayerState == EnterMode::Observer) return true;
  const std::optional<Player> player = m_Roster.Find(userId);
  return player ? player->IsAlive() : !IsPartyOut(member->RoomId);
}

// Applies only to users without a record. A refused user who already has one gets NO_USER_FOUND
// instead.
bool Registration::IsTooLate(int32_t userId) const {
  const std::optional<DataMemberParty> member = m_Parties.GetDataMemberPartyByUserId(userId);
  return member && !m_Roster.Find(userId) && IsPartyOut(member->RoomId);
}

bool Registration::MayRegister(int32_t userId, const SystemAddress& address) const {
  const std::optional<DataMemberParty> member = m_Parties.GetDataMemberPartyByUserId(userId);
  if (!member || member->UserGameData->Data->IsBot) return false;
  // A connection that already belongs to a user can only repeat the request for that user. It
  // cannot switch to another one.
  if (const auto sender = m_Roster.FindSender(address)) return sender->UserId == userId;
  if (!m_Roster.Find(userId)) return Expects(userId);
  // A phone that was restarted repeats its request until the old connection counts as lost.
  return !m_Roster.IsConnected(userId);
}

// Does not check whether the user may enter; OnRegisterRequest does so before the call. A user who
// is in no party makes value() throw.
void Registration::Register(int32_t userId, const SystemAddress& address, int32_t weaponId,
                            uint8_t level) {
  const DataMemberParty member = m_Parties.GetDataMemberPartyByUserId(userId).value();
  // Read before MapperDicDataAddress overwrites it. The old connection is closed only if it is
  // still assigned to this user and differs from the new one, so a repeated request does not cut
  // its own connection.
  const SystemAddress former = m_Roster.GetUserAddress(userId);
  if (m_Roster.IsConnected(userId) && former != address) ServerModule().CloseConnection(former);
  m_Roster.MapperDicDataAddress(userId, address);

  // The user is here again, so RepeatLeavers must no longer name them.
  m_Leavers.erase(userId);
  const std::optional<Player> known = m_Roster.Find(userId);
  if (address.IsReal()) {
    engine::LogMessage(engine::Format("User {0} {1} from {2}", userId,
                                      known ? "is back" : "has joined", address.ToString()));
  }
  if (known) {
    // The handlers run before the response is built, so the response includes what they change.
    // The last argument is false even for an observer, who therefore gets the records of all
    // characters and not just one.
    OnReturning(*known);
    ResponseGamePlayManager_Register(*known, member.PlayerState, false);
  } else {
    Enter(member, weaponId, level);
  }
  // Looked up again, because Enter may have created the record and the character since the first
  // lookup.
  OnRegistered(m_Roster.Find(userId).value());
}

void Registration::Enter(const DataMemberParty& member, int32_t weaponId, uint8_t level) {
  const int32_t userId = member.UserGameData->Data->UserId;
  // The record comes first: the lookup below finds a user only through this entry, and value()
  // would throw without it.
  m_Roster.Cache().UserDetailDict.Set(
      userId,
      CreateUserFullDetail(member, weaponId, level, m_Map.FindPositionForSpawnActor(member)));
  const Player player = m_Roster.Find(userId).value();
  const bool isObserver = member.PlayerState == EnterMode::Observer;
  // A player who arrives after the countdown was already removed from the party on the map.
  if (m_Parties.IsOnMap(member.RoomId, member.PlayerState))
    m_MapSystem->AddToParty(member.RoomId, userId);
  if (!isObserver) {
    m_MapSystem->RegisterActor(userId);
    // Counts characters, so observers are left out. It is raised before the messages go out: if 9
    // are registered, the tenth player and everybody else are told 10.
    ++m_Match.m_TotalRegister;
  }
  // A bot has no real address and so no client to answer. The others still hear of it through the
  // broadcast.
  if (player.Address.IsReal()) {
    ResponseGamePlayManager_Register(player, member.PlayerState, isObserver);
  }
  BroadcastGamePlayManager_Register(player, member.PlayerState);
  if (isObserver) return;

  LoadCharacter(player, *member.UserGameData->Data);
  m_MapSystem->UpdateUserDetailStatus(userId);
  m_MapSystem->EnterPartyPerceptionArea(userId);
  // The earlier lookup was made before the character existed, so the event needs a fresh one.
  OnCharacterLoaded(m_Roster.Find(userId).value());
}

void Registration::LoadCharacter(const Player& player, const net::UserData& account) {
  const net::UserFullDetail& detail = *player.Detail;
  const uint8_t level = detail.Level;
  const CharacterRef actor = ZarnFramework::GetSystem<VornActorSystem>()->LoadActorFromAsset(
      player.Detail, ZarnCharacterType::Ally, nullptr,
      {.Group = player.UserId, .Appearance = detail.UserAppearance});
  m_Roster.Cache().ActorDict.Set(player.UserId, actor);

  // The reset comes first, and the level, inventory, weapon and party effects are then applied on
  // top of it.
  actor->ActorStatistics().Reset(true);
  actor->Dynamic().Level = level;
  actor->SetAdditionalBaseStatistic(detail.Inventory);
  actor->EquipEquipment(detail.WeaponId);
  actor->ActorStatistics().IsSpar = m_Roster.Cache().IsSparing;
  actor->Static().BoosterDropRate = MatchResultCalculator::CalculateDropRateBooster(account);
  // This is what others earn for killing a character of this level. The character's own experience
  // is in Dynamic().ExperiencePoint.
  actor->Exp = data::Tables().GetMasterData<data::LevelUp>(level)->KillRewardExp;
  CombatSystem::I().ApplyAllPartyDepartmentStatus(actor, false);
  actor->GetObject().SetActive(true);
  m_MapSystem->UpdateActorPosition(player.UserId, *detail.UserPosition);
}

// Sends the user their own record, those of the other characters and the state of the match. Team
// mates, and everybody for an observer, are described in full; opponents go through
// RecordForOpponent. The user must already be mapped to the connection, since the message is sent
// by user id.
void Registration::ResponseGamePlayManager_Register(const Player& player, EnterMode mode,
                                                    bool isNewObserver) const {
  auto response = ResponseWith<net::RegisterResponse>(HeadlessErrorCode::NONE);
  response.UserFullDetail = CurrentRecordOf(player);
  response.AnotherUserFullDetails = engine::List<Shared<net::UserFullDetail>>::New();
  const bool isObserver = mode == EnterMode::Observer;
  const CharacterRef viewpoint = m_Roster.GetViewpoint(player.UserId);
  for (const auto& [userId, detail] : m_Roster.Cache().UserDetailDict) {
    const Player other = m_Roster.Find(userId).value();
    // Observers have no character.
    if (userId == player.UserId || !other.Actor) continue;
    if (isNewObserver && detail->IsDead) continue;
    const bool isAlly = isObserver || m_MapSystem->IsInParty(player.UserId, userId);
    // An observer who watches nobody has no viewpoint. That does no harm, because isAlly is
    // already true for observers.
    const bool isSeen = viewpoint && m_MapSystem->IsUserSeenBy(userId, viewpoint->UID());
    response.AnotherUserFullDetails.Add(isAlly ? CurrentRecordOf(other)
                                               : RecordForOpponent(other, isSeen));
    if (isNewObserver) break;  // one player is enough for the start of watching
  }
  // Team mates who are away may still come.
  const auto* party = isObserver ? nullptr : m_Parties.Players().Find(player.Detail->RoomId);
  // The supervisor's list includes members who have not registered. Observers, and players whose
  // room is not in that list, get the members that the map knows.
  response.PartyUserIds = engine::List<int32_t>(party ? MatchParties::UserIdsOf(**party)
                                                      : m_MapSystem->GetPartyMember(player.UserId));
  response.CurrentTime = m_Match.MatchTime;
  response.TimeState = m_Match.TimeState;
  response.TotalPlayer = m_Match.m_TotalRegister;
  response.WeaponList = engine::List<int32_t>(m_Weapons.All());
  response.DefaultWeapon = PlayableWeapons::m_DefaultWeapon;
  response.MapId = m_Match.m_MapId;
  response.MatchType = m_Match.m_MatchType;
  response.PlayerState = mode;
  response.ObserverNumber = m_Parties.ObserverNumber();
  m_GamePlay.Send(Message::RegisterResponse, player.UserId, response);
  SendExperience(m_GamePlay, player, player.UserId);
}

void Registration::BroadcastGamePlayManager_Register(const Player& player, EnterMode mode) const {
  net::RegisterBroadcast broadcast;
  broadcast.UserFullDetail = player.Detail;
  broadcast.CharacterType = ZarnCharacterType::Ally;
  broadcast.PlayerState = mode;
  // Enter has already raised the count, so this is the same total that the newcomer's own response
  // carries.
  broadcast.TotalPlayer = m_Match.m_TotalRegister;
  broadcast.ObserverNumber = m_Parties.ObserverNumber();
  m_GamePlay.SendToAll(Message::RegisterBroadcast, broadcast, player.Address);
}

void Registration::RemoveUser(int32_t userId) {
  const std::optional<Player> player = m_Roster.Find(userId);
  if (!player) return;
  engine::LogMessage(engine::Format("User {0} has left the party", userId));
  if (m_Match.IsBefore(MatchTimeState::Parachute)) {
    // The leaver is told first, because Forget removes the address that Send needs. The others are
    // told afterwards: when one of 10 players leaves, the leaver's message says 10 and the others'
    // says 9.
    m_GamePlay.Send(Message::UserLeaveBroadcast, userId, DescribeLeaver(userId));
    Forget(*player);
  } else {
    // The character stays on the map, so the total is not lowered. The id is kept for players who
    // return later and missed the broadcast.
    m_Leavers.insert(userId);
  }
  m_GamePlay.SendToAll(Message::UserLeaveBroadcast, DescribeLeaver(userId));
}

void Registration::RepeatLeavers(const Player& player) {
  for (const int32_t userId : m_Leavers) {
    // The message is built anew, so its totals are the present ones and not those from when the
    // user left.
    m_GamePlay.Send(Message::UserLeaveBroadcast, player.UserId, DescribeLeaver(userId));
  }
}

net::UserLeaveBroadcast Registration::DescribeLeaver(int32_t userId) const {
  net::UserLeaveBroadcast broadcast;
  broadcast.UserId = userId;
  broadcast.ObserverNumber = m_Parties.ObserverNumber();
  broadcast.TotalPlayer = m_Match.m_TotalRegister;
  return broadcast;
}

void Registration::Forget(const Player& player) {
  data::VornUserCache& cache = m_Roster.Cache();
  // Must come before the address is erased. Unmap finds the connection's index through that
  // address, and without it the index would still lead to the removed user.
  m_Roster.Unmap(player.UserId);
  cache.UserAddress.erase(player.UserId);
  m_MapSystem->RemoveActor(player.UserId);
  cache.UserDetailDict.Remove(player.UserId);
  // Mirrors Enter, which counts only users who get a character. Removing an observer leaves the
  // total as it is.
  if (player.Actor) {
    --m_Match.m_TotalRegister;
    CombatSystem::I().PerformDepartmentStatus(player.Actor, true);
    // The callbacks are cleared before the character goes back to the pool, so that its next use
    // does not call handlers set for this user.
    player.Actor->ResetAllCallback();
    ZarnFramework::GetSystem<VornActorSystem>()->ReturnShapeToPool(player.Actor);
    cache.ActorDict.Remove(player.UserId);
  }
  OnUserRemoved(player.UserId);
}

}  // namespace battle::server
