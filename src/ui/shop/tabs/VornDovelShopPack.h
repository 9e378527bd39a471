#pragma once

#include <vector>

#include "ui/shop/IVornShop.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class DovelShopRateItemUI;
class RateItem;

// Sells packs of cards or materials, and shows their odds. For each rarity, it shows the possible
// contents and the chances for one, two or three such items.
class VornDovelShopPack : public IVornShop {
 public:
  void Reposition() override;
  void Completed() override;

  void GoToPackagePage();

  FIELDS(BASE(IVornShop), m_CashShopRect, m_ItemInfoRect, m_PackName, m_GroupSelect,
         m_GroupUnSelect, m_InfoName, m_InfoImage, m_InfoRarity, m_InfoPart, m_InfoText, m_RateList,
         m_ItemStatus)
  OPERATIONS(&VornDovelShopPack::GoToPackagePage)

 private:
  void Bind(DovelShopItemUI& cell, const Product& pack) override;
  void GoToInfoPage(const Product& pack);
  engine::Routine ShowOdds(Product pack);
  void ShowInfo(const DovelShopRateItemUI& cell);

  engine::Ref<engine::Object> m_CashShopRect;  // list of packs
  engine::Ref<engine::Object> m_ItemInfoRect;  // odds of a pack
  engine::Ref<engine::Label> m_PackName;
  engine::Ref<engine::Object> m_GroupSelect;
  engine::Ref<engine::Object> m_GroupUnSelect;
  engine::Ref<engine::Label> m_InfoName;
  engine::Ref<engine::Image> m_InfoImage;
  engine::Ref<engine::Image> m_InfoRarity;
  engine::Ref<engine::Image> m_InfoPart;
  engine::Ref<engine::Label> m_InfoText;
  std::vector<engine::Ref<RateItem>> m_RateList;
  std::vector<engine::Ref<engine::Label>> m_ItemStatus;

  engine::RoutineHandle m_ShowingOdds;
};

}  // namespace ui
