#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gacha/TradeCategory.h"

namespace ui {

// The button of one part of the body, below its category.
class TradeSubCategoryUI : public engine::Component {
 public:
  net::EquipmentSubType m_SubCategory = net::EquipmentSubType::None;
  engine::Ref<engine::Object> m_SelectedImage;
  FIELDS(m_SubCategory, m_SelectedImage)
};

// The tab of a category. It opens a list of parts if the category has any.
class TradeCategoryUI : public engine::Component {
 public:
  net::TradeCategory GetTradeCategory() const { return m_TradeCategory; }
  // The first part; None if there are no parts.
  net::EquipmentSubType FirstSubCategory() const;
  void SetUp(bool isOn);
  void MarkSubCategory(net::EquipmentSubType subCategory);

  FIELDS(m_TradeCategory, m_SelectedImage, m_Arrow, m_SubCategoryPanel, m_SubCategoryList)

 private:
  net::TradeCategory m_TradeCategory = {};
  engine::Ref<engine::Object> m_SelectedImage;
  engine::Ref<engine::Object> m_Arrow;
  engine::Ref<engine::Object> m_SubCategoryPanel;
  std::vector<engine::Ref<TradeSubCategoryUI>> m_SubCategoryList;
};

// The market's categories. One category and one of its parts are selected.
class TradeCategories : public engine::Component {
 public:
  // Also called when the player taps the selected one again.
  engine::Callback<net::TradeCategory, net::EquipmentSubType> OnChosen;

  void ChooseFirst() { OnClickCategory(m_TradeCategoryUIList.front()->GetTradeCategory()); }
  void OnClickCategory(net::TradeCategory category);
  void OnClickSubCategory(net::EquipmentSubType subCategory);

  FIELDS(m_TradeCategoryUIList)
  OPERATIONS(&TradeCategories::OnClickCategory, &TradeCategories::OnClickSubCategory)

 private:
  std::vector<engine::Ref<TradeCategoryUI>> m_TradeCategoryUIList;
  engine::Ref<TradeCategoryUI> m_Current;
};

}  // namespace ui
