#pragma once

#include <vector>

#include "engine/reflect/Enum.h"
#include "ui/shop/IVornShop.h"

namespace engine {
class Toggle;
}

namespace ui {

class ProductDetails;

// The tabs for fashion: the parts of the body, and complete costumes.
ENUM(ZarnFashionHeaderTab, int32_t, Costume, UpperHead, MiddleHead, LowerHead, UpperBody, Back,
     Tail);

// Sells fashion. The character tries on a selected piece, which is described next to the list.
// Costumes are packages and have a separate list.
class VornDovelShopFashion : public IVornShop {
 public:
  int32_t OnboardingStepCraftId = -1;  // item for the back that is listed first during the tour

  void Setup(economy::Products products) override;
  void Reposition() override;
  void SwitchTab(int32_t no);
  void Completed() override { Choose(nullptr); }
  void Incompleted() override { Choose(nullptr); }
  void Refresh() override;

  void Buy() { OnAction(ShopAction::Buy, CurrentSelected()); }
  void OnCraftDetail() { OnAction(ShopAction::Craft, CurrentSelected()); }
  void SendShopMail() { OnAction(ShopAction::Gift, CurrentSelected()); }
  void OpenPreview() { OnAction(ShopAction::Preview, CurrentSelected()); }

  FIELDS(BASE(IVornShop), m_CostumeList, m_PartPage, m_Details, m_HeaderToggles)
  using Self = VornDovelShopFashion;
  OPERATIONS(&Self::SwitchTab, &Self::Buy, &Self::OnCraftDetail, &Self::SendShopMail,
             &Self::OpenPreview)

 private:
  void OnChooseItemShop(const Product& product) override;
  void ShowPart();
  // Sorts the best offers to the top.
  static void SortingOrderByDiscountAndHot(economy::Products& products);
  void Choose(const Product& product);

  engine::Ref<RecyclingList> m_CostumeList;
  engine::Ref<engine::Object> m_PartPage;  // list of single pieces and the details
  engine::Ref<ProductDetails> m_Details;
  std::vector<engine::Ref<engine::Toggle>> m_HeaderToggles;
  ZarnFashionHeaderTab m_CurrentTab = ZarnFashionHeaderTab::Costume;
};

}  // namespace ui
