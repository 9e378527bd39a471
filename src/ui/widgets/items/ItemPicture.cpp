#include "ui/widgets/items/ItemPicture.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Elements.h"

namespace ui {

using battle::InventoryHelper;

REGISTER_CLASS(ItemPicture, "Zarn.Vorn.Ui.ItemPicture");

void ItemPicture::Show(const engine::Shared<net::BridgeItem>& item) {
  ShowIcon(item ? item->AssetPath : "");
  if (!item) return;
  const std::string& path = item->AssetPath;
  const auto rarity = net::ItemRarity(item->BattlePoint);
  if (item->EquipmentType == net::EquipmentType::Card) {
    InventoryHelper::GetCardRaritySprite(path, m_Icon.Filling(m_RarityImage), rarity);
    InventoryHelper::GetCardPartSprite(path, m_Icon.Filling(m_CardPartImage), item->SubType);
  } else {
    InventoryHelper::GetItemRaritySprite(path, m_Icon.Filling(m_RarityImage), rarity);
  }
}

void ItemPicture::ShowIcon(const std::string& assetPath) {
  for (const auto& image : {m_ItemImage, m_RarityImage, m_CardPartImage}) {
    ShowSprite(image, nullptr);
  }
  assetPath.empty() ? m_Icon.Cancel() : m_Icon.Load(m_ItemImage, assetPath);
}

}  // namespace ui
