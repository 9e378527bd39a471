/*
 * Declares a row that offers one rental duration. The owner fills it through SetUp, and Choose
 * reports a tap through OnRent.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace net {
struct ItemPrice;
}

namespace ui {

// The duration of a rental and its price.
class ItemCostByDateUI : public engine::Component {
 public:
  // Carries no argument, so the owner has to bind the price of this row into the callback.
  engine::Callback<> OnRent;

  // The row keeps neither the price nor the selection, so call this again when either changes.
  void SetUp(const net::ItemPrice& price, bool isSelected);
  void Choose() { OnRent(); }

  FIELDS(m_DaysText, m_DaysTypeText, m_CostText, m_FullPriceText, m_SalePercentText, m_CurrencyIcon,
         m_Salepanel, m_SelectedItem)
  OPERATIONS(&ItemCostByDateUI::Choose)

 private:
  engine::Ref<engine::Label> m_DaysText;
  engine::Ref<engine::Label> m_DaysTypeText;
  engine::Ref<engine::Label> m_CostText;
  engine::Ref<engine::Label> m_FullPriceText;
  engine::Ref<engine::Label> m_SalePercentText;
  engine::Ref<engine::Image> m_CurrencyIcon;
  engine::Ref<engine::Object> m_Salepanel;
  engine::Ref<engine::Object> m_SelectedItem;
};

}  // namespace ui
