/*
 * Builds the products on the shop's tabs from the lobby's entries and the tables, and answers
 * questions about what products contain and whether the player has them. ListProducts runs the
 * steps of Catalogue in a fixed order: the lobby's entries come first and fill m_Sold, which
 * AddCraftOnly then reads. The product builders at the top fill in what the tables know, while the
 * callers add prices and recipes where these differ. PresentIn drops empty entries and prices, so
 * the loops can use the rest directly.
 */
#include "economy/shop/ShopCatalogue.h"

#include <algorithm>
#include <set>

#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "net/protocol/ConvertToEnum.h"

namespace economy {
namespace {

using data::AlchemyMain;
using data::PackageType;
using data::ZarnTabShop;
using engine::Shared;
using net::MetadataType;
using Price = Shared<net::ItemPrice>;

// None both for an unknown id and for equipment that is not fashion, so callers need a single
// check for the two cases.
Shared<data::Equipment> FindFashion(int32_t itemId) {
  const auto row = data::FindRow<data::Equipment>(itemId);
  return row && row->Type == net::EquipmentType::Fashion ? row : nullptr;
}

// AddFashion and AddCraftOnly share this test, so that a recipe counts as usable in both or in
// neither.
bool IsCraft(const AlchemyMain& recipe) {
  return recipe.IsActive && recipe.AlchemyType == data::AlchemyType::Craft &&
         recipe.MaterialType == data::MaterialType::Equipment;
}

ProductRef FashionItem(const data::Equipment& row) {
  const auto product = ProductRef::New();
  product->ItemId = row.Id;
  product->MetadaType = MetadataType::Equipment;
  product->ItemGroupType = net::ItemGroupType::Equipment;
  product->SubType = row.SubType;
  product->RarityItem = row.Rarity;
  product->ProductName = row.Name;
  product->ProductDescription = row.Description;
  product->AssetPath = row.AssetPath;
  return product;
}

ProductRef PackageItem(const data::Package& row, const Price& price) {
  const auto product = ProductRef::New();
  product->ItemId = row.Id;
  product->MetadaType = MetadataType::Package;
  product->ItemGroupType = net::ItemGroupType::Package;
  product->ProductName = row.Name;
  product->ProductDescription = row.Description;
  product->AssetPath = row.AssetPath;
  product->ItemPrice = price;
  // A recommendation on any of the row's ShopPackages marks the product, whichever price it is
  // listed with.
  product->IsReccomend =
      std::ranges::any_of(row.ShopPackages, [](const auto& stock) { return stock->IsRecommend; });
  return product;
}

ProductRef PackItem(const data::GachaponContainer& pack, const Shared<data::Item>& ticket) {
  const auto product = ProductRef::New();
  product->ItemId = pack.Id;
  product->MetadaType = MetadataType::Package;
  product->ItemGroupType = pack.GachaType == data::GachaType::ShopCard
                               ? net::ItemGroupType::Card
                               : net::ItemGroupType::Material;
  product->ProductName = pack.ContainerName;
  product->ProductDescription = pack.Description;
  product->AssetPath = pack.AssetPath;
  product->TicketItem = ticket;
  // A pack has no price from the lobby. It costs what its ticket costs, so a price record is made
  // from the ticket's row.
  product->ItemPrice = Price::New();
  product->ItemPrice->CurrencyId = net::ZarnCurrency(ticket->CurrencyId);
  product->ItemPrice->Price = ticket->Price;
  data::Tables().ForEachRow<data::GachaponContainerPool>([&](const auto& pool) {
    if (pool->ContainerId == pack.Id) product->Pools.push_back(pool);
  });
  return product;
}

// Removes the entries that are none, which a reply may contain.
template <class Element>
std::vector<Shared<Element>> PresentIn(const engine::List<Shared<Element>>& list) {
  // Copies the references into a new vector and leaves the reply's list as it is. A list that is
  // none gives an empty vector.
  std::vector<Shared<Element>> present;
  if (list)
    std::ranges::copy_if(list, std::back_inserter(present),
                         [](const auto& each) { return bool(each); });
  return present;
}

// The currency that a package contains in this entry; Empty for items.
net::ZarnCurrency CurrencyOf(const data::PackageDetail& content) {
  // The meaning of PackageKeyValue depends on PackageObject: here it is a currency, while
  // FashionIn reads it as the id of a piece of equipment.
  return content.PackageObject == data::PackageObject::VirtualCurrency
             ? net::ZarnCurrency(content.PackageKeyValue)
             : net::ZarnCurrency::Empty;
}

class Catalogue {
 public:
  std::map<ZarnTabShop, Products> Tabs;

  void AddEntry(const net::DovelShopData& entry) {
    const MetadataType kind = net::ConvertToEnum::ToMetaDataType(entry.ItemType);
    if (kind == MetadataType::Equipment) AddFashion(entry);
    if (kind == MetadataType::Package) AddPackage(entry);
  }

  void AddCraftOnly() {
    data::Tables().ForEachRow<AlchemyMain>([this](const Shared<AlchemyMain>& recipe) {
      const auto row = FindFashion(recipe->ItemId);
      // Fashion that the lobby sells gets its recipe in AddFashion, so it must not be listed a
      // second time here. This is why AddEntry has to run for all entries first.
      if (!IsCraft(*recipe) || !row || m_Sold.contains(row->Id)) return;
      const ProductRef product = FashionItem(*row);
      product->AlchemyMain = recipe;
      Tabs[ZarnTabShop::Fashion].push_back(product);
    });
  }

  void AddPacks() {
    data::Tables().ForEachRow<data::GachaponContainer>([this](const auto& pack) {
      const bool isCard = pack->GachaType == data::GachaType::ShopCard;
      if (!isCard && pack->GachaType != data::GachaType::ShopMaterial) return;
      const auto offer = data::FindRowWhere<data::GachaponContainerTicket>(
          [&](const auto& row) { return row.ContainerId == pack->Id && row.IsActive != 0; });
      // ObjectId can be looked up among the items only if the ticket is of that type. Packs
      // without such an active ticket have no price and are not shown.
      if (!offer || net::ConvertToEnum::ToMetaDataType(offer->ObjectType) != MetadataType::Item)
        return;
      const auto ticket = data::FindRow<data::Item>(offer->ObjectId);
      if (!ticket) return;
      Tabs[isCard ? ZarnTabShop::Cards : ZarnTabShop::Materials].push_back(PackItem(*pack, ticket));
    });
  }

 private:
  void AddFashion(const net::DovelShopData& entry) {
    // Noted before any other check, so AddCraftOnly leaves this id out whatever prices the entry
    // has.
    m_Sold.insert(entry.ItemId);
    const auto row = FindFashion(entry.ItemId);
    if (!row) return;
    const auto recipe = data::FindRowWhere<AlchemyMain>(
        [&](const AlchemyMain& each) { return IsCraft(each) && each.ItemId == entry.ItemId; });
    // All prices with a duration are gathered in this one product, while each price without one
    // gets a product of its own. Durations of 0, 7 and 30 thus give one product on the Fashion tab
    // and one on the Rental tab with two prices.
    const ProductRef rental = FashionItem(*row);
    for (const Price& price : PresentIn(entry.Prices)) {
      if (price->Duration > 0) {
        rental->RentalPriceList.push_back(price);
        continue;
      }
      const ProductRef product = FashionItem(*row);
      product->ItemPrice = price;
      product->AlchemyMain = recipe;
      Tabs[ZarnTabShop::Fashion].push_back(product);
    }
    // Without a price for a limited time there is nothing to rent, and the product is dropped.
    if (!rental->RentalPriceList.empty()) Tabs[ZarnTabShop::Rental].push_back(rental);
  }

  void AddPackage(const net::DovelShopData& entry) {
    const auto row = data::FindRow<data::Package>(entry.ItemId);
    const auto prices = PresentIn(entry.Prices);
    if (!row) return;
    for (const Price& price : prices) {
      if (price->Duration > 0) continue;
      if (row->Type == PackageType::Apperance) {
        const ProductRef costume = PackageItem(*row, price);
        // MetadaType stays Package while the group becomes Equipment. IsOwned needs both: the
        // group lets the costume pass its first check, and the type makes FashionIn look into the
        // package.
        costume->ItemGroupType = net::ItemGroupType::Equipment;
        costume->SubType = net::EquipmentSubType::Costume;
        Tabs[ZarnTabShop::Fashion].push_back(costume);
      } else if (row->Type == PackageType::PromotionPackage) {
        Tabs[ZarnTabShop::Promotion].push_back(PackageItem(*row, prices.front()));
      } else if (row->Type == PackageType::Currency &&
                 data::GameConfigModel::I().IsCurrencyShopEnabled) {
        Tabs[ZarnTabShop::Currency].push_back(PackageItem(*row, price));
      }
    }
  }

  std::set<int32_t> m_Sold;  // equipment
};

}  // namespace

std::map<ZarnTabShop, Products> ListProducts(const ShopEntries& entries) {
  Catalogue catalogue;
  for (const auto& entry : PresentIn(entries)) catalogue.AddEntry(*entry);
  catalogue.AddCraftOnly();
  catalogue.AddPacks();
  // A member of a local object is not moved by a plain return, so without std::move the whole map
  // would be copied.
  return std::move(catalogue.Tabs);
}

engine::List<int32_t> FashionIn(const BaseShopItem& product) {
  if (product.MetadaType != MetadataType::Package) return {product.ItemId};
  const auto itemIds = engine::List<int32_t>::New();
  // The package's row has to exist. Packs must not be passed in: they are marked as Package too,
  // but their ItemId is that of a container.
  for (const auto& content : data::FindRow<data::Package>(product.ItemId)->PackageDetails) {
    if (content->PackageObject == data::PackageObject::Equipment)
      itemIds.Add(content->PackageKeyValue);
  }
  return itemIds;
}

bool IsOwned(const BaseShopItem& product) {
  // Lets through single pieces and costumes. Packs and other packages belong to different groups
  // and never count as owned.
  if (product.ItemGroupType != net::ItemGroupType::Equipment) return false;
  const engine::List<int32_t> clothes = FashionIn(product);
  // A package with three entries of which two are clothes still offers something new, so it does
  // not count as owned even if the player has both pieces.
  const bool hasMore =
      product.MetadaType == MetadataType::Package &&
      data::FindRow<data::Package>(product.ItemId)->PackageDetails.Count() > clothes.Count();
  return !hasMore && std::ranges::all_of(clothes, [](int32_t itemId) {
    // Clothes that wait in the mailbox count as well, so that they are not bought again before
    // they are collected.
    return VornInventoryManager::I().OwnsFashion(itemId) ||
           VornMailboxManager::I().Has(net::ItemGroupType::Equipment, itemId);
  });
}

// Gives one product for each price of a matching package. Unlike the Currency tab, it does not
// depend on IsCurrencyShopEnabled.
Products ListPackagesWith(net::ZarnCurrency currency, const ShopEntries& entries) {
  Products products;
  for (const auto& entry : PresentIn(entries)) {
    if (net::ConvertToEnum::ToMetaDataType(entry->ItemType) != MetadataType::Package) continue;
    const auto row = data::FindRow<data::Package>(entry->ItemId);
    if (!row || row->Type != PackageType::Currency) continue;
    // CurrencyOf returns Empty for items, so asking for Empty would match packages that contain
    // items.
    const auto isIt = [currency](const auto& content) { return CurrencyOf(*content) == currency; };
    if (!std::ranges::any_of(row->PackageDetails, isIt)) continue;
    for (const Price& price : PresentIn(entry->Prices)) {
      products.push_back(PackageItem(*row, price));
    }
  }
  return products;
}

net::ZarnCurrency CurrencyIn(int32_t packageId) {
  const auto row = data::FindRow<data::Package>(packageId);
  // Looks at the first entry only. An unknown package, one without entries and one that starts
  // with an item all give Empty.
  return row && !row->PackageDetails.IsNoneOrEmpty() ? CurrencyOf(*row->PackageDetails[0])
                                                     : net::ZarnCurrency::Empty;
}

}  // namespace economy
