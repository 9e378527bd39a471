#pragma once

#include <functional>

#include "economy/shop/BaseShopItem.h"
#include "net/protocol/player/Currency.h"

namespace engine {
class Sprite;
}

namespace ui {

// None for currencies that the shop does not accept.
engine::Shared<engine::Sprite> CurrencySprite(net::ZarnCurrency currency);
// In the player's language, for example "Marbles".
std::string CurrencyName(net::ZarnCurrency currency);
// The icon for the gender of the player's character. The callback is called exactly once, either
// immediately or later.
void LoadIcon(const economy::BaseShopItem& product,
              std::function<void(engine::Shared<engine::Sprite>)> callback);

}  // namespace ui
