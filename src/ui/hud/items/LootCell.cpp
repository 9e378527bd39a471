/*
 * Fills one row of the loot list from a stack of items. Show looks the item up in the tables, sets
 * its pictures and texts, and hides the optional marks before deciding which of them apply.
 * Wearable items go on to ShowEquipment, which replaces the description with statistics compared
 * against the worn gear. Clear makes the row transparent but keeps its place, and a later Show
 * makes it visible again.
 */
#include "ui/hud/items/LootCell.h"

#include <string>

#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/GearComparison.h"
#include "data/catalogue/VornActorItemRarityObject.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Color.h"
#include "engine/math/Mathf.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

using battle::InventoryHelper;

namespace {

// Writes the value with up to two decimals, then the difference to the worn one. 12.5 against 10
// gives "12.5 (+2.5)" in green. 8 against 10 gives "8 (-2)" in red, where the minus comes from the
// number itself. Equal values get no bracket.
std::string Compared(float value, float worn) {
  std::string text = engine::Format("<b>{0:0.##}</b>", value);
  if (value > worn)
    text += engine::Format("<color=#146b2c><b>(+{0:0.##})</b></color>", value - worn);
  if (value < worn)
    text += engine::Format("<color=#b3220f><b>({0:0.##})</b></color>", value - worn);
  return text;
}

}  // namespace

REGISTER_CLASS(LootStatRow, "Zarn.Vorn.Widget.LootStatRow");
REGISTER_CLASS(LootCell, "Zarn.Vorn.Widget.LootCell");

void LootCell::Show(const net::SlotData& loot, const battle::client::OwnInventory& inventory) {
  const bool isMoney = loot.ItemType == net::ItemGroupType::Currency ||
                       loot.ItemType == net::ItemGroupType::VirtualCurrency;
  // Both kinds of money are looked up under Currency.
  const auto item =
      InventoryHelper::GetData(loot.ItemId, isMoney ? net::ItemGroupType::Currency : loot.ItemType);
  // An item missing in the tables leaves the cell exactly as it was, including its transparency.
  if (!item) return;
  GetObject().GetComponent<engine::CanvasGroup>()->Alpha = 1;
  const bool isWearable = battle::Backpack::IsWearable(loot.ItemType);
  // The frame of anything that is not wearable ignores the rarity in its table row.
  const net::ItemRarity rarity = isWearable ? item->Rarity : net::ItemRarity::NotSpecify;

  const auto asset = InventoryHelper::GetItemObject(item->AssetPath);
  ShowSprite(ItemImage, asset ? asset->ItemSprite : nullptr);
  if (asset && asset->RarityObject) {
    const data::RarityObject frames = asset->RarityObject->GetRaritySprite(rarity);
    ShowSprite(SlotRare, frames.ItemRarityInGameSprite);
    // The background moves only 22 percent of the way from white to the rarity color.
    m_Background->Color = engine::Lerp(engine::Color::White, frames.Color, 0.22f);
  }
  NameText->Text = item->Name;
  // There is no time to read more in a fight. The backpack shows the whole text.
  DescriptionText->Text = isMoney ? engine::Format("{0:n0} Gildy", loot.Quantity)
                                  : item->Description.substr(0, item->Description.find(". "));
  QuantityTextMesh->Text = loot.Quantity > 1 && !isMoney ? AmountText(loot.Quantity) : "";
  // A cell can be shown again with another item, so the marks of the previous one must go before
  // the early return below.
  SetShown(RecommendIcon, false);
  SetShown(ClassIconImage, false);
  for (const engine::Ref<LootStatRow>& row : StatList) SetShown(row, false);
  if (!isWearable) return;

  using enum net::EquipmentSubType;
  if (item->SubType == Weapon) ShowSprite(ClassIconImage, SubClassSpriteOf(*item));
  if (asset && (item->SubType == UpperBody || item->SubType == LowerBody || item->SubType == Leg)) {
    ShowSprite(ClassIconImage, asset->StatType);
  }
  ShowEquipment({inventory, *InventoryHelper::GetEquipment(loot.ItemId)});
}

void LootCell::Clear() {
  GetObject().GetComponent<engine::CanvasGroup>()->Alpha = 0;
  // The button gives up the uid of the loot that was here, so a touch no longer finds an entry.
  Button->Setup(-1);
}

void LootCell::ShowEquipment(const battle::client::GearComparison& compared) {
  DescriptionText->Text.clear();
  SetShown(RecommendIcon, compared.IsBetter);
  auto row = StatList.begin();
  // The two positions advance separately: statistics near 0 take no row. Offered values of 5, 0
  // and 3 fill the first two rows, with the icons 0 and 2. Icons therefore follow the statistic,
  // not the row.
  for (std::size_t stat = 0; stat < compared.Offered.size() && row != StatList.end(); ++stat) {
    if (engine::Approximately(compared.Offered[stat], 0)) continue;
    SetShown(*row, true);
    (*row)->StatIcon->Sprite = m_StatIconSprite.at(stat);
    (*row)->StatDescriptionText->Text = Compared(compared.Offered[stat], compared.Current[stat]);
    ++row;
  }
}

void LootCell::ShowDelay(float share) {
  SetShown(DelaySlider, share > 0);
  DelaySlider->SetFillAmount(share);
}

}  // namespace ui
