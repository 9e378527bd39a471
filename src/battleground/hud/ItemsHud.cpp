/*
 * Joins the player's inventory and the loot nearby to the HUD. Actions in the quick slots and the
 * backpack go to m_Requests, and the inventory's events come back as toasts, chat lines, a sound
 * and an animation. The drop list and the search button follow events of VornSpawnManager instead.
 * Connect links the other parts of the HUD, AddScreens supplies the screens, and Update advances
 * the inventory before the requests. BackpackOpen in HudVisibility is shared state that must match
 * whether the backpack is showing.
 */
#include "battleground/hud/ItemsHud.h"

#include <string_view>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "battleground/MatchCharacters.h"
#include "battleground/hud/ControlsHud.h"
#include "battleground/hud/HudVisibility.h"
#include "battleground/hud/MapHud.h"
#include "battleground/hud/NoticesHud.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/AnimationType.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Shared.h"
#include "engine/text/Format.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/layers/ScreenSet.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/hud/controls/VornLayerInteract.h"
#include "ui/hud/items/NearbyButtons.h"
#include "ui/hud/items/VornInventory.h"
#include "ui/hud/items/VornLayerDropList.h"
#include "ui/hud/items/VornLayerInventory.h"
#include "ui/hud/items/VornQuickSlot.h"
#include "ui/hud/notices/VornLayerChat.h"
#include "ui/widgets/Amounts.h"

namespace battleground {

using battle::VornSpawnerSystem;
using battle::client::ItemRequests;
using battle::client::VornSpawnManager;
using battle::client::VornSpawnObject;
using data::LocalizeSystem;
using framework::Hidden;

namespace {

// The drop list hides under all four windows, but a box can still be opened with the backpack, the
// shop or the character page open.
constexpr uint32_t CannotLoot = NotInControl | KnockedDown | WindowOpen | HudHidden;
constexpr uint32_t CannotOpen = NotInControl | KnockedDown | FullMapOpen;

std::string White(const std::string& text) {
  return ui::VornLayerChat::TagColor(text, "ffffff");
}

std::string NameOf(const net::SlotData& item) {
  const auto description = battle::InventoryHelper::GetData(item);
  return description ? description->Name : "";
}

}  // namespace

ItemsHud::ItemsHud(battle::client::OwnInventory& inventory, HudVisibility& visibility)
    : m_Inventory(inventory), m_Visibility(visibility), m_Requests(inventory) {
  inventory.OnRefused.Add(this, &ItemsHud::OnRefused);
  inventory.OnPickedUp.Add(this, &ItemsHud::OnPickedUp);
  inventory.OnUsed.Add(this, &ItemsHud::OnUsed);
  m_Requests.OnTimedUse.Add(this, [this] {
    CloseBackpack();  // It would cover the countdown.
    OnInteraction();
  });
  visibility.OnChanged.Add(this, &ItemsHud::OnHudStateChanged);
}

void ItemsHud::Connect(ControlsHud& controls, NoticesHud& notices, MatchCharacters& characters) {
  OnToast.Add(&notices, &NoticesHud::Toast);
  OnChatLog.Add(&notices, &NoticesHud::OnChatLog);
  OnInteraction.Add(&controls, &ControlsHud::StandStill);
  // Looks up the interact screen at the time of the call, because it may be bound after Connect.
  // Without the screen, there is no countdown to report.
  m_Requests.SecondsBusy = [&controls] {
    const auto countdown = controls.LayerInteract();
    return countdown ? countdown->SecondsLeft() : std::nullopt;
  };
  controls.OnBackpackClick.Add(this, &ItemsHud::OpenBackpack);
  characters.OnFollowed.Add(this, &ItemsHud::Follow);
  m_Inventory.OnChanged.Add(&controls, [this, &controls] {
    controls.UpdateBackpackItemCount(m_Inventory.BackpackItemList.Count(), m_Inventory.Capacity());
  });
}

void ItemsHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerDropList", Hidden, *this, &ItemsHud::BindDropList);
  screens.Add("BattleGround/VornLayerSearchItem", Hidden, *this, &ItemsHud::BindSearchButton);
  screens.Add("BattleGround/VornLayerQuickSlot", Hidden, *this, &ItemsHud::BindQuickSlots);
  screens.Add("BattleGround/VornLayerInventory", Hidden, *this, &ItemsHud::BindBackpack);
}

void ItemsHud::Update() {
  m_Inventory.Update();
  m_Requests.Update();
}

void ItemsHud::BindQuickSlots(ui::VornLayerQuickSlot& screen) {
  m_LayerQuickSlot = &screen;
  ui::VornQuickSlot& bar = *screen.m_QuickSlot;
  bar.Setup(m_Inventory);
  bar.m_OnUseItem = {&m_Requests, &ItemRequests::OnInventoryUseItem};
  bar.m_OnDrop = {&m_Requests, &ItemRequests::OnInventoryDropItem};
  m_Requests.OnUse.Add(&bar, &ui::VornQuickSlot::ShowUse);
  m_Visibility.ShowUnless(screen, NotInControl | Sparring | Practising | BackpackOpen | ShopOpen |
                                      CharacterInfoOpen | HudHidden);
}

void ItemsHud::BindBackpack(ui::VornLayerInventory& screen) {
  m_LayerInventory = &screen;
  screen.SetSystem(m_Inventory);
  const engine::Ref requests(&m_Requests);
  ui::VornInventory& page = *screen.Inventory;
  page.m_OnUseItem = {&m_Requests, &ItemRequests::OnInventoryUseItem};
  page.m_OnDrop = {&m_Requests, &ItemRequests::OnInventoryDropItem};
  page.m_OnSortItem = {&m_Requests, &ItemRequests::OnInventorySortItem};
  page.m_OnEquip = [requests](const auto& item, int, int) { requests->OnInventoryEquipItem(item); };
  page.m_OnUnEquip = [requests](const auto& item, int) { requests->OnInventoryUnEquipItem(item); };
  // A full backpack noticed by the page gives the same toast as a refusal reported by the
  // inventory.
  page.OnBackpackFull = [self = engine::Ref(this)] {
    self->OnRefused(net::InventoryResponseCode::InventoryFull);
  };
  // However the backpack closes, the state must end with it, or the quick slots and the skill
  // buttons would stay hidden. Example: KnockedDown makes the rule below hide the screen, this
  // handler clears BackpackOpen, and Set runs again inside the first call.
  screen.OnDialogHide = [self = engine::Ref(this)] {
    if (self) self->m_Visibility.Set(BackpackOpen, false);
  };
  m_Visibility.HideOn(screen, NotInControl | KnockedDown | CharacterInfoOpen | HudHidden);
}

void ItemsHud::BindDropList(ui::VornLayerDropList& list) {
  m_LayerDropList = &list;
  list.Setup(m_Inventory, framework::Settings()->Data);
  VornSpawnManager& spawns = VornSpawnManager::I();
  list.m_LootItemCallback.Add(&spawns, &VornSpawnManager::LootItemRequest);

  spawns.OnOpenBag.Add(&list, [&list] { list.ShowIfFilled(); });
  spawns.OnSearchItems.Add(&list, [&list](const auto& items) {
    list.Generate(items);
    list.ShowIfFilled();
  });
  spawns.OnTriggerToSearchItem.Add(&list, [&list](VornSpawnObject& item) {
    list.Generate(*item.Data());
    list.ShowIfFilled();
  });
  // An item that goes out of reach and an item that is looted leave the list in the same way,
  // found by the id of the object and that of the item.
  spawns.OnRemoveNearItem.Add(
      &list, [&list](VornSpawnObject& item) { list.LootItem(item.UID(), item.Data()->ID); });
  spawns.OnLootItem.Add(
      &list, [&list](int32_t uid, int32_t itemId, auto, auto) { list.LootItem(uid, itemId); });
  // Leaving a bag takes off the entries of that bag; the others stay.
  spawns.OnTriggerExitBox.Add(&list,
                              [&list](VornSpawnObject& bag) { list.RemoveItemsOf(bag.UID()); });
  spawns.OnRemoveAllNearItems.Add(&list, [&list] { list.RemoveItems(); });
}

void ItemsHud::BindSearchButton(ui::VornLayerSearchItem& button) {
  m_LayerSearchItem = &button;
  VornSpawnManager& spawns = VornSpawnManager::I();
  spawns.OnEmptyNearBoxAndShop.Add(&button, [&button] { button.DialogHide(); });
  spawns.OnTriggerExitBox.Add(&button, [&button](VornSpawnObject&) { button.DialogHide(); });
  spawns.OnTriggerToOpenBox.Add(&button, [this, &button](VornSpawnObject& box, const auto& open) {
    // A box is ignored while opening is impossible. A visible button also keeps its present box
    // unless IsNearer accepts the new one, so that two boxes close together do not compete for it.
    if (m_Visibility.IsAny(CannotOpen) || (button.IsVisible() && !button.IsNearer(box))) return;
    button.SetOnOpen(box, open);
    button.DialogShow();
  });
  spawns.OnBoxRequested.Add(this, [this](VornSpawnObject& box) {
    // A box with a delay makes the character stand still, as walking would interrupt the opening.
    // With a DelayTime of 0 there is no wait to protect, and the stick stays free. The box must
    // have a reward entry.
    if (VornSpawnerSystem::LoadReward(box.Data()->ID)->DelayTime > 0) OnInteraction();
  });
  spawns.OnStartOpeningBox.Add(&button, [&button](int32_t userId, float) {
    // Other users open boxes too, and that must not hide this player's button.
    if (userId == data::UserCache()->UserId()) button.DialogHide();
  });
  spawns.OnFinishOpeningBox.Add(&button, [&button](int32_t uid) {
    VornSpawnManager::I().OnUserOpenBox(uid);
    button.DialogHide();
  });
  m_Visibility.HideOn(button, CannotOpen);
}

void ItemsHud::LootByHand() {
  // Changes the HUD's own settings object, so the saved preferences stay as they are. The drop
  // list must be bound already.
  m_ByHand.WeaponPickupType = m_ByHand.EquipmentPickupType = m_ByHand.ConsumablePickupType =
      framework::PickUpType::Manual;
  m_LayerDropList->SetSettings(m_ByHand);
  m_LayerDropList->HideButtons();
}

void ItemsHud::OpenBackpack() {
  // HideOn acts when a state changes, so a backpack opened while one of these states already holds
  // would stay on the display until the next change. This check prevents that.
  if (!m_LayerInventory || m_Visibility.IsAny(NotInControl | KnockedDown)) return;
  m_Visibility.Set(BackpackOpen, true);
  m_LayerInventory->OpenBackpackItem();
}

void ItemsHud::CloseBackpack() {
  // The handler set in BindBackpack then clears BackpackOpen.
  if (m_LayerInventory) m_LayerInventory->DialogHide();
}

void ItemsHud::Follow(battle::VornActorCharacter& actor) {
  // Removing first keeps a single handler for the event when the same character is followed again;
  // otherwise the toast below would appear twice.
  actor.OnApplyDamage.RemoveAll(this);
  actor.OnApplyDamage.Add(this, &ItemsHud::CloseBackpack);
  actor.OnInvalidTarget.RemoveAll(this);
  actor.OnInvalidTarget.Add(this, [this] {
    // The usual notice is hidden then.
    if (m_Visibility.IsAny(BackpackOpen)) OnToast(LocalizeSystem::Get("HUD_NO_TARGET"));
  });
  actor.OnHitPoint.RemoveAll(this);
  actor.OnHitPoint.Add(this, [this](float) {
    if (m_Visibility.IsAny(BackpackOpen)) m_LayerInventory->Inventory->ShowOwnStatistics();
  });
  actor.OnCancelInteract.RemoveAll(this);
  actor.OnCancelInteract.Add(this, [] { VornSpawnManager::I().CancelInteract(); });
}

void ItemsHud::OnHudStateChanged() {
  if (m_LayerDropList) m_LayerDropList->SetForceHide(m_Visibility.IsAny(CannotLoot));
  const bool isKnockedDown = m_Visibility.IsAny(KnockedDown);
  // The drop list is updated on each change, the rest just when KnockedDown flips. Disable
  // therefore runs both when the player goes down and when they get up, but not on unrelated
  // changes such as opening the shop.
  if (std::exchange(m_IsKnockedDown, isKnockedDown) == isKnockedDown) return;
  if (m_LayerQuickSlot) m_LayerQuickSlot->m_QuickSlot->SetActiveUI(!isKnockedDown);
  VornSpawnManager::I().Disable();
}

void ItemsHud::OnRefused(net::InventoryResponseCode code) {
  OnToast(LocalizeSystem::Get(code == net::InventoryResponseCode::InventoryFull ? "INVENTORY_FULL"
                                                                                : "ERROR"));
}

void ItemsHud::OnPickedUp(const net::SlotData& item, int formerQuantity) {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::Collect);
  const std::string received = LocalizeSystem::Get("RECEIVED");
  const std::string quantity = White(ui::CountText(item.Quantity));
  // Quantity is the new total. A stack that grows from 30 to 50 arrives with formerQuantity 30 and
  // Quantity 50, and both numbers are reported; with a formerQuantity of 0 the line gives the
  // quantity alone.
  if (formerQuantity > 0) {
    OnChatLog(engine::Format("<color=#ffc53f>{0} {1} {2} {3} {4} {5}</color>", received,
                             White(NameOf(item)), LocalizeSystem::Get("FROM"),
                             White(ui::CountText(formerQuantity)), LocalizeSystem::Get("TO"),
                             quantity));
    // A stack that grew gets the sound and the chat line, but not the animation below.
    return;
  }
  OnChatLog(engine::Format("<color=#ffc53f>{0} {1} {2}</color>", received, White(NameOf(item)),
                           quantity));
  // The local character can be missing, and materials are collected without the animation.
  const battle::CharacterRef self = battle::LocalCharacter();
  if (self && item.ItemType != net::ItemGroupType::Material)
    self->AC->SetTrigger(data::AnimationType::Collect);
}

void ItemsHud::OnUsed(const net::SlotData& item) {
  OnChatLog(engine::Format(
      "{0} {1}", ui::VornLayerChat::TagColor(LocalizeSystem::Get("YOU_HAVE_USED"), "ffc53f"),
      NameOf(item)));
}

}  // namespace battleground
