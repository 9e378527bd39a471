#pragma once

#include "engine/reflect/Enum.h"

namespace net {

ENUM(EquipmentType, int32_t, Equipment, Card, Fashion, Expression, Skin, LootBox, Material,
     Utility);
ENUM(EquipmentSubType, int32_t, UpperHead, MiddleHead, LowerHead, Arm, UpperBody, LowerBody, Leg,
     Weapon, Accessory, Special, Back, Tail, None, Costume);
// How a piece of equipment adds to a statistic.
ENUM(EquipmentAttributeValueType, int32_t, Percent, Point);

}  // namespace net
