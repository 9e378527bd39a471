#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {

struct Hit;

// User id, equipment sub type, skill id, direction, target id, target type, sequence, combo step.
using SkillCommandCallback = engine::Callback<int32_t, net::EquipmentSubType, int32_t, Vector3,
                                              int32_t, net::eActorType, int32_t, int32_t>;

// What the combat rules tell at the moment when it happens. A record is valid only during the call.
struct CombatEvents {
  // For those who perceive the actor; raised on the server. Hits go reliably, all others in order.
  engine::Event<ActorRef, const net::HitBroadcast&> OnHit;  // after the damage, before the death
  engine::Event<ActorRef, const net::ApplyStatusBroadcast&> OnApplyStatus;
  engine::Event<ActorRef, const net::CancelStatusBroadcast&> OnCancelStatus;
  engine::Event<ActorRef, const net::PushBroadcast&> OnPush;
  engine::Event<ActorRef, const net::StopPushBroadcast&> OnStopPush;
  engine::Event<ActorRef, const net::SkillCommandBroadcast&> OnSkillCommand;
  engine::Event<ActorRef, const net::ReceiveExpBroadcast&> OnReceiveExp;
  engine::Event<ActorRef, const net::LevelUpBroadcast&> OnLevelUp;
  // A death or knock-down, for everybody in the match.
  engine::Event<const net::KillBroadcast&> OnKill;

  // Any actor's death, with its killer or none; before the handlers that others gave that actor.
  engine::Event<ActorRef, ActorRef> OnActorDead;

  // For what players see. A hit is only told where its target is in sight and shows numbers.
  engine::Event<ActorRef, const Hit&> OnShowHitAndDamage;
  engine::Event<ActorRef> OnShowMiss;  // Shown over the attacker.
  // A player's id and share of hit points, for each hit once the match has begun.
  engine::Event<int32_t, float> OnUpdateHitinObserver;
  engine::Event<> OnReset;
};

}  // namespace battle
