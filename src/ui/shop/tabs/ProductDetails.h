#pragma once

#include "economy/shop/BaseShopItem.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace ui {

// Describes the selected piece of fashion, with its price and buttons for the possible actions.
// What the player owns can only be given away. A template omits the buttons that its tab does not
// need.
class ProductDetails : public engine::Component {
 public:
  // Without a product, it shows a hint.
  void Show(const economy::ProductRef& product);
  void Refresh() { Show(m_Product); }

  FIELDS(m_GroupSelect, m_GroupUnSelect, m_InfoName, m_InfoImage, m_InfoPrice, m_InfoFullPrice,
         m_InfoText, m_InfoCurrency, m_BuyButton, m_RentalBtn, m_SendShopMailButton, m_CraftButton)

 private:
  void ShowPrice(const engine::Shared<net::ItemPrice>& price);

  engine::Ref<engine::Object> m_GroupSelect;
  engine::Ref<engine::Object> m_GroupUnSelect;
  engine::Ref<engine::Label> m_InfoName;
  engine::Ref<engine::Image> m_InfoImage;
  engine::Ref<engine::Label> m_InfoPrice;
  engine::Ref<engine::Label> m_InfoFullPrice;
  engine::Ref<engine::Label> m_InfoText;
  engine::Ref<engine::Image> m_InfoCurrency;
  engine::Ref<engine::Button> m_BuyButton;
  engine::Ref<engine::Button> m_RentalBtn;
  engine::Ref<engine::Button> m_SendShopMailButton;
  engine::Ref<engine::Button> m_CraftButton;

  economy::ProductRef m_Product;
};

}  // namespace ui
