/*
 * Sends the market's requests to the lobby and turns the replies into events. The lists and the
 * search go through Ask and are answered by the callbacks set in the constructor, while buying,
 * claiming and creating a post go through Trade, which hands its callback over with the request.
 * Each reply handler first calls Accept, which ends the wait in m_Guard and reports a refusal. A
 * finished purchase or claim then starts a query of its own, so that the lists shown follow the
 * trade.
 */
#include "economy/market/VornMarketplaceManager.h"

#include <algorithm>
#include <array>

#include "online/requests/Requests.h"

namespace economy {
namespace {

using Ids = net::Marketplace::MessageId;

// The messages for refusals without a reason.
enum Status : int32_t {
  // The entries below count up from this number, so SearchItem is 4030006. A new entry in the
  // middle would shift those after it to other messages.
  BuyFromPost = 4030001,
  ClaimPost,
  CreateTrade,
  PostList,
  UserPostList,
  SearchItem
};

}  // namespace

// Only the queries have lasting callbacks. Trade passes those for buying, claiming and creating
// with each request.
VornMarketplaceManager::VornMarketplaceManager() {
  const auto lobby = online::ManagerOf<net::Marketplace::Manager>();
  lobby->SetCallBack(Ids::GetMarketplacePostListResponse, this,
                     &VornMarketplaceManager::OnPostListResponse);
  lobby->SetCallBack(Ids::MarketplaceGetUserPostResponse, this,
                     &VornMarketplaceManager::OnUserPostResponse);
  lobby->SetCallBack(Ids::MarketplaceSearchPostResponse, this,
                     &VornMarketplaceManager::OnSearchPostResponse);
}

void VornMarketplaceManager::MarketplacePostListRequest() {
  Ask(Ids::GetMarketplacePostListRequest, net::EmptyRequest());
}

void VornMarketplaceManager::MarketplaceGetUserPostRequest() {
  Ask(Ids::MarketplaceGetUserPostRequest, net::EmptyRequest());
}

void VornMarketplaceManager::MarketplaceSearchPostRequest(int page, const Parameters& parameters) {
  // This comes before the two members are set, so an ignored search does not change what is
  // repeated after a purchase.
  if (IsProgressing()) return;
  m_CurrentPage = page;
  m_CurrentSearchList = parameters;
  net::MarketplaceSearchPostRequest request;
  request.Page = page;
  request.SearchParameterList = parameters;
  Ask(Ids::MarketplaceSearchPostRequest, request);
}

void VornMarketplaceManager::MarketplaceBuyRequest(const std::string& postId, int32_t amount) {
  net::MarketplaceBuyRequest request;
  request.PostId = postId;
  request.Amount = amount;
  Trade(Ids::MarketplaceBuyRequest, request, &VornMarketplaceManager::OnBuyResponse);
}

void VornMarketplaceManager::MarketplaceClaimPostRequest(const std::string& postId) {
  net::MarketplaceClaimPostRequest request;
  request.PostId = postId;
  Trade(Ids::MarketplaceClaimPostRequest, request, &VornMarketplaceManager::OnClaimPostResponse);
}

void VornMarketplaceManager::MarketplaceCreatePostRequest(const net::PostData& post,
                                                          bool isPremium) {
  net::MarketplaceCreatePostRequest request;
  // Only these four fields of the post are sent, along with isPremium. Whatever else the caller
  // has set in it is ignored.
  request.ItemId = post.ItemId;
  request.ItemType = post.ItemType;
  request.Price = post.Price;
  request.Quantity = post.Quantity;
  request.IsPremium = isPremium;
  Trade(Ids::MarketplaceCreatePostRequest, request, &VornMarketplaceManager::OnCreatePostResponse);
}

// The two list requests are left out, so fetching a list neither blocks a trade nor is blocked by
// one.
bool VornMarketplaceManager::IsProgressing() const {
  return std::ranges::any_of(
      std::array{Ids::MarketplaceBuyRequest, Ids::MarketplaceClaimPostRequest,
                 Ids::MarketplaceCreatePostRequest, Ids::MarketplaceSearchPostRequest},
      [this](auto request) { return m_Guard.IsWaiting(request); });
}

void VornMarketplaceManager::Ask(Id request, const net::ZarnIUdpRakNetMessage& record) {
  // The wait is opened before sending, so that it exists when Accept ends it. Ask itself does not
  // check IsProgressing; the search does that before it gets here.
  m_Guard.Begin(request);
  online::ManagerOf<net::Marketplace::Manager>()->SendData(request, record, net::LobbyChannel);
}

// Response is deduced from the handler, which ties each request to its type of reply. A request
// that comes too early is dropped without any event.
template <class Response>
void VornMarketplaceManager::Trade(Id request, const net::ZarnIUdpRakNetMessage& record,
                                   void (VornMarketplaceManager::*onAnswer)(Reply<Response>)) {
  if (!IsProgressing())
    m_Guard.Spend<net::Marketplace::Manager, Response>(request, record, {this, onAnswer});
}

bool VornMarketplaceManager::Accept(Id request, const net::EmptyResponse& response,
                                    int32_t defaultStatus) {
  // Ends the wait for refusals too, and before any event is raised. The search that OnBuyResponse
  // repeats would otherwise be ignored, because the purchase would still count as waiting.
  m_Guard.End(request);
  if (response.Success) return true;
  // The lobby's own reason takes precedence. The default message is for refusals without
  // ErrorData.
  OnError(response.ErrorData ? online::ErrorTextOf(response)
                             : data::ErrorMessageSystem::I().Get(defaultStatus));
  return false;
}

void VornMarketplaceManager::OnPostListResponse(Reply<net::MarketplacePostListResponse> response) {
  if (Accept(Ids::GetMarketplacePostListRequest, *response, PostList)) OnPosts(response->ItemList);
}

void VornMarketplaceManager::OnUserPostResponse(
    Reply<net::MarketplaceGetUserPostResponse> response) {
  if (Accept(Ids::MarketplaceGetUserPostRequest, *response, UserPostList)) OnUserPosts(*response);
}

void VornMarketplaceManager::OnSearchPostResponse(
    Reply<net::MarketplaceSearchPostResponse> response) {
  // Raises the same event as the post list, so a listener cannot tell from it which of the two was
  // answered.
  if (Accept(Ids::MarketplaceSearchPostRequest, *response, SearchItem)) OnPosts(response->PostList);
}

// Without an earlier search, m_CurrentSearchList is none and nothing is repeated.
void VornMarketplaceManager::OnBuyResponse(Reply<net::MarketplaceBuyResponse> response) {
  if (Accept(Ids::MarketplaceBuyRequest, *response, BuyFromPost)) OnBought(*response);
  // The offer may have changed even if the request was refused.
  if (m_CurrentSearchList) MarketplaceSearchPostRequest(m_CurrentPage, m_CurrentSearchList);
}

void VornMarketplaceManager::OnClaimPostResponse(Reply<net::MarketplaceBuyResponse> response) {
  if (!Accept(Ids::MarketplaceClaimPostRequest, *response, ClaimPost)) return;
  OnClaimSuccess();
  // The player's posts have changed, so they are fetched again and arrive through OnUserPosts. A
  // refusal returns above and fetches nothing.
  MarketplaceGetUserPostRequest();
}

void VornMarketplaceManager::OnCreatePostResponse(
    Reply<net::MarketplaceCreatePostResponse> response) {
  if (Accept(Ids::MarketplaceCreatePostRequest, *response, CreateTrade)) OnCreatePost(*response);
}

}  // namespace economy
