/*
 * Shows products in a list and keeps track of the selected one. Setup only stores the products and
 * List fills the cells. Refresh redraws the list that was filled last, which is how a changed
 * selection reaches the frames.
 */
#include "ui/shop/IVornShop.h"

#include "engine/reflect/Describe.h"
#include "ui/shop/DovelShopItemUI.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {

REGISTER_CLASS(IVornShop, "Zarn.Vorn.Layer.DovelShop.IVornShop");

void IVornShop::Setup(economy::Products products) {
  m_ItemList = std::move(products);
  m_Selected = nullptr;
}

void IVornShop::OnChooseItemShop(const Product& product) {
  // The selection comes first, because the shop screen buys the selected product once the player
  // confirms.
  Select(product);
  OnAction(ShopAction::Buy, product);
}

void IVornShop::Select(const Product& product) {
  m_Selected = product;
  // The qualified call skips overrides of Refresh in derived tabs.
  IVornShop::Refresh();
}

void IVornShop::Refresh() {
  if (m_Shown) m_Shown->Refresh();
}

void IVornShop::List(economy::Products products) {
  List(*m_List, std::move(products));
}

void IVornShop::List(RecyclingList& list, economy::Products products) {
  m_Shown = &list;
  SetShown(m_EmptyHint, products.empty());
  // Read before the products are moved into the lambda, which would leave nothing to count.
  const int count = int(products.size());
  list.Show<DovelShopItemUI>(
      count, [this, products = std::move(products)](DovelShopItemUI& cell, int index) {
        const Product& product = products[std::size_t(index)];
        cell.SetupShop(product, product == m_Selected);
        cell.OnChoose = [this, product] { OnChooseItemShop(product); };
        Bind(cell, product);
      });
  list.ScrollToTop();
}

}  // namespace ui
