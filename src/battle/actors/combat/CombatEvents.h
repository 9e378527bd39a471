#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {

struct Hit;

// The use of a skill by a character.
struct SkillOrder {
  int32_t UserId = 0;
  int32_t SkillId = 0;
  int32_t Sequence = 0;  // the button, from 1
  int32_t ComboSequence = 0;
  ActorRef Target;  // may be none
  net::Position Direction;
  net::EquipmentSubType SubType = net::EquipmentSubType::Weapon;
};
using SkillCommandCallback = engine::Callback<const SkillOrder&>;

// Events of the combat rules, raised the moment something happens. A record is valid only during
// the call.
struct CombatEvents {
  // These are for the players who perceive the actor, and are raised on the server. A hit is raised
  // after the damage and before the death.
  engine::Event<ActorRef, const net::HitBroadcast&> OnHit;
  engine::Event<ActorRef, const net::ApplyStatusBroadcast&> OnApplyStatus;
  engine::Event<ActorRef, const net::CancelStatusBroadcast&> OnCancelStatus;
  engine::Event<ActorRef, const net::PushBroadcast&> OnPush;
  engine::Event<ActorRef, const net::StopPushBroadcast&> OnStopPush;
  engine::Event<ActorRef, const net::SkillCommandBroadcast&> OnSkillCommand;
  engine::Event<ActorRef, const net::ReceiveExpBroadcast&> OnReceiveExp;
  engine::Event<ActorRef, const net::LevelUpBroadcast&> OnLevelUp;
  // A death or knock-down, for everybody in the match.
  engine::Event<const net::KillBroadcast&> OnKill;

  // An actor has died; the killer may be none. Raised before the actor's other OnDead handlers.
  engine::Event<ActorRef, ActorRef> OnActorDead;

  // For the display. A hit is raised only if its target is in sight and shows numbers.
  engine::Event<ActorRef, const Hit&> OnShowHitAndDamage;
  engine::Event<ActorRef> OnShowMiss;  // shown over the attacker
  // A player's id, share of hit points, and whether the player is knocked down. Raised for each hit
  // once the match has begun.
  engine::Event<int32_t, float, bool> OnUpdateHitinObserver;
  engine::Event<int32_t, int32_t> OnUpdateLevelInObserver;  // a player's id and level
  engine::Event<> OnReset;
};

}  // namespace battle
