/*
 * Runs a market in which players sell goods to each other, with an optional stall that trades on
 * the school's behalf. Create takes the goods out of the seller's account and stores them in an
 * offer, and Buy moves pieces from there into a letter to the buyer. The seller is not paid at
 * that moment: the offer only counts what it has sold, and Settle pays once the offer has been
 * removed. The request handlers and the stall share one Market record, reached through Read for
 * looking and Edit for changing. Update drives the stall, while Start sorts out stored offers
 * whose goods can no longer be traded.
 */
#include "Marketplace.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "../Clock.h"
#include "Belongings.h"
#include "Describe.h"
#include "Mailbox.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "data/market/TradeCategories.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"

namespace peer {
namespace {

using data::GameConfigModel;
using engine::Format;
using Ids = net::Marketplace::MessageId;
using net::SearchType;
using net::ZarnCurrency;
using Offer = Market::Offer;

// The game has messages for these failures. It also uses them if the status is missing.
constexpr int32_t CannotBuy = 4030001;
constexpr int32_t CannotClose = 4030002;
constexpr int32_t CannotOffer = 4030003;
constexpr int32_t TooManyOffers = 4030007;

constexpr int32_t FrontPagePin = 1203;  // the item that makes an offer a premium one
// Pages count from 0, so page 1 holds the offers with the indices 50 to 99.
constexpr std::size_t PageSize = 50;

// The settings of the school's own stall. Its prices are multiples of an item's lowest allowed
// price.
constexpr int32_t School = 0;
constexpr int32_t DailyCoins = 20'000;
constexpr int32_t SecondsBetweenRounds = 30;
// With a lowest price of 100, the stall sells at 300 but pays at most 200. The selling factor must
// stay above the buying factor, or players could buy from the stall and sell back to it at a
// profit.
constexpr int32_t SellingFactor = 3;
constexpr int32_t BuyingFactor = 2;

// The data of an item that can be traded, from the tables.
struct Ware {
  net::TradeCategory Category = {};
  net::EquipmentSubType SubType = net::EquipmentSubType::None;
  net::ItemRarity Rarity = {};
  // At least 1, even if the table has less. Create divides by a price that has passed this limit.
  int32_t LowestPrice = 0;
  int32_t HighestPrice = 0;
};

// None for a missing row as well as for one that is not for trade, so callers need only one check.
// Only equipment has a subtype; other goods keep None.
template <class Row>
std::optional<Ware> Describe(const engine::Shared<Row>& row) {
  if (!row || !row->IsTrade) return std::nullopt;
  Ware ware{.Category = data::CategoryOf(*row),
            .Rarity = row->Rarity,
            .LowestPrice = std::max(1, row->MarketMinPrice),
            .HighestPrice = row->MarketMaxPrice};
  if constexpr (std::is_same_v<Row, data::Equipment>) ware.SubType = row->SubType;
  return ware;
}

// None if the item cannot be traded.
std::optional<Ware> WareOf(const Profile::Item& goods) {
  // Any type other than these two is looked up as equipment.
  if (goods.ObjectType == "Item") return Describe(FindRow<data::Item>(goods.ItemId));
  if (goods.ObjectType == "Reward") return Describe(FindRow<data::Reward>(goods.ItemId));
  return Describe(FindRow<data::Equipment>(goods.ItemId));
}

// A type name that the enum does not know counts as Item.
net::PostItemType TypeOf(const Profile::Item& goods) {
  return engine::ParseEnumOr(goods.ObjectType, net::PostItemType::Item);
}

// False for a sold-out offer as well as an expired one. Such offers stay in the list, because
// their seller still has to collect the earnings or the rest.
bool IsOpen(const Offer& offer) {
  return offer.Goods.Amount > 0 && offer.ExpireDate > Clock::Now();
}

// An id that is not a number becomes 0, which no offer has, because the ids start at 1. The
// refusal is chosen by the caller, so that the game shows the message for its own action. The
// result points into the vector and must not be used after offers have been added or removed.
Offer& FindOffer(Market& market, const std::string& id, int32_t refusal) {
  const auto number = engine::TryParseInt(id);
  const auto found = std::ranges::find(market.Offers, number.value_or(0), &Offer::Id);
  if (found == market.Offers.end()) throw Refusal{refusal};
  return *found;
}

// For each criterion, the values that match.
using Criteria = std::map<SearchType, net::List<int32_t>>;

// A criterion that is missing allows everything. Within one criterion any listed value is enough,
// but all of the criteria must be met.
bool Fits(const Offer& offer, const Ware& ware, const Criteria& criteria) {
  const auto allows = [&](SearchType type, int32_t value) {
    const auto found = criteria.find(type);
    return found == criteria.end() || found->second.Contains(value);
  };
  // If a player has chosen an item by its name, the other filters are ignored.
  if (criteria.contains(SearchType::Id)) return allows(SearchType::Id, offer.Goods.ItemId);
  return allows(SearchType::ItemType, int32_t(ware.Category)) &&
         allows(SearchType::SubType, int32_t(ware.SubType)) &&
         allows(SearchType::Rarity, int32_t(ware.Rarity));
}

// Returns one page of the offers of other players. Premium offers come first.
net::List<net::Shared<net::PostData>> FindPosts(const Market& market, int32_t userId,
                                                const Criteria& criteria, std::size_t page) {
  // These pointers lead into the market's own vector, which must not change until the page has
  // been built.
  std::vector<const Offer*> found;
  for (const Offer& offer : market.Offers) {
    const auto ware = WareOf(offer.Goods);
    const bool isForUser = IsOpen(offer) && offer.SellerId != userId;
    if (isForUser && ware && Fits(offer, *ware, criteria)) found.push_back(&offer);
  }
  const auto order = criteria.find(SearchType::Sort);
  const bool isByPrice =
      order != criteria.end() && order->second.Contains(int32_t(net::SortType::Price));
  // False sorts before true, hence the negated flag. The negated id puts the newest first. With
  // normal offers 7 (price 50) and 9 (price 80) and a premium offer 3 (price 90), the order is 3,
  // 9, 7, or 3, 7, 9 by price.
  std::ranges::sort(found, {}, [isByPrice](const Offer* offer) {
    return std::tuple(!offer->IsPremium, isByPrice ? offer->Price : 0, -offer->Id);
  });
  const auto posts = net::List<net::Shared<net::PostData>>::New();
  // With 70 matches, page 1 runs from index 50 to 69, and page 2 is empty.
  for (std::size_t i = page * PageSize; i < std::min(found.size(), (page + 1) * PageSize); ++i) {
    const auto post = net::New<net::PostData>();
    post->PostId = std::to_string(found[i]->Id);
    post->ItemId = found[i]->Goods.ItemId;
    post->ItemType = TypeOf(found[i]->Goods);
    post->Price = found[i]->Price;
    post->Quantity = found[i]->Goods.Amount;
    posts.Add(post);
  }
  return posts;
}

// Also used for offers that are sold out or expired, which the seller can tell by IsActive.
net::Shared<net::UserPostData> DescribeOwn(const Offer& offer) {
  const auto post = net::New<net::UserPostData>();
  post->PostId = std::to_string(offer.Id);
  post->ItemId = offer.Goods.ItemId;
  post->ItemType = TypeOf(offer.Goods);
  post->Price = offer.Price;
  post->Quantity = offer.Goods.Amount;
  post->SoldOutQuantity = offer.Sold;
  post->IsActive = IsOpen(offer);
  post->ExpireDate = offer.ExpireDate;
  post->MyPostType = offer.IsPremium ? net::PostType::Premium : net::PostType::Normal;
  return post;
}

// Sets the number of offers that the player has not closed yet.
template <class Response>
void Count(const Market& market, int32_t userId, Response& response) {
  // Adds to the counters that are already in the response, so it expects a fresh one. Offers that
  // are sold out or expired still count, and premium ones have a counter of their own.
  for (const Offer& offer : market.Offers) {
    if (offer.SellerId != userId) continue;
    ++(offer.IsPremium ? response.PremiumQuota : response.PostQuota);
  }
}

// Takes the payment and returns the goods.
Profile::Item Sell(Offer& offer, int32_t amount, Profile& buyer) {
  // Without this check, a negative amount would turn the payment around and increase the stock.
  if (amount < 1) throw Refusal{Refusal::BadAmount};
  if (!IsOpen(offer) || amount > offer.Goods.Amount) throw Refusal{CannotBuy};
  // The payment comes before the offer is changed, so an exception from Take leaves the stock as
  // it was. For a player's offer the product cannot overflow, because Create has limited the price
  // of the whole stock.
  Take(buyer, ZarnCurrency::Coin, offer.Price * amount);
  offer.Goods.Amount -= amount;
  offer.Sold += amount;
  // The copy keeps the other properties of the goods; only the amount differs from what is left in
  // the offer.
  Profile::Item goods = offer.Goods;
  goods.Amount = amount;
  return goods;
}

// The id is increased before its use, so the first offer gets 1. The result is only valid until
// the next offer is added, because the vector may move its elements.
Offer& PutUp(Market& market, int32_t sellerId, const Profile::Item& goods, int32_t price,
             bool isPremium) {
  const GameConfigModel& config = GameConfigModel::I();
  const int32_t hours = isPremium ? config.MarketplaceCreateTradePremiumTime
                                  : config.MarketplaceCreateTradeNormalTime;
  return market.Offers.emplace_back(Offer{.Id = ++market.LastOfferId,
                                          .SellerId = sellerId,
                                          .Goods = goods,
                                          .Price = price,
                                          .ExpireDate = int32_t(Clock::Now()) + hours * 3600,
                                          .IsPremium = isPremium});
}

}  // namespace

REGISTER_CLASS(Market::Offer, "Peer.MarketOffer");
REGISTER_RECORD(Market);
LOBBY_FEATURE(Marketplace);

Marketplace::Marketplace(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::MarketplaceSystem) {
  Serve(Ids::GetMarketplacePostListRequest, &Marketplace::List);
  Serve(Ids::MarketplaceGetUserPostRequest, &Marketplace::ListOwn);
  Serve(Ids::MarketplaceBuyRequest, &Marketplace::Buy);
  Serve(Ids::MarketplaceClaimPostRequest, &Marketplace::Close);
  Serve(Ids::MarketplaceCreatePostRequest, &Marketplace::Create);
  Serve(Ids::MarketplaceSearchPostRequest, &Marketplace::Search);
}

// Takes all offers out and puts back only those that can still be traded.
void Marketplace::Start() {
  // Nobody can see an offer any more if its goods have left the tables, not even its seller.
  for (const Offer& offer : std::exchange(Edit().Offers, {})) {
    if (WareOf(offer.Goods)) {
      Edit().Offers.push_back(offer);
    } else if (offer.SellerId != School) {
      // The school's offers are simply dropped, as it has no mailbox for a letter. Players get
      // their earnings and goods back.
      Settle(offer);
    }
  }
}

void Marketplace::Update() {
  // The next round starts out as 0, so the first call with an open stall does not wait.
  if (!HasSchoolStall || Clock::Now() < m_NextRound) return;
  m_NextRound = Clock::Now() + SecondsBetweenRounds;
  if (Read().School.Day < Clock::Today()) StockStall();
  // Players who trade with each other are left alone.
  if (m_Lobby.Players().size() < 2) BuyForStall();
}

// The front page is a search without criteria, so it shows premium offers first and then the
// newest.
net::MarketplacePostListResponse Marketplace::List(Player& player, const net::EmptyRequest&) {
  net::MarketplacePostListResponse response;
  response.ItemList = FindPosts(Read(), player.UserId, {}, 0);
  return response;
}

net::MarketplaceSearchPostResponse Marketplace::Search(
    Player& player, const net::MarketplaceSearchPostRequest& request) {
  Criteria criteria;
  if (request.SearchParameterList) {
    for (const auto& parameter : request.SearchParameterList) {
      // A parameter without values is skipped, which leaves that criterion open. If a type occurs
      // twice, the later list replaces the earlier one.
      if (parameter->SearchValueList) criteria[parameter->SearchType] = parameter->SearchValueList;
    }
  }
  net::MarketplaceSearchPostResponse response;
  // A negative page is treated as the first. Converted directly, it would become a huge unsigned
  // number.
  response.PostList =
      FindPosts(Read(), player.UserId, criteria, std::size_t(std::max(0, request.Page)));
  return response;
}

net::MarketplaceGetUserPostResponse Marketplace::ListOwn(Player& player, const net::EmptyRequest&) {
  net::MarketplaceGetUserPostResponse response;
  response.PostDataList = response.PostDataList.New();
  for (const Offer& offer : Read().Offers) {
    if (offer.SellerId == player.UserId) response.PostDataList.Add(DescribeOwn(offer));
  }
  Count(Read(), player.UserId, response);
  return response;
}

net::MarketplaceBuyResponse Marketplace::Buy(Player& player,
                                             const net::MarketplaceBuyRequest& request) {
  Offer& offer = FindOffer(Edit(), request.PostId, CannotBuy);
  // Sellers get their goods back with Close, not by buying them.
  if (offer.SellerId == player.UserId) throw Refusal{CannotBuy};
  Profile& buyer = m_Lobby.ProfileOf(player.UserId);
  const Profile::Item goods = Sell(offer, request.Amount, buyer);
  // The goods travel in the letter and are not added to the account here. The second line of the
  // message is the seller's name, which the text for the stall does not need.
  Post(buyer,
       {.Title = "MAIL_BOUGHT_TITLE",
        .Message = offer.SellerId == School ? "MAIL_BOUGHT_AT_STALL"
                                            : "MAIL_BOUGHT\n" + m_Lobby.Read(offer.SellerId).Name,
        .Gifts = {goods}});
  net::MarketplaceBuyResponse response;
  response.CurrencyList = DescribeBalances(buyer);
  return response;
}

net::MarketplaceCreatePostResponse Marketplace::Create(
    Player& player, const net::MarketplaceCreatePostRequest& request) {
  const Profile::Item goods = Goods(request.ItemType, request.ItemId, request.Quantity);
  // The range check also guarantees a price of at least 1 for the division that follows.
  const auto ware = WareOf(goods);
  if (!ware || request.Price < ware->LowestPrice || request.Price > ware->HighestPrice) {
    throw Refusal{CannotOffer};
  }
  // The total price must fit into an account's balance.
  if (goods.Amount < 1 || goods.Amount > std::numeric_limits<int32_t>::max() / request.Price) {
    throw Refusal{Refusal::BadAmount};
  }
  Profile& seller = m_Lobby.ProfileOf(player.UserId);
  // The fee and the pin are spent for good: Settle returns neither of them when the offer is
  // closed.
  Take(seller, ZarnCurrency::Coin, GameConfigModel::I().MarketplaceCreateTradeFee);
  if (request.IsPremium) Take(seller, "Item", FrontPagePin);
  Take(seller, goods);

  Market& market = Edit();
  net::MarketplaceCreatePostResponse response;
  response.NewPostData =
      DescribeOwn(PutUp(market, player.UserId, goods, request.Price, request.IsPremium));
  // The new offer is already included. With a limit of 5, the fifth normal offer passes and the
  // sixth is refused. Premium offers have no such limit.
  Count(market, player.UserId, response);
  if (!request.IsPremium &&
      response.PostQuota > GameConfigModel::I().MarketplaceCreateTradeNormalLimit) {
    throw Refusal{TooManyOffers};
  }
  response.Inventory = DescribeInventory(seller, InventoryOf(seller, goods).value());
  response.CurrencyList = DescribeBalances(seller);
  return response;
}

net::MarketplaceBuyResponse Marketplace::Close(Player& player,
                                               const net::MarketplaceClaimPostRequest& request) {
  Market& market = Edit();
  // This has to be a copy, because the offer is erased before it is settled.
  const Offer offer = FindOffer(market, request.PostId, CannotClose);
  // An offer may be closed at any time, even while it is open, but only by its seller.
  if (offer.SellerId != player.UserId) throw Refusal{CannotClose};
  std::erase_if(market.Offers, [&](const Offer& each) { return each.Id == offer.Id; });
  Settle(offer);
  net::MarketplaceBuyResponse response;
  response.CurrencyList = DescribeBalances(m_Lobby.Read(player.UserId));
  return response;
}

// Expects an offer that is no longer in the market, since it does not reset the sold amount and
// would pay again if called twice.
void Marketplace::Settle(const Offer& offer) const {
  // The tax is a percentage. With a tax of 5, three pieces sold at 100 each earn 300 * 0.95 = 285
  // coins.
  const double share = 1 - GameConfigModel::I().MarketplaceTax / 100.0;
  const auto earnings = int32_t(std::lround(offer.Price * offer.Sold * share));
  Profile::Letter letter{
      .Title = "MAIL_OFFER_CLOSED_TITLE",
      .Message = Format("MAIL_OFFER_CLOSED\n{0}\n{1}", offer.Sold, offer.Goods.Amount)};
  // Empty gifts are left out, but the letter is sent even if there is nothing to return.
  if (earnings > 0) letter.Gifts.push_back(Goods(ZarnCurrency::Coin, earnings));
  if (offer.Goods.Amount > 0) letter.Gifts.push_back(offer.Goods);
  Post(m_Lobby.ProfileOf(offer.SellerId), letter);
}

// Uses the first record. If none is stored yet, Edit supplies it, so callers need not handle an
// empty market.
const Market& Marketplace::Read() const {
  const auto& markets = m_Lobby.GetBooks().All<Market>();
  return markets.empty() ? Edit() : markets.begin()->second;
}

// Every day, the stall offers another third of all items and gets new money.
void Marketplace::StockStall() const {
  Market& market = Edit();
  // Yesterday's remaining stock goes first, so nothing is offered twice.
  std::erase_if(market.Offers, [](const Offer& offer) { return offer.SellerId == School; });
  // Replaces the whole account: goods that the stall has bought and coins that it has not spent
  // are gone.
  market.School = {.Day = int32_t(Clock::Today()), .Coins = DailyCoins};
  // Starting at the day's number shifts the choice daily. On day 20000 the first row gets 20001,
  // which is divisible by 3, so rows 1, 4 and 7 are offered; a day later it is rows 3, 6 and 9.
  // The count continues from one table to the next. The pin is offered every day and is not
  // counted.
  int32_t place = market.School.Day;
  const auto offer = [&](const auto& rows, const char* kind, int32_t amount) {
    for (const auto& row : rows) {
      if (!row->IsTrade || (row->Id != FrontPagePin && ++place % 3 != 0)) continue;
      PutUp(market, School, Goods(kind, row->Id, amount), row->MarketMinPrice * SellingFactor,
            false);
    }
  };
  offer(RowsOf<data::Reward>(), "Reward", 3);
  offer(RowsOf<data::Item>(), "Item", 10);
  offer(RowsOf<data::Equipment>(), "Equipment", 1);
}

// In each round, buys one piece of every cheap offer, as long as the money lasts.
void Marketplace::BuyForStall() const {
  Market& market = Edit();
  for (Offer& offer : market.Offers) {
    const auto ware = WareOf(offer.Goods);
    // Goods that have left the tables are never cheap, as they have no lowest price to compare
    // with.
    const bool isCheap = ware && offer.Price <= ware->LowestPrice * BuyingFactor;
    if (offer.SellerId == School || !isCheap || !IsOpen(offer)) continue;
    // Checking the coins first keeps Take from refusing in the middle of the loop. An offer that
    // is too expensive is passed over, and a cheaper one further on can still be bought.
    if (offer.Price <= market.School.Coins) Give(market.School, Sell(offer, 1, market.School));
  }
}

}  // namespace peer
