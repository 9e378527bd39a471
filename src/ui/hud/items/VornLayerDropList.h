#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <set>

#include "battle/client/items/AutoLoot.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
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

// The loot within reach: what lies on the ground and what a searched container holds. A tap asks
// for an entry. While the list is open, what the player's settings want is asked for by itself.
// Two entries are the same when their uid and item id are.
class VornLayerDropList : public framework::ZarnBaseDialog {
 public:
  engine::Event<const net::SlotData&> m_LootItemCallback;
  engine::Callback<> m_OnCloseWindowCallback;  // Runs after the close button has emptied the list.

  // The settings must outlive the screen.
  void Setup(battle::client::OwnInventory& inventory,
             const battle::client::PickUpSettings& settings);
  void SetSettings(const battle::client::PickUpSettings& settings) { m_SettingData = &settings; }
  // For a list that is neither sorted nor closed by the player.
  void HideButtons();

  // Entries that the tables do not know are left out.
  void Generate(const engine::List<engine::Shared<net::ItemSearchResponse>>& found);
  void Generate(const net::SpawnData& onGround);
  // The screen hides with its last entry.
  void LootItem(int32_t uid, int32_t itemId);
  void RemoveItems();
  void RemoveItems(net::ZarnSpecialDropType type);

  // While forced, the screen stays hidden; afterwards it shows if it has entries.
  void SetForceHide(bool isForced);
  void ShowIfFilled();
  // Hides instead when it is forced to, the match is over or the own character is dead.
  void DialogShow() override;
  void OnUpdate() override;

  void OnItemClick(int uid);
  // Collapses or expands the list. Nothing is picked up by itself while it is collapsed.
  void ToggleDropList();
  // Puts the rarest entries first.
  void OnRecommendPointerUp();
  void OnCloseWindowButtonClick();

  FIELDS(BASE(ZarnBaseDialog), m_ItemTemplatePool, m_Container, m_ScrollRect, m_DropListPanel,
         m_ToggleIcon, RecommendSign, RecommendButton, CloseWindowButton)
  OPERATIONS(&VornLayerDropList::ToggleDropList, &VornLayerDropList::OnRecommendPointerUp,
             &VornLayerDropList::OnCloseWindowButtonClick)

 private:
  struct Entry {
    net::SlotData Loot;
    engine::Ref<LootCell> Cell;
    net::ItemRarity Rarity = {};
  };
  // The entry that is being waited for, or has been asked for and is not asked for again.
  struct Picking {
    engine::Ref<LootCell> Cell;
    float Waited = 0;
    bool IsRequested = false;
  };

  void Add(const net::SlotData& loot);
  void RemoveWhere(const std::function<bool(const net::SlotData&)>& isRemoved);
  void UpdateGrid();
  void SortItem();
  void FindItemForAutoLoot();
  void StopPicking();

  engine::Ref<battle::client::OwnInventory> m_Inventory;
  const battle::client::PickUpSettings* m_SettingData = nullptr;
  std::deque<Entry> m_Items;  // The oldest comes first.
  Picking m_Picking;
  // The ids of what the player has dropped, which is not taken back until it has left the list.
  std::set<int32_t> m_Discarded;
  bool m_HasChanged = false;  // entries or inventory, since the last search for a pick
  bool m_IsRecommend = false;
  bool m_ForceHide = false;

  engine::Ref<framework::VornObjectPool> m_ItemTemplatePool;
  engine::Ref<engine::Object> m_Container;
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  engine::Ref<engine::Object> m_DropListPanel;
  engine::Ref<engine::Object> m_ToggleIcon;  // an arrow, which is turned round
  engine::Ref<engine::Object> RecommendSign;
  engine::Ref<engine::Object> RecommendButton;
  engine::Ref<engine::Object> CloseWindowButton;
};

}  // namespace ui
