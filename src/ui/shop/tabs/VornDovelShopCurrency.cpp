/*
 * Filters the currency packages by sub-tab. SwitchTab stores the new tab and Reposition lists the
 * packages that match it.
 */
#include "ui/shop/tabs/VornDovelShopCurrency.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"

namespace ui {

REGISTER_CLASS(VornDovelShopCurrency, "Zarn.Vorn.Layer.DovelShop.VornDovelShopCurrency");

void VornDovelShopCurrency::Setup(economy::Products products) {
  IVornShop::Setup(std::move(products));
  m_CurrentTab = 0;
  m_HeaderToggles.at(0)->SetSilently(true);
}

void VornDovelShopCurrency::Reposition() {
  // Tab 1 stands for enum value 2, and so on. The result for tab 0 is unused, as the filter then
  // accepts everything.
  const auto currency = net::ZarnCurrency(m_CurrentTab + 1);
  economy::Products shown;
  std::ranges::copy_if(ItemList(), std::back_inserter(shown), [&](const Product& package) {
    return m_CurrentTab == 0 || economy::CurrencyIn(package->ItemId) == currency;
  });
  List(std::move(shown));
}

void VornDovelShopCurrency::SwitchTab(int32_t no) {
  const bool isOn = m_HeaderToggles.at(std::size_t(no))->IsOn();
  if (isOn && std::exchange(m_CurrentTab, no) != no) Reposition();
}

}  // namespace ui
