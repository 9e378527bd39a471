#pragma once

#include "ui/wardrobe/Wardrobe.h"
#include "ui/widgets/items/IVornInventory.h"

namespace ui {

// What the fashion page and the card page share: a backpack, and a cell for each part of the body
// that shows what the class on show wears there. The page only raises wishes; its owner tells it
// when the class has put something on or taken it off.
class WornPage : public IVornInventory {
 public:
  // The wardrobe must outlive the page.
  void Init(Wardrobe& wardrobe);
  // Shows the page as things are now, with its first item selected.
  void Open();
  // Draws an open page anew, after the belongings or the class on show have changed.
  void Refresh();

  FIELDS(BASE(IVornInventory), m_InfoCell)

 protected:
  struct Pocket {
    Slots Items;
    int UnlockSlot = 0;
    int MaxSlot = 0;
  };

  virtual Pocket GetPocket() const = 0;
  virtual const economy::Worn& WornItems() const = 0;
  virtual net::EquipmentPart GetEquipmentPart(int index) const = 0;

  // After a change the button stands for its opposite, which a hasty second tap does not mean.
  bool IsSettled() const;
  // None for an empty part.
  Slot WornAt(int index) const;
  virtual void DrawWorn(int index);
  // What the buttons are for: an item of the backpack or one that is worn; none if neither.
  Slot Selected() const;
  bool IsWornSelected() const { return m_EquipmentSelectedButtonIndex >= 0; }
  void ClearSelectedItem();

  void OnItemButtonPointerUp(int index) override;
  void OnEquipItemPointerUp(int index) override;
  void OnItemButtonPointerDragUp(int index, engine::Vector2 position) override;
  void OnEquipItemPointerDragUp(int index, engine::Vector2 position) override;
  void ShowItemInfo(int index, bool isEquipment) override;
  // A list that scrolls keeps its selection.
  void OnPointerClearUp() override {}

  Wardrobe* m_Wardrobe = nullptr;
  double m_ChangedAt = -1;  // When the lobby last agreed to a wish.

 private:
  void ShowAction(const char* key, const char* shape) const;

  engine::Ref<BridgeUI> m_InfoCell;  // shows the selected item beside its name
};

}  // namespace ui
