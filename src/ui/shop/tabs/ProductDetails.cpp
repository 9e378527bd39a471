/*
 * Fills the details of one product, or shows the hint if there is none. Show keeps the product so
 * that Refresh can draw it again, lets ShowPrice set whatever depends on the price, and then
 * adjusts the buttons by ownership.
 */
#include "ui/shop/tabs/ProductDetails.h"

#include "economy/shop/ShopCatalogue.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/shop/ProductPictures.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(ProductDetails, "Zarn.Vorn.Layer.DovelShop.ProductDetails");

void ProductDetails::Show(const economy::ProductRef& product) {
  m_Product = product;
  m_GroupSelect->SetActive(bool(product));
  m_GroupUnSelect->SetActive(!product);
  if (!product) return;
  m_InfoName->Text = product->ProductName;
  m_InfoText->Text = product->ProductDescription;
  // The sprite may arrive after another product was chosen; comparing with m_Product drops such a
  // late picture.
  LoadIcon(*product, [self = engine::Ref(this), product](const auto& sprite) {
    if (self && self->m_Product == product) ShowSprite(self->m_InfoImage, sprite);
  });
  ShowPrice(product->ItemPrice);
  const bool isOwned = economy::IsOwned(*product);
  // Has to follow ShowPrice, which shows the buy button for any product with a price.
  if (isOwned) SetShown(m_BuyButton, false);
  SetShown(m_RentalBtn, !isOwned);
  if (m_CraftButton) m_CraftButton->IsInteractable = product->AlchemyMain && !isOwned;
}

void ProductDetails::ShowPrice(const engine::Shared<net::ItemPrice>& price) {
  // A missing price and a price of 0 both mean not for sale, which hides the price and the buy and
  // gift buttons.
  const bool isSold = price && price->Price > 0;
  const bool isSale = isSold && price->DiscountPercent > 0;
  SetShown(m_BuyButton, isSold);
  SetShown(m_SendShopMailButton, isSold);
  SetShown(m_InfoPrice, isSold);
  SetShown(m_InfoFullPrice, isSale);
  ShowSprite(m_InfoCurrency, isSold ? CurrencySprite(price->CurrencyId) : nullptr);
  if (!isSold) return;
  SetText(m_InfoPrice, AmountText(economy::PriceToPay(*price)));
  SetText(m_InfoFullPrice, Format("<s>{0:n0}</s>", price->Price));
}

}  // namespace ui
