#pragma once

#include <functional>

#include "economy/shop/BaseShopItem.h"
#include "net/protocol/player/Currency.h"

namespace engine {
class Sprite;
}

namespace ui {

// None for currencies that the shop does not take.
engine::Shared<engine::Sprite> CurrencySprite(net::ZarnCurrency currency);
// In the player's language: "Marbles".
std::string CurrencyName(net::ZarnCurrency currency);
// As it looks on the player's character. Called exactly once, at once or later.
void LoadIcon(const economy::BaseShopItem& product,
              std::function<void(engine::Shared<engine::Sprite>)> callback);

}  // namespace ui
