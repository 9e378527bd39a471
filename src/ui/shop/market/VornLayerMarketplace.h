#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/shop/market/VornMarketplaceTradePost.h"

namespace economy {
class VornInventoryManager;
}
namespace engine {
class Toggle;
}

namespace ui {

class VornCreateTrade;
class VornMarketplaceBuyFromTradePost;
class VornMarketplaceMyPost;
class VornMarketplaceMyPostItemDetail;

// The market where players trade: what others offer, and what the player offers.
class VornLayerMarketplace : public framework::ZarnBaseDialog {
 public:
  using Parameters = VornMarketplaceTradePost::Parameters;
  using Posts = VornMarketplaceTradePost::Posts;

  engine::Callback<int, const Parameters&> OnSearch;    // with the page
  engine::Callback<const std::string&, int32_t> OnBuy;  // With the offer's id.
  engine::Callback<const std::string&> OnClaim;         // closes an own offer
  engine::Callback<const net::PostData&, bool> OnCreatePost;
  engine::Callback<> OnGetUserPostList;
  engine::Callback<int32_t> OnNotEnoughCoins;  // with the price

  void Init(const economy::VornInventoryManager& inventory);
  // Call it for every change of the player's coins.
  void OnGetCurrency(int32_t coins);

  void SetupPostList(const Posts& posts);
  void SetupUserPostList(const net::MarketplaceGetUserPostResponse& response);
  void SetupCreatePostUserPostList(const net::MarketplaceCreatePostResponse& response);
  // An own offer has been closed.
  void SetSuccessClaim();
  // Asks again for what is shown.
  void Refresh();

  void OnTradePanelValueChange();

  // Begins with what others offer.
  void DialogShow() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_MyPostToggle, m_TradeToggle, m_TradePost, m_MyPost, m_BuyDetail,
         m_ItemDetail, m_CreateTrade)
  OPERATIONS(&VornLayerMarketplace::OnTradePanelValueChange, &VornLayerMarketplace::DialogHide)

 private:
  void ShowOwnPosts(bool isShown);
  void HideViews();

  engine::Ref<engine::Toggle> m_TradeToggle;
  engine::Ref<engine::Toggle> m_MyPostToggle;
  engine::Ref<VornMarketplaceTradePost> m_TradePost;
  engine::Ref<VornMarketplaceMyPost> m_MyPost;
  engine::Ref<VornMarketplaceBuyFromTradePost> m_BuyDetail;
  engine::Ref<VornMarketplaceMyPostItemDetail> m_ItemDetail;
  engine::Ref<VornCreateTrade> m_CreateTrade;
  bool m_ShowsOwnPosts = false;
};

}  // namespace ui
