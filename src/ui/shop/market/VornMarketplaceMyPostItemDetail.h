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

// An own offer with what it has earned, which the player collects by closing it.
class VornMarketplaceMyPostItemDetail : public engine::Component {
 public:
  // With the id of the offer. It must end in OnClickCancel or in an error.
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
         m_ConfirmRevokePanel, m_RevokeButton, m_ClaimButton, m_ClaimColorList)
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
  engine::Ref<engine::Object> m_RevokeButton;  // one of them, by whether it is still on offer
  engine::Ref<engine::Object> m_ClaimButton;
  std::vector<engine::Color> m_ClaimColorList;

  std::string m_PostId;
};

}  // namespace ui
