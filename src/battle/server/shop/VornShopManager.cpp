/*
 * Runs the shops of a match on the server: it stocks them, and answers requests to open, buy,
 * decide and sell. AddShopProducts must have filled a shop before requests can find it. A purchase
 * is paid for at once, but if it would replace worn equipment it is parked in m_HeldPurchases.
 * DeliverHeld hands it over after the buyer's decision, after a sale made for it, before the next
 * purchase to wear, or from Update when the buyer disconnects or leaves the shops. Money and items
 * change through PlayerItems, except that a sale from the backpack takes the goods out directly.
 */
#include "battle/server/shop/VornShopManager.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/server/requests/PlayerItems.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "net/protocol/MessageIds.h"

namespace battle::server {
namespace {

using net::InventorySource;
using net::ItemGroupType;
using net::PurchaseState;
using Message = net::Gameplay::MessageId;

// The first price row of the product counts, and later ones are ignored. The argument is the id of
// the shop's product row, not of the item, so one item can have different prices in two shops.
// Without a price row the price is 10.
int32_t LoadProductPrice(int32_t shopProductId) {
  std::optional<int32_t> price;
  data::Tables().ForEachRow<data::ProductPrice>([&](const auto& row) {
    if (!price && row->ProductId == shopProductId) price = row->UnitPrice;
  });
  return price.value_or(10);
}

// None if the product has no row, or if its type is not sold in these shops.
std::optional<net::ShopDetail> GenerateShopItem(const data::ShopProduct& product) {
  const auto describe = [&](const auto& row, ItemGroupType group) {
    net::ShopDetail line;
    line.Id = product.ProductId;
    line.ItemGroupType = group;
    // A new shop starts with full stock. A negative limit is copied too and marks the stock as
    // unlimited.
    line.CurrentAmount = line.MaxLimit = product.MaxLimit;
    line.Price = LoadProductPrice(product.Id);
    line.ItemName = row->Name;
    line.ItemInfo = row->Description;
    return line;
  };
  const int32_t id = product.ProductId;
  if (product.ProductType == net::ZarnProductType::Item) {
    if (const auto row = data::FindRow<data::Item>(id)) return describe(row, ItemGroupType::Item);
  } else if (product.ProductType == net::ZarnProductType::Currency) {
    const auto row = data::FindRow<data::VirtualCurrency>(id);
    if (row) return describe(row, ItemGroupType::Currency);
  } else if (product.ProductType == net::ZarnProductType::Equipment) {
    const auto row = data::FindRow<data::Equipment>(id);
    // Weapons are rows of the equipment table as well, but they form a group of their own that
    // requests must name.
    const bool isWeapon = row && row->SubType == net::EquipmentSubType::Weapon;
    if (row) return describe(row, isWeapon ? ItemGroupType::Weapon : ItemGroupType::Equipment);
  }
  return std::nullopt;
}

net::SlotData OneOf(int32_t itemId, ItemGroupType group) {
  return {InventorySource::Shop, 0, itemId, group, 1, 0};
}

// The item that the buyer wears in the place of this equipment.
Backpack::Stack WornInPlaceOf(int32_t equipmentId, const Player& buyer) {
  // The row exists, because the ids come from stock lines, and GenerateShopItem makes a line only
  // from a row that it has found.
  return Backpack(*buyer.Detail->Inventory)
      .Equipped(data::FindRow<data::Equipment>(equipmentId)->SubType);
}

bool JoinsAStack(const net::ShopDetail& product, const Player& buyer) {
  // Looking at the smallest stack is enough: if that one is full, the others are full too. With a
  // MaxStack of 5 and a bonus of 2, a stack of 6 still takes one more and a stack of 7 does not.
  const auto smallest =
      Backpack(*buyer.Detail->Inventory)
          .FindSmallest(InventorySource::Backpack, product.Id, ItemGroupType::Item, 0);
  // The group is tested first, because only items have a row in the table that is read for
  // MaxStack.
  return product.ItemGroupType == ItemGroupType::Item && smallest &&
         smallest->Quantity <
             data::FindRow<data::Item>(product.Id)->MaxStack + buyer.Actor->Static().ItemMaxStack;
}

// None if the seller does not have the item in the request.
Backpack::Stack FindSold(const net::PlayerSellItemRequest& request, const Backpack& backpack) {
  const int32_t quantity = request.CurrentAmount;
  // The amount comes from the request and is later multiplied by the price, so 0 and negative
  // numbers are refused here. A wearable piece is sold singly.
  if (quantity < 1 || (Backpack::IsWearable(request.ItemGroupType) && quantity != 1))
    return nullptr;
  if (request.InventorySource == InventorySource::Backpack) {
    return backpack.FindSmallest(InventorySource::Backpack, request.ProductId,
                                 request.ItemGroupType, quantity);
  }
  if (request.InventorySource != InventorySource::Equipment) return nullptr;
  const Backpack::Stack worn = backpack.Equipped(request.EquipmentSubType);
  // The request names a place and an item. Both must agree with what is worn now, or a late
  // request could sell a piece that has been put on since.
  const bool matches =
      worn && worn->ItemId == request.ProductId && worn->ItemType == request.ItemGroupType;
  return matches ? worn : nullptr;
}

}  // namespace

VornShopManager::VornShopManager(const Roster& roster, PlayerItems& items)
    : m_Roster(roster),
      m_Items(items),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  using Self = VornShopManager;
  m_GamePlay.Listen(Message::ShopOpenRequest, this, &Self::OnOpenShopRequest);
  m_GamePlay.Listen(Message::PlayerPurchaseRequest, this, &Self::OnPlayerPurchaseItemRequest);
  m_GamePlay.Listen(Message::PlayerSellRequest, this, &Self::OnPlayerSellItemRequest);
  m_GamePlay.Listen(Message::PlayerPurchaseConditionRequest, this, &Self::PurchaseConditionRequest);
}

void VornShopManager::AddShopProducts(int32_t shopUid, int32_t shopId, const net::Position& place) {
  // Adding a shop under a uid that is already in use replaces its place and its stock.
  std::vector<net::ShopDetail>& stock = (m_ShopProductDict[shopUid] = {place, {}}).Stock;
  data::Tables().ForEachRow<data::ShopProduct>([&](const auto& product) {
    // Products with a limit of 0 are not listed at all. Negative limits pass, as they mean
    // unlimited stock.
    if (product->ShopId != shopId || product->MaxLimit == 0) return;
    if (auto line = GenerateShopItem(*product)) stock.push_back(std::move(*line));
  });
}

void VornShopManager::Update() {
  for (auto held = m_HeldPurchases.begin(); held != m_HeldPurchases.end();) {
    // The iterator moves on before DeliverHeld removes the entry, since removal invalidates only
    // the iterator to that entry. The roster must still find a buyer who has lost the connection,
    // because value() needs a result.
    const Player buyer = m_Roster.Find((held++)->first).value();
    if (!m_Roster.IsConnected(buyer.UserId) || !IsAtAShop(buyer)) DeliverHeld(buyer);
  }
}

void VornShopManager::OnOpenShopRequest(const net::ShopOpenRequest& request, const Player& sender) {
  const auto shop = m_ShopProductDict.find(request.UID);
  // An unknown shop or one out of reach gets no answer.
  if (shop == m_ShopProductDict.end() || !sender.CanReach(shop->second.Place)) return;
  net::ShopOpenResponse response;
  for (const net::ShopDetail& line : shop->second.Stock) {
    // The response gets copies, so it does not share objects with the stock, which later purchases
    // change.
    response.ShopList.Add(engine::New<net::ShopDetail>(line));
  }
  m_GamePlay.Send(Message::ShopOpenResponse, sender.UserId, response);
  // Decides who hears of purchases in this shop. The entry stays until the player opens another
  // shop, even if the player walks away.
  m_LastOpened[sender.UserId] = request.UID;
}

void VornShopManager::OnPlayerPurchaseItemRequest(const net::PlayerPurchaseItemRequest& request,
                                                  const Player& buyer) {
  const auto shop = m_ShopProductDict.find(request.ShopUid);
  if (shop == m_ShopProductDict.end()) return;
  // The id alone is not enough: items, currencies and equipment come from separate tables, so the
  // same number can occur in more than one group.
  const auto product = std::ranges::find_if(shop->second.Stock, [&](const net::ShopDetail& line) {
    return line.Id == request.ProductId && line.ItemGroupType == request.ItemGroupType;
  });
  if (product == shop->second.Stock.end()) return;

  net::PlayerPurchaseItemResponse news;
  // Purchase changes the stock line through a reference, so the amount must be copied into the
  // news after this call. A buyer out of reach is answered with Incomplete, without any change.
  news.PurchaseState = buyer.CanReach(shop->second.Place)
                           ? Purchase(*product, request.TransactionState, buyer)
                           : PurchaseState::Incomplete;
  news.ProductId = product->Id;
  news.ItemGroupType = product->ItemGroupType;
  news.CurrentAmount = product->CurrentAmount;
  // Relies on the order of the enum: the states of a held purchase must be the ones from
  // CompletedWithKeepItem upwards.
  const bool isHeld = news.PurchaseState >= PurchaseState::CompletedWithKeepItem;
  // Copied before the money and the worn item are filled in, so that these reach only the buyer
  // and not the other players.
  net::PlayerPurchaseItemResponse response = news;
  response.Currency = buyer.Detail->Inventory->Currency;
  // A held state is returned only if something is worn in that place, so the stack is not null
  // here. -1 stands for no replaced item.
  response.CurrentEquipItemId = isHeld ? WornInPlaceOf(product->Id, buyer)->ItemId : -1;
  m_GamePlay.Send(Message::PlayerPurchaseResponse, buyer.UserId, response);
  // A refused purchase is the buyer's concern only: it is neither announced to others nor tallied.
  if (!isHeld && news.PurchaseState != PurchaseState::Completed) return;

  // The record does not name the shop, so it goes only to those who see this one's products.
  for (const auto& [userId, shopUid] : m_LastOpened) {
    if (shopUid == request.ShopUid && userId != buyer.UserId)
      m_GamePlay.Send(Message::PlayerPurchaseBroadcast, userId, news);
  }
  // A held purchase is tallied now, when it is paid for, and not again on delivery.
  DynamicStatistics& tallies = buyer.Actor->Dynamic();
  if (Backpack::IsWearable(news.ItemGroupType)) ++tallies.BuyEquipmentAmount[news.ProductId];
  if (news.ItemGroupType == ItemGroupType::Item) ++tallies.BuyItemAmount[news.ProductId];
}

// All refusals come before the first change, so a refused purchase costs nothing and leaves the
// stock as it was.
PurchaseState VornShopManager::Purchase(net::ShopDetail& product, net::TransactionState state,
                                        const Player& buyer) {
  const net::InventoryData& inventory = *buyer.Detail->Inventory;
  const auto unitPrice = float(product.Price);
  // The discount is a percentage, and the result is cut to a whole number: a price of 99 with a
  // rate of 10 gives 89.1, so the buyer pays 89.
  const auto price = int32_t(unitPrice + buyer.Actor->Static().DiscountRate / -100.0F * unitPrice);
  const bool isWearable = Backpack::IsWearable(product.ItemGroupType);
  const bool isToWear = isWearable && state == net::TransactionState::BuyAndEquip;
  // A stock below 0 is unlimited.
  if (product.CurrentAmount == 0) return PurchaseState::OutOfStock;
  if (price > inventory.Currency) return PurchaseState::NotEnoughMoney;
  // A full backpack matters only if the purchase needs a new slot. Equipment to be worn does not,
  // nor does an item that fits on an existing stack.
  if (!isToWear && inventory.IsBackpackFull() && !JoinsAStack(product, buyer)) {
    return PurchaseState::InventoryFull;
  }

  // A discount above 100 makes the price negative. The limit makes the purchase free then, instead
  // of paying the buyer.
  m_Items.AddMoney(buyer, -std::max(price, 0));
  // An unlimited stock also counts down, from -1 to -2 and so on, and thus never reaches 0.
  --product.CurrentAmount;
  // Only one purchase can wait for a decision. The previous one is delivered, because it was paid
  // for.
  if (isToWear) DeliverHeld(buyer);
  // Only an occupied place calls for a decision. If it is empty, the equipment is handed over
  // below like other goods. The previous purchase must be delivered before this test, as the entry
  // is overwritten here.
  if (isToWear && WornInPlaceOf(product.Id, buyer)) {
    m_HeldPurchases[buyer.UserId] = {product.Id, product.ItemGroupType};
    return inventory.IsBackpackFull() ? PurchaseState::CompletedWithDropItem
                                      : PurchaseState::CompletedWithKeepItem;
  }
  const net::SlotData bought = OneOf(product.Id, product.ItemGroupType);
  // Equipment bought without the wish to wear it is stowed, because picking it up would put it on.
  if (isWearable && !isToWear) {
    m_Items.Stow(buyer, bought);
  } else {
    m_Items.GeneratePickupItemRequest(bought, buyer.UserId);
  }
  return PurchaseState::Completed;
}

void VornShopManager::PurchaseConditionRequest(const Completion& request, const Player& buyer) {
  const bool isDecision = request.PurchaseState == PurchaseState::CompletedWithKeepItem ||
                          request.PurchaseState == PurchaseState::CompletedWithDropItem;
  // A repeated decision finds nothing held any more and is answered with Incomplete. Keeping and
  // dropping are treated alike here: both release the purchase.
  const bool isDue =
      isDecision && buyer.IsAlive() && Holds(buyer, request.ProductId, request.ItemGroupType);
  if (isDue) DeliverHeld(buyer);
  net::PlayerPurchaseCompletedWithConditionResponse response;
  response.ProductId = request.ProductId;
  response.ItemGroupType = request.ItemGroupType;
  response.PurchaseState = isDue ? PurchaseState::Completed : PurchaseState::Incomplete;
  m_GamePlay.Send(Message::PlayerPurchaseConditionResponse, buyer.UserId, response);
}

// Compares the product as well as the buyer, so that a late decision about an earlier purchase
// does not release a newer one.
bool VornShopManager::Holds(const Player& buyer, int32_t productId, ItemGroupType group) const {
  const auto held = m_HeldPurchases.find(buyer.UserId);
  return held != m_HeldPurchases.end() && held->second.ProductId == productId &&
         held->second.Group == group;
}

void VornShopManager::DeliverHeld(const Player& buyer) {
  // Taking the entry out of the map first means that a purchase is delivered once. Without an
  // entry nothing happens, so callers need not check.
  if (const auto held = m_HeldPurchases.extract(buyer.UserId)) {
    m_Items.GeneratePickupItemRequest(OneOf(held.mapped().ProductId, held.mapped().Group),
                                      buyer.UserId);
  }
}

void VornShopManager::OnPlayerSellItemRequest(const net::PlayerSellItemRequest& request,
                                              const Player& seller) {
  net::PlayerSellItemResponse response;
  // The answer starts as a refusal, and the other fields are filled only after a sale.
  response.SellState = net::SellState::InComplete;
  if (IsAtAShop(seller) && Sell(request, seller)) {
    response.SellState = net::SellState::Complete;
    response.ProductId = request.ProductId;
    response.CurrentAmount = request.CurrentAmount;
    response.ItemGroupType = request.ItemGroupType;
    response.InventorySource = request.InventorySource;
    response.Currency = seller.Detail->Inventory->Currency;
  }
  m_GamePlay.Send(Message::PlayerSellResponse, seller.UserId, response);
}

// Being in reach of one shop is enough. It need not be the one that the player opened, since a
// sale does not name a shop.
bool VornShopManager::IsAtAShop(const Player& player) const {
  return std::ranges::any_of(
      m_ShopProductDict, [&](const auto& entry) { return player.CanReach(entry.second.Place); });
}

bool VornShopManager::Sell(const net::PlayerSellItemRequest& request, const Player& seller) {
  Backpack backpack(*seller.Detail->Inventory);
  const Backpack::Stack sold = FindSold(request, backpack);
  if (!sold) return false;
  const bool isWearable = Backpack::IsWearable(sold->ItemType);
  const int32_t unitPrice = isWearable ? data::FindRow<data::Equipment>(sold->ItemId)->SellPrice
                                       : data::FindRow<data::Item>(sold->ItemId)->SellPrice;
  // Selling can itself be the decision about a held purchase. It counts only if the request says
  // so and names exactly the product that is held.
  const bool completesPurchase = request.IsSellCondition && Holds(seller, request.PurchaseProductId,
                                                                  request.PurchaseItemGroupType);

  if (request.InventorySource == InventorySource::Equipment) {
    // Tells Unequip that a held weapon follows the sold piece.
    const bool getsWeapon =
        completesPurchase && request.PurchaseItemGroupType == ItemGroupType::Weapon;
    m_Items.Unequip(seller, request.EquipmentSubType, PlayerItems::Leaving::Sold, getsWeapon);
  } else {
    backpack.Take(sold, request.CurrentAmount);
  }
  const auto worth = float(unitPrice * request.CurrentAmount);
  // The rate is a percentage on top of the worth: two pieces at 30 are worth 60, and a rate of 100
  // makes that 120.
  m_Items.AddMoney(seller, int32_t(seller.Actor->Static().OverchargeRate / 100 * worth + worth));
  // Comes after the sold piece has been removed, so that the new equipment finds the place or the
  // slot free.
  if (completesPurchase) DeliverHeld(seller);

  DynamicStatistics& tallies = seller.Actor->Dynamic();
  ++(isWearable ? tallies.SellEquipmentAmount : tallies.SellItemAmount)[sold->ItemId];
  return true;
}

}  // namespace battle::server
