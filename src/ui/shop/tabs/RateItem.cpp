/*
 * Shows what a pack can contain at one rarity and how likely that is. RateItem::Show turns the ids
 * of the pool into items, gives each a DovelShopRateItemUI, and lists the chances in SlotPercentUI
 * cells. A tapped cell passes itself to the listener, which can take the item and the displayed
 * sprites from it.
 */
#include "ui/shop/tabs/RateItem.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;

REGISTER_CLASS(DovelShopRateItemUI, "Zarn.Vorn.Layer.DovelShop.DovelShopRateItemUI");
REGISTER_CLASS(SlotPercentUI, "Zarn.Vorn.Layer.DovelShop.SlotPercentUI");
REGISTER_CLASS(RateItem, "Zarn.Vorn.Layer.DovelShop.RateItem");

void DovelShopRateItemUI::SetContent(const engine::Shared<net::BridgeItem>& item) {
  // Showing the same item again keeps its pictures instead of clearing and requesting them once
  // more.
  if (m_Item == item) return;
  m_Item = item;
  // Clears the image at once and returns the callback for its sprite. The callback compares the
  // items, because the cell may show another one by the time the sprite arrives.
  const auto fill = [&](const engine::Ref<engine::Image>& image) {
    ShowSprite(image, nullptr);
    return [self = engine::Ref(this), image, item](const auto& sprite) {
      if (self && self->m_Item == item) ShowSprite(image, sprite);
    };
  };
  const bool isCard = item->EquipmentType == net::EquipmentType::Card;
  InventoryHelper::GetItemSprite(item->AssetPath, fill(m_Icon));
  if (isCard) {
    InventoryHelper::GetCardRaritySprite(item->AssetPath, fill(m_Rarity), item->Rarity);
    InventoryHelper::GetCardPartSprite(item->AssetPath, fill(m_IconPart), item->SubType);
  } else {
    ShowSprite(m_Rarity, InventoryHelper::GetItemRaritySprite(item->Rarity));
    // The cell may have shown a card before, whose part picture must not remain.
    ShowSprite(m_IconPart, nullptr);
  }
}

DovelShopRateItemUI::SpriteRef DovelShopRateItemUI::Icon() const {
  return m_Icon->Sprite;
}

DovelShopRateItemUI::SpriteRef DovelShopRateItemUI::Frame() const {
  return m_Rarity->Sprite;
}

DovelShopRateItemUI::SpriteRef DovelShopRateItemUI::Part() const {
  return m_IconPart->Sprite;
}

void SlotPercentUI::SetContent(int count, double percent) {
  m_SlotCount->Text = CountText(count);
  // The value is already a percentage and is not multiplied: 12.5 gives " 12.5%".
  m_SlotPercent->Text = engine::Format(" {0:0.##}%", percent);
}

void RateItem::Show(const economy::RarityPool& pool, net::ItemGroupType group,
                    const engine::Callback<const DovelShopRateItemUI&>& onChoose) {
  constexpr std::size_t MostChances = 3;
  const auto kind =
      group == net::ItemGroupType::Card ? net::ItemGroupType::Card : net::ItemGroupType::Item;
  std::vector<engine::Shared<net::BridgeItem>> items;
  for (const int32_t id : pool.ObjectIds) {
    // Ids without item data are left out, so there can be fewer cells than ids.
    if (const auto item = InventoryHelper::GetData(id, kind)) items.push_back(item);
  }
  m_Items->Show<DovelShopRateItemUI>(items, [&](DovelShopRateItemUI& cell, const auto& item) {
    cell.SetContent(item);
    cell.OnChoose = onChoose;
  });

  std::vector<double> chances = pool.GetPercent();
  // Only shortens the list: five chances become three, but two stay two. A plain resize to three
  // would add a chance of 0%.
  chances.resize(std::min(chances.size(), MostChances));
  // Numbers the cells in the order they are filled, so the first chance belongs to one item and
  // the second to two.
  int count = 0;
  m_PercenItems->Show<SlotPercentUI>(
      chances, [&](SlotPercentUI& cell, double percent) { cell.SetContent(++count, percent); });
}

}  // namespace ui
