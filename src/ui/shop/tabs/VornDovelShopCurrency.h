#pragma once

#include <vector>

#include "ui/shop/IVornShop.h"

namespace engine {
class Toggle;
}

namespace ui {

// Changes one currency for another. Its sub-tabs list the packages by what they hold: 0 for all,
// then coins, crystals and tickets.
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
