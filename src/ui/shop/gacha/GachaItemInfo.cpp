/*
 * Fills the info panel for one prize: name, rental mark, statistics or description, and pictures.
 * The prize is stored as well, because Preview later passes it to OnPreview.
 */
#include "ui/shop/gacha/GachaItemInfo.h"

#include <algorithm>

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/shop/gacha/PrizeFacts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

using battle::ItemPictures;

REGISTER_CLASS(GachaItemInfo, "Zarn.Vorn.Gacha.GachaItemInfo");

void GachaItemInfo::Show(const Prize& prize) {
  m_Prize = prize;
  // Both the equipment type and the slot group have to match. Only then do the preview button and
  // the body part picture appear.
  const bool isFashion = prize->EquipmentType == net::EquipmentType::Fashion &&
                         prize->SlotType == net::ItemGroupType::Equipment;
  m_InfoNameText->Text = NameOf(*prize);
  SetShown(m_RentalImage, prize->ExpireDate >= 1);
  ShowStatRows(m_ItemStatus, *prize, true);
  // Looks at which rows ShowStatRows has left active, so it must come after that call.
  const bool hasStatistics = std::ranges::any_of(
      m_ItemStatus, [](const auto& row) { return row->GetObject().IsActive(); });
  m_InfoDescriptionText->Text = prize->Description;
  // The description stands in for the statistics: one active row is enough to hide it.
  SetShown(m_InfoDescriptionText, !hasStatistics);
  SetShown(m_PreviewButton, isFashion);
  ShowSprite(m_SubTypeImage,
             isFashion ? ItemPictures::GetEquipmentSubTypeSprite(prize->SubType) : nullptr);
  m_Pictures.Load(m_ItemShowIcon, prize->AssetPath);
  ItemPictures::GetItemRaritySprite(prize->AssetPath, m_Pictures.Filling(m_ItemRarityIcon),
                                    prize->Rarity);
}

}  // namespace ui
