/*
 * Fills one item cell from the data of a slot. UpdateGridItem and UpdateQuickSlot both go through
 * ShowItem, which looks up the item's description, sets texts and marks, and asks for pictures
 * with callbacks made by Filling. A callback compares the cell's BridgeItem with the one it was
 * made for, so BridgeItem must be set before any picture is requested. ShowEmpty brings the cell
 * back to its empty look.
 */
#include "ui/widgets/items/BridgeUI.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/animation/Tween.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Easing.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/CooldownUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

using battle::InventoryHelper;
using net::ItemGroupType;

REGISTER_CLASS(BridgeUI, "Zarn.Vorn.Widget.BridgeUI");

void BridgeUI::UpdateGridItem(const net::SlotData& slot, const GridItemLook& look) {
  ShowItem(slot, look.Gender);
  SetItemLock(look.IsLocked);
  SetNew(look.IsNew);
  SetShown(QuantityTextMesh, slot.Quantity != 1);
  ShowQuickSlotId(-1);
}

void BridgeUI::ShowQuickSlotId(int index) {
  SetShown(Badge, index >= 0);
  SetShown(SlotInUsed, index >= 0);
  // Indices count from 0 but the label counts from 1, so index 0 reads 1.
  SetText(QuickSlotIdTextMesh, std::to_string(index + 1));
}

void BridgeUI::UpdateQuickSlot(const engine::Shared<net::SlotData>& slot) {
  if (!slot || slot->Quantity <= 0) {
    ShowEmpty();
    return;
  }
  ShowItem(*slot, net::CharacterGender::None);
  // Goes by the stack size and not by the quantity: the last piece of a stack of 10 still shows
  // its 1, which a grid cell would hide.
  SetShown(QuantityTextMesh, BridgeItem && BridgeItem->MaxStack > 1);
}

void BridgeUI::ShowItem(const net::SlotData& slot, net::CharacterGender gender) {
  BridgeItem = InventoryHelper::GetData(slot.ItemId, slot.ItemType);
  Button->IsDragable = true;
  SetShown(SlotRoot, true);
  SetShown(OriginalImage, false);
  SetText(QuantityTextMesh, AmountText(slot.Quantity));
  ShowExpiry(slot.ExpireDate);
  // Drops the previous item's picture, which would otherwise stay until the new one arrives, or
  // for good if there is no description.
  ShowSprite(ItemImage, nullptr);
  if (!BridgeItem) return;

  InventoryHelper::GetItemSpriteByGender(BridgeItem->AssetPath, gender, Filling(ItemImage));
  ShowFrame();
  // The total time is passed only while a cooldown is running; otherwise it is 0, as in ShowEmpty.
  if (Cooldown)
    Cooldown->SetCooldown(slot.Cooldown, slot.Cooldown > 0 ? BridgeItem->CooldownTime : 0);
}

// Needs a BridgeItem, which ShowItem has checked. The frames of both kinds are hidden first, since
// the cell may have shown a card before and now gets another kind of item.
void BridgeUI::ShowFrame() {
  const net::BridgeItem& item = *BridgeItem;
  SetShown(SlotRare, false);
  SetShown(EquipmentPartImage, false);
  ShowCardFrame(false);
  if (item.SlotType != ItemGroupType::Card) {
    InventoryHelper::GetItemRaritySprite(item.AssetPath, Filling(SlotRare), item.Rarity);
    return;
  }
  // A template without a CardFrame shows the card's rarity in SlotRare instead.
  InventoryHelper::GetCardRaritySprite(item.AssetPath, Filling(CardFrame ? CardFrame : SlotRare),
                                       item.Rarity);
  if (EquipmentPartImage) {
    InventoryHelper::GetCardPartSprite(item.AssetPath, Filling(EquipmentPartImage), item.SubType);
  }
}

// An ExpireDate of 0, or one already past, leaves no seconds, so neither mark is shown.
void BridgeUI::ShowExpiry(int64_t unixSeconds) {
  constexpr int64_t Year = 365 * 24 * 3600;
  const int64_t secondsLeft = unixSeconds - data::ServerTime();
  SetShown(RentalImage, secondsLeft > 0);
  SetShown(NotiIcon, secondsLeft >= Year);
}

std::function<void(engine::Shared<engine::Sprite>)> BridgeUI::Filling(
    engine::Ref<engine::Image> image) {
  return
      [self = engine::Ref(this), item = BridgeItem, image](engine::Shared<engine::Sprite> sprite) {
        // The cell may be gone when the picture arrives, so self is tested before it is used. A
        // picture requested for one item is dropped once the cell holds another.
        if (self && self->BridgeItem == item) ShowSprite(image, sprite);
      };
}

void BridgeUI::ClearGridItem() {
  Button->ResetAllEvent();
  ShowEmpty();
}

void BridgeUI::ShowEmpty() {
  // From here on, pictures still on their way for the former item no longer match in Filling and
  // cannot appear in the empty cell.
  BridgeItem = nullptr;
  Button->IsDragable = false;
  for (const auto& part : {SlotRoot, Badge, SlotInUsed, SlotSelected, SubClassBG, RentalImage,
                           NotiIcon, NewObject, ItemLock}) {
    SetShown(part, false);
  }
  for (const auto& image : {ItemImage, SlotRare, SubClassIcon, EquipmentPartImage}) {
    ShowSprite(image, nullptr);
  }
  SetShown(OriginalImage, true);
  SetShown(QuantityTextMesh, false);
  SetText(ItemUnlockLvlText, "");
  if (Cooldown) Cooldown->SetCooldown(0, 0);
}

void BridgeUI::Active(bool isActive) {
  SetShown(SlotRoot, isActive);
  if (isActive) {
    GetObject().SetAsFirstSibling();
  } else {
    GetObject().SetAsLastSibling();
  }
}

void BridgeUI::SetSelected(bool isSelected) {
  SetShown(SlotSelected, isSelected);
}

void BridgeUI::ActiveHighlight(bool isActive) {
  SetShown(HighLight, isActive);
}

void BridgeUI::SetItemLock(bool isLocked) {
  SetShown(ItemLock, isLocked);
}

void BridgeUI::SetItemUnLockText(int level) {
  SetText(ItemUnlockLvlText, engine::Format("{0} {1}", data::LocalizeSystem::Get("LV"), level));
}

void BridgeUI::SetNew(bool isNew) {
  SetShown(NewObject, isNew);
}

void BridgeUI::ChangeItemImage(const engine::Shared<engine::Sprite>& sprite) {
  ShowSprite(ItemImage, sprite);
}

void BridgeUI::SetCustomFrame(const engine::Shared<engine::Sprite>& sprite) {
  ShowSprite(SlotRare, sprite);
}

void BridgeUI::ShowCardFrame(bool isShown) {
  SetShown(CardFrame, isShown);
}

void BridgeUI::ShowSubClass() {
  const auto icon = BridgeItem ? SubClassSpriteOf(*BridgeItem) : nullptr;
  ShowSprite(SubClassIcon, icon);
  // The background follows the icon, so it is not left bare when the item has no sub-class
  // picture.
  SetShown(SubClassBG, bool(icon));
}

void BridgeUI::HoverState(bool isHovered) {
  // Only the alpha changes here, so the tint of the slot is kept. SetSlotColor replaces the whole
  // color, including this alpha.
  ItemImage->Color.a = isHovered ? 0.5f : 1;
  if (SlotBg) SlotBg->Color.a = isHovered ? 0.8f : 0.4f;
}

void BridgeUI::SetSlotColor(const engine::Color& color) {
  if (SlotBg) SlotBg->Color = color;
}

void BridgeUI::Bounce() {
  if (!IsActiveAndEnabled()) return;
  engine::Object& image = ItemImage->GetObject();
  // A second call within 0.3 seconds would otherwise leave two tweens scaling the same image.
  // EaseOutBack overshoots, so the image shrinks from 1.4 to slightly below 1 before it settles.
  engine::Tween::StopAll(&image);
  image.SetLocalScale(engine::Vector3::One * 1.4f);
  engine::Tween::Scale(&image, engine::Vector3::One, 0.3f).Ease(engine::Easing::EaseOutBack);
}

}  // namespace ui
