/*
 * Fills a cell with a prize and switches it between two states: Appear hides rarity and amount and
 * starts the opening effect, and Reveal shows them. SetupValue ends in the revealed state, which
 * is enough for the list of all prizes; GachaResult hides its cells afterwards and goes through
 * both states.
 */
#include "ui/shop/gacha/GachaSelected.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/shop/gacha/PrizeFacts.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(GachaSelected, "Zarn.Vorn.Gacha.GachaSelected");

void GachaSelected::SetupValue(const Prize& item, int32_t quantity) {
  m_Item = item;
  m_Quantity = quantity;
  m_Pictures.Load(ItemImage, item->AssetPath);
  battle::ItemPictures::GetItemRaritySprite(item->AssetPath, m_Pictures.Filling(Rarity),
                                            item->Rarity);
  SetText(ItemNameTextMesh, item->Name);
  SetShown(RentalImage, item->ExpireDate > 0);
  SetSelected(false);
  Reveal();
}

void GachaSelected::SetSelected(bool isSelected) {
  SetShown(SlotSelected, isSelected);
}

void GachaSelected::Appear() {
  GetObject().SetActive(true);
  ShowLight(RarityParticle, net::ItemRarity::NotSpecify);
  SetShown(Rarity, false);
  SetShown(QuantityTextMesh, false);
  SetShown(OpenEffect, false);
  // Switched off and on again, so that the effect starts anew even if it was still active.
  SetShown(OpenEffect, true);
}

void GachaSelected::Reveal() {
  // Reads the stored prize, so SetupValue must have been called before.
  ShowLight(RarityParticle, m_Item->Rarity);
  SetShown(Rarity, true);
  SetText(QuantityTextMesh, AmountText(m_Quantity));
  SetShown(QuantityTextMesh, m_Quantity >= 1 && m_Item->MaxStack > 1);
}

}  // namespace ui
