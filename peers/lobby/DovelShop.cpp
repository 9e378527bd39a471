/*
 * Serves the purchases of the hall: offers of the shop, packs, gifts for friends, crafting and
 * missing materials. The handlers follow one path: they look up the offer in the tables, refuse
 * what does not fit, take the payment, give the goods, and answer with the gains and the new
 * balances. Prices come from the tables or the offers, not from the amounts in a request.
 * DovelShop also lends its sale of gifts to Gifts through a callback, and remembers in Purchases
 * until when the player has seen the prices. Workshop works without that record.
 */
#include <algorithm>
#include <set>

#include "../Clock.h"
#include "Achievements.h"
#include "Belongings.h"
#include "Catalogue.h"
#include "Describe.h"
#include "Gifts.h"
#include "LobbyFeature.h"
#include "Mailbox.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/shop/CraftRecords.h"

namespace peer {
namespace {

using net::MetadataType;

// Continues the numbers of the refusals in Gifts.cpp, because it answers the same request for
// sending a letter.
constexpr int32_t OwnedByFriend = 2120005;

// Returns whether the account owns such an item permanently, be it in the mailbox. Nobody needs two
// of them.
bool HasForGood(const Profile& profile, int32_t equipmentId) {
  const auto isIt = [equipmentId](const Profile::Item& owned) {
    // An ExpireDate of 0 marks a permanent item. A rented piece does not count, so it can still be
    // bought for good.
    return owned.ObjectType == "Equipment" && owned.ItemId == equipmentId && owned.ExpireDate == 0;
  };
  return std::ranges::any_of(profile.Items, isIt) ||
         std::ranges::any_of(profile.Letters, [&](const Profile::Letter& letter) {
           // Gifts that wait in a letter count as owned, unless the letter is over.
           return !IsOver(letter) && std::ranges::any_of(letter.Gifts, isIt);
         });
}

// Returns whether the account owns everything in this package of clothes permanently.
bool HasForGood(const Profile& profile, const data::Package& package) {
  // Packages of other types never count as owned and can be bought again. One piece that is
  // missing or only rented, or content other than equipment, is enough to make the result false.
  return package.Type == data::PackageType::Apperance &&
         std::ranges::all_of(package.PackageDetails, [&profile](const auto& content) {
           return content->PackageObject == data::PackageObject::Equipment &&
                  HasForGood(profile, content->PackageKeyValue);
         });
}

// Lists the gains of a purchase as an inventory. It holds only what was gained, unlike
// DescribeInventory, which lists everything of a type.
net::Shared<net::UserInventory> Received(const Gains& gains) {
  const auto inventory = net::New<net::UserInventory>();
  // Money is left out, because it is part of the balances.
  std::ranges::copy_if(gains, std::back_inserter(inventory->BackpackItemList.Items()),
                       [](const auto& gain) { return gain->ObjectType != "Currency"; });
  return inventory;
}

// Sells and rents out fashion, packages and packs.
class DovelShop : public LobbyFeature {
 public:
  explicit DovelShop(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::ShopSystem) {
    using Ids = net::DovelShop::MessageId;
    Serve(Ids::DovelShopRequest, &DovelShop::List);
    Serve(Ids::DovelShopPurchaseRequest, &DovelShop::Sell);
    Serve(Ids::DovelShopPurchasePackRequest, &DovelShop::SellPack);
  }

  void Start() override {
    // Gifts refuses gifts from the shop as long as OnBuy is empty, so this has to run before the
    // first one is sent. The callback keeps a pointer to this shop, which must still exist
    // whenever a gift is bought.
    m_Lobby.Get<Gifts>().OnBuy = [this](Profile& buyer, const net::SendMailRequest& request) {
      return SellGift(buyer, request);
    };
  }

 private:
  Purchases& PurchasesOf(int32_t userId) const {
    return m_Lobby.GetBooks().Edit<Purchases>(userId);
  }

  net::DovelShopResponse List(Player& player, const net::DovelShopRequest&) {
    net::DovelShopResponse response;
    Purchases& purchases = PurchasesOf(player.UserId);
    // Stores the same time that the player is told. SellGift compares it with the current
    // RestockTime to learn whether the player has seen the present prices.
    response.RestockTime = purchases.PricesUntil = RestockTime();
    response.ItemList = ListOffers(purchases);
    return response;
  }

  // Sells one offer to the player. All checks come before Take, so a refused request costs
  // nothing.
  net::PurchaseCashShopItemResponse Sell(Player& player,
                                         const net::PurchaseCashShopItemRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    Purchases& purchases = PurchasesOf(player.UserId);
    // Builds the offers anew and searches them for the requested one, so an offer that has left
    // the list since the player opened the shop is refused.
    const auto price =
        FindPrice(ListOffers(purchases), request.ItemType, request.ItemId, request.PriceId);
    if (!price) throw Refusal{Refusal::OfferIsOver};
    if (request.Amount != 1) throw Refusal{Refusal::BadAmount};
    const bool isPackage = request.ItemType == MetadataType::Package;
    // The row is used without a check, so every package among the offers needs one in
    // data::Package.
    const bool isOwned = isPackage ? HasForGood(profile, *FindRow<data::Package>(request.ItemId))
                                   : HasForGood(profile, request.ItemId);
    if (isOwned) throw Refusal{Refusal::OwnedAlready};

    Take(profile, price->CurrencyId, PriceToPay(*price));
    Profile::Item goods = Goods(request.ItemType, request.ItemId);
    // Duration counts hours: 24 sets the end 24 * 3600 = 86400 seconds from now. With 0 the date
    // stays as Goods has set it.
    if (price->Duration > 0) {
      goods.ExpireDate = int32_t(Clock::Now()) + price->Duration * 3600;
    }
    if (isPackage) {
      // Counts how often the player has bought this package. At needs an existing entry, which Add
      // provides with 0 before the first purchase is counted.
      purchases.Packages.Add(request.ItemId, 0);
      ++purchases.Packages.At(request.ItemId);
    }
    net::PurchaseCashShopItemResponse response;
    response.UserInventory = Received(Give(profile, goods));
    response.UserCurrencies = DescribeBalances(profile);
    player.IsVip = profile.IsVip();  // the game knows what the package contains
    return response;
  }

  // Only single pieces of fashion can be bought as a gift. The request does not name its price, so
  // the buyer must have seen those of this week.
  Profile::Item SellGift(Profile& buyer, const net::SendMailRequest& request) const {
    // For gifts from the shop, ItemUID holds the id of the equipment row, not that of an owned
    // piece. Other kinds of goods get no price and are refused below.
    const bool isPiece = request.InventoryType == engine::EnumText(MetadataType::Equipment);
    const auto price = isPiece ? FindLastingPrice(request.ItemUID) : nullptr;
    // Equal times mean that the buyer has opened the shop since the last change of the offers.
    const bool isKnown = PurchasesOf(buyer.UserId).PricesUntil == RestockTime();
    if (!price || !isKnown) throw Refusal{Refusal::OfferIsOver};
    if (request.Quantity != 1) throw Refusal{Refusal::BadAmount};
    // Checks the receiver, not the buyer, who may well own the piece.
    if (HasForGood(m_Lobby.Read(request.UserId), request.ItemUID)) throw Refusal{OwnedByFriend};
    Take(buyer, price->CurrencyId, PriceToPay(*price));
    // The piece is returned without giving it to the buyer. Gifts puts it into the letter and
    // charges the postage on top.
    return Goods(MetadataType::Equipment, request.ItemUID);
  }

  net::PurchasePackResponse SellPack(Player& player, const net::PurchasePackRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto& offers = RowsOf<data::GachaponContainerTicket>();
    // The pack and the ticket must belong together in an active row. Otherwise a cheap ticket
    // could pay for another pack.
    const bool isSold = std::ranges::any_of(offers, [&](const auto& offer) {
      return offer->ContainerId == request.PackId && offer->ObjectId == request.TicketId &&
             offer->IsActive != 0;
    });
    const auto pack = FindRow<data::GachaponContainer>(request.PackId);
    const auto ticket = FindRow<data::Item>(request.TicketId);
    const bool isPack = pack && (pack->GachaType == data::GachaType::ShopCard ||
                                 pack->GachaType == data::GachaType::ShopMaterial);
    if (!isSold || !isPack || !ticket) throw Refusal{Refusal::OfferIsOver};

    // The player pays the price of the ticket, whether the pack is opened at once or kept.
    Take(profile, net::ZarnCurrency(ticket->CurrencyId), ticket->Price);
    const auto gains = Gains::New();
    // A kept pack enters the inventory as its ticket, and nothing is rolled yet. Otherwise the
    // rolled contents are given directly.
    const auto contents = request.IsKeepInInventory
                              ? std::vector{Goods(MetadataType::Item, ticket->Id)}
                              : RollPack(request.PackId);
    for (const Profile::Item& goods : contents) gains.AddRange(Give(profile, goods));
    net::PurchasePackResponse response;
    response.UserInventory = Received(gains);
    response.UserCurrencies = DescribeBalances(profile);
    return response;
  }
};

// Crafts items from recipes, and sells the materials that are missing.
class Workshop : public LobbyFeature {
 public:
  explicit Workshop(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
    using Ids = net::User::MessageId;
    Serve(Ids::DovelShopCraftRequest, &Workshop::Craft);
    Serve(Ids::BuyMaterialRequest, &Workshop::SellMaterials);
  }

 private:
  net::CraftItemResponse Craft(Player& player, const net::CraftItemRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto recipe = FindRow<data::AlchemyMain>(request.AlchemyId);
    if (!recipe || !recipe->IsActive || recipe->AlchemyType != data::AlchemyType::Craft) {
      throw Refusal{Refusal::OfferIsOver};
    }
    // A set, because several parts may come from one inventory, which should be described only
    // once.
    std::set<net::InventoryType> changed;
    for (const auto& part : RowsOf<data::AlchemyDetail>()) {
      if (part->AlchemyId != recipe->Id) continue;
      const Profile::Item goods = Goods(part->MaterialType, part->ItemId, part->Quantity);
      Take(profile, goods);
      // Currency belongs to no inventory. Its change reaches the game through the balances, which
      // are always sent.
      if (part->MaterialType != data::MaterialType::VirtualCurrency) {
        if (const auto type = InventoryOf(profile, goods)) changed.insert(*type);
      }
    }
    // Must be read before Give. A gain with an id up to this one was there before, while new
    // things get higher ids.
    const int32_t newest = profile.LastItemId;
    for (const auto& gain : Give(profile, recipe->MaterialType, recipe->ItemId, recipe->Quantity)) {
      // Nobody owns a look twice.
      const bool isLook = recipe->MaterialType == data::MaterialType::ObjectColor;
      // Only looks are refused for an old id. For other goods it can simply mean that an existing
      // stack has grown.
      if (isLook && gain->Id <= newest) throw Refusal{Refusal::OwnedAlready};
      const auto* thing = FindThing(profile, gain->Id);
      if (const auto type = thing ? InventoryOf(profile, *thing) : std::nullopt)
        changed.insert(*type);
    }
    m_Lobby.Get<Achievements>().Count(player.UserId, net::StatActionKey::Craft);
    net::CraftItemResponse response;
    response.UserInventorys = response.UserInventorys.New();
    for (const net::InventoryType type : changed) {
      response.UserInventorys.Add(DescribeInventory(profile, type));
    }
    response.Currencys = DescribeBalances(profile);
    return response;
  }

  net::BuyMaterialResponse SellMaterials(Player& player, const net::BuyMaterialRequest& request) {
    Profile& profile = m_Lobby.ProfileOf(player.UserId);
    const auto gains = Gains::New();
    constexpr int MostKinds = 10;  // more than any recipe needs
    // Without a list nothing is sold, and the answer holds no gains and the unchanged balances.
    if (request.BuyList) {
      if (request.BuyList.Count() > MostKinds) throw Refusal{Refusal::BadAmount};
      for (const auto& line : request.BuyList) gains.AddRange(SellMaterial(profile, *line));
    }
    net::BuyMaterialResponse response;
    response.AddInventory = Received(gains);
    response.Currencys = DescribeBalances(profile);
    return response;
  }

  // The game calls every material an item, even if it is a piece of fashion.
  static Gains SellMaterial(Profile& profile, const net::CraftMaterial& line) {
    // Items are searched first and equipment second. An id found in neither table gets the price 0
    // and is refused like goods that are not for sale.
    const auto item = FindRow<data::Item>(line.ItemId);
    const auto piece = item ? nullptr : FindRow<data::Equipment>(line.ItemId);
    const int32_t price = item ? item->Price : piece ? piece->Price : 0;
    const int32_t currency = item ? item->CurrencyId : piece ? piece->CurrencyId : 0;
    // Only goods with a price in coins are sold, which is why Take below can name the currency
    // directly.
    if (price <= 0 || currency != int32_t(net::ZarnCurrency::Coin))
      throw Refusal{Refusal::OfferIsOver};
    constexpr int32_t Most = 999;
    // The lower limit keeps the total positive, so that a purchase cannot add coins. The upper one
    // keeps it within 32 bits for prices up to 2149633.
    if (line.Amount < 1 || line.Amount > Most) throw Refusal{Refusal::BadAmount};
    Take(profile, net::ZarnCurrency::Coin, price * line.Amount);
    return Give(profile, item ? MetadataType::Item : MetadataType::Equipment, line.ItemId,
                line.Amount);
  }
};

LOBBY_FEATURE(DovelShop);
LOBBY_FEATURE(Workshop);

}  // namespace
}  // namespace peer
