/*
 * Finds the currency pictures, currency names and product icons for the shop. The functions keep
 * no state, and only LoadIcon answers through a callback.
 */
#include "ui/shop/ProductPictures.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"

namespace ui {

using battle::InventoryHelper;
using net::ZarnCurrency;

engine::Shared<engine::Sprite> CurrencySprite(ZarnCurrency currency) {
  const bool isTaken = currency == ZarnCurrency::Coin || currency == ZarnCurrency::Crystal ||
                       currency == ZarnCurrency::Ticket;
  return isTaken ? InventoryHelper::GetCurrencySprite(int32_t(currency)) : nullptr;
}

std::string CurrencyName(ZarnCurrency currency) {
  const auto row = data::FindRow<data::VirtualCurrency>(int32_t(currency));
  // A currency without a row is named by its enum text, so there is still something to show.
  return row ? row->Name : engine::EnumText(currency);
}

void LoadIcon(const economy::BaseShopItem& product,
              std::function<void(engine::Shared<engine::Sprite>)> callback) {
  // Without character data, gender 0 is used, so an icon is still requested.
  const auto& self = data::UserCache()->CurrentCharacterFullData();
  const auto gender = net::CharacterGender(self && self->Data ? self->Data->Gender : 0);
  InventoryHelper::GetItemSpriteByGender(product.AssetPath, gender, std::move(callback));
}

}  // namespace ui
