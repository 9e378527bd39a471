#pragma once

#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace battle {

// The places on a body where equipment is attached. Each name is also the name of the socket.
ENUM(eAttachDummy, int32_t, C_Head01_Jnt, C_Root_Jnt, C_Head_Skt, C_Eye_Skt, C_Mouth_Skt,
     R_Weapon_Skt, L_Weapon_Skt, C_Backpack_Skt, C_Spine01_Jnt, Cart, Max);
ENUM(EquipmentActivationType, int32_t, SwitchTo, Hide);
ENUM(EquipmentActivationDurationType, int32_t, Duration, BySkillDuration);

// A piece of equipment that moves to another socket, or is hidden, during a skill.
struct EquipmentActivationInfo {
  eAttachDummy MainAttachPath = {};
  eAttachDummy SubAttachPath = {};
  EquipmentActivationType ActivationType = {};
  EquipmentActivationDurationType DurationType = {};
  float BaseStartTime = 0;  // seconds at animation speed 1
  float StartTime = 0;
  float BaseDuration = 0;
  float Duration = 0;
  bool IsHideExistEquipment = true;
  FIELDS(MainAttachPath, SubAttachPath, ActivationType, DurationType, BaseStartTime, StartTime,
         BaseDuration, Duration, IsHideExistEquipment)

  void UpdateShowOrHideTime(float animSpeed);
};

}  // namespace battle
