/*
 * Shows an item's icon with its rarity and, for cards, a part image; each call clears the former
 * pictures before requesting new ones.
 */
#include "ui/widgets/items/ItemPicture.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;

REGISTER_CLASS(ItemPicture, "Zarn.Vorn.Ui.ItemPicture");

void ItemPicture::Show(const engine::Shared<net::BridgeItem>& item) {
  for (const auto& image : {m_ItemImage, m_RarityImage, m_CardPartImage}) {
    ShowSprite(image, nullptr);
  }
  // Without an item the images stay cleared, and the loader is told to cancel.
  if (!item) return m_Icon.Cancel();
  const std::string& path = item->AssetPath;
  m_Icon.Load(m_ItemImage, path);
  // Taken from BattlePoint, whereas FrameOf in ItemFacts uses the item's Rarity.
  const auto rarity = net::ItemRarity(item->BattlePoint);
  if (item->EquipmentType == net::EquipmentType::Card) {
    InventoryHelper::GetCardRaritySprite(path, m_Icon.Filling(m_RarityImage), rarity);
    InventoryHelper::GetCardPartSprite(path, m_Icon.Filling(m_CardPartImage), item->SubType);
  } else {
    InventoryHelper::GetItemRaritySprite(path, m_Icon.Filling(m_RarityImage), rarity);
  }
}

}  // namespace ui
