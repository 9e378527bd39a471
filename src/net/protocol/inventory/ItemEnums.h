#pragma once

#include "engine/reflect/Enum.h"

namespace net {

ENUM(ItemRarity, int32_t, NotSpecify, Common, Uncommon, Rare, Epic, Legendary);
// The purpose of an item, and the kinds of consumables.
ENUM(ItemType, int32_t, Expression, Booster, Usable, Material, Miscellaneous, GachaTicket);
ENUM(ItemSubType, int32_t, None, Support, Offensive, Healing, Potion, Food, Usable);

}  // namespace net
