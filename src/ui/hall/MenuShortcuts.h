#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace ui {

// Stands for a button of the side menu where that is not shown, and is locked with it.
class MenuShortcut : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnButtonClick;  // in place of what the menu's button does

  void Open();
  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog))
  OPERATIONS(&MenuShortcut::Open)

 protected:
  explicit MenuShortcut(MenuButton button) : m_Button(button) {}

 private:
  MenuButton m_Button;
};

class VornLayerCharacterCustomizeButton : public MenuShortcut {
 public:
  VornLayerCharacterCustomizeButton() : MenuShortcut(MenuButton::FittingRoom) {}
};

class VornLayerCardButton : public MenuShortcut {
 public:
  VornLayerCardButton() : MenuShortcut(MenuButton::FittingRoom) {}
};

class VornLayerHallInventoryButton : public MenuShortcut {
 public:
  VornLayerHallInventoryButton() : MenuShortcut(MenuButton::HallInventory) {}
};

class VornLayerClassroomButton : public MenuShortcut {
 public:
  VornLayerClassroomButton() : MenuShortcut(MenuButton::ClassRoom) {}
};

class VornLayerMailboxButton : public MenuShortcut {
 public:
  VornLayerMailboxButton() : MenuShortcut(MenuButton::Mailbox) {}
};

}  // namespace ui
