#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace engine {
class Button;
class Image;
class Label;
class Object;
class Sprite;
}  // namespace engine

namespace net {
struct BridgeItem;
struct SlotData;
}  // namespace net

namespace ui {
class CooldownUI;
class InteractiveItemButton;
}  // namespace ui

namespace ui {

// How an item is shown, in addition to the data of its slot.
struct GridItemLook {
  bool IsLocked = false;
  bool IsNew = false;
  net::CharacterGender Gender = net::CharacterGender::None;
};

// An item cell in a grid, in a row of equipment or in the quick-slot bar. Its owner sets the
// content. A template may omit all parts except the button and the image of the item.
class BridgeUI : public engine::Component {
 public:
  engine::Ref<InteractiveItemButton> Button;
  engine::Ref<engine::Object> SlotRoot;  // parent of everything that shows the item
  engine::Ref<engine::Image> SlotBg;
  engine::Ref<engine::Image> OriginalImage;  // shown if the cell is empty
  engine::Ref<engine::Image> ItemImage;
  engine::Ref<engine::Image> SlotRare;
  engine::Ref<engine::Image> CardFrame;
  engine::Ref<engine::Image> EquipmentPartImage;
  engine::Ref<engine::Object> SubClassBG;
  engine::Ref<engine::Image> SubClassIcon;
  engine::Ref<engine::Label> QuantityTextMesh;
  engine::Ref<engine::Label> LabelText;
  engine::Ref<engine::Object> Badge;  // shows the number of the item's quick slot
  engine::Ref<engine::Label> QuickSlotIdTextMesh;
  engine::Ref<engine::Object> SlotInUsed;
  engine::Ref<engine::Object> SlotSelected;
  engine::Ref<engine::Object> HighLight;
  engine::Ref<engine::Object> ItemLock;
  engine::Ref<engine::Label> ItemUnlockLvlText;
  engine::Ref<engine::Object> RentalImage;
  engine::Ref<engine::Object> NotiIcon;
  engine::Ref<engine::Object> NewObject;
  engine::Ref<engine::Object> CartSlot;
  engine::Ref<engine::Button> SalvageItemCancelButton;
  engine::Ref<engine::Image> Alert;
  engine::Ref<CooldownUI> Cooldown;
  std::string ConfirmParticleName;
  std::string RefillParticleName;

  engine::Shared<net::BridgeItem> BridgeItem;  // description of the item; none if the cell is empty

  void UpdateGridItem(const net::SlotData& slot, const GridItemLook& look = {});
  // Shows the item in the simpler look of a quick slot. With none, the cell is emptied. The
  // callbacks of the button are kept.
  void UpdateQuickSlot(const engine::Shared<net::SlotData>& slot);
  // Empties the cell. After that, the button only accepts drops.
  void ClearGridItem();
  // Empties the cell, but keeps the callbacks of the button.
  void ShowEmpty();

  // True shows the item and moves it to the front of the grid. False hides it and moves it to the
  // end.
  void Active(bool isActive);
  // Shows the number of the item's quick slot; -1 for none.
  void ShowQuickSlotId(int index);
  void SetSelected(bool isSelected);
  void ActiveHighlight(bool isActive);
  void SetItemLock(bool isLocked);
  void SetItemUnLockText(int level);
  void SetNew(bool isNew);
  void ChangeItemImage(const engine::Shared<engine::Sprite>& sprite);
  void SetCustomFrame(const engine::Shared<engine::Sprite>& sprite);
  void ShowCardFrame(bool isShown);
  // Shows the badge of a weapon's sub-class, and hides it for other items.
  void ShowSubClass();
  // Darkens the cell while its item is being dragged.
  void HoverState(bool isHovered);
  void SetNormalSlotColor() { SetSlotColor(m_NormalSlotColor); }
  void SetCartSlotColor() { SetSlotColor(m_CartSlotColor); }
  void SetMaterialSlotColor() { SetSlotColor(m_MaterialSlotColor); }
  // Lets the item's image jump, for example when it is put on.
  void Bounce();

  FIELDS(Button, SlotRoot, SlotBg, OriginalImage, ItemImage, SlotRare, CardFrame,
         EquipmentPartImage, SubClassBG, SubClassIcon, QuantityTextMesh, LabelText, Badge,
         QuickSlotIdTextMesh, SlotInUsed, SlotSelected, HighLight, ItemLock, ItemUnlockLvlText,
         RentalImage, NotiIcon, NewObject, CartSlot, SalvageItemCancelButton, Alert, Cooldown,
         ConfirmParticleName, RefillParticleName, m_NormalSlotColor, m_CartSlotColor,
         m_MaterialSlotColor)

 private:
  void ShowItem(const net::SlotData& slot, net::CharacterGender gender);
  void ShowFrame();
  void ShowExpiry(int64_t unixSeconds);
  void SetSlotColor(const engine::Color& color);
  // Returns a callback for a picture that may be loaded later. It does nothing if the cell shows
  // another item by then.
  std::function<void(engine::Shared<engine::Sprite>)> Filling(engine::Ref<engine::Image> image);

  engine::Color m_NormalSlotColor = engine::Color::White;
  engine::Color m_CartSlotColor = engine::Color::White;
  engine::Color m_MaterialSlotColor = engine::Color::White;
};

}  // namespace ui
