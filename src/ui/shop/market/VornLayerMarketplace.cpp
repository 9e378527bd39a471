/*
 * Connects the views of the market to each other and to the owner's callbacks. Requests leave
 * through the callbacks, and the replies come back through the Setup methods, which pass them to
 * the views. m_ShowsOwnPosts tells which of the two lists is open and decides what Refresh
 * requests. Opening an own offer takes a detour: its id waits in m_OwnPostToOpen until a fresh
 * list arrives, and the detail is then filled from that list.
 */
#include "ui/shop/market/VornLayerMarketplace.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "ui/shop/market/TradeFacts.h"
#include "ui/shop/market/VornCreateTrade.h"
#include "ui/shop/market/VornMarketplaceBuyFromTradePost.h"
#include "ui/shop/market/VornMarketplaceMyPost.h"
#include "ui/shop/market/VornMarketplaceMyPostItemDetail.h"

namespace ui {

REGISTER_CLASS(VornLayerMarketplace, "Zarn.Vorn.Marketplace.VornLayerMarketplace");

// The owner's callbacks are handed on as they are now, so they have to be assigned before this
// call.
void VornLayerMarketplace::Init(const economy::VornInventoryManager& inventory) {
  m_CreateTrade->Init(inventory);
  m_TradePost->OnCustomSearchItem = OnSearch;
  m_TradePost->OnClickItem = {&*m_BuyDetail, &VornMarketplaceBuyFromTradePost::SetDetail};
  m_BuyDetail->OnBuyFromPost = OnBuy;
  m_MyPost->OnClickCreatePost = {&*m_CreateTrade, &VornCreateTrade::Open};
  m_MyPost->OnClickViewDetail = [this](const std::string& postId) {
    m_OwnPostToOpen = postId;
    OnGetUserPostList();  // somebody may have bought from it in the meantime
  };
  m_ItemDetail->OnClickConfirmPost = OnClaim;
  m_CreateTrade->OnClickConfirmCreate = OnCreatePost;
  m_CreateTrade->OnNotEnoughCoins = OnNotEnoughCoins;
}

void VornLayerMarketplace::OnGetCurrency(int32_t coins) {
  m_BuyDetail->GetCurrency(coins);
  m_CreateTrade->GetCurrency(coins);
}

void VornLayerMarketplace::SetupPostList(const Posts& posts) {
  m_TradePost->SetItem(posts);
}

void VornLayerMarketplace::SetupUserPostList(const net::MarketplaceGetUserPostResponse& response) {
  m_MyPost->SetHeader(response.PostQuota, response.PremiumQuota);
  m_CreateTrade->SetHeader(response.PostQuota);
  m_MyPost->SetItem(response.PostDataList, true);
  // Takes the id and clears it in one step, before the early return, so that a later reply does
  // not open the detail again.
  const std::string opened = std::exchange(m_OwnPostToOpen, "");
  // The reply may arrive after the player has gone back to the other list, where the detail must
  // not appear.
  if (opened.empty() || !m_ShowsOwnPosts || !response.PostDataList) return;
  for (const auto& post : response.PostDataList) {
    if (post && post->PostId == opened)
      m_ItemDetail->SetDetail(*post, FactsOf(post->ItemType, post->ItemId));
  }
}

void VornLayerMarketplace::SetupCreatePostUserPostList(
    const net::MarketplaceCreatePostResponse& response) {
  m_MyPost->SetHeader(response.PostQuota, response.PremiumQuota);
  m_CreateTrade->SetHeader(response.PostQuota);
  m_MyPost->SetItem({response.NewPostData}, false);
}

void VornLayerMarketplace::SetSuccessClaim() {
  m_ItemDetail->OnClickCancel();
}

void VornLayerMarketplace::Refresh() {
  m_ShowsOwnPosts ? OnGetUserPostList() : m_TradePost->Refresh();
}

void VornLayerMarketplace::OnTradePanelValueChange() {
  const bool showsOwn = m_MyPostToggle->IsOn();
  // Does nothing if the open list stays the same, so toggles that both report one switch cause a
  // single request.
  if (showsOwn != m_ShowsOwnPosts) ShowOwnPosts(showsOwn);
}

void VornLayerMarketplace::DialogShow() {
  ZarnBaseDialog::DialogShow();
  HideViews();
  m_TradeToggle->SetSilently(true);
  // Called directly, because OnTradePanelValueChange would do nothing while m_ShowsOwnPosts is
  // already false, and the list would not be opened.
  ShowOwnPosts(false);
}

void VornLayerMarketplace::DialogHide() {
  HideViews();
  m_TradePost->Clear();
  m_MyPost->Clear();
  ZarnBaseDialog::DialogHide();
}

void VornLayerMarketplace::ShowOwnPosts(bool isShown) {
  m_ShowsOwnPosts = isShown;
  // Drops an offer that was still waiting for its reply, so that it does not open after the
  // switch.
  m_OwnPostToOpen.clear();
  m_TradePost->GetObject().SetActive(!isShown);
  m_MyPost->GetObject().SetActive(isShown);
  isShown ? OnGetUserPostList() : m_TradePost->OnOpen();
}

void VornLayerMarketplace::HideViews() {
  m_BuyDetail->OnClickCancel();
  m_ItemDetail->OnClickCancel();
  m_CreateTrade->Close();
}

}  // namespace ui
