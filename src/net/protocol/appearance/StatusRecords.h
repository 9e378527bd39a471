#pragma once

#include "net/protocol/position/Position.h"

namespace net {

// The origin of a status effect. The values are bit flags.
ENUM(EffectOriginType, int32_t, Skill = 1, Item = 2, Area = 4, MonsterReward = 8, Department = 16,
     All = 31);

// An active status effect of a player.
struct EffectStatusData : ZarnIUdpRakNetMessage {
  int32_t ActorId = 0;
  uint8_t ActorType = 0;
  int32_t CasterId = 0;
  uint8_t CasterType = 0;
  int32_t DamageCause = 0;
  Shared<Position> TargetPosition = Shared<Position>::New();
  int32_t SkillEffectId = 0;
  float Timer = 0;
  float NextTrigger = 0;
  EffectOriginType OriginType = EffectOriginType(0);
  bool IsPassive = false;
  float Duration = 0;
  float Value = 0;
  FIELDS(ActorId, ActorType, CasterId, CasterType, DamageCause, TargetPosition, SkillEffectId,
         Timer, NextTrigger, OriginType, IsPassive, Duration, Value)

  EffectStatusData() = default;
  // Copies the position as well.
  EffectStatusData(const EffectStatusData& other);
  EffectStatusData& operator=(const EffectStatusData&) = default;
};

// The charges and the cooldown of one skill.
struct CurrentDataUseSkill : ZarnIUdpRakNetMessage {
  uint8_t Sequence = 0;
  uint8_t CurrentAmmo = 0;
  uint8_t CurrentMaxAmmo = 0;
  uint8_t CurrentComboSequence = 0;
  float CurrentCooldown = 0;
  float CurrentMaxCooldown = 0;
  float CurrentComboDuration = 0;
  FIELDS(Sequence, CurrentAmmo, CurrentMaxAmmo, CurrentComboSequence,
         AS(Wire::Hundredths, CurrentCooldown), AS(Wire::Hundredths, CurrentMaxCooldown),
         AS(Wire::Hundredths, CurrentComboDuration))
};

}  // namespace net
