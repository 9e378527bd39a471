/*
 * Draws one product in a cell that can be used again for another product. SetupShop redraws the
 * frame and the prices on each call, but texts and pictures only if the product has changed.
 * Pictures can arrive later, so their callbacks check that the cell still shows the product they
 * were requested for.
 */
#include "ui/shop/DovelShopItemUI.h"

#include <utility>

#include "battle/actors/inventory/InventoryHelper.h"
#include "economy/shop/ShopCatalogue.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/shop/ProductPictures.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(DovelShopItemUI, "Zarn.Vorn.Layer.DovelShop.DovelShopItemUI");

void DovelShopItemUI::SetupShop(const economy::ProductRef& product, bool isSelected) {
  SetShown(m_SelectedFrame, isSelected);
  // The exchange stores the new product first, as ShowPrice reads m_Product, which must not be
  // null. For the same product the price is still redrawn, since the player may own it by now.
  const bool isOther = std::exchange(m_Product, product) != product;
  ShowPrice();
  if (!isOther) return;
  SetText(m_ItemName, product->ProductName);
  SetText(m_InfoText, product->ProductDescription);
  SetShown(m_Reccomend, product->IsReccomend);
  if (m_KeepToggle) m_KeepToggle->SetSilently(product->IsKeepInInventory);
  LoadPictures();
}

void DovelShopItemUI::KeepInInventoryStatus(bool isOn) {
  if (m_Product) m_Product->IsKeepInInventory = isOn;
}

void DovelShopItemUI::ShowPrice() {
  const auto& price = m_Product->ItemPrice;
  const bool isOwned = economy::IsOwned(*m_Product);
  // A sale outranks the hot mark. A price of 200 with 25 percent off shows 200 struck through and
  // "-25%". If the player owns the item, the full price is hidden but the sale label stays.
  const bool isSale = price && price->DiscountPercent > 0;
  SetShown(m_ItemPrice2, isOwned);
  SetShown(m_PricePanel, !isOwned && price && price->Price != 0);
  SetShown(m_ItemType, !isOwned && !price && m_Product->RentalPriceList.empty());
  SetShown(m_SaleLabel, isSale);
  SetShown(m_ItemPriceFull, !isOwned && isSale);
  SetShown(m_HotLabel, price && price->IsHot && !isSale);
  if (!price) return;
  SetText(m_ItemPrice, AmountText(economy::PriceToPay(*price)));
  SetText(m_ItemPriceFull, Format("<s>{0:n0}</s>", price->Price));
  SetText(m_DiscountPercent, Format("-{0:n0}%", price->DiscountPercent));
  ShowSprite(m_Currency, CurrencySprite(price->CurrencyId));
}

void DovelShopItemUI::LoadPictures() {
  const auto fill = [this](const engine::Ref<engine::Image>& image) {
    // Clears the image at once, so that the last product's picture does not stay visible while the
    // new one loads.
    ShowSprite(image, nullptr);
    return [self = engine::Ref(this), image, product = m_Product](const auto& sprite) {
      if (self && self->m_Product == product) ShowSprite(image, sprite);
    };
  };
  LoadIcon(*m_Product, fill(m_Icon));
  if (m_SlotFrame) {
    battle::InventoryHelper::GetItemLargeRaritySprite(m_Product->AssetPath, fill(m_SlotFrame),
                                                      m_Product->RarityItem);
  }
}

}  // namespace ui
