/*
 * Lets the player select a product and pick a rental duration for it in a popup. OnClickRental
 * opens the popup with the first price, and each tap on a row runs SetRItem again with the price
 * of that row. Choose handles every change of the selection, including clearing it.
 */
#include "ui/shop/tabs/VornDovelShopRental.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/shop/ProductPictures.h"
#include "ui/shop/tabs/ItemCostByDateUI.h"
#include "ui/shop/tabs/ProductDetails.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {

using Price = engine::Shared<net::ItemPrice>;

REGISTER_CLASS(VornDovelShopRental, "Zarn.Vorn.Layer.DovelShop.VornDovelShopRental");

void VornDovelShopRental::Reposition() {
  IVornShop::Reposition();
  Choose(nullptr);
}

void VornDovelShopRental::Refresh() {
  IVornShop::Refresh();
  m_Details->Refresh();
}

void VornDovelShopRental::OnClickRental() {
  const Product& product = CurrentSelected();
  m_RItemTitle->Text = product->ProductName;
  LoadIcon(*product, [self = engine::Ref(this), product](const auto& sprite) {
    if (self && self->CurrentSelected() == product) ShowSprite(self->m_RItemImage, sprite);
  });
  // Needs a selected product with at least one rental price, as front() has no valid result for an
  // empty list.
  SetRItem(product->RentalPriceList.front());
  m_RentalPopup->SetActive(true);
}

void VornDovelShopRental::CloseRental() {
  m_RentalPopup->SetActive(false);
}

void VornDovelShopRental::UpdateOwnerCost() {
  const Product& product = CurrentSelected();
  if (product && product->ItemPrice) {
    m_ROwnerCostText->Text = AmountText(Owned(product->ItemPrice->CurrencyId));
  }
}

void VornDovelShopRental::OnChooseItemShop(const Product& product) {
  Choose(product == CurrentSelected() ? nullptr : product);
}

void VornDovelShopRental::Choose(const Product& product) {
  // The popup describes the selected product, so it must not stay open when that changes.
  CloseRental();
  Select(product);
  m_Details->Show(product);
  OnAction(ShopAction::TryOn, product);
}

void VornDovelShopRental::SetRItem(const Price& price) {
  // Stores the choice in the product itself, so whoever reads ItemPrice from now on gets the
  // chosen rental price. UpdateOwnerCost below takes the currency from it.
  CurrentSelected()->ItemPrice = price;
  m_RItemCostList->Show<ItemCostByDateUI>(CurrentSelected()->RentalPriceList,
                                          [&](ItemCostByDateUI& row, const Price& each) {
                                            // The price has to be an entry of RentalPriceList, or
                                            // no row is marked as selected.
                                            row.SetUp(*each, each == price);
                                            row.OnRent = [this, each] { SetRItem(each); };
                                          });
  m_RTotalCostText->Text = AmountText(economy::PriceToPay(*price));
  for (const auto& icon : {m_ROwnerCurrency, m_RTotalCurrency}) {
    ShowSprite(icon, CurrencySprite(price->CurrencyId));
  }
  UpdateOwnerCost();
}

}  // namespace ui
