/*
 * Lists the fashion products of the current header tab and handles their selection. ShowPart
 * filters and sorts them, while Choose keeps the selection, the details and the fitting of the
 * character in step. Costumes bypass that selection and go to the preview or the common shop
 * handling.
 */
#include "ui/shop/tabs/VornDovelShopFashion.h"

#include <algorithm>
#include <tuple>

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/ConvertToEnum.h"
#include "ui/shop/tabs/ProductDetails.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {

REGISTER_CLASS(VornDovelShopFashion, "Zarn.Vorn.Layer.DovelShop.VornDovelShopFashion");

void VornDovelShopFashion::Setup(economy::Products products) {
  IVornShop::Setup(std::move(products));
  m_CurrentTab = ZarnFashionHeaderTab::UpperHead;
  m_HeaderToggles.at(std::size_t(m_CurrentTab))->SetSilently(true);
}

void VornDovelShopFashion::Reposition() {
  ShowPart();
  Choose(nullptr);
}

void VornDovelShopFashion::SwitchTab(int32_t no) {
  const bool isOn = m_HeaderToggles.at(std::size_t(no))->IsOn();
  const auto tab = ZarnFashionHeaderTab(no);
  // A toggle that is off must not overwrite m_CurrentTab, so the exchange runs only for one that
  // is on. Unlike Reposition, this keeps the selected piece.
  if (isOn && std::exchange(m_CurrentTab, tab) != tab) ShowPart();
}

void VornDovelShopFashion::OnChooseItemShop(const Product& product) {
  if (product->SubType == net::EquipmentSubType::Costume) {
    if (economy::IsOwned(*product)) return OnAction(ShopAction::Preview, product);
    // Ends the fitting of a single piece before the costume is handled.
    Choose(nullptr);
    return IVornShop::OnChooseItemShop(product);
  }
  // Choosing the selected piece again deselects it.
  Choose(product == CurrentSelected() ? nullptr : product);
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::EquipItem);
}

void VornDovelShopFashion::Refresh() {
  IVornShop::Refresh();
  m_Details->Refresh();
}

void VornDovelShopFashion::ShowPart() {
  const bool isCostume = m_CurrentTab == ZarnFashionHeaderTab::Costume;
  m_PartPage->SetActive(!isCostume);
  m_CostumeList->GetObject().SetActive(isCostume);
  // The tab is converted by the text of its enumerator, so renaming one in ZarnFashionHeaderTab
  // changes which products are found.
  const auto subType = net::ConvertToEnum::ToEquipmentSubType(engine::EnumText(m_CurrentTab));
  economy::Products shown;
  std::ranges::copy_if(ItemList(), std::back_inserter(shown),
                       [subType](const Product& each) { return each->SubType == subType; });
  if (isCostume) return List(*m_CostumeList, std::move(shown));
  SortingOrderByDiscountAndHot(shown);
  // Must come after sorting, or the item would lose its place at the top. The other pieces keep
  // their order.
  std::ranges::stable_partition(
      shown, [this](const Product& each) { return each->ItemId == OnboardingStepCraftId; });
  List(std::move(shown));
}

void VornDovelShopFashion::SortingOrderByDiscountAndHot(economy::Products& products) {
  std::ranges::stable_sort(products, std::less(), [](const Product& product) {
    const auto& price = product->ItemPrice;
    // Smaller keys come first and false precedes true: priced products, then higher discounts (-30
    // before -10), hot ones, higher rarities, and finally lower ids to settle ties.
    return std::tuple(!price, price ? -price->DiscountPercent : 0, price && !price->IsHot,
                      -int32_t(product->RarityItem), product->ItemId);
  });
}

void VornDovelShopFashion::Choose(const Product& product) {
  Select(product);
  m_Details->Show(product);
  OnAction(ShopAction::TryOn, product);
}

}  // namespace ui
