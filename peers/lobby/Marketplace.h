#pragma once

#include "LobbyFeature.h"
#include "net/protocol/gacha/MarketplaceRecords.h"

namespace peer {

// All offers of the market. Their goods have been removed from the sellers' accounts.
struct Market {
  static constexpr const char* KeptAs = "Markets";

  struct Offer {
    int32_t Id = 0;          // never reused
    int32_t SellerId = 0;    // a user id; 0 for the school
    Profile::Item Goods;     // what has not been sold yet
    int32_t Price = 0;       // per piece
    int32_t Sold = 0;        // not paid to the seller yet
    int32_t ExpireDate = 0;  // in Unix seconds
    bool IsPremium = false;
    FIELDS(Id, SellerId, Goods, Price, Sold, ExpireDate, IsPremium)
  };

  std::vector<Offer> Offers;  // until the seller closes them
  int32_t LastOfferId = 0;
  Profile School;  // the account of the school's own stall
  FIELDS(Offers, LastOfferId, School)
};

// The players' market. Purchases, earnings and returned goods arrive by mail.
class Marketplace : public LobbyFeature {
 public:
  // If true, the school offers different items every day and buys cheap ones. This allows trading
  // without a second player.
  bool HasSchoolStall = false;

  explicit Marketplace(LobbyPeer& lobby);

  void Start() override;
  void Update() override;

 private:
  using Posts = net::List<net::Shared<net::PostData>>;

  net::MarketplacePostListResponse List(Player& player, const net::EmptyRequest& request);
  net::MarketplaceSearchPostResponse Search(Player& player,
                                            const net::MarketplaceSearchPostRequest& request);
  net::MarketplaceGetUserPostResponse ListOwn(Player& player, const net::EmptyRequest& request);
  net::MarketplaceBuyResponse Buy(Player& player, const net::MarketplaceBuyRequest& request);
  net::MarketplaceCreatePostResponse Create(Player& player,
                                            const net::MarketplaceCreatePostRequest& request);
  net::MarketplaceBuyResponse Close(Player& player,
                                    const net::MarketplaceClaimPostRequest& request);

  // Sends the seller what a closed offer has earned, and what is left.
  void Settle(const Market::Offer& offer) const;
  const Market& Read() const;
  Market& Edit() const { return m_Lobby.GetBooks().Edit<Market>(); }
  void StockStall() const;
  void BuyForStall() const;

  int64_t m_NextRound = 0;  // when the school buys again
};

}  // namespace peer
