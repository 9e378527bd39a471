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

// How a slot's item is to be shown, beyond what the slot itself says.
struct GridItemLook {
  bool IsLocked = false;
  bool IsNew = false;
  net::CharacterGender Gender = net::CharacterGender::None;
};

// One item cell of a grid, an equipment row or the quick-slot bar. Its owner fills it. A template
// may leave out every part but the button and the item's image.
class BridgeUI : public engine::Component {
 public:
  engine::Ref<InteractiveItemButton> Button;
  engine::Ref<engine::Object> SlotRoot;  // all that shows the item
  engine::Ref<engine::Image> SlotBg;
  engine::Ref<engine::Image> OriginalImage;  // what an empty cell shows
  engine::Ref<engine::Image> ItemImage;
  engine::Ref<engine::Image> SlotRare;
  engine::Ref<engine::Image> CardFrame;
  engine::Ref<engine::Image> EquipmentPartImage;
  engine::Ref<engine::Object> SubClassBG;
  engine::Ref<engine::Image> SubClassIcon;
  engine::Ref<engine::Label> QuantityTextMesh;
  engine::Ref<engine::Label> LabelText;
  engine::Ref<engine::Object> Badge;  // holds the number of the item's quick slot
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

  engine::Shared<net::BridgeItem> BridgeItem;  // describes the item that is shown; none if empty

  void UpdateGridItem(const net::SlotData& slot, const GridItemLook& look = {});
  // The plainer look of a quick slot; none empties it. The button keeps its callbacks.
  void UpdateQuickSlot(const engine::Shared<net::SlotData>& slot);
  // The button then only accepts drops.
  void ClearGridItem();
  // Empties the cell and leaves the button its callbacks.
  void ShowEmpty();

  bool ShowsItem() const;
  // Shows the item and moves to the front of the grid, or hides it and moves to the end.
  void Active(bool isActive);
  // Marks the item as being in a quick slot; -1 for none.
  void ShowQuickSlotId(int index);
  void SetSelected(bool isSelected);
  void ActiveHighlight(bool isActive);
  void SetItemLock(bool isLocked);
  void SetItemUnLockText(int level);
  void SetNew(bool isNew);
  void ChangeItemImage(const engine::Shared<engine::Sprite>& sprite);
  void SetCustomFrame(const engine::Shared<engine::Sprite>& sprite);
  void ShowCardFrame(bool isShown);
  // The badge of a weapon's sub-class; hidden for other items.
  void ShowSubClass();
  // Dims the cell while its item is lifted.
  void HoverState(bool isHovered);
  void SetNormalSlotColor() { SetSlotColor(m_NormalSlotColor); }
  void SetCartSlotColor() { SetSlotColor(m_CartSlotColor); }
  void SetMaterialSlotColor() { SetSlotColor(m_MaterialSlotColor); }
  // The item's image jumps, as when it is put on.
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
  // A callback for a picture that may arrive later. It does nothing once another item is shown.
  std::function<void(engine::Shared<engine::Sprite>)> Filling(engine::Ref<engine::Image> image);

  engine::Color m_NormalSlotColor = engine::Color::White;
  engine::Color m_CartSlotColor = engine::Color::White;
  engine::Color m_MaterialSlotColor = engine::Color::White;
};

}  // namespace ui
