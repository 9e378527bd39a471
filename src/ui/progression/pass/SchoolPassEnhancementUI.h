/*
 * A cell that shows one offer and reports its id when the player buys it. The public template
 * unpacks a table row and passes the values to the private overload, which keeps this header
 * independent of the row types.
 */
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

// A package or a boost of the season pass, with its price.
class SchoolPassEnhancementUI : public engine::Component {
 public:
  // Row needs the fields Id, Name, Description, Price and CurrencyId, as packages and boosts both
  // have.
  template <class Row>
  void SetOffer(const Row& row, engine::Callback<int32_t> onBuy) {
    SetOffer(row.Id, row.Name, row.Description, row.Price, row.CurrencyId, onBuy);
  }
  // SetOffer must have run before, because it supplies both the callback and the id.
  void Buy() { m_OnBuy(m_SelectionId); }

  FIELDS(m_NameText, m_DescriptionText, m_PriceText, m_CurrencyIcon)
  OPERATIONS(&SchoolPassEnhancementUI::Buy)

 private:
  void SetOffer(int32_t id, const std::string& name, const std::string& description, int32_t price,
                int32_t currencyId, const engine::Callback<int32_t>& onBuy);

  engine::Ref<engine::Label> m_NameText;
  engine::Ref<engine::Label> m_DescriptionText;
  engine::Ref<engine::Label> m_PriceText;
  engine::Ref<engine::Image> m_CurrencyIcon;

  int32_t m_SelectionId = 0;
  engine::Callback<int32_t> m_OnBuy;
};

}  // namespace ui
