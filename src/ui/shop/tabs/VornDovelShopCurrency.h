#pragma once

#include <vector>

#include "ui/shop/IVornShop.h"

namespace engine {
class Toggle;
}

namespace ui {

// Exchanges currencies. Its sub-tabs filter the packages by what they contain: 0 is everything,
// followed by coins, crystals and tickets.
class VornDovelShopCurrency : public IVornShop {
 public:
  void Setup(economy::Products products) override;
  void Reposition() override;
  void SwitchTab(int32_t no);

  FIELDS(BASE(IVornShop), m_HeaderToggles)
  OPERATIONS(&VornDovelShopCurrency::SwitchTab)

 private:
  std::vector<engine::Ref<engine::Toggle>> m_HeaderToggles;
  int32_t m_CurrentTab = 0;
};

}  // namespace ui
