#pragma once

#include <string>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/shop/IVornShop.h"

namespace engine {
class Label;
class RectTransform;
class Toggle;
class ToggleGroup;
}  // namespace engine
namespace framework {
class RotatableObject;
}

namespace ui {

class ConfirmBuyUI;

// The premium shop. It opens when the lobby's products have arrived. The player's character is
// visible behind it and tries on the selected product. Tabs and toggles are in the order of the
// tabs' numbers.
class VornLayerDovelShop : public framework::ZarnBaseDialog {
 public:
  using Product = economy::ProductRef;

  data::ZarnTabShop ShopSelectTab = data::ZarnTabShop::Promotion;  // tab that is opened first
  // Raised for every action on a product. A purchase was confirmed by the player already. The owner
  // must call OnPurchasedCompleted or OnPurchasedIncompleted afterwards, or HideConfirm if the
  // product stays selected.
  engine::Callback<ShopAction, const Product&> OnAction;
  engine::Callback<> OnGuide;

  void Init(const economy::Wallet& money);
  // Fills all tabs and shows the screen.
  void SetupShop(const net::DovelShopResponse& response);
  void OnPurchasedCompleted();
  void OnPurchasedIncompleted();
  void HideConfirm();
  void UpdateMoney();  // call it after a balance has changed
  void Refresh();      // call it after the player has got or lost something
  // Opens the first tab if this one has no products.
  void ForceSwitchTab(data::ZarnTabShop tab);
  // Moves the item for a step of the tour to the top of its list; -1 for none.
  void SetOnboardingStepCraftId(int32_t itemId);
  data::ZarnTabShop CurrentSelectTab() const { return m_CurrentSelectTab; }
  // The player can rotate this object by dragging on the free part of the screen.
  void SetRotateActor(engine::Ref<engine::Object> character);

  void OnClickSwitchTab(int32_t tab);
  void OnClickGuide() { OnGuide(); }
  void OnClickClose() { DialogHide(); }

  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_RestockText, m_Tabs, m_RotateActor, m_ShopBannerAdsMockup,
         m_BannerRoom, m_ToggleGroup, m_Toggles, m_ConfirmBuyUI)
  using Self = VornLayerDovelShop;
  OPERATIONS(&Self::OnClickSwitchTab, &Self::OnClickGuide, &Self::OnClickClose)

 private:
  void EnableToggle(data::ZarnTabShop tab);
  void LeaveTab();
  void ActiveShop(data::ZarnTabShop tab);
  void ShowAds();
  void OnTabAction(ShopAction action, const Product& product);
  void OnConfirm(bool isYes);
  IVornShop* CurrentShop() const;
  Product CurrentSelected() const;

  engine::Ref<engine::Label> m_RestockText;
  std::vector<engine::Ref<IVornShop>> m_Tabs;
  engine::Ref<framework::RotatableObject> m_RotateActor;
  engine::Ref<engine::RectTransform> m_ShopBannerAdsMockup;
  engine::Ref<engine::Object> m_BannerRoom;  // keeps the products away from the banner
  engine::Ref<engine::ToggleGroup> m_ToggleGroup;
  std::vector<engine::Ref<engine::Toggle>> m_Toggles;
  engine::Ref<ConfirmBuyUI> m_ConfirmBuyUI;

  const economy::Wallet* m_Money = nullptr;
  // None while the screen is hidden.
  data::ZarnTabShop m_CurrentSelectTab = data::ZarnTabShop::None;
};

// Shows the confirmation for buying a product.
void SetupConfirmBuy(ConfirmBuyUI& box, const economy::BaseShopItem& product,
                     const economy::Wallet& money);

}  // namespace ui
