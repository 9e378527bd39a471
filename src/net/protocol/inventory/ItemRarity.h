/*
 * Declares the rarity grades of items as an int32_t enum.
 */
#pragma once

#include "engine/reflect/Enum.h"

namespace net {

ENUM(ItemRarity, int32_t, NotSpecify, Common, Uncommon, Rare, Epic, Legendary);

}  // namespace net
