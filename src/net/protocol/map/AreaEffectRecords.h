/*
 * Describes the effects of places on the map, such as swamps, traps and portals, and what they do
 * to an actor. Requests name one effect with a value, a target and a chance; responses name the
 * actor and list the values. An exit response has the same content as an entry, so the record type
 * alone tells them apart.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/position/Position.h"

namespace net {

// None is the last value, 15, and not 0. A record that initialises its effect with {} therefore
// starts with PosionSwamp.
ENUM(ZarnAreaEffect, int32_t, PosionSwamp, SnowField, SandField, MudField, Fog, HealingCircle,
     FoggyPath, PoisonIvyBush, GlueTrap, WarpPortal, SpeedPlate, AttackPlate, DefensePate,
     SpikedBush, SpikedTrap, None);
ENUM(ZarnAreaEffectTarget, int32_t, Players, Monsters, All);
// The numbers have gaps: nothing is 2, Acceleration is 5, and the list goes on from 155 to Stunt
// at 167. A name inserted in between shifts those that follow without a number of their own.
ENUM(ZarnAreaEffectValue, int32_t, None, Hiding, HideIdentityPlayer = 3, Teleport, Acceleration,
     DecreaseMSPD = 155, Poison, DecreaseAtkRange, Bleeding, Burn, IncreaseMSPD, IncreaseAtkRange,
     RegenHP, IncreasePATK, IncreaseMATK, IncreasePDEF, IncreaseMDEF, Stunt);
ENUM(EffectValueType, int32_t, Percent, Point, Meter);

// One value of an area effect. It starts like a response, although it is only part of a list.
struct ValueResponse : EmptyResponse {
  ZarnAreaEffectValue EffectKey = {};
  float EffectValue = 0;
  float EffectDuration = 0;
  // Qualified because the member hides the type of the same name.
  net::EffectValueType EffectValueType = {};
  float EffectRefreshTime = 0;
  std::string EffectCode;
  Shared<Position> TargetPosition;
  FIELDS(BASE(EmptyResponse), EffectKey, EffectValue, EffectDuration, EffectValueType,
         EffectRefreshTime, EffectCode, TargetPosition)
};

// An actor has entered an area effect.
struct EnterAreaEffectResponse : EmptyResponse {
  int32_t ActorUID = 0;
  eActorType ActorType = {};
  ZarnAreaEffect EffectKey = {};
  List<Shared<ValueResponse>> EffectValues;
  FIELDS(BASE(EmptyResponse), ActorUID, ActorType, EffectKey, EffectValues)
};

// An actor has left an area effect.
struct ExitAreaEffectResponse : EnterAreaEffectResponse {
  FIELDS(BASE(EnterAreaEffectResponse))
};

struct EnterAreaEffectRequest : ZarnIUdpRakNetMessage {
  ZarnAreaEffect Effect = {};
  float Value = 0;
  int32_t UID = 0;
  ZarnAreaEffectTarget Target = {};
  float Chance = 0;
  FIELDS(Effect, Value, UID, Target, Chance)
};

struct ExitAreaEffectRequest : ZarnIUdpRakNetMessage {
  // Called Effect in the entry request; its type and its place in the list are the same.
  ZarnAreaEffect AreaEffect = {};
  float Value = 0;
  int32_t UID = 0;
  ZarnAreaEffectTarget Target = {};
  float Chance = 0;
  FIELDS(AreaEffect, Value, UID, Target, Chance)
};

}  // namespace net
