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
// None if the item has no asset.
engine::Shared<engine::Sprite> IconOf(const net::BridgeItem& item);
engine::Shared<engine::Sprite> FrameOf(const net::BridgeItem& item);

// The kind of the item in the player's language, such as "Equipment" or "Card". Empty for money and
// for parcels.
std::string KindText(const net::BridgeItem& item);

// Shows a text such as "Dodge +3" in the row of each statistic that is not zero, and hides all
// other rows. The rows are in this order: health, physical and magic attack, physical and magic
// defence, dodge, critical rate, attack speed, move speed, regeneration, cooldown, life steal and
// penetration. The name of a row's object is the key of its caption. If the item's values are
// shares, they are shown in percent.
void ShowStatRows(const std::vector<engine::Ref<engine::Label>>& rows, const net::BridgeItem& item,
                  bool marksPercent = false);

}  // namespace ui
