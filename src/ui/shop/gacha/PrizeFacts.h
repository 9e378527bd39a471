#pragma once

#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "net/protocol/inventory/ItemEnums.h"

namespace engine {
class Object;
}
namespace net {
struct BridgeItem;
}

namespace ui {

// How many days a rented prize can be used; 0 for one to keep.
int32_t RentalDays(const net::BridgeItem& prize);
// With the days of a rental.
std::string NameOf(const net::BridgeItem& prize);
// Lights the first for rare things, the second for epic and the third for legendary ones.
void ShowLight(const std::vector<engine::Ref<engine::Object>>& lights, net::ItemRarity rarity);

}  // namespace ui
