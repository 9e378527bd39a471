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

// The market, with the offers of other players and those of the local player.
class VornLayerMarketplace : public framework::ZarnBaseDialog {
 public:
  using Parameters = VornMarketplaceTradePost::Parameters;
  using Posts = VornMarketplaceTradePost::Posts;

  engine::Callback<int, const Parameters&> OnSearch;    // gets the page
  engine::Callback<const std::string&, int32_t> OnBuy;  // gets the offer's id
  engine::Callback<const std::string&> OnClaim;         // closes an own offer
  engine::Callback<const net::PostData&, bool> OnCreatePost;
  engine::Callback<> OnGetUserPostList;
  engine::Callback<int32_t> OnNotEnoughCoins;  // gets the price

  void Init(const economy::VornInventoryManager& inventory);
  // Call it when the player's coins have changed.
  void OnGetCurrency(int32_t coins);

  void SetupPostList(const Posts& posts);
  void SetupUserPostList(const net::MarketplaceGetUserPostResponse& response);
  void SetupCreatePostUserPostList(const net::MarketplaceCreatePostResponse& response);
  // Call it when an own offer was closed.
  void SetSuccessClaim();
  // Requests the present list again.
  void Refresh();

  void OnTradePanelValueChange();

  // Starts with the offers of other players.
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
  std::string m_OwnPostToOpen;  // its id, until its present state has arrived
};

}  // namespace ui
