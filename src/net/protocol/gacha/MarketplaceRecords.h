/*
 * Describes the messages for searching, buying, creating and claiming marketplace offers. A search
 * sends a page and a list of criteria and gets PostData records back, whose PostId then names the
 * offer in a buy request. Sellers get UserPostData instead, and use its PostId to claim. Responses
 * begin with the fields of EmptyResponse, so success and error come before the content.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"
#include "net/protocol/shop/PremiumShopRecords.h"

namespace net {

// Counting starts at 1, so Equipment is 2 and Reward is 3. A member initialized with {} holds 0,
// which is none of the named values, and must be set before sending.
ENUM(PostItemType, int32_t, Item = 1, Equipment, Reward);
ENUM(PostType, int32_t, Normal = 1, Premium);
ENUM(SearchType, int32_t, Id = 1, ItemType, Rarity, SubType, Sort);

// One search criterion with its values: ids, categories, rarities, or the sort order.
struct SearchParameter : ZarnIUdpRakNetMessage {
  // The net:: is needed because the member has the same name as its type.
  net::SearchType SearchType = {};
  // The meaning of the values depends on SearchType. With Sort, the value 1 is SortType::Price;
  // with ItemType, the value 2 is TradeCategory::Card.
  List<int32_t> SearchValueList;
  FIELDS(SearchType, SearchValueList)
};

struct MarketplaceSearchPostRequest : ZarnIUdpRakNetMessage {
  int32_t Page = 0;
  List<Shared<SearchParameter>> SearchParameterList;
  // Page is an int32_t here but is sent as Wire::Short, so both ends need the same mark.
  FIELDS(AS(Wire::Short, Page), SearchParameterList)
};

// An offer as buyers see it.
struct PostData : ZarnIUdpRakNetMessage {
  std::string PostId;
  int32_t ItemId = 0;
  PostItemType ItemType = {};
  int32_t Price = 0;
  int32_t Quantity = 0;
  FIELDS(PostId, ItemId, ItemType, Price, Quantity)
};

struct MarketplaceSearchPostResponse : EmptyResponse {
  List<Shared<PostData>> PostList;
  FIELDS(BASE(EmptyResponse), PostList)
};

struct MarketplacePostListResponse : EmptyResponse {
  // Holds offers like PostList above, in spite of its name.
  List<Shared<PostData>> ItemList;
  FIELDS(BASE(EmptyResponse), ItemList)
};

struct MarketplaceBuyRequest : ZarnIUdpRakNetMessage {
  std::string PostId;
  int32_t Amount = 0;
  FIELDS(PostId, Amount)
};

struct MarketplaceBuyResponse : EmptyResponse {
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), CurrencyList)
};

struct MarketplaceCreatePostRequest : ZarnIUdpRakNetMessage {
  int32_t ItemId = 0;
  PostItemType ItemType = {};
  int32_t Price = 0;
  int32_t Quantity = 0;
  bool IsPremium = false;
  FIELDS(ItemId, ItemType, Price, Quantity, IsPremium)
};

// An offer as its seller sees it.
struct UserPostData : ZarnIUdpRakNetMessage {
  std::string PostId;
  int32_t ItemId = 0;
  PostItemType ItemType = {};
  int32_t Price = 0;
  int32_t Quantity = 0;
  int32_t SoldOutQuantity = 0;
  bool IsActive = false;
  int32_t ExpireDate = 0;
  PostType MyPostType = {};
  // The first five fields match PostData, and the seller's own details follow.
  FIELDS(PostId, ItemId, ItemType, Price, Quantity, SoldOutQuantity, IsActive, ExpireDate,
         MyPostType)
};

// The new offer, and how many of each kind the player now has.
struct MarketplaceCreatePostResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  Shared<UserPostData> NewPostData;
  int32_t PostQuota = 0;
  int32_t PremiumQuota = 0;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), Inventory, NewPostData, AS(Wire::Short, PostQuota),
         AS(Wire::Short, PremiumQuota), CurrencyList)
};

struct MarketplaceGetUserPostResponse : EmptyResponse {
  List<Shared<UserPostData>> PostDataList;
  int32_t PostQuota = 0;
  int32_t PremiumQuota = 0;
  FIELDS(BASE(EmptyResponse), PostDataList, AS(Wire::Short, PostQuota),
         AS(Wire::Short, PremiumQuota))
};

// Collects the price of an offer, or the items that were not sold.
struct MarketplaceClaimPostRequest : ZarnIUdpRakNetMessage {
  std::string PostId;
  FIELDS(PostId)
};

// Ignored by all programs.
struct MarketplaceResponse : EmptyResponse {
  List<Shared<DovelShopData>> ItemList;
  FIELDS(BASE(EmptyResponse), ItemList)
};

}  // namespace net
