/*
 * Carries combat from a player's command to what the other clients show. A SkillCommandRequest is
 * answered by a SkillCommandResponse, while SkillCommandBroadcast announces the use, and further
 * broadcasts report its hits, status effects, pushes and kills. Where an id comes with a type,
 * read the two together, as the id alone does not say what kind of actor it means. The fields use
 * several wire encodings, so sender and receiver must share the same FIELDS line.
 */
#pragma once

#include <string>

#include "net/protocol/appearance/StatusRecords.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/position/Position.h"

namespace net {

// The player uses a skill: the slot, the direction and the target.
struct SkillCommandRequest : ZarnIUdpRakNetMessage {
  // The request names no caster, so the receiver has to know from elsewhere which player sent it.
  uint8_t EquipmentSubTypeId = 0;
  uint16_t SkillId = 0;
  Shared<Position> Direction;
  int32_t TargetId = 0;
  uint8_t TargetTypeId = 0;
  // Eight bits wide: after 255 comes 0, so a comparison of two numbers must allow for the wrap.
  uint8_t Sequence = 0;
  FIELDS(EquipmentSubTypeId, SkillId, Direction, TargetId, TargetTypeId, Sequence)
};

// Answers one command. It repeats the skill's id but not the Sequence of the request, so two quick
// uses of the same skill cannot be told apart by it.
struct SkillCommandResponse : EmptyResponse {
  uint16_t SkillId = 0;
  bool IsSuccess = false;
  FIELDS(BASE(EmptyResponse), SkillId, IsSuccess)
};

// How far a skill was charged when the button was released.
struct ChargeRatio : ZarnIUdpRakNetMessage {
  float AreaDistanceChargeRatio = 0;
  float PhysicalAttackChargeRatio = 0;
  float MagicAttackChargeRatio = 0;
  FIELDS(AreaDistanceChargeRatio, PhysicalAttackChargeRatio, MagicAttackChargeRatio)
};

// An actor uses a skill. With the seed, every client makes the same random choices.
struct SkillCommandBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  uint8_t UserType = 0;
  int32_t TargetId = 0;
  uint8_t TargetType = 0;
  uint8_t EquipmentSubTypeId = 0;
  uint16_t SkillId = 0;
  uint8_t SkillLevel = 0;
  uint8_t Sequence = 0;
  uint8_t ComboSequence = 0;
  uint8_t NextComboSequence = 0;
  Shared<Position> Direction;
  // The net:: is needed because the member hides the type of the same name.
  Shared<net::ChargeRatio> ChargeRatio;
  // The three cooldowns travel in hundredths, so 1.25 goes as 125 and finer steps are lost. Only
  // AdditionalCooldown uses the signed form, which leaves room for values below zero, such as -0.5
  // as -50.
  float Cooldown = 0;
  float IntervalCooldown = 0;
  float AdditionalCooldown = 0;
  int32_t Seed = 0;
  FIELDS(UserId, UserType, TargetId, TargetType, EquipmentSubTypeId, SkillId, SkillLevel, Sequence,
         ComboSequence, NextComboSequence, Direction, ChargeRatio, AS(Wire::Hundredths, Cooldown),
         AS(Wire::Hundredths, IntervalCooldown), AS(Wire::SignedHundredths, AdditionalCooldown),
         Seed)
};

// A hit or a heal, and the resulting hit points.
struct HitBroadcast : ZarnIUdpRakNetMessage {
  uint8_t CasterType = 0;
  int32_t CasterId = 0;
  uint8_t TargetType = 0;
  int32_t TargetId = 0;
  int32_t Damage = 0;
  // The state after the hit, not a change: a receiver can set it directly and need not subtract
  // Damage from an older value.
  int32_t CurrentHp = 0;
  int32_t MaxHp = 0;
  // Holds at most 255.
  uint8_t HitCount = 0;
  uint16_t SkillId = 0;
  bool IsHeal = false;
  bool IsCrit = false;
  bool IsMiss = false;
  bool IsImmune = false;
  bool IsIncapacitated = false;
  bool IsDead = false;
  FIELDS(CasterType, CasterId, TargetType, TargetId, Damage, CurrentHp, MaxHp, HitCount, SkillId,
         AS(Wire::Flag, IsHeal), AS(Wire::Flag, IsCrit), AS(Wire::Flag, IsMiss),
         AS(Wire::Flag, IsImmune), AS(Wire::Flag, IsIncapacitated), AS(Wire::Flag, IsDead))
};

// An actor has new status effects.
struct ApplyStatusBroadcast : ZarnIUdpRakNetMessage {
  int32_t ActorId = 0;
  uint8_t ActorType = 0;
  int32_t CasterId = 0;
  uint8_t CasterType = 0;
  int32_t DamageCause = 0;
  Shared<Position> Target;
  List<uint16_t> SkillEffectIdList;
  EffectOriginType OriginType = {};
  // These two bools are listed without Wire::Flag, unlike those of HitBroadcast. Changing that on
  // one side only would break the reading of the message.
  bool IsApplySelf = false;
  bool IsPassive = false;
  FIELDS(ActorId, ActorType, CasterId, CasterType, DamageCause, Target, SkillEffectIdList,
         OriginType, IsApplySelf, IsPassive)
};

// Takes status effects off an actor. It names no caster, so the actor, the effect ids and the
// origin type are all that a receiver has to find the effects by.
struct CancelStatusBroadcast : ZarnIUdpRakNetMessage {
  int32_t ActorId = 0;
  uint8_t ActorType = 0;
  List<uint16_t> SkillEffectIdList;
  // The same enum as OriginType in ApplyStatusBroadcast, under another field name.
  net::EffectOriginType EffectOriginType = {};
  FIELDS(ActorId, ActorType, SkillEffectIdList, EffectOriginType)
};

// An actor is pushed or dragged along a line.
struct PushBroadcast : ZarnIUdpRakNetMessage {
  int32_t ActorUID = 0;
  uint8_t ActorType = 0;
  int32_t TargetUID = 0;
  uint8_t TargetType = 0;
  float Speed = 0;
  float Duration = 0;
  float LimitRadius = 0;
  Shared<Position> Direction;
  Shared<Position> StartPosition;
  Shared<Position> TargetPosition;
  bool IsDrag = false;
  bool IsHideActor = false;
  bool IsIgnoreLowObstacle = false;
  FIELDS(ActorUID, ActorType, TargetUID, TargetType, Speed, Duration, LimitRadius, Direction,
         StartPosition, TargetPosition, AS(Wire::Flag, IsDrag), AS(Wire::Flag, IsHideActor),
         AS(Wire::Flag, IsIgnoreLowObstacle))
};

// Ends a push. The actor is called UserId and UserType here, but ActorUID and ActorType in
// PushBroadcast, and the message has its own position, so a receiver need not work out where the
// push ended.
struct StopPushBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  uint8_t UserType = 0;
  Shared<Position> TargetPosition;
  bool IsReachDestination = false;
  FIELDS(UserId, UserType, TargetPosition, IsReachDestination)
};

// A kill or knock-down for the kill feed. Class -1 means a monster or the environment.
struct KillBroadcast : ZarnIUdpRakNetMessage {
  // The default 0 does not mean a monster or the environment. The sender must set -1 for that, and
  // likewise in KillerClass.
  int32_t VictimClass = 0;
  std::string VictimName;
  CharacterGender VictimGender = {};
  eActorType VictimType = {};
  int32_t VictimId = 0;
  int32_t KillerClass = 0;
  std::string KillerName;
  CharacterGender KillerGender = {};
  eActorType KillerType = {};
  int32_t KillerId = 0;
  ZarnExtendedDeadByEnvironment ExtendedDeadByEnvironment = {};
  ZarnActionType ActionType = {};
  // VoiceAnnounce, declared below, is left out of this list, so it is not part of the described
  // record and a receiver has to fill it in itself.
  FIELDS(VictimClass, VictimName, VictimGender, VictimType, VictimId, KillerClass, KillerName,
         KillerGender, KillerType, KillerId, ExtendedDeadByEnvironment, ActionType)
  std::string VoiceAnnounce;
};

// Reports experience for one user.
struct ReceiveExpBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t Exp = 0;
  FIELDS(UserId, Exp)

  ReceiveExpBroadcast() = default;
  // Declaring this constructor removes the implicit default one, which is why that is declared as
  // well. Code that makes an empty record and then fills its fields needs it.
  ReceiveExpBroadcast(int32_t userId, int32_t exp) : UserId(userId), Exp(exp) {}
};

// A new level within the match. For the account level, there is LevelUpAPBroadcast.
struct LevelUpBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  uint8_t Level = 0;
  FIELDS(UserId, Level)
};

// The curve of a projectile. Never sent.
struct ProjectileBroadcast : ZarnIUdpRakNetMessage {
  int32_t ProjectileUId = 0;
  int32_t UserId = 0;
  uint8_t UserType = 0;
  int32_t TargetId = 0;
  uint8_t TargetType = 0;
  int32_t SkillId = 0;
  uint8_t SkillLevel = 0;
  // The curve takes Position3 values, not the Position of the other records here: two ends, an
  // offset for each, and two tangents.
  Shared<Position3> Direction;
  Shared<Position3> StartPosition;
  Shared<Position3> TargetPosition;
  Shared<Position3> StartOffset;
  Shared<Position3> EndOffset;
  Shared<Position3> TangentA;
  Shared<Position3> TangentB;
  bool IsReachedDestination = false;
  FIELDS(ProjectileUId, UserId, UserType, TargetId, TargetType, SkillId, SkillLevel, Direction,
         StartPosition, TargetPosition, StartOffset, EndOffset, TangentA, TangentB,
         IsReachedDestination)
};

}  // namespace net
