/*
 * Runs the shop screen: it fills the tabs from the server's answer, opens one of them and puts a
 * confirmation box between a tap on a product and its purchase. Init has to come before SetupShop,
 * because it connects the tabs and stores the wallet. A Buy from a tab opens the box, a yes passes
 * it to the owner through OnAction, and the owner's result closes the box and goes to the current
 * tab. m_CurrentSelectTab decides which tab gets such calls.
 */
#include "ui/shop/VornLayerDovelShop.h"

#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "framework/behaviours/RotatableObject.h"
#include "ui/common/ads/VornAdsManager.h"
#include "ui/shop/ProductPictures.h"
#include "ui/shop/tabs/VornDovelShopFashion.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/rewards/ConfirmBuyUI.h"

namespace ui {

using data::LocalizeSystem;
using data::ZarnTabShop;

REGISTER_CLASS(VornLayerDovelShop, "Zarn.Vorn.Layer.DovelShop.VornLayerDovelShop");

void VornLayerDovelShop::Init(const economy::Wallet& money) {
  m_Money = &money;
  m_ConfirmBuyUI->OnConfirm = {this, &VornLayerDovelShop::OnConfirm};
  // ShowAds is tied to the same setting, so room is kept only if a banner can be requested.
  m_BannerRoom->SetActive(data::GameConfigModel::I().IsEnableAds);
  for (const auto& tab : m_Tabs) {
    tab->Init(money);
    tab->OnAction = {this, &VornLayerDovelShop::OnTabAction};
  }
}

void VornLayerDovelShop::SetupShop(const net::DovelShopResponse& response) {
  // Leaving first makes ForceSwitchTab below a real change, even if the same tab was open.
  LeaveTab();
  const auto restock = data::LocalTime(response.RestockTime);
  m_RestockText->Text =
      engine::Format(LocalizeSystem::Get("SHOP_RESTOCK"), engine::ToText(restock, "dd/MM/yyyy"));
  auto products = economy::ListProducts(response.ItemList);
  for (const auto& tab : m_Tabs) {
    economy::Products& own = products[tab->TabShop];
    // This is checked before the list is moved away. Tabs without products get Setup too, which
    // removes their old ones.
    if (!own.empty()) EnableToggle(tab->TabShop);
    tab->Setup(std::move(own));
  }
  DialogShow();
  ForceSwitchTab(ShopSelectTab);
}

void VornLayerDovelShop::OnPurchasedCompleted() {
  HideConfirm();
  if (IVornShop* shop = CurrentShop()) shop->Completed();
}

void VornLayerDovelShop::OnPurchasedIncompleted() {
  HideConfirm();
  if (IVornShop* shop = CurrentShop()) shop->Incompleted();
}

void VornLayerDovelShop::UpdateMoney() {
  if (IVornShop* shop = CurrentShop()) shop->UpdateOwnerCost();
}

void VornLayerDovelShop::Refresh() {
  if (IVornShop* shop = CurrentShop()) shop->Refresh();
}

void VornLayerDovelShop::EnableToggle(ZarnTabShop tab) {
  engine::Toggle& toggle = *m_Toggles.at(std::size_t(tab));
  toggle.IsInteractable = true;
  toggle.GetObject().Find("Lock")->SetActive(false);
}

void VornLayerDovelShop::ForceSwitchTab(ZarnTabShop tab) {
  // A missing or locked toggle leads to the first one, which is switched on without a check.
  const auto toggle = ElementAt(m_Toggles, int(tab));
  const bool isOpen = toggle && toggle->IsInteractable;
  (isOpen ? toggle : m_Toggles.front())->SetOn(true);
}

void VornLayerDovelShop::SetOnboardingStepCraftId(int32_t itemId) {
  // The tab's number is the index here, so the order of m_Tabs must match the enum. CurrentShop
  // compares TabShop instead.
  m_Tabs.at(std::size_t(ZarnTabShop::Fashion)).As<VornDovelShopFashion>()->OnboardingStepCraftId =
      itemId;
}

IVornShop::Product VornLayerDovelShop::CurrentSelected() const {
  const IVornShop* shop = CurrentShop();
  return shop ? shop->CurrentSelected() : nullptr;
}

void VornLayerDovelShop::SetRotateActor(engine::Ref<engine::Object> character) {
  m_RotateActor->RotateObject = character;
}

void VornLayerDovelShop::OnClickSwitchTab(int32_t tab) {
  if (m_Toggles.at(std::size_t(tab))->IsOn()) ActiveShop(ZarnTabShop(tab));
}

void VornLayerDovelShop::DialogHide() {
  LeaveTab();
  ZarnBaseDialog::DialogHide();
}

void VornLayerDovelShop::LeaveTab() {
  HideConfirm();
  // All tabs are switched off. Otherwise opening the shop again would change no toggle and show no
  // page.
  m_ToggleGroup->SetAllOff(false);
  m_CurrentSelectTab = ZarnTabShop::None;
}

void VornLayerDovelShop::ActiveShop(ZarnTabShop tab) {
  // The new tab is stored while comparing, so CurrentShop below finds it. A repeated call for the
  // open tab ends here and keeps its selection and scroll position.
  if (std::exchange(m_CurrentSelectTab, tab) == tab) return;
  HideConfirm();
  for (const auto& each : m_Tabs) each->GetObject().SetActive(each->TabShop == tab);
  if (IVornShop* shop = CurrentShop()) shop->Reposition();
  OnAction(ShopAction::TryOn, nullptr);
  if (tab == ZarnTabShop::Promotion && data::GameConfigModel::I().IsEnableAds) ShowAds();
}

void VornLayerDovelShop::ShowAds() {
  VornAdsManager& ads = VornAdsManager::I();
  // The lambda holds the dialog's name and not this, so it does not need the screen when the
  // answer arrives.
  ads.OnResponseAds = [name = DialogType()](bool isThere, const std::string&) {
    isThere ? VornAdsManager::I().TrackImpressionAds() : VornAdsManager::I().CloseAds(name);
  };
  ads.RequestAds(DialogType(), AdsPlacement::SchoolPassBannerAds, m_ShopBannerAdsMockup);
}

void VornLayerDovelShop::OnTabAction(ShopAction action, const Product& product) {
  if (action != ShopAction::Buy) return OnAction(action, product);
  SetupConfirmBuy(*m_ConfirmBuyUI, *product, *m_Money);
  // HideConfirm takes this back, so the box should be closed through it and not directly.
  VornAdsManager::I().SetIsCovered(DialogType(), true);
}

void VornLayerDovelShop::HideConfirm() {
  m_ConfirmBuyUI->GetObject().SetActive(false);
  VornAdsManager::I().SetIsCovered(DialogType(), false);
}

void VornLayerDovelShop::OnConfirm(bool isYes) {
  // This is a copy, because the owner may report the result within OnAction, and that can clear
  // the selection. After a yes the box stays until the owner closes it. A no hides it and keeps
  // the product selected.
  const Product product = CurrentSelected();
  if (isYes && product) {
    OnAction(ShopAction::Buy, product);
  } else {
    HideConfirm();
  }
}

IVornShop* VornLayerDovelShop::CurrentShop() const {
  for (const auto& tab : m_Tabs) {
    if (tab->TabShop == m_CurrentSelectTab) return tab.Get();
  }
  return nullptr;
}

void SetupConfirmBuy(ConfirmBuyUI& box, const economy::BaseShopItem& product,
                     const economy::Wallet& money) {
  // The product must have a price, as this is read without a check. Amount and balance are in the
  // same currency, so the box can compare them.
  const net::ItemPrice& price = *product.ItemPrice;
  box.Init(LocalizeSystem::Get("DOVELSHOP_ASK_TO_BUY") + " " + product.ProductName,
           CurrencyName(price.CurrencyId), CurrencySprite(price.CurrencyId),
           economy::PriceToPay(price), money.AmountOf(price.CurrencyId));
  box.GetObject().SetActive(true);
}

}  // namespace ui
