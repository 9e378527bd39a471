#pragma once

#include "ui/wardrobe/Wardrobe.h"
#include "ui/widgets/items/IVornInventory.h"

namespace ui {

// Base of the fashion page and the card page: a backpack, and a cell for each part of the body with
// what the selected class wears there. The page only reports the player's actions. The owner must
// inform it when the class has put something on or taken it off.
class WornPage : public IVornInventory {
 public:
  // Keeps a reference to the wardrobe.
  void Init(Wardrobe& wardrobe);
  // Shows the page with its first item selected.
  void Open();
  // Updates the page if it is open. Call it when the player's items or the selected class have
  // changed. The same item stays selected, in the backpack or on the body.
  void Refresh();
  // Call it after Refresh when another class was selected, or the selected item was taken off.
  void SelectFirst();

  FIELDS(BASE(IVornInventory), m_InfoCell, m_TypeToggle, m_EmptyText)

 protected:
  struct Pocket {
    Slots Items;
    int UnlockSlot = 0;
    int MaxSlot = 0;
  };

  virtual Pocket GetPocket() const = 0;
  virtual const economy::Worn& WornItems() const = 0;
  virtual net::EquipmentPart GetEquipmentPart(int index) const = 0;

  // False for a short time after each change. The button has the opposite function then, and a
  // double tap must not undo the change.
  bool IsSettled() const;
  // None if nothing is worn there.
  Slot WornAt(int index) const;
  virtual void DrawWorn(int index);
  // The selected item, from the backpack or from the body. None if nothing is selected.
  Slot Selected() const;
  bool IsWornSelected() const { return m_EquipmentSelectedButtonIndex >= 0; }
  void ClearSelectedItem();

  void OnItemButtonPointerUp(int index) override;
  void OnEquipItemPointerUp(int index) override;
  void OnItemButtonPointerDragUp(int index, engine::Vector2 position) override;
  void OnEquipItemPointerDragUp(int index, engine::Vector2 position) override;
  void ShowItemInfo(int index, bool isEquipment) override;
  void OnClearUI() override;

  Wardrobe* m_Wardrobe = nullptr;
  double m_ChangedAt = -1;  // time of the last change that the lobby has accepted

 private:
  void ShowAction(const char* key, const char* shape) const;

  engine::Ref<BridgeUI> m_InfoCell;          // shows the selected item next to its name
  engine::Ref<engine::Object> m_TypeToggle;  // the filters; the first one lists everything
  engine::Ref<engine::Label> m_EmptyText;    // visible if nothing is listed
};

}  // namespace ui
