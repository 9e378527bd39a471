#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "battle/client/items/AutoLoot.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/SlotData.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace engine {
class Object;
class ScrollRect;
}  // namespace engine

namespace framework {
class VornObjectPool;
}  // namespace framework

namespace net {
struct ItemSearchResponse;
struct SpawnData;
}  // namespace net

namespace ui {
class LootCell;
}  // namespace ui

namespace ui {

// The loot within reach: things on the ground, and the contents of a searched container. Tapping an
// entry requests it, and the key requests all that is a gain. While the list is open, items are
// also requested automatically, according to the player's settings. Two entries are the same if
// both uid and item id are equal.
class VornLayerDropList : public framework::ZarnBaseDialog {
 public:
  engine::Event<const net::SlotData&> m_LootItemCallback;

  // The screen keeps a reference to the settings.
  void Setup(battle::client::OwnInventory& inventory,
             const battle::client::PickUpSettings& settings);
  void SetSettings(const battle::client::PickUpSettings& settings) { m_SettingData = &settings; }
  // For lists that the player can neither sort nor close.
  void HideButtons();

  // Entries that are missing in the tables are left out.
  void Generate(const engine::List<engine::Shared<net::ItemSearchResponse>>& found);
  void Generate(const net::SpawnData& onGround);
  // Removes an entry. The screen is hidden after the last one.
  void LootItem(int32_t uid, int32_t itemId);
  void RemoveItems();
  void RemoveItemsOf(int32_t bagUid);

  // With true, the screen stays hidden. With false, it is shown if it has entries and the player
  // has not closed it.
  void SetForceHide(bool isForced);
  void ShowIfFilled();
  // Stays hidden if that was forced, the match is over, or the local character is dead.
  void DialogShow() override;
  void OnUpdate() override;

  void OnItemClick(int uid);
  // Requests what there is room for, and the best equipment for each place if it is better than
  // what is worn.
  void TakeGains();
  // Collapses or expands the list. Nothing is picked up automatically while it is collapsed.
  void ToggleDropList();
  // Sorts the list by rarity, the highest first.
  void OnRecommendPointerUp();
  // The list opens again, with all that is in reach, as soon as there is something new.
  void OnCloseWindowButtonClick();

  FIELDS(BASE(ZarnBaseDialog), m_ItemTemplatePool, m_Container, m_ScrollRect, m_DropListPanel,
         m_ToggleIcon, RecommendSign, RecommendButton, CloseWindowButton)
  OPERATIONS(&VornLayerDropList::ToggleDropList, &VornLayerDropList::OnRecommendPointerUp,
             &VornLayerDropList::OnCloseWindowButtonClick, &VornLayerDropList::TakeGains)

 private:
  struct Entry {
    net::SlotData Loot;
    engine::Ref<LootCell> Cell;
    net::ItemRarity Rarity = {};
    std::optional<net::EquipmentSubType> Place;  // where it is worn
    int Row = 0;
    double MovedAt = 0;  // when it came to where it is shown
    // The player has dropped it, or one like it. It is not picked up automatically.
    bool IsDiscarded = false;
  };
  // The entry that will be picked up next. It is requested until it has left the list.
  struct Picking {
    engine::Ref<LootCell> Cell;
    float Waited = 0;
  };

  void Add(const net::SlotData& loot);
  void RemoveWhere(const std::function<bool(const net::SlotData&)>& isRemoved);
  // The entries that pass the test, the oldest first. Of those for the same place, only the best.
  std::vector<const Entry*> Choose(const std::function<bool(const Entry&)>& isWanted) const;
  void OnDropped(int32_t itemId);
  void UpdateGrid();
  // The list does not move below a quick finger. Former entries leave their places empty until
  // nobody has touched the list for half a second, or nothing else is in view. An entry that has
  // just moved or appeared takes no tap, because the tap was meant for something else.
  void OnPress(int uid);
  bool IsTouched() const;
  void SortItem();
  void ScrollToTop();
  void FindItemForAutoLoot();
  void StopPicking();

  engine::Ref<battle::client::OwnInventory> m_Inventory;
  const battle::client::PickUpSettings* m_SettingData = nullptr;
  std::deque<Entry> m_Items;                  // the oldest first
  std::vector<engine::Ref<LootCell>> m_Gaps;  // empty places of former entries
  bool m_IsUntidy = false;
  double m_StillUntil = 0;
  Picking m_Picking;
  // By item id, until when a new entry is taken for what the player has dropped.
  std::map<int32_t, double> m_LandsUntil;
  bool m_IsRecommend = false;
  bool m_ForceHide = false;
  bool m_IsClosed = false;  // by the player

  engine::Ref<framework::VornObjectPool> m_ItemTemplatePool;
  engine::Ref<engine::Object> m_Container;
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Ref<engine::Object> m_DropListPanel;
  engine::Ref<engine::Object> m_ToggleIcon;  // an arrow that is rotated
  engine::Ref<engine::Object> RecommendSign;
  engine::Ref<engine::Object> RecommendButton;
  engine::Ref<engine::Object> CloseWindowButton;
};

}  // namespace ui
