/*
 * Draws one shop row from a ShopEntry and works out whether it can be bought with the given money.
 * Setup stores the entry, which Validate later checks before it reports a tap. The same class
 * serves rows with and without price widgets.
 */
#include "ui/hud/items/ShopItemUI.h"

#include <utility>

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

REGISTER_CLASS(ShopItemUI, "Zarn.Vorn.Widget.ShopItemUI");

void ShopItemUI::Setup(ShopEntry entry, int32_t money) {
  m_Entry = std::move(entry);
  const net::BridgeItem* item = m_Entry.Item.Get();
  ShowSprite(Icon, item ? IconOf(*item) : nullptr);
  ShowSprite(Rarity, item ? FrameOf(*item) : nullptr);
  ShowSprite(m_SubClassIcon, item ? SubClassSpriteOf(*item) : nullptr);
  // An empty row shows its placeholder in place of the item's pictures.
  SetShown(m_EmptyIcon, item == nullptr);
  // A stock below 0 is unlimited.
  SetShown(m_ItemAmountText, item && m_Entry.SourceType != net::InventorySource::Equipment &&
                                 m_Entry.ItemAmount >= 0);
  SetText(m_ItemAmountText, AmountText(m_Entry.ItemAmount));
  SetSelected(false);

  // Only 0 means sold out, since negative stock is unlimited and passes this test.
  const bool isEnoughAmount = m_Entry.ItemAmount != 0;
  const bool isEnoughMoney = money >= m_Entry.Price;
  m_CanBuy = item && m_Entry.IsProduct() && isEnoughAmount && isEnoughMoney;
  // Rows without a price label end here. m_CanBuy is already set, so CanBuy answers for them too.
  if (!m_ItemPrice) return;
  m_ItemNameText->Text = m_Entry.ItemName;
  m_ItemPrice->Text = AmountText(m_Entry.Price);
  // Index 0 is the color for too expensive, index 1 for affordable.
  m_ItemPrice->Color = m_EnoughMoneyColors.at(isEnoughMoney ? 1 : 0);
  SetShown(m_ItemPrice, isEnoughAmount);
  m_SoldOut->SetActive(!isEnoughAmount);
  m_CanvasGroup->Alpha = m_CanBuy ? 1 : 0.7f;
}

void ShopItemUI::SetSelected(bool isSelected) {
  SetShown(m_SelectedFrame, isSelected);
}

void ShopItemUI::SetCartSlot(bool isCartSlot) {
  SetShown(CartSlotObject, isCartSlot);
}

void ShopItemUI::Validate() {
  // Taps on an empty row are not reported.
  if (m_Entry.Item) OnTap(*this);
}

}  // namespace ui
