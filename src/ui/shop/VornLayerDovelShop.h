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

// The premium shop. It opens with the lobby's products, over the player's character, who tries on
// what is chosen. Tabs and toggles stand in the order of the tabs' numbers.
class VornLayerDovelShop : public framework::ZarnBaseDialog {
 public:
  using Product = economy::ProductRef;

  data::ZarnTabShop ShopSelectTab = data::ZarnTabShop::Promotion;  // the one to open with
  // For every product that somebody wants to buy, rent, craft, try on or look at. A purchase has
  // been confirmed by then, and must end in OnPurchasedCompleted or OnPurchasedIncompleted.
  engine::Callback<ShopAction, const Product&> OnAction;
  engine::Callback<> OnGuide;

  void Init(const economy::Wallet& money);
  // Fills all tabs and opens the screen.
  void SetupShop(const net::DovelShopResponse& response);
  void OnPurchasedCompleted();
  void OnPurchasedIncompleted();
  void UpdateMoney();  // after a balance has changed
  void ForceSwitchTab(data::ZarnTabShop tab);
  // What a tour is about to have made stands first among its kind; -1 for nothing.
  void SetOnboardingStepCraftId(int32_t itemId);
  data::ZarnTabShop CurrentSelectTab() const { return m_CurrentSelectTab; }
  Product CurrentSelected() const;
  // A finger in the free part of the screen turns this object.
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
  void LeaveTab();
  void ActiveShop(data::ZarnTabShop tab);
  void CheckShowAds();
  void OnTabAction(ShopAction action, const Product& product);
  void OnConfirm(bool isYes);
  IVornShop* CurrentShop() const;

  engine::Ref<engine::Label> m_RestockText;
  std::vector<engine::Ref<IVornShop>> m_Tabs;
  engine::Ref<framework::RotatableObject> m_RotateActor;
  engine::Ref<engine::RectTransform> m_ShopBannerAdsMockup;
  engine::Ref<engine::Object> m_BannerRoom;  // keeps the offers off the banner
  engine::Ref<engine::ToggleGroup> m_ToggleGroup;
  std::vector<engine::Ref<engine::Toggle>> m_Toggles;
  engine::Ref<ConfirmBuyUI> m_ConfirmBuyUI;

  const economy::Wallet* m_Money = nullptr;
  data::ZarnTabShop m_CurrentSelectTab = data::ZarnTabShop::None;  // While it is hidden.
};

// Fills and shows the question whether a product is to be bought.
void SetupConfirmBuy(ConfirmBuyUI& box, const economy::BaseShopItem& product,
                     const economy::Wallet& money);

}  // namespace ui
