/*
 * A shop tab that hands the actual transaction to its base class: Rent() sends the current
 * selection to OnAction() with the rent action. Completed() and Incompleted() do the same thing,
 * which is to call Choose() with a null product. Disabling the tab runs CloseRental(), the same
 * operation that the template can bind.
 */
#pragma once

#include "ui/shop/IVornShop.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class CellList;
class ProductDetails;

// Rents out fashion. The character tries on the selected piece, and a pop-up offers different
// durations.
class VornDovelShopRental : public IVornShop {
 public:
  void Reposition() override;
  void Completed() override { Choose(nullptr); }
  void Incompleted() override { Choose(nullptr); }
  void Refresh() override;

  void OnClickRental();
  void CloseRental();
  // The selection is read at the moment of the call, not when the pop-up opened, so a change in
  // between alters what is sent.
  void Rent() { OnAction(ShopAction::Rent, CurrentSelected()); }
  void UpdateOwnerCost() override;

  void OnDisable() override { CloseRental(); }

  FIELDS(BASE(IVornShop), m_Details, m_RentalPopup, m_RItemTitle, m_RItemImage, m_ROwnerCostText,
         m_ROwnerCurrency, m_RTotalCostText, m_RTotalCurrency, m_RItemCostList)
  using Self = VornDovelShopRental;
  OPERATIONS(&Self::OnClickRental, &Self::CloseRental, &Self::Rent)

 private:
  void OnChooseItemShop(const Product& product) override;
  void Choose(const Product& product);
  // Sets the chosen price of the rental.
  void SetRItem(const engine::Shared<net::ItemPrice>& price);

  engine::Ref<ProductDetails> m_Details;
  engine::Ref<engine::Object> m_RentalPopup;
  engine::Ref<engine::Label> m_RItemTitle;
  engine::Ref<engine::Image> m_RItemImage;
  engine::Ref<engine::Label> m_ROwnerCostText;
  engine::Ref<engine::Image> m_ROwnerCurrency;
  engine::Ref<engine::Label> m_RTotalCostText;
  engine::Ref<engine::Image> m_RTotalCurrency;
  engine::Ref<CellList> m_RItemCostList;
};

}  // namespace ui
