#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace engine {
class AudioClip;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace net {
struct SlotData;
}  // namespace net

namespace ui {
class BridgeUI;
class ItemDragHandle;
class UIDropEventListener;
}  // namespace ui

namespace ui {

// The bar with the quick slots, the worn equipment and the money. A tap uses an item. Holding lifts
// it, to move it to another slot or to drop it. After a longer hold, the whole stack is dropped.
class VornQuickSlot : public engine::Component {
 public:
  using Slot = engine::Shared<net::SlotData>;

  std::vector<engine::Ref<BridgeUI>> Buttons;
  engine::Callback<Slot> m_OnUseItem;
  engine::Callback<Slot, int> m_OnDrop;  // quantity 0 means the whole stack

  // From now on the bar updates itself from the inventory.
  void Setup(battle::client::OwnInventory& inventory);
  // Shows or hides the slots.
  void SetActiveUI(bool isActive);
  // Plays the sound and the effect for an item whose use was requested.
  void ShowUse(const Slot& item);

  void OnEnable() override { UpdateGrid(); }
  void OnUpdate() override;
  void OnDisable() override;

  FIELDS(Buttons, m_MoneyText, m_IncomeText, m_IconEquipment, m_IconItems, m_DropArea,
         m_ItemImageDrag, m_SwapItemSound, m_UseItemSound, m_DropStackSprite, m_UnavailableSprite,
         m_IconSprites, m_UnequipColor, m_EquipColor)

 private:
  void Register(int index);
  void UpdateGrid();
  void UpdateQuickSlot(int index);
  void ShowEquipment();
  void UpdatePlayerCurrency(int32_t money);
  void GetMoney(int32_t amount);
  void PlayParticle(int index, const std::string& name);

  void OnQuickSlotUseItemPointerUp(int index);
  void OnQuickSlotPointerDragUp(int index, engine::Vector2 position);
  void OnQuickSlotPointerDropUp(int targetIndex);
  void OnPointerDraging(engine::Vector2 position);
  void OnPointerDragUp();
  void OverDropArea(bool isOver);
  bool DropsWholeStack() const;
  void Discard();
  void EndLift();

  engine::Ref<battle::client::OwnInventory> m_Inventory;
  Slot m_Lifted;
  bool m_HasMoved = false;
  std::optional<double> m_OverDropAreaSince;  // unscaled seconds

  engine::Ref<engine::Label> m_MoneyText;
  engine::Ref<engine::Label> m_IncomeText;
  // For weapon, upper body, lower body, legs, accessory and relic: an icon, and the frame of the
  // rarity.
  std::vector<engine::Ref<engine::Image>> m_IconEquipment;
  std::vector<engine::Ref<engine::Image>> m_IconItems;
  engine::Ref<UIDropEventListener> m_DropArea;
  engine::Ref<ItemDragHandle> m_ItemImageDrag;
  engine::Shared<engine::AudioClip> m_SwapItemSound;
  engine::Shared<engine::AudioClip> m_UseItemSound;
  engine::Shared<engine::Sprite> m_DropStackSprite;
  engine::Shared<engine::Sprite> m_UnavailableSprite;
  engine::Shared<engine::Sprite> m_IconSprites;  // frame of an empty slot
  engine::Color m_UnequipColor;
  engine::Color m_EquipColor = engine::Color::White;
};

// Quick slots that are only shown and cannot be used.
class PanelQuickSlot : public engine::Component {
 public:
  std::vector<engine::Ref<BridgeUI>> Buttons;
  FIELDS(Buttons)
};

// The screen with the bar.
class VornLayerQuickSlot : public framework::ZarnBaseDialog {
 public:
  engine::Ref<VornQuickSlot> m_QuickSlot;
  FIELDS(BASE(ZarnBaseDialog), m_QuickSlot)
};

}  // namespace ui
