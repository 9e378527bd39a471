#pragma once

#include <string>

#include "economy/AccountGuard.h"
#include "engine/core/Event.h"
#include "net/protocol/gacha/MarketplaceRecords.h"

namespace economy {

// Sends the requests to the market: to search, to buy, to offer, and to close an offer. Only one
// can wait at a time; others are ignored meanwhile.
// Trades are also ignored while the result of a payment is open.
class VornMarketplaceManager : public engine::Tracked {
 public:
  using Parameters = engine::List<engine::Shared<net::SearchParameter>>;
  using Posts = engine::List<engine::Shared<net::PostData>>;
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const Posts&> OnPosts;  // may be none
  engine::Event<const net::MarketplaceGetUserPostResponse&> OnUserPosts;
  // Purchased and returned items arrive by mail.
  engine::Event<const net::MarketplaceBuyResponse&> OnBought;
  engine::Event<> OnClaimSuccess;
  engine::Event<const net::MarketplaceCreatePostResponse&> OnCreatePost;

  VornMarketplaceManager();

  void MarketplacePostListRequest();
  void MarketplaceGetUserPostRequest();
  // Keeps a reference to the parameters, and repeats the search with their present values after a
  // purchase.
  void MarketplaceSearchPostRequest(int page, const Parameters& parameters);
  void MarketplaceBuyRequest(const std::string& postId, int32_t amount);
  void MarketplaceClaimPostRequest(const std::string& postId);
  void MarketplaceCreatePostRequest(const net::PostData& post, bool isPremium);

 private:
  using Id = online::RequestGuard::Request;

  bool IsProgressing() const;
  void Ask(Id request, const net::ZarnIUdpRakNetMessage& record);
  // Ignored while another request is waiting.
  template <class Response>
  void Trade(Id request, const net::ZarnIUdpRakNetMessage& record,
             void (VornMarketplaceManager::*onAnswer)(Reply<Response>));
  // False if the lobby refused, which is reported to the player.
  bool Accept(Id request, const net::EmptyResponse& response, int32_t defaultStatus);

  void OnPostListResponse(Reply<net::MarketplacePostListResponse> response);
  void OnUserPostResponse(Reply<net::MarketplaceGetUserPostResponse> response);
  void OnSearchPostResponse(Reply<net::MarketplaceSearchPostResponse> response);
  void OnBuyResponse(Reply<net::MarketplaceBuyResponse> response);
  void OnClaimPostResponse(Reply<net::MarketplaceBuyResponse> response);
  void OnCreatePostResponse(Reply<net::MarketplaceCreatePostResponse> response);

  AccountGuard m_Guard{OnBusy, OnError};
  int m_CurrentPage = 0;
  Parameters m_CurrentSearchList;  // none before the first search
};

}  // namespace economy
