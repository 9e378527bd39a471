/*
 * Runs the match shop as three columns of rows, filled from the offer and the inventory, with at
 * most one row selected across them. Init must come first; CreateShopItem then stores the usable
 * products and opens the screen. Later inventory events and stock updates lead to Redraw. Each
 * filled row holds a ShopEntry with its final price, which Select turns into the texts and buttons
 * of the confirmation panel. ConfirmButton reports the deal through a callback. m_Purchase
 * remembers the last product requested, so that the replacement pop-up can pass it on with the
 * player's answer.
 */
#include "ui/hud/items/VornLayerShop.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "framework/resources/VornObjectPool.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "ui/hud/items/ShopAlertUI.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

using battle::InventoryHelper;
using data::LocalizeSystem;
using net::InventorySource;
using net::ItemGroupType;

namespace {

bool IsTraded(ItemGroupType group) {
  return group == ItemGroupType::Item || battle::Backpack::IsWearable(group);
}

// Without a local character the rate is 0, which leaves the base price unchanged.
int32_t SellPriceOf(int32_t basePrice) {
  const battle::CharacterRef self = battle::LocalCharacter();
  return VornLayerShop::OverchargedPrice(basePrice, self ? self->Static().OverchargeRate : 0);
}

// The item is used without a null check, because CreateShopItem keeps only products that have
// table data.
ShopEntry EntryOf(const net::ShopDetail& product) {
  const battle::CharacterRef self = battle::LocalCharacter();
  const auto item = InventoryHelper::GetData(product.Id, product.ItemGroupType);
  return {.ItemId = product.Id,
          .ItemGroupType = product.ItemGroupType,
          .Price =
              VornLayerShop::DiscountedPrice(product.Price, self ? self->Static().DiscountRate : 0),
          .ItemAmount = product.CurrentAmount,
          // The server also sends a name, but in its own language.
          .ItemName = item->Name,
          .ItemInfo = item->Description,
          .Item = item};
}

// Empty slots, untraded groups and items without table data give an empty entry. Its Item is null,
// which Redraw takes as "nothing to select again".
ShopEntry EntryOf(const net::SlotData& slot, InventorySource source) {
  const auto item =
      slot.ItemId > 0 && IsTraded(slot.ItemType) ? InventoryHelper::GetData(slot) : nullptr;
  if (!item) return {};
  return {.SourceType = source,
          .ItemId = slot.ItemId,
          .ItemGroupType = slot.ItemType,
          .Price = SellPriceOf(item->SellPrice),
          .ItemAmount = slot.Quantity,
          .ItemName = item->Name,
          .ItemInfo = source == InventorySource::Backpack ? item->Info : item->Description,
          .Item = item};
}

}  // namespace

REGISTER_CLASS(VornLayerShop, "Zarn.Vorn.Layer.VornLayerShop");

// Rounds down, and a rate above 100 gives 0 instead of a negative price. For example, 250 at 25
// percent is 250 - 62.5 = 187.5, so 187. Keep the order of the operations: another order can round
// differently in single precision, and the floor can turn that into a whole unit.
int32_t VornLayerShop::DiscountedPrice(int32_t price, float discountRate) {
  return std::max(int32_t(std::floor(float(price) - discountRate / 100 * float(price))), 0);
}

// Also rounds down: 50 at 25 percent is 12.5 + 50 = 62.5, so 62.
int32_t VornLayerShop::OverchargedPrice(int32_t sellPrice, float overchargeRate) {
  return int32_t(std::floor(overchargeRate / 100 * float(sellPrice) + float(sellPrice)));
}

void VornLayerShop::Init(battle::client::OwnInventory& inventory) {
  m_Inventory = &inventory;
  inventory.OnChanged.Add(this, &VornLayerShop::Redraw);
  inventory.OnMoneyChanged.Add(this, [this](int32_t) { Redraw(); });
  // The equipment rows are fixed and get their handler once. Rows of the other two columns get
  // theirs in Resize.
  for (const auto& row : m_EquipmentList) row->OnTap = {this, &VornLayerShop::OnChooseItem};
}

void VornLayerShop::CreateShopItem(const engine::List<engine::Shared<net::ShopDetail>>& offer) {
  m_Offer.clear();
  for (const auto& product : offer) {
    if (!product || !IsTraded(product->ItemGroupType)) continue;
    if (InventoryHelper::GetData(product->Id, product->ItemGroupType)) m_Offer.push_back(product);
  }
  // Ids may repeat across item groups. The stable sort leaves such products in the order of the
  // offer.
  std::ranges::stable_sort(m_Offer, {}, [](const auto& product) { return product->Id; });
  // Has to precede Redraw, which returns early while the screen is hidden.
  DialogShow();
  m_ConditionPopup->SetActive(false);
  for (const auto& list : {m_ShopScrollRect, m_InventoryScrollRect})
    list->Content->SetAnchoredPosition({});
  Redraw();
  // Replaces whatever selection Redraw has just restored from before.
  Select(ElementAt(m_ShopList, 0));
}

void VornLayerShop::UpdateItemShop(const net::PlayerPurchaseItemResponse& response) {
  for (const auto& product : m_Offer) {
    // The id alone is not enough, because a product is identified by its id and group together.
    if (product->Id != response.ProductId || product->ItemGroupType != response.ItemGroupType)
      continue;
    product->CurrentAmount = response.CurrentAmount;
  }
  Redraw();
}

void VornLayerShop::Redraw() {
  if (!IsVisible()) return;
  // A copy, taken before the rows are filled again. Rows are reused by position, so after a sale
  // the same row may show the next item.
  const ShopEntry selected = CurrentItemSelected ? CurrentItemSelected->Entry() : ShopEntry();
  m_PlayerMoneyText->Text = AmountText(m_Inventory->Money());
  m_PlayerItemText->Text =
      engine::Format("{0}/{1}", m_Inventory->BackpackItemList.Count(), m_Inventory->Capacity());
  CreateProductWindows();
  CreateInventoryWindows();
  CreateEquipmentWindows();

  for (const Rows* rows : {&m_ShopList, &m_InventoryList, &m_EquipmentList}) {
    for (const auto& row : *rows) {
      // The first match wins, and the products are searched before the backpack and the equipment.
      if (selected.Item && row->Entry().IsSame(selected)) return Select(row);
    }
  }
  // Also takes the mark off the old row, which Resize may already have returned to the pool.
  Select(nullptr);
}

void VornLayerShop::CreateProductWindows() {
  Resize(m_ShopList, int(m_Offer.size()), *m_ItemShopTemplatePool, *m_ShopContainer);
  for (std::size_t i = 0; i < m_Offer.size(); ++i) {
    // The product rows get the player's money. The other columns pass 0, since CanBuy is asked
    // only about products.
    m_ShopList[i]->Setup(EntryOf(*m_Offer[i]), m_Inventory->Money());
  }
}

void VornLayerShop::CreateInventoryWindows() {
  const auto& stacks = m_Inventory->BackpackItemList;
  // An overfull backpack still shows every stack. With a capacity of 10, 7 stacks give 10 rows,
  // the last 3 of them empty, and 12 stacks give 12 rows.
  const int count = std::max(stacks.Count(), m_Inventory->Capacity());
  Resize(m_InventoryList, count, *m_ItemInventoryTemplatePool, *m_InventoryContainer);
  for (int i = 0; i < count; ++i) {
    ShopItemUI& row = *m_InventoryList[i];
    row.Setup(i < stacks.Count() ? EntryOf(*stacks[i], InventorySource::Backpack) : ShopEntry(), 0);
    // The cart slots are the last ones: with 10 rows and 4 cart slots, these are the rows with
    // index 6 to 9.
    row.SetCartSlot(i >= count - m_Inventory->CartSlots());
  }
}

// Each row names the subtype it shows, and the dictionary must hold a slot for it. A slot without
// an item gives an empty entry.
void VornLayerShop::CreateEquipmentWindows() {
  for (const auto& row : m_EquipmentList) {
    row->Setup(EntryOf(*m_Inventory->EquipmentItemDict[row->Subtype], InventorySource::Equipment),
               0);
  }
}

// Adds or removes rows only at the end. The remaining rows keep their old contents, so the caller
// must set up all of them afterwards.
void VornLayerShop::Resize(Rows& rows, int count, framework::VornObjectPool& pool,
                           engine::Object& container) {
  for (; std::ssize(rows) > count; rows.pop_back()) pool.Pool(&rows.back()->GetObject());
  while (std::ssize(rows) < count) {
    const auto row = rows.emplace_back(pool.GetObject<ShopItemUI>());
    row->GetObject().SetParent(&container, false);
    row->OnTap = {this, &VornLayerShop::OnChooseItem};
  }
}

// Tapping the selected row again clears the selection.
void VornLayerShop::OnChooseItem(ShopItemUI& row) {
  Select(CurrentItemSelected == &row ? nullptr : &row);
}

void VornLayerShop::Select(engine::Ref<ShopItemUI> row) {
  // The old mark goes first, so that selecting the same row again leaves it marked.
  if (CurrentItemSelected) CurrentItemSelected->SetSelected(false);
  CurrentItemSelected = row;
  m_TextBoxContainer->SetActive(bool(row));
  m_GuideText->SetActive(!row);
  // With no row, the guide text has replaced the panel and there is nothing to fill in.
  if (!row) return;
  row->SetSelected(true);
  m_ItemTitleText->Text = row->Entry().ItemName;
  m_ItemInfoText->Text = row->Entry().ItemInfo;
  ShowConfirmation(*row);
}

void VornLayerShop::ShowConfirmation(const ShopItemUI& row) {
  const ShopEntry& entry = row.Entry();
  m_AlertItemPopUp->Text = engine::Format(
      "{0} {1} X1", LocalizeSystem::Get(entry.IsProduct() ? "BUY" : "SELL"), entry.ItemName);
  m_AlertPricePopUp->Text = engine::Format("{0} {1:n0}g", LocalizeSystem::Get("FOR"), entry.Price);

  using enum net::TransactionState;
  // Worn or carried things are sold, consumables are bought, and equipment is bought and put on.
  // Only equipment on offer also shows m_GroupStow, which buys it without putting it on.
  const auto [group, state] = !entry.IsProduct() ? std::pair(m_GroupSell, Sell)
                              : entry.ItemGroupType == ItemGroupType::Item
                                  ? std::pair(m_GroupBuy2, Buy)
                                  : std::pair(m_GroupBuy1, BuyAndEquip);
  m_GroupStow->SetState(Buy, {this, &VornLayerShop::ConfirmButton});
  group->SetState(state, {this, &VornLayerShop::ConfirmButton});
  for (const auto& each : {m_GroupBuy1, m_GroupBuy2, m_GroupSell}) SetShown(each, each == group);
  SetShown(m_GroupStow, group == m_GroupBuy1);
  // Selling is possible for any selected entry, while both buy buttons depend on CanBuy.
  group->button->IsInteractable = m_GroupStow->button->IsInteractable =
      !entry.IsProduct() || row.CanBuy();
  m_GroupSell->button->SetCaption(LocalizeSystem::Get(
      entry.SourceType == InventorySource::Backpack ? "SELL" : "UNEQUIP_AND_SELL"));
}

void VornLayerShop::ConfirmButton(net::TransactionState state) {
  if (!CurrentItemSelected) return;
  // A copy, because a callback that changes the inventory can make Redraw fill this row with
  // something else.
  const ShopEntry entry = CurrentItemSelected->Entry();
  if (!entry.IsProduct()) {
    OnSell(entry);
  } else if (CurrentItemSelected->CanBuy()) {
    // Stored before the callback, so that it is already set if the answer opens the pop-up at
    // once.
    m_Purchase = entry;
    OnPurchase(entry, state);
  }
}

// Does not open the pop-up if the id is not that of known equipment. The price offered for the
// worn item is calculated as in the sell columns.
void VornLayerShop::CreateConditionPopup(int32_t equippedId, net::PurchaseState state) {
  m_CurrentEquipItem = InventoryHelper::GetEquipment(equippedId);
  if (!m_CurrentEquipItem) return;
  const auto item = InventoryHelper::GetData(equippedId, ItemGroupType::Equipment);
  ShowSprite(m_CurrentItemIcon, IconOf(*item));
  ShowSprite(m_CurrentItemRare, FrameOf(*item));
  m_CurrentItemText->Text = engine::Format(LocalizeSystem::Get("DROP_OR_SELL"), item->Name,
                                           AmountText(SellPriceOf(item->SellPrice)));

  const data::GameConfigModel& config = data::GameConfigModel::I();
  const bool isWeapon = item->SubType == net::EquipmentSubType::Weapon;
  // Keeping needs both a purchase that did not already drop the item and a config that allows
  // several of its kind. Weapons have their own setting. The result decides the caption here and
  // the callback in KeepOrDropItem.
  m_KeepsItem = state != net::PurchaseState::CompletedWithDropItem &&
                (isWeapon ? config.AllowMultipleWeapon : config.AllowMultipleEquipment);
  m_KeepOrDropItemButton->SetCaption(LocalizeSystem::Get(m_KeepsItem ? "KEEP_ITEM" : "DROP_ITEM"));
  m_ConditionPopup->SetActive(true);
}

void VornLayerShop::SellCondition() {
  // Hidden before the callback, so that a pop-up opened from within it stays visible.
  m_ConditionPopup->SetActive(false);
  OnSellCondition(*m_CurrentEquipItem, m_Purchase);
}

// Follows the choice stored with the caption, so the button does what it says even if the config
// has changed since.
void VornLayerShop::KeepOrDropItem() {
  m_ConditionPopup->SetActive(false);
  (m_KeepsItem ? OnKeepItem : OnDropItem)(m_Purchase);
}

}  // namespace ui
