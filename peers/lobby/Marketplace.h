#pragma once

#include "LobbyFeature.h"
#include "net/protocol/gacha/MarketplaceRecords.h"

namespace peer {

// What everybody offers to everybody. It has left its sellers' accounts.
struct Market {
  static constexpr const char* KeptAs = "Markets";

  struct Offer {
    int32_t Id = 0;          // never used twice
    int32_t SellerId = 0;    // a user id; 0 for the school
    Profile::Item Goods;     // those that are still there
    int32_t Price = 0;       // of each
    int32_t Sold = 0;        // The money waits for the seller.
    int32_t ExpireDate = 0;  // in Unix seconds
    bool IsPremium = false;
    FIELDS(Id, SellerId, Goods, Price, Sold, ExpireDate, IsPremium)
  };

  std::vector<Offer> Offers;  // until their sellers close them
  int32_t LastOfferId = 0;
  Profile School;         // the account of the school's own stall
  int64_t StockedOn = 0;  // the day, as Clock counts them
  FIELDS(Offers, LastOfferId, School, StockedOn)
};

// The market of the players. What they buy, earn or get back comes by mail.
class Marketplace : public LobbyFeature {
 public:
  // The school then offers other things each day, and buys what is cheap, so that one can trade
  // without a second player.
  bool HasSchoolStall = false;

  explicit Marketplace(LobbyPeer& lobby);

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

  const Market& Read() const;
  Market& Edit() const { return m_Lobby.GetBooks().Edit<Market>(); }
  std::string NameOf(int32_t sellerId) const;
  void StockStall() const;
  void BuyForStall() const;

  int64_t m_NextRound = 0;  // when the school looks at the offers again
};

}  // namespace peer
