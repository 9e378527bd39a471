#pragma once

#include "engine/math/Color.h"
#include "net/protocol/inventory/ItemEnums.h"

namespace battle {

// The colour of texts about items of this rarity.
engine::Color ColorOf(net::ItemRarity rarity);

}  // namespace battle
