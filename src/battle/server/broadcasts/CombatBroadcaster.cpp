/*
 * Forwards combat and area events to the clients. The constructor subscribes handlers to both
 * systems, and from then on each event goes directly into one of two channels. Records about an
 * actor go to those who perceive it, while a kill goes to all players.
 */
#include "battle/server/broadcasts/CombatBroadcaster.h"

#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace battle::server {

CombatBroadcaster::CombatBroadcaster(const Roster& roster)
    : m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem),
      m_AreaEffect(roster, net::VornUdpRakNetSystemId::AreaEffectSystem) {
  using Message = net::Gameplay::MessageId;
  // Generic, because the events can carry different record types, which are passed on as a Record.
  // The id is copied into the handler, which outlives this call.
  const auto relay = [this](auto& event, PlayerChannel::MessageId id) {
    event.Add(this, [=, this](ActorRef actor, const PlayerChannel::Record& record) {
      m_GamePlay.SendToPerceivers(id, *actor, record);
    });
  };
  CombatSystem& combat = CombatSystem::I();
  relay(combat.OnHit, Message::HitBroadcast);
  relay(combat.OnApplyStatus, Message::ApplyStatusBroadcast);
  relay(combat.OnCancelStatus, Message::CancelStatusBroadcast);
  relay(combat.OnPush, Message::PushBroadcast);
  relay(combat.OnStopPush, Message::StopPushBroadcast);
  relay(combat.OnSkillCommand, Message::SkillCommandBroadcast);
  relay(combat.OnReceiveExp, Message::ReceiveExpBroadcast);
  relay(combat.OnLevelUp, Message::LevelUpBroadcast);
  combat.OnKill.Add(this, [this](const net::KillBroadcast& kill) {
    m_GamePlay.SendToAll(Message::KillBroadcast, kill);
  });

  // These events pass the actor by reference, so they need a handler of another form.
  const auto relayArea = [this](auto& event, PlayerChannel::MessageId id) {
    event.Add(this, [=, this](VornActorBase& actor, const PlayerChannel::Record& record) {
      m_AreaEffect.SendToPerceivers(id, actor, record);
    });
  };
  relayArea(VornAreaEffectSystem::I().OnEnterArea, net::AreaEffect::MessageId::EnterAreaResponse);
  relayArea(VornAreaEffectSystem::I().OnExitArea, net::AreaEffect::MessageId::ExitAreResponse);
}

}  // namespace battle::server
