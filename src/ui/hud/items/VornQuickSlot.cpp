/*
 * Connects the quick slot buttons, the worn equipment and the money display to the inventory of
 * the local player. Setup must come first, because it stores the inventory and subscribes to its
 * events, which then drive the redraws. A drag is held in m_Lifted from the moment an item is
 * lifted until EndLift, and the drop handlers, the hold timer and the overlay in OnUpdate all
 * depend on it. Using and dropping are merely requested through m_OnUseItem and m_OnDrop; the
 * owner of the bar carries them out.
 */
#include "ui/hud/items/VornQuickSlot.h"

#include <cmath>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/items/QuickSlots.h"
#include "battle/client/items/VornCooldownManager.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "presentation/effects/ParticleEffect.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/buttons/CooldownUI.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemDragHandle.h"
#include "ui/widgets/items/ItemFacts.h"
#include "ui/widgets/items/UIDropEventListener.h"

namespace ui {

using battle::InventoryHelper;
using battle::client::QuickSlots;
using framework::SoundManager;
using framework::SoundType;

REGISTER_CLASS(VornQuickSlot, "Zarn.Vorn.Inventory.VornQuickSlot");
REGISTER_CLASS(PanelQuickSlot, "Zarn.Vorn.Inventory.PanelQuickSlot");
REGISTER_CLASS(VornLayerQuickSlot, "Zarn.Vorn.Layer.VornLayerQuickSlot");

void VornQuickSlot::Setup(battle::client::OwnInventory& inventory) {
  m_Inventory = &inventory;
  for (int index = 0; index < std::ssize(Buttons); ++index) Register(index);
  m_DropArea->SetOnDropCallback({this, &VornQuickSlot::Discard}, false);
  m_DropArea->m_OnPointerEnterCallback = [this] { OverDropArea(true); };
  m_DropArea->m_OnPointerExitCallback = [this] { OverDropArea(false); };

  inventory.OnChanged.Add(this, &VornQuickSlot::UpdateGrid);
  inventory.OnMoneyChanged.Add(this, &VornQuickSlot::UpdatePlayerCurrency);
  inventory.OnIncome.Add(this, &VornQuickSlot::GetMoney);
  inventory.Shortcuts().OnChanged.Add(this, &VornQuickSlot::UpdateQuickSlot);
  inventory.Shortcuts().OnRefilled.Add(
      this, [this](int index) { PlayParticle(index, Buttons.at(index)->RefillParticleName); });
  // The events report changes from here on, so the present state has to be shown once by hand.
  UpdatePlayerCurrency(inventory.Money());
  UpdateGrid();
}

void VornQuickSlot::Register(int index) {
  InteractiveItemButton& button = *Buttons[index]->Button;
  button.Setup(index);
  button.OnPointerClickMode = {this, &VornQuickSlot::OnQuickSlotUseItemPointerUp};
  button.OnPointerDragMode = {this, &VornQuickSlot::OnQuickSlotPointerDragUp};
  button.OnPointerDraging = {this, &VornQuickSlot::OnPointerDraging};
  button.OnPointerDragUp = {this, &VornQuickSlot::OnPointerDragUp};
  button.OnPointerDropUp = {this, &VornQuickSlot::OnQuickSlotPointerDropUp};
  button.OnPointerEndDrag = {this, &VornQuickSlot::EndLift};
  // The cooldown display knows the name of its effect but not its slot, so the index is captured
  // here.
  Buttons[index]->Cooldown->ParticleCallback = [this, index](const std::string& name) {
    PlayParticle(index, name);
  };
}

void VornQuickSlot::SetActiveUI(bool isActive) {
  for (const engine::Ref<BridgeUI>& slot : Buttons) SetShown(slot, isActive);
  if (isActive) UpdateGrid();
}

void VornQuickSlot::UpdateGrid() {
  // OnEnable can run before Setup, when there is no inventory yet. Changes that arrive while the
  // bar is disabled are skipped too, and OnEnable catches up on them.
  if (!m_Inventory || !IsActiveAndEnabled()) return;
  for (int index = 0; index < std::ssize(Buttons); ++index) UpdateQuickSlot(index);
  ShowEquipment();
}

void VornQuickSlot::UpdateQuickSlot(int index) {
  Buttons.at(index)->UpdateQuickSlot(m_Inventory->Shortcuts().At(index));
}

void VornQuickSlot::ShowEquipment() {
  using enum net::EquipmentSubType;
  // The order of this list must match the order of m_IconItems and m_IconEquipment, which are
  // filled by position: weapon is 0 and Special is 5.
  for (int index = 0; const auto place : {Weapon, UpperBody, LowerBody, Leg, Accessory, Special}) {
    const int32_t itemId = m_Inventory->EquippedId(place);
    const auto worn = itemId > 0 ? InventoryHelper::GetEquipment(itemId) : nullptr;
    engine::Image& frame = *m_IconItems.at(index);
    frame.Sprite = worn ? InventoryHelper::GetItemRaritySprite(worn->Rarity) : m_IconSprites;
    // The index moves on here, after the frame has been fetched, so that the icon and the frame
    // come from the same position.
    frame.Color = m_IconEquipment.at(index++)->Color = worn ? m_EquipColor : m_UnequipColor;
  }
}

void VornQuickSlot::UpdatePlayerCurrency(int32_t money) {
  m_MoneyText->Text = AmountText(money);
}

void VornQuickSlot::GetMoney(int32_t amount) {
  if (!IsActiveAndEnabled()) return;
  // The sign is written separately, so -250 becomes "- 250". The amount is widened to 64 bits
  // first, because the absolute value of the smallest int32_t does not fit into 32 bits.
  m_IncomeText->Text =
      engine::Format("{0} {1:n0}", amount < 0 ? "-" : "+", std::abs(int64_t(amount)));
  // The previous fade may have left the text transparent.
  m_IncomeText->Color.a = 1;
  SetShown(m_IncomeText, true);
  // A fade that is still running for an earlier amount would otherwise go on and hide the new one
  // too early.
  engine::Tween::StopAll(m_IncomeText);
  // The amount stays for 0.8 seconds, fades for 0.4 and is hidden after 1.2 in all.
  engine::Tween::Fade(m_IncomeText, 0, 0.4f).Delay(0.8f).OnDone([text = m_IncomeText] {
    SetShown(text, false);
  });
}

void VornQuickSlot::PlayParticle(int index, const std::string& name) {
  // The effect becomes a child of the slot, so a hidden slot gets none.
  if (!Buttons[index]->IsActiveAndEnabled()) return;
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::SkillEffect, name);
  if (!effect) return;
  effect->GetObject().SetParent(&Buttons[index]->GetObject(), false);
  effect->GetObject().SetLocalPosition({});
  effect->On();
}

// Chooses the overlay of each slot anew in every frame. The sign for dropping the stack takes
// precedence over the one for a busy character, and an empty slot gets neither.
void VornQuickSlot::OnUpdate() {
  if (!m_Inventory) return;
  const battle::CharacterRef self = battle::LocalCharacter();
  const bool isBusy = self && !self->IsReady();
  for (int index = 0; index < std::ssize(Buttons); ++index) {
    const Slot item = m_Inventory->Shortcuts().At(index);
    // The item is tested first, because an empty slot would equal m_Lifted while nothing is
    // lifted.
    if (item && item == m_Lifted && DropsWholeStack()) {
      ShowSprite(Buttons[index]->Alert, m_DropStackSprite);
    } else {
      ShowSprite(Buttons[index]->Alert, item && isBusy ? m_UnavailableSprite : nullptr);
    }
  }
}

void VornQuickSlot::OnDisable() {
  SetShown(m_IncomeText, false);
}

void VornQuickSlot::OnQuickSlotUseItemPointerUp(int index) {
  const Slot item = m_Inventory->Shortcuts().At(index);
  if (!item) return m_Inventory->Shortcuts().PutOffRefill();
  auto& cooldowns = battle::client::VornCooldownManager::I();
  // During a cooldown the tap is ignored. Sound and effect are left to ShowUse, which is called
  // separately for the requested item.
  if (cooldowns.GetCurrentItemCooldownById(item->ItemId) <= 0) m_OnUseItem(item);
}

// An item that is in no quick slot has no place for the effect, so it gets no sound either.
void VornQuickSlot::ShowUse(const Slot& item) {
  const int index = m_Inventory->Shortcuts().GetQuickSlotId(item);
  if (index < 0) return;
  SoundManager::PlayOneShot(SoundType::SoundEffect, m_UseItemSound);
  PlayParticle(index, Buttons[index]->ConfirmParticleName);
}

void VornQuickSlot::OnQuickSlotPointerDragUp(int index, engine::Vector2 position) {
  const Slot item = m_Inventory->Shortcuts().At(index);
  const auto description = item ? InventoryHelper::GetData(*item) : nullptr;
  // Without data there is nothing to show at the finger, so the item is not lifted.
  if (!description) return;
  m_Lifted = item;
  m_ItemImageDrag->SetActive(true);
  m_ItemImageDrag->Setup(description->Name, description->Description, IconOf(*description),
                         position);
  SetShown(m_DropArea, true);
  Buttons[index]->HoverState(true);
}

void VornQuickSlot::OnPointerDraging(engine::Vector2 position) {
  // Tells OnPointerDragUp that this was a real drag and not just a long press.
  m_HasMoved = true;
  m_ItemImageDrag->MoveTo(position);
}

// If the finger has moved, the drop event that may follow still needs the item.
void VornQuickSlot::OnPointerDragUp() {
  if (!m_HasMoved) EndLift();
}

// Handles the release over a slot. The lifted item is looked up again, since it may have left the
// quick slots during the drag. Over its own slot it is discarded; over another one it is moved
// there, and the sound is played if the outcome is Replaced.
void VornQuickSlot::OnQuickSlotPointerDropUp(int targetIndex) {
  QuickSlots& shortcuts = m_Inventory->Shortcuts();
  const int lifted = shortcuts.GetQuickSlotId(m_Lifted);
  if (lifted < 0) return;
  if (lifted == targetIndex) return Discard();
  if (shortcuts.SortQuickSlot(targetIndex, m_Lifted) == QuickSlots::Outcome::Replaced) {
    SoundManager::PlayOneShot(SoundType::SoundEffect, m_SwapItemSound);
  }
}

// Entering starts the hold time and leaving clears it, so two short visits do not add up.
void VornQuickSlot::OverDropArea(bool isOver) {
  SetShown(m_ItemImageDrag->DropItemMessage, isOver);
  m_OverDropAreaSince = isOver ? std::optional(engine::Time::UnscaledNow()) : std::nullopt;
}

bool VornQuickSlot::DropsWholeStack() const {
  return m_OverDropAreaSince && engine::Time::UnscaledNow() - *m_OverDropAreaSince >=
                                    data::GameConfigModel::I().DropStackTime;
}

void VornQuickSlot::Discard() {
  // The item may have been used up or removed while it was held, so the backpack is asked before
  // the request goes out.
  if (m_Inventory->BackpackItemList.Contains(m_Lifted))
    m_OnDrop(m_Lifted, DropsWholeStack() ? 0 : 1);
}

void VornQuickSlot::EndLift() {
  // Both OnPointerDragUp and OnPointerEndDrag lead here. The first call takes the item out of
  // m_Lifted, and a further one finds null and does nothing.
  if (!std::exchange(m_Lifted, nullptr)) return;
  m_HasMoved = false;
  // Also clears the hold time, so the next lift does not start with an old one.
  OverDropArea(false);
  m_ItemImageDrag->SetActive(false);
  SetShown(m_DropArea, false);
  for (const engine::Ref<BridgeUI>& slot : Buttons) slot->HoverState(false);
}

}  // namespace ui
