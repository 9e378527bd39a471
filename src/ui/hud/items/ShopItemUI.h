#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/SlotData.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class Object;
}  // namespace engine

namespace net {
struct BridgeItem;
}  // namespace net

namespace ui {

// The content of a row in the shop: a product, a stack of the backpack, or something worn.
struct ShopEntry {
  net::InventorySource SourceType = net::InventorySource::Shop;
  int32_t ItemId = -1;  // -1 for an empty row
  net::ItemGroupType ItemGroupType = net::ItemGroupType::Empty;
  int32_t Price = 0;       // price for buying or selling one unit
  int32_t ItemAmount = 0;  // stock of the product, or quantity of the stack
  std::string ItemName;
  std::string ItemInfo;
  engine::Shared<net::BridgeItem> Item;

  bool IsProduct() const { return SourceType == net::InventorySource::Shop; }
  bool IsSame(const ShopEntry& other) const {
    return SourceType == other.SourceType && ItemId == other.ItemId &&
           ItemGroupType == other.ItemGroupType;
  }
};

// A row in the shop. Only products have a name, a price and a sold-out mark.
class ShopItemUI : public engine::Component {
 public:
  net::EquipmentSubType Subtype = {};  // only for worn items
  engine::Callback<ShopItemUI&> OnTap;

  // The money determines whether a product is shown as affordable.
  void Setup(ShopEntry entry, int32_t money);
  void Clear() { Setup({}, 0); }
  const ShopEntry& Entry() const { return m_Entry; }
  bool CanBuy() const { return m_CanBuy; }
  void SetSelected(bool isSelected);
  void SetCartSlot(bool isCartSlot);
  void Validate();

  FIELDS(Subtype, Icon, Rarity, m_EmptyIcon, m_SubClassIcon, m_ItemAmountText, m_ItemPrice,
         m_ItemNameText, m_SelectedFrame, m_SoldOut, m_EnoughMoneyColors, m_CanvasGroup,
         CartSlotObject)
  OPERATIONS(&ShopItemUI::Validate)

 private:
  ShopEntry m_Entry;
  bool m_CanBuy = false;

  engine::Ref<engine::Image> Icon;
  engine::Ref<engine::Image> Rarity;
  engine::Ref<engine::Object> m_EmptyIcon;
  engine::Ref<engine::Image> m_SubClassIcon;
  engine::Ref<engine::Label> m_ItemAmountText;
  engine::Ref<engine::Label> m_ItemPrice;
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Object> m_SelectedFrame;
  engine::Ref<engine::Object> m_SoldOut;
  // For products that are too expensive, and for affordable ones.
  std::vector<engine::Color> m_EnoughMoneyColors;
  engine::Ref<engine::CanvasGroup> m_CanvasGroup;
  engine::Ref<engine::Object> CartSlotObject;
};

}  // namespace ui
