/*
 * Describes the messages of the testers' console: a command with its arguments, the answer to it,
 * and a broadcast that names a user. The command is text in all three, and the other members are
 * general slots or settings.
 */
#pragma once

#include <string>

#include "framework/actor/ZarnCharacterType.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace net {

// A command from the testers' console with its arguments.
struct DebugingToolRequest : ZarnIUdpRakNetMessage {
  std::string Command;
  bool IsTrue = false;
  std::string Text;
  int32_t TargetID = 0;
  int32_t TargetType = 0;
  int32_t IntValue = 0;
  int32_t IntValue2 = 0;
  float FloatValue = 0;
  framework::ZarnCharacterType CharacterType = {};
  ZarnAreaEffect AreaEffect = {};
  // The slots are sent for every command, so those a command does not use go out with their
  // defaults.
  FIELDS(Command, IsTrue, Text, TargetID, TargetType, IntValue, IntValue2, FloatValue,
         CharacterType, AreaEffect)
};

struct DebugingToolResponse : EmptyResponse {
  std::string Command;
  float Speed = 0;
  int32_t Level = 0;
  bool ShowWeaponMenu = false;
  bool IgnoreZoneDamage = false;
  bool ShowNavmesh = false;
  bool ShowDebugToolLog = false;
  bool IsZeroCooldown = false;
  std::string SpawnMonsterName;
  std::string SpawnClassName;
  int32_t SpawnClassLevel = 0;
  FIELDS(BASE(EmptyResponse), Command, Speed, Level, ShowWeaponMenu, IgnoreZoneDamage, ShowNavmesh,
         ShowDebugToolLog, IsZeroCooldown, SpawnMonsterName, SpawnClassName, SpawnClassLevel)
};

struct DebugingToolBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string Command;
  std::string Text;
  float FloatValue = 0;
  bool IsTrue = false;
  int32_t IntValue = 0;
  // IsTrue comes after FloatValue here but right after Command in the request, so the two layouts
  // are not interchangeable.
  FIELDS(UserId, Command, Text, FloatValue, IsTrue, IntValue)
};

}  // namespace net
