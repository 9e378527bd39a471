#pragma once

#include "economy/shop/BaseShopItem.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
class Toggle;
}  // namespace engine

namespace ui {

// The cell of a product. Templates omit what they do not show: small cells have the marks of a
// sale, and large ones have a text and the full price.
class DovelShopItemUI : public engine::Component {
 public:
  engine::Callback<> OnChoose;
  engine::Callback<> OnCheckRate;  // shows the odds of a pack

  // If the player owns the item, a text replaces the price. The details still show the price.
  void SetupShop(const economy::ProductRef& product, bool isSelected);
  const economy::ProductRef& Product() const { return m_Product; }

  void Choose() { OnChoose(); }
  void CheckRate() { OnCheckRate(); }
  // Whether the pack will be kept for later.
  void KeepInInventoryStatus(bool isOn);

  FIELDS(m_PricePanel, m_ItemPrice, m_ItemPrice2, m_ItemPriceFull, m_DiscountPercent, m_ItemName,
         m_ItemType, m_InfoText, m_Icon, m_SlotFrame, m_Currency, m_SelectedFrame, m_Reccomend,
         m_SaleLabel, m_HotLabel, m_KeepToggle)
  using Self = DovelShopItemUI;
  OPERATIONS(&Self::Choose, &Self::CheckRate, &Self::KeepInInventoryStatus)

 private:
  void ShowPrice();
  void LoadPictures();

  engine::Ref<engine::Object> m_PricePanel;
  engine::Ref<engine::Label> m_ItemPrice;
  engine::Ref<engine::Label> m_ItemPrice2;  // the text for an item that the player owns
  engine::Ref<engine::Label> m_ItemPriceFull;
  engine::Ref<engine::Label> m_DiscountPercent;
  engine::Ref<engine::Label> m_ItemName;
  engine::Ref<engine::Label> m_ItemType;  // shown if the product can only be crafted
  engine::Ref<engine::Label> m_InfoText;
  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Image> m_SlotFrame;
  engine::Ref<engine::Image> m_Currency;
  engine::Ref<engine::Object> m_SelectedFrame;
  engine::Ref<engine::Object> m_Reccomend;
  engine::Ref<engine::Object> m_SaleLabel;
  engine::Ref<engine::Object> m_HotLabel;
  engine::Ref<engine::Toggle> m_KeepToggle;

  economy::ProductRef m_Product;
};

}  // namespace ui
