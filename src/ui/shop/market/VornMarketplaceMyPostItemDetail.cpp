/*
 * Shows one of the player's own offers with its sales, the tax and the money left after it.
 * SetDetail fills both the detail panel and the panel that confirms a revoke, then opens on the
 * former. An active offer gets the revoke button and a closed one the claim button. Only the
 * offer's id is kept for the later click.
 */
#include "ui/shop/market/VornMarketplaceMyPostItemDetail.h"

#include <algorithm>
#include <cmath>

#include "data/cache/ServerTime.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemPicture.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using engine::Format;

// For example "2 days", or "5 hours 10 minutes" if less than a day is left.
std::string TimeUntil(int32_t date) {
  // The difference is in seconds. An offer with 30 seconds left, or one already past its date,
  // still shows one minute.
  const int64_t minutes = std::max<int64_t>(1, (date - data::ServerTime()) / 60);
  const auto days = int32_t(minutes / (24 * 60));
  // Hours are dropped once a full day is left: 47 hours are 2820 minutes, and 2820 / 1440 gives 1
  // day.
  if (days > 0) return LocalizeSystem::ToTimeDuration(days, 0, 0, 0);
  return LocalizeSystem::ToTimeDuration(0, int32_t(minutes / 60), int32_t(minutes % 60), 0);
}

}  // namespace

REGISTER_CLASS(VornMarketplaceMyPostItemDetail,
               "Zarn.Vorn.Marketplace.VornMarketplaceMyPostItemDetail");

void VornMarketplaceMyPostItemDetail::SetDetail(const net::UserPostData& post,
                                                const TradeItem& item) {
  GetObject().SetActive(true);
  m_PostId = post.PostId;
  m_Picture->Show(item);
  m_ItemNameText->Text = item->Name;
  m_PremiumImage->SetActive(post.MyPostType == net::PostType::Premium);
  // Must come before the next line, which reads the header's text again for an offer that is no
  // longer active.
  ShowState(m_HeaderText, post, m_ClaimColorList);
  m_TimeRemainText->Text = post.IsActive ? TimeUntil(post.ExpireDate) : m_HeaderText->Text;
  m_UnitRemainText->Text = AmountText(post.Quantity);
  m_UnitSoldText->Text = AmountText(post.SoldOutQuantity);
  m_PricePerUnitText->Text = AmountText(post.Price);

  const int64_t sales = int64_t(post.Price) * post.SoldOutQuantity;
  const float gain = float(sales) - TaxOn(sales);
  m_TotalSalesText->Text = AmountText(sales);
  m_TaxDescriptionText->Text =
      Format(LocalizeSystem::Get("MARKETPLACE_TAX"), data::GameConfigModel::I().MarketplaceTax);
  // The tax is taken from the rounded gain, so it is a whole number. With sales of 105 and a tax
  // of 5.25, the gain is 99.75, which rounds to 100, and the tax shown is 5.
  m_TaxText->Text = AmountText(float(sales) - std::round(gain));
  m_TotalReceivesText->Text = AmountText(gain);
  // The revoke panel repeats texts from the detail panel, so these three lines must follow the
  // ones that set them.
  m_RevokeTimeRemainText->Text = m_TimeRemainText->Text;
  m_RevokeAmountText->Text = m_UnitSoldText->Text;
  m_CurrentReceiveText->Text = m_TotalReceivesText->Text;

  m_RevokeButton->SetActive(post.IsActive);
  m_ClaimButton->SetActive(!post.IsActive);
  // Resets the view in case it was last left on the confirmation.
  ShowConfirmation(false);
}

void VornMarketplaceMyPostItemDetail::ShowConfirmation(bool isShown) {
  m_ItemDetailPanel->SetActive(!isShown);
  m_ConfirmRevokePanel->SetActive(isShown);
}

}  // namespace ui
