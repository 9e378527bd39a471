/*
 * Lets observers and dead players follow another player, and keeps observers informed about
 * players outside the view they follow. A request is checked, then the sender is moved from the
 * old watched player to the new one in the roster's SpectatorAddress, and OnWatched is raised at
 * the end. Separately, hits and level-ups from CombatSystem pass through TellObservers, which
 * sends them to those observers who would not get them through the player they watch.
 */
#include "battle/server/players/Spectators.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/match/MatchParties.h"
#include "battle/server/players/PlayerRecords.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle::server {

using Message = net::Gameplay::MessageId;

Spectators::Spectators(const MatchData& match, const Roster& roster, const MatchParties& parties)
    : m_Match(match),
      m_Roster(roster),
      m_Parties(parties),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  // Dead players and observers must be heard too, so the handler itself decides who may watch
  // whom.
  m_GamePlay.Listen(Message::SpectatorRequest, this, &Spectators::OnSetSpectatorRequest,
                    PlayerChannel::From::Everybody);
  CombatSystem::I().OnHit.Add(this, [this](ActorRef target, const net::HitBroadcast& hit) {
    if (!hit.IsMiss) TellObservers(Message::HitBroadcast, *target, hit);
  });
  CombatSystem::I().OnLevelUp.Add(this, [this](ActorRef actor, const net::LevelUpBroadcast& level) {
    TellObservers(Message::LevelUpBroadcast, *actor, level);
  });
}

// An observer's list shows the health and level of all players, including those whom the watched
// player does not see.
void Spectators::TellObservers(PlayerChannel::MessageId id, VornActorBase& actor,
                               const PlayerChannel::Record& record) {
  const auto map = framework::ZarnFramework::GetSystem<VornMapSystem>();
  if (!actor.IsCharacter()) return;
  if (map->IsAlwaysActive(GridKind::User, actor.UID())) return;  // everybody hears of it
  // An observer whose viewpoint perceives the actor already gets a copy of the message, so sending
  // it here would double it. If the perceivers are 3, 7 and 9, an observer who watches 7 is
  // skipped, and one who watches 8 or nobody is sent the record. binary_search needs the
  // perceivers in ascending order.
  const auto perceivers = map->Perceivers(framework::ObjectType::Character, actor.UID());
  for (const int32_t userId : m_Parties.ObserverIds()) {
    const CharacterRef viewpoint = m_Roster.GetViewpoint(userId);
    if (!viewpoint || !std::ranges::binary_search(perceivers, viewpoint->UID()))
      m_GamePlay.Send(id, userId, record);
  }
}

// Searches the watchers of all players, because the user's current target is not stored anywhere
// else. Does nothing for a user who watches nobody.
void Spectators::StopWatching(int32_t userId) {
  for (auto& [watched, watchers] : m_Roster.Cache().SpectatorAddress) watchers.erase(userId);
}

void Spectators::OnSetSpectatorRequest(const net::SpectatorRequest& request, const Player& sender) {
  const std::optional<Player> target = m_Roster.Find(request.TargetId);
  if (!target || !target->Actor) return;
  const bool isObserver = m_Parties.IsObserver(sender.UserId);
  const bool isTeamMate = target->Detail->RoomId == sender.Detail->RoomId;
  // An observer passes with any target. Everybody else must be dead and in the target's party, so
  // a living player is refused even for a team mate.
  if (!isObserver && (sender.IsAlive() || !isTeamMate)) return;

  // Must come before the insert: it keeps each user with one target at most, and when the same
  // target is asked for again, the later order would erase the new entry.
  StopWatching(sender.UserId);
  m_Roster.Cache().SpectatorAddress[target->UserId].insert(sender.UserId);
  const auto map = framework::ZarnFramework::GetSystem<VornMapSystem>();
  map->DisableEventMessage(sender.UserId);
  if (request.PlayerState == net::EnterMode::Observer) Introduce(*target, sender.UserId);
  map->ActiveCellRequest(*target->Actor, sender.Address);
  OnWatched(*target->Actor);
}

// Describes the target to an observer as if it had just registered: first the full record, then
// the experience, then the members of its party. Without a party entry for the room, the last
// message is left out.
void Spectators::Introduce(const Player& target, int32_t observerId) const {
  net::RegisterBroadcast response;
  response.UserFullDetail = CurrentRecordOf(target);
  response.CharacterType = framework::ZarnCharacterType::Ally;
  response.PlayerState = net::EnterMode::Player;
  response.TotalPlayer = m_Match.m_TotalRegister;
  response.ObserverNumber = m_Parties.ObserverNumber();
  m_GamePlay.Send(Message::SpectatorResponse, observerId, response);
  SendExperience(m_GamePlay, target, observerId);

  const MatchParties::Party* party = m_Parties.Players().Find(target.Detail->RoomId);
  if (party == nullptr) return;
  net::PartyInfoBroadcast members;
  members.PartyId = target.Detail->RoomId;
  members.UserIds = engine::List<int32_t>(MatchParties::UserIdsOf(**party));
  m_GamePlay.Send(Message::PartyInfoBroadcast, observerId, members);
}

}  // namespace battle::server
