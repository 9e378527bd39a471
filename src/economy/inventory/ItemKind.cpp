/*
 * Sorts the lobby's items by their ObjectType and table row, and collects the facts that describe
 * them. GroupOf is the first step of both paths. ItemKind::Of uses the group to choose a table,
 * and the KindOf overload for that row type then settles the sort and the backpack. FactsOf uses
 * it to separate packages from other goods, and looks for a coloured picture before it falls back
 * to the plain row. Nothing is kept between calls.
 */
#include "economy/inventory/ItemKind.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/ConvertToEnum.h"

namespace economy {
namespace {

using battle::InventoryHelper;
using Group = net::ItemGroupType;
using Sort = ItemKind::Sort;

// Works for each row type that has MaxStack, IsGift and CurrencyId. The braces fill ItemKind in
// the order of its fields, so a new order there must be followed here.
template <class Row>
ItemKind KindOf(const Row& row, Sort sort, Group backpack, Group group) {
  return {sort, backpack, group, row.MaxStack, row.IsGift, row.CurrencyId != 0};
}

std::optional<ItemKind> KindOf(const engine::Shared<data::Reward>& row) {
  if (!row) return std::nullopt;
  // VIP boxes share the backpack and the group of loot boxes. Only the sort tells them apart.
  const Sort sort = row->Type == data::RewardType::VIP ? Sort::VipBox : Sort::LootBox;
  return KindOf(*row, sort, Group::LootBox, Group::LootBox);
}

std::optional<ItemKind> KindOf(const engine::Shared<data::Equipment>& row) {
  if (row && row->Type == net::EquipmentType::Card) {
    return KindOf(*row, Sort::Card, Group::Card, Group::Card);
  }
  if (!row || row->Type != net::EquipmentType::Fashion) return std::nullopt;
  // A weapon lies in the Fashion backpack like clothes, but its slots get the group Weapon instead
  // of Equipment. Equipment that is neither card nor fashion has no kind.
  const bool isWeapon = row->SubType == net::EquipmentSubType::Weapon;
  return KindOf(*row, Sort::Fashion, Group::Fashion, isWeapon ? Group::Weapon : Group::Equipment);
}

std::optional<ItemKind> KindOf(const engine::Shared<data::Item>& row) {
  if (!row) return std::nullopt;
  switch (row->Type) {
    case net::ItemType::Material:
      return KindOf(*row, Sort::Material, Group::Material, Group::Material);
    case net::ItemType::GachaTicket:
      // Here the two groups differ: the slot says GachaponTicket, but the list is found with
      // LootBox. Asking for the backpack of GachaponTicket would give none.
      return KindOf(*row, Sort::Ticket, Group::LootBox, Group::GachaponTicket);
    case net::ItemType::Booster:
      return KindOf(*row, Sort::Booster, Group::Utility, Group::Utility);
    default:
      return KindOf(*row, Sort::OtherItem, Group::Utility, Group::Utility);
  }
}

// Hair styles and uniforms have a picture for each colour. None for everything else.
engine::Shared<data::ObjectColor> LookOf(const net::UserItem& item) {
  // ItemId has two meanings. For an ObjectColor item it is the id of the colour row itself. For
  // equipment it is the object, so item 120 with ColorId 3 needs the row with ObjectId 120 and
  // ColorId 3.
  if (item.ObjectType == engine::EnumText(data::RewardObject::ObjectColor)) {
    return data::FindRow<data::ObjectColor>(item.ItemId);
  }
  if (item.ColorId == 0 || GroupOf(item) != Group::Equipment) return nullptr;
  return data::FindRowWhere<data::ObjectColor>([&](const data::ObjectColor& look) {
    return look.ObjectId == item.ItemId && look.ColorId == item.ColorId;
  });
}

engine::Shared<net::BridgeItem> FactsOf(const data::Package& package) {
  const auto facts = engine::New<net::BridgeItem>();
  facts->Id = package.Id;
  facts->Name = package.Name;
  facts->AssetPath = package.AssetPath;
  return facts;
}

}  // namespace

Group GroupOf(const net::UserItem& item) {
  const Group group = net::ConvertToEnum::ToItemGroupType(item.ObjectType);
  return group == Group::VirtualCurrency ? Group::Currency : group;
}

engine::Shared<net::BridgeItem> FactsOf(const net::UserItem& item) {
  if (GroupOf(item) == Group::Package) {
    const auto package = data::FindRow<data::Package>(item.ItemId);
    return package ? FactsOf(*package) : nullptr;
  }
  const auto look = LookOf(item);
  if (!look) return InventoryHelper::GetData(item.ItemId, GroupOf(item));
  // The object's id comes from the colour row, because item.ItemId may be the id of that row. Only
  // the picture is then replaced; the other facts stay those of the equipment.
  const auto facts = InventoryHelper::GetData(look->ObjectId, Group::Equipment);
  if (facts) facts->AssetPath = look->AssetPath;
  return facts;
}

std::optional<ItemKind> ItemKind::Of(const net::UserItem& item) {
  switch (GroupOf(item)) {
    case Group::Reward:
      return KindOf(InventoryHelper::GetReward(item.ItemId));
    case Group::Equipment:
      return KindOf(InventoryHelper::GetEquipment(item.ItemId));
    case Group::Item:
      return KindOf(InventoryHelper::GetItem(item.ItemId));
    default:
      return std::nullopt;
  }
}

}  // namespace economy
