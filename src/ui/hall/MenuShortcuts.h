#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/hall/VornLayerCommunityHallActivityPanel.h"

namespace ui {

// Replaces a button of the side menu in places where the menu is not shown. Both are locked
// together.
class MenuShortcut : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnButtonClick;  // replaces the action of the menu's button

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
