/*
 * Fills one cell with the picture, name and amount of an item from a pack or box. Cards get a card
 * frame and a body part picture, and other items get the plain frame.
 */
#include "ui/shop/packs/ILootBoxTemplate.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ILootBoxTemplate, "Zarn.Vorn.Inventory.ILootBoxTemplate");

void ILootBoxTemplate::SetContent(const net::BridgeItem& item, int32_t amount) {
  using Pictures = battle::ItemPictures;
  m_Pictures.Load(m_Icon, item.AssetPath);
  // All three are emptied first, because each branch below fills only its own. A cell that showed
  // a card before would otherwise keep the card frame around a plain item.
  for (const auto& image : {m_Frame, m_CardFrame, m_Part}) ShowSprite(image, nullptr);
  if (item.EquipmentType == net::EquipmentType::Card) {
    Pictures::GetCardRaritySprite(item.AssetPath, m_Pictures.Filling(m_CardFrame), item.Rarity);
    Pictures::GetCardPartSprite(item.AssetPath, m_Pictures.Filling(m_Part), item.SubType);
  } else {
    Pictures::GetItemRaritySprite(item.AssetPath, m_Pictures.Filling(m_Frame), item.Rarity);
  }
  SetText(m_ItemName, item.Name);
  SetText(m_Amount, AmountText(amount));
}

}  // namespace ui
