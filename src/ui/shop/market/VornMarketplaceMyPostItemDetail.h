#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "ui/shop/market/TradeFacts.h"

namespace ui {

class ItemPicture;

// An own offer and what it has earned. Closing the offer collects the money.
class VornMarketplaceMyPostItemDetail : public engine::Component {
 public:
  // Gets the offer's id. The owner must call OnClickCancel or show an error afterwards.
  engine::Callback<const std::string&> OnClickConfirmPost;

  // Opens the view.
  void SetDetail(const net::UserPostData& post, const TradeItem& item);

  void OnClickRevoke() { ShowConfirmation(true); }
  void OnClickClaim() { OnClickConfirmPost(m_PostId); }
  void OnClickKeep() { ShowConfirmation(false); }
  void OnClickCancel() { GetObject().SetActive(false); }

  FIELDS(m_Picture, m_PremiumImage, m_HeaderText, m_ItemNameText, m_TimeRemainText,
         m_UnitRemainText, m_UnitSoldText, m_PricePerUnitText, m_TotalSalesText,
         m_TaxDescriptionText, m_TaxText, m_TotalReceivesText, m_ItemDetailPanel,
         m_ConfirmRevokePanel, m_RevokeTimeRemainText, m_RevokeAmountText, m_CurrentReceiveText,
         m_RevokeButton, m_ClaimButton, m_ClaimColorList)
  using Self = VornMarketplaceMyPostItemDetail;
  OPERATIONS(&Self::OnClickRevoke, &Self::OnClickClaim, &Self::OnClickKeep, &Self::OnClickCancel)

 private:
  void ShowConfirmation(bool isShown);

  engine::Ref<ItemPicture> m_Picture;
  engine::Ref<engine::Object> m_PremiumImage;
  engine::Ref<engine::Label> m_HeaderText;
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Label> m_TimeRemainText;
  engine::Ref<engine::Label> m_UnitRemainText;
  engine::Ref<engine::Label> m_UnitSoldText;
  engine::Ref<engine::Label> m_PricePerUnitText;
  engine::Ref<engine::Label> m_TotalSalesText;
  engine::Ref<engine::Label> m_TaxDescriptionText;
  engine::Ref<engine::Label> m_TaxText;
  engine::Ref<engine::Label> m_TotalReceivesText;
  engine::Ref<engine::Object> m_ItemDetailPanel;
  engine::Ref<engine::Object> m_ConfirmRevokePanel;
  engine::Ref<engine::Label> m_RevokeTimeRemainText;
  engine::Ref<engine::Label> m_RevokeAmountText;
  engine::Ref<engine::Label> m_CurrentReceiveText;
  // Only one of these is visible, depending on whether the offer is still open.
  engine::Ref<engine::Object> m_RevokeButton;
  engine::Ref<engine::Object> m_ClaimButton;
  std::vector<engine::Color> m_ClaimColorList;

  std::string m_PostId;
};

}  // namespace ui
