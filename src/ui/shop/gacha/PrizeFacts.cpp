/*
 * Works out the rental days, the displayed name and the rarity light of a prize; an ExpireDate
 * below 1 means permanent.
 */
#include "ui/shop/gacha/PrizeFacts.h"

#include <cmath>

#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/text/Format.h"
#include "net/protocol/inventory/BridgeItem.h"

namespace ui {

int32_t RentalDays(const net::BridgeItem& prize) {
  constexpr double SecondsOfADay = 24 * 3600;
  if (prize.ExpireDate < 1) return 0;
  const double seconds = double(prize.ExpireDate) - double(data::ServerTime());
  // Rounds to the nearest day: 2.6 days left give 3, but 0.4 give 0, the same as for a permanent
  // prize.
  return int32_t(std::nearbyint(seconds / SecondsOfADay));
}

std::string NameOf(const net::BridgeItem& prize) {
  if (prize.ExpireDate < 1) return prize.Name;
  const std::string& days = data::LocalizeSystem::Get("CHARACTER_PREVIEW_RENTAL_DURATION_DAY");
  return prize.Name + " " + engine::Format(days, RentalDays(prize));
}

void ShowLight(const std::vector<engine::Ref<engine::Object>>& lights, net::ItemRarity rarity) {
  // A rarity below rare gives a negative index, which matches no light, so all of them go off.
  const int chosen = int(rarity) - int(net::ItemRarity::Rare);
  for (int i = 0; i < std::ssize(lights); ++i) lights[std::size_t(i)]->SetActive(i == chosen);
}

}  // namespace ui
