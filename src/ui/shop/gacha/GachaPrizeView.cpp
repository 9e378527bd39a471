/*
 * Presents one prize, either worn by a copy of the player's character or as an icon with a rarity
 * picture. Show first resets what the previous prize has left, and then takes one of the two
 * paths.
 */
#include "ui/shop/gacha/GachaPrizeView.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/shop/gacha/PrizeFacts.h"
#include "ui/widgets/CharacterPreview.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

// Cards belong to the equipment group too, but they take the path of the icons.
bool IsWorn(const net::BridgeItem& prize) {
  return prize.SlotType == net::ItemGroupType::Equipment &&
         prize.EquipmentType != net::EquipmentType::Card;
}

}  // namespace

REGISTER_CLASS(GachaPrizeView, "Zarn.Vorn.Gacha.GachaPrizeView");

void GachaPrizeView::Show(const net::BridgeItem& prize) {
  m_ItemNameText->Text = NameOf(prize);
  SetShown(m_RentalImage, prize.ExpireDate >= 1);
  ShowLight(m_ItemShowParticleArray, prize.Rarity);
  // Comes before the images are emptied, so that a picture still loading for the previous prize
  // does not fill them again.
  m_Pictures.Cancel();
  ShowSprite(m_ItemShowIcon, nullptr);
  ShowSprite(m_ItemRarityIcon, nullptr);
  if (!IsWorn(prize)) {
    m_Character->CreateCharacter(0, nullptr);
    m_Pictures.Load(m_ItemShowIcon, prize.AssetPath);
    battle::ItemPictures::GetItemRaritySprite(prize.AssetPath, m_Pictures.Filling(m_ItemRarityIcon),
                                              prize.Rarity);
    return;
  }
  const net::UserData& player = *data::UserCache()->CurrentCharacterFullData()->Data;
  const auto look = engine::New<net::UserAppearance>();
  // The prize is put on a copy, so the player's cached appearance is not changed by the preview.
  look->Copy(player.Appearance);
  look->ChangeByType(prize.EquipmentType, prize.SubType, prize.Id);
  m_Character->CreateCharacter(player.Gender, look);
  m_Character->ShowPart(prize.SubType);
}

}  // namespace ui
