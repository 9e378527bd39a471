#pragma once

#include <string>

#include "engine/core/Event.h"
#include "net/protocol/gacha/MarketplaceRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// Asks the lobby for the market's offers, and to buy, to offer and to close an own offer. Of these
// and of searches only one is under way; another is ignored meanwhile.
//
// A purchase that was never answered may have been made all the same. Nothing more is then traded
// before the lobby has told what the player owns.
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
  // What was bought or is handed back comes by mail.
  engine::Event<const net::MarketplaceBuyResponse&> OnBought;
  engine::Event<> OnClaimSuccess;
  engine::Event<const net::MarketplaceCreatePostResponse&> OnCreatePost;
  // The player wants to trade again after a trade without an answer. Ask the lobby what he owns,
  // and call Reset when it has told.
  engine::Event<> OnDoubt;

  VornMarketplaceManager();

  void MarketplacePostListRequest();
  void MarketplaceGetUserPostRequest();
  // The parameters stay the caller's: the search is repeated after a purchase, with what they then
  // say.
  void MarketplaceSearchPostRequest(int page, const Parameters& parameters);
  void MarketplaceBuyRequest(const std::string& postId, int32_t amount);
  void MarketplaceClaimPostRequest(const std::string& postId);
  void MarketplaceCreatePostRequest(const net::PostData& post, bool isPremium);
  // Forgets what was asked.
  void Reset();

 private:
  using Id = online::RequestGuard::Request;

  bool IsProgressing() const;
  void Ask(Id request, const net::ZarnIUdpRakNetMessage& record);
  // Does nothing while something else is under way.
  void Trade(Id request, const net::ZarnIUdpRakNetMessage& record);
  // False for a refusal, which is reported.
  bool Accept(Id request, const net::EmptyResponse& response, int32_t defaultStatus);

  void OnPostListResponse(Reply<net::MarketplacePostListResponse> response);
  void OnUserPostResponse(Reply<net::MarketplaceGetUserPostResponse> response);
  void OnSearchPostResponse(Reply<net::MarketplaceSearchPostResponse> response);
  void OnBuyResponse(Reply<net::MarketplaceBuyResponse> response);
  void OnClaimPostResponse(Reply<net::MarketplaceBuyResponse> response);
  void OnCreatePostResponse(Reply<net::MarketplaceCreatePostResponse> response);

  online::RequestGuard m_Guard{OnBusy, OnError};
  int m_CurrentPage = 0;
  Parameters m_CurrentSearchList;  // none before the first search
  bool m_IsInDoubt = false;        // A trade has had no answer.
};

}  // namespace economy
