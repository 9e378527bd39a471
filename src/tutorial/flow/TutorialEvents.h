#pragma once

#include <string>
#include <vector>

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/resources/ObjectType.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace battle {
class MonsterBehaviour;
}

// The events by which tutorial steps control the match. Steps never call the controller directly.
namespace tutorial {

// The id at this index of a list in the game's settings, or the one in the step's file if the list
// is too short.
inline int32_t ConfiguredId(const engine::List<int32_t>& ids, int32_t index, int32_t authoredId) {
  return ids && index >= 0 && index < ids.Count() ? ids[index] : authoredId;
}

struct SpawnCharacterEvent {
  framework::ZarnCharacterType CharacterType = framework::ZarnCharacterType::Ally;
  int32_t UserId = 0;
  std::string NameKey;
  net::CharacterGender Gender = net::CharacterGender::Female;
  int32_t HairStyleId = 0;  // 0: the default look
  int32_t HairColorId = 0;
  int32_t WeaponId = 0;
  int32_t GameConfigValueIndex = -1;
  engine::Vector3 Position;
  float Angle = 0;
  FIELDS(CharacterType, UserId, NameKey, Gender, HairStyleId, HairColorId, WeaponId,
         GameConfigValueIndex, Position, Angle)
};

struct SpawnMonsterEvent {
  int32_t MonsterUid = 0;
  int32_t MonsterId = 0;
  int32_t GameConfigValueIndex = -1;
  engine::Shared<battle::MonsterBehaviour> MonsterBehaviour;  // none: the one in the monster's row
  engine::Vector3 SpawnPoint;
  float Angle = 0;
  bool IsTargetable = true;
  bool IsInvincible = false;
  FIELDS(MonsterUid, MonsterId, GameConfigValueIndex, MonsterBehaviour, SpawnPoint, Angle,
         IsTargetable, IsInvincible)
};

// A box, or a thing on the ground.
struct SpawnRewardEvent {
  framework::ObjectType ObjectType = framework::ObjectType::Item;
  int32_t ID = 0;
  int32_t GameConfigValueIndex = -1;
  int32_t Quantity = 1;
  engine::Vector3 Position;
  FIELDS(ObjectType, ID, GameConfigValueIndex, Quantity, Position)
};

struct SetTargetEvent {
  bool IsSet = false;
  engine::Vector3 Position;
};

struct ChangeClassEvent {
  int32_t UserId = 0;
  int32_t WeaponId = 0;
  int32_t GameConfigValueIndex = -1;
  FIELDS(UserId, WeaponId, GameConfigValueIndex)
};

struct AirdropNotificationEvent {
  int32_t ID = 0;      // id of the reward's row
  float TimeLeft = 0;  // seconds
  engine::Vector3 Position;
  FIELDS(ID, TimeLeft, Position)
};

struct SetupPlayZoneEvent {
  int32_t Damage = 0;
  float IntervalTime = 1;  // seconds
  FIELDS(Damage, IntervalTime)
};

struct SetPlayZoneCircleEvent {
  float StartSize = 0;  // diameter
  engine::Vector2 StartPosition;
  FIELDS(StartSize, StartPosition)
};

struct ShrinkPlayZoneEvent {
  float NextCircleScale = 0;  // diameter
  engine::Vector2 NextCirclePosition;
  float ShrinkingDuration = 0;
  FIELDS(NextCircleScale, NextCirclePosition, ShrinkingDuration)
};

// Enables these obstacles and disables all others.
struct EnableObstacleEvent {
  std::vector<int32_t> ObstacleIdArray;
  FIELDS(ObstacleIdArray)
};

}  // namespace tutorial
