/*
 * Holds the shop data as plain structs, where FIELDS ties column names to members. The rows fall
 * into shop products, packages and gacha machines. ReferenceObject and Package carry their child
 * rows in lists, while the other links are integer ids that the reader has to resolve. The path
 * from a machine to a prize runs through ContainerId to the pools of its slots, then through
 * PoolId to the prize rows.
 */
#pragma once

#include <string>

#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/ConvertToEnum.h"
#include "net/protocol/inventory/SlotData.h"

namespace data {

// The names count up from 0, so the {} defaults in the structs below pick the first one: a new
// Shop starts as Open. A name inserted in the middle of an enum would shift the numbers of those
// after it.
ENUM(ShopStatus, int32_t, Open, Close);
ENUM(PackageObject, int32_t, Item, Equipment, VirtualCurrency);
ENUM(PackageType, int32_t, VipSubscription, Apperance, Expression, Card, Booster, Currency,
     PromotionPackage, Gachapon);
ENUM(GachaType, int32_t, GachaponCard, GachaponFashion, GachaponMaterial, ShopCard, ShopMaterial);

struct Shop : ZarnDataModel {
  std::string Name;
  ShopStatus Type = {};
  ShopStatus Status = {};
  // Both dates are kept as text and start out empty, so code that compares them with a clock has
  // to parse them first and decide what an empty one means.
  std::string StartDate;
  std::string EndDate;
  std::string AssetPath;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("type", Type), AS("status", Status),
         AS("startdate", StartDate), AS("endDate", EndDate), AS("asset_path", AssetPath))
};

// A product that a shop sells.
struct ShopProduct : ZarnDataModel {
  int32_t ShopId = 0;
  int32_t ProductId = 0;
  // Read this together with ProductId: the two come from a pair of product_reference columns, one
  // for the kind of object and one for its id.
  net::ZarnProductType ProductType = {};
  int32_t MaxLimit = 0;  // stock of each shop in a match; 0: not sold there
  float DiscountPercent = 0;
  int32_t CurrentAmount = 0;  // not a column: remaining stock of one shop
  // CurrentAmount is not listed, so loading does not fill it. A row with a max_limit of 5 still
  // has a CurrentAmount of 0 until other code sets it.
  FIELDS(BASE(ZarnDataModel), AS("shop_id", ShopId), AS("product_reference_id", ProductId),
         AS("product_reference_object", ProductType), AS("max_limit", MaxLimit),
         AS("discount_percent", DiscountPercent))
};

// The price of a shop product.
struct ProductPrice : ZarnDataModel {
  // Filled from shop_product_id, so it points to a ShopProduct row, unlike ShopProduct::ProductId,
  // which comes from product_reference_id.
  int32_t ProductId = 0;
  int32_t UnitPrice = 0;
  FIELDS(BASE(ZarnDataModel), AS("shop_product_id", ProductId), AS("unit_price", UnitPrice))
};

// A bundle of products and prices.
struct ReferenceObject : ZarnDataModel {
  std::string Name;
  // Starts as an empty list instead of none, so it can be walked right after construction. The
  // entries are shared pointers, so a plain copy of this struct still refers to the same
  // ProductPrice rows.
  engine::List<engine::Shared<ProductPrice>> ProductPrices =
      engine::List<engine::Shared<ProductPrice>>::New();
  engine::List<engine::Shared<ShopProduct>> ShopProducts =
      engine::List<engine::Shared<ShopProduct>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("product_prices", ProductPrices),
         AS("shop_products", ShopProducts))
};

// How a package is offered.
struct ShopPackage : ZarnDataModel {
  int32_t PackageId = 0;
  int32_t PerUserAmount = 0;
  int32_t PerServerAmount = 0;
  bool IsRecommend = false;
  FIELDS(BASE(ZarnDataModel), AS("package_id", PackageId), AS("per_user_amount", PerUserAmount),
         AS("per_server_amount", PerServerAmount), AS("is_recommend", IsRecommend))
};

// One entry of a package's contents.
struct PackageDetail : ZarnDataModel {
  int32_t PackageId = 0;
  // Has the same column name as ShopProduct::ProductType but a different enum, so the numbers of
  // the two must not be mixed.
  PackageObject PackageObject = {};
  std::string PackageKey;
  int32_t PackageKeyValue = 0;
  int32_t Amount = 0;
  FIELDS(BASE(ZarnDataModel), AS("package_id", PackageId),
         AS("product_reference_object", PackageObject), AS("package_key", PackageKey),
         AS("product_reference_id", PackageKeyValue), AS("amount", Amount))
};

// A package offered in the premium shop.
struct Package : ZarnDataModel {
  std::string Name;
  std::string Description;
  PackageType Type = {};
  int32_t Price = 0;
  // The currency is a text code here, whereas PackagePrice has a numeric CurrencyId and a float
  // amount, so the two prices cannot be compared directly.
  std::string CurrencyCode;
  int32_t VipDuration = 0;
  int32_t MaxLimit = 0;
  bool IsActive = false;
  std::string AssetPath;
  std::string ExpiredDate;
  engine::List<engine::Shared<ShopPackage>> ShopPackages =
      engine::List<engine::Shared<ShopPackage>>::New();
  engine::List<engine::Shared<PackageDetail>> PackageDetails =
      engine::List<engine::Shared<PackageDetail>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description), AS("type", Type),
         AS("price", Price), AS("currency_code", CurrencyCode), AS("vip_duration", VipDuration),
         AS("max_limit", MaxLimit), AS("is_active", IsActive), AS("asset_path", AssetPath),
         AS("expired_date", ExpiredDate), AS("shop_packages", ShopPackages),
         AS("package_details", PackageDetails))
};

// The price of a package in a currency.
struct PackagePrice : ZarnDataModel {
  int32_t ShopId = 0;
  int32_t PackageId = 0;
  int32_t Position = 0;
  int32_t CurrencyId = 0;
  float UnitPrice = 0;
  FIELDS(BASE(ZarnDataModel), AS("shop_id", ShopId), AS("package_id", PackageId),
         AS("position", Position), AS("currency_id", CurrencyId), AS("unit_price", UnitPrice))
};

// A gacha machine.
struct GachaponContainer : ZarnDataModel {
  int32_t Position = 0;
  std::string Description;
  int32_t IsActive = 0;
  std::string ContainerName;
  // Text, not a number, so it has to be parsed before any arithmetic or comparison with a
  // SlotNumber.
  std::string SlotAmount;
  int32_t GuaranteeCount = 0;
  GachaType GachaType = {};
  std::string AssetPath;
  FIELDS(BASE(ZarnDataModel), AS("position", Position), AS("description", Description),
         AS("is_active", IsActive), AS("container_name", ContainerName),
         AS("slot_amount", SlotAmount), AS("garantee_count", GuaranteeCount), AS("type", GachaType),
         AS("asset_path", AssetPath))
};

// One prize pool of a machine slot.
struct GachaponContainerPool : ZarnDataModel {
  // Nothing makes the pair of ContainerId and SlotNumber unique, so a lookup by both has to expect
  // several rows that differ in PoolId and PoolPercent.
  int32_t ContainerId = 0;
  int32_t SlotNumber = 0;
  int32_t PoolId = 0;
  float PoolPercent = 0;
  bool IsResetCount = false;
  bool IsGuaranteeCount = false;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("container_id", ContainerId), AS("slot_number", SlotNumber),
         AS("pool_id", PoolId), AS("pool_percent", PoolPercent), AS("is_reset_count", IsResetCount),
         AS("is_garantee_count", IsGuaranteeCount), AS("description", Description))
};

// A ticket that opens a machine.
struct GachaponContainerTicket : ZarnDataModel {
  int32_t ContainerId = 0;
  std::string TicketName;
  std::string Descripton;
  // Text here, while GachaponPoolData reads its object_type column as net::ItemGroupType, so one
  // needs converting before the two can be matched.
  std::string ObjectType;
  int32_t ObjectId = 0;
  int32_t ObjectAmount = 0;
  int32_t DiscountPercent = 0;
  int32_t NetAmount = 0;
  int32_t TicketAmount = 0;
  int32_t IsActive = 0;
  FIELDS(BASE(ZarnDataModel), AS("container_id", ContainerId), AS("ticket_name", TicketName),
         AS("description", Descripton), AS("object_type", ObjectType), AS("object_id", ObjectId),
         AS("object_amount", ObjectAmount), AS("discount_percent", DiscountPercent),
         AS("net_amount", NetAmount), AS("ticket_amount", TicketAmount), AS("is_active", IsActive))
};

// One prize of a pool.
struct GachaponPoolData : ZarnDataModel {
  // Rows with the same number together form one pool, so a search by PoolId has to collect matches
  // and not stop at the first.
  int32_t PoolId = 0;
  net::ItemGroupType ObjectType = {};
  int32_t ObjectId = 0;
  FIELDS(BASE(ZarnDataModel), AS("pool_id", PoolId), AS("object_type", ObjectType),
         AS("object_id", ObjectId))
};

}  // namespace data
