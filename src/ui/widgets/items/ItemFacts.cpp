/*
 * Derives what the interface shows about an item from its data: sprites, the name of its kind and
 * the rows of its statistics. The functions keep no state and can be called in any order. Sprites
 * come from InventoryHelper and texts from LocalizeSystem, while ShowStatRows writes straight into
 * the labels it is given.
 */
#include "ui/widgets/items/ItemFacts.h"

#include <algorithm>
#include <array>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;

engine::Shared<engine::Sprite> SubClassSpriteOf(const net::BridgeItem& item) {
  if (item.SubType != net::EquipmentSubType::Weapon) return nullptr;
  return InventoryHelper::GetItemSubClassSpriteByClassId(int32_t(item.ClassType), item.SubClass);
}

engine::Shared<engine::Sprite> IconOf(const net::BridgeItem& item) {
  const auto asset = InventoryHelper::GetItemObject(item.AssetPath);
  return asset ? asset->ItemSprite : nullptr;
}

engine::Shared<engine::Sprite> FrameOf(const net::BridgeItem& item) {
  return InventoryHelper::GetItemRaritySprite(item.Rarity);
}

std::string KindText(const net::BridgeItem& item) {
  const auto text = [](const char* key) { return data::LocalizeSystem::Get(key); };
  switch (item.SlotType) {
    case net::ItemGroupType::Weapon:
    case net::ItemGroupType::Equipment:
      // Only here does EquipmentType matter, because fashion shares its slot types with ordinary
      // equipment.
      return text(item.EquipmentType == net::EquipmentType::Fashion ? "ITEM_KIND_FASHION"
                                                                    : "ITEM_KIND_EQUIPMENT");
    case net::ItemGroupType::Card:
      return text("ITEM_KIND_CARD");
    case net::ItemGroupType::LootBox:
    case net::ItemGroupType::Reward:
      return text("ITEM_KIND_BOX");
    case net::ItemGroupType::GachaponTicket:
      return text("ITEM_KIND_TICKET");
    case net::ItemGroupType::Item:
    case net::ItemGroupType::Utility:
      return text("ITEM_KIND_CONSUMABLE");
    case net::ItemGroupType::Material:
      return text("ITEM_KIND_MATERIAL");
    default:
      return "";
  }
}

void ShowStatRows(const std::vector<engine::Ref<engine::Label>>& rows, const net::BridgeItem& item,
                  bool marksPercent) {
  // The order is a contract with the rows, which are matched by index alone. A new statistic must
  // go in at the same position in both. All thirteen fields need the same type, or the array's
  // type cannot be deduced.
  const std::array values{
      item.Hp,           item.PhysicalAttack, item.MagicAttack,  item.PhysicalDefence,
      item.MagicDefence, item.Dodge,          item.CriticalRate, item.AttackSpeed,
      item.MoveSpeed,    item.RegenRate,      item.CooldownTime, item.LifeSteal,
      item.Penetration};
  const bool isPercent =
      marksPercent && item.AttributeValueType == net::EquipmentAttributeValueType::Percent;
  // Stops at the shorter list: with 10 rows the last three values are not shown, and rows after
  // the thirteenth are left as they are.
  for (std::size_t i = 0; i < std::min(rows.size(), values.size()); ++i) {
    const bool isShown = !engine::Approximately(values[i], 0);
    SetShown(rows[i], isShown);
    if (!isShown) continue;
    const std::string& key = rows[i]->GetObject().Name();
    // A negative number brings its own sign, so only positive ones get a plus: 3 becomes "+3", or
    // "+3%" as a percentage, and -2 stays "-2".
    rows[i]->Text = engine::Format("{0} {1}{2}{3}", data::LocalizeSystem::Get(key, key),
                                   values[i] > 0 ? "+" : "", values[i], isPercent ? "%" : "");
  }
}

}  // namespace ui
