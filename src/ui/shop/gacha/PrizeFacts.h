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

// For how many days a rented prize can be used; 0 if it is permanent.
int32_t RentalDays(const net::BridgeItem& prize);
// Includes the days of a rental.
std::string NameOf(const net::BridgeItem& prize);
// Shows the first light for rare, the second for epic and the third for legendary items.
void ShowLight(const std::vector<engine::Ref<engine::Object>>& lights, net::ItemRarity rarity);

}  // namespace ui
