#pragma once

#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/inventory/SlotData.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace net {
struct BridgeItem;
}  // namespace net

namespace ui {

// The icon of a weapon's sub-class; none for other items.
engine::Shared<engine::Sprite> SubClassSpriteOf(const net::BridgeItem& item);
// None where the item has no asset.
engine::Shared<engine::Sprite> IconOf(const net::BridgeItem& item);
engine::Shared<engine::Sprite> FrameOf(const net::BridgeItem& item);

// "Equipment", "Card" or the like in the player's language; empty for money and for parcels.
std::string KindText(const net::BridgeItem& item);

// Shows a row such as "Dodge +3" for each statistic that is not zero and hides the others. The rows
// stand for health, physical and magic attack, physical and magic defence, dodge, critical rate,
// attack speed, move speed, regeneration, cooldown, life steal and penetration, and the name of a
// row's object is the key of its caption. With percent marks where the item's values are shares.
void ShowStatRows(const std::vector<engine::Ref<engine::Label>>& rows, const net::BridgeItem& item,
                  bool marksPercent = false);

}  // namespace ui
