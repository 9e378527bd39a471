#pragma once

#include <map>

#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Animator;
class Button;
class RectTransform;
}  // namespace engine

namespace ui {

// The features that an account can unlock, with the lobby's numbers.
ENUM(FeatureType, int32_t, Party = 1, Quest, Play, Chat, GameMode, Shop, Classroom, Character,
     Inventory, FirstTopUp, Sale, Arcana, Forge, MailBox, SchoolPass, Event, Ranking, Training,
     StudentBook, MarketPlace, Gacha);

// The buttons of the side menu. In the template, each has the name of its member: "MailboxButton".
ENUM(MenuButton, int32_t, Shop, HallInventory, FittingRoom, ClassRoom, Emote, Gesture, QuickMessage,
     Friends, Assignment, Attenedent, SchoolPass, Ranking, StudentBook, PracticeRoom, Setting,
     Gacha, Mailbox, Forge, Arcana, MarketPlace);

// The hall's side menu. It has a button for each unlocked feature, most of them in a sub-menu, with
// marks for news and warnings for full inventories.
class VornLayerCommunityHallActivityPanel : public framework::ZarnBaseDialog {
 public:
  // For features whose controls are on other screens.
  engine::Callback<FeatureType, bool> OnLockOtherLayer;
  // A button was pressed whose feature the configuration keeps off.
  engine::Callback<> OnSwitchedOffButton;

  // Sets the action of the button, and replaces the previous one.
  void Claim(MenuButton button, engine::Callback<> action) { m_Actions[button] = action; }
  void Press(MenuButton button);
  void ToggleRightPanel();
  // Shows or hides the panel for quests. The panel and its button are hidden at first.
  void ToggleLeftPanel();
  void SetActiveExpressionButton(bool isActive);
  // If it is false, an open sub-menu can still be closed.
  void SetInteractableButton(bool isInteractable);
  // The backpack has a lock until the hall calls this, when the account is loaded.
  void OnLoadSetLocked();

  // Also switches the notice that replaces the badge while the menu is not shown.
  void SetActiveMailBadge(bool isActive);
  void SetActiveFriendBadge(bool isActive) { SetBadge(MenuButton::Friends, isActive); }
  void SetActiveAssignmentBadge(bool isActive) { SetBadge(MenuButton::Assignment, isActive); }
  void SetActiveStudentBookBadge(bool isActive) { SetBadge(MenuButton::StudentBook, isActive); }
  void OnSetInventoryWarning(bool isFull) { m_WarningInventory->SetActive(isFull); }
  void OnSetFittingRoomWarning(bool isFull) { m_WarningFittingRoom->SetActive(isFull); }

  bool IsUnlocked(MenuButton button) const;
  // Locks every feature that is not in the list. The list may be none.
  void UnlockFeature(const engine::List<int32_t>& unlockedFeatureList);
  // Only unlocks the features in the list.
  void OpenFeatureUI(const engine::List<int32_t>& featureList);
  void SetLockFeature(FeatureType feature, bool isUnlocked);

  void OnCreate() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_SubMenuButton, m_SubMenuPanel, m_SubMenuRect, m_SubMenuContent,
         m_MoreBadge, m_ExpressionButtons, m_LockObject, m_WarningInventory, m_WarningFittingRoom,
         m_LeftPanelAnimator)
  using Self = VornLayerCommunityHallActivityPanel;
  OPERATIONS(&Self::Press, &Self::ToggleRightPanel, &Self::ToggleLeftPanel)

 private:
  engine::Object& ButtonOf(MenuButton button) const;
  void SetBadge(MenuButton button, bool isActive);
  void UpdateMoreBadge();
  void SetSubPanelHeight();

  std::map<MenuButton, engine::Ref<engine::Button>> m_Buttons;
  engine::Ref<engine::Button> m_SubMenuButton;
  engine::Ref<engine::Object> m_SubMenuPanel;
  engine::Ref<engine::RectTransform> m_SubMenuRect;
  engine::Ref<engine::Object> m_SubMenuContent;
  engine::Ref<engine::Object> m_MoreBadge;
  engine::Ref<engine::Object> m_ExpressionButtons;
  engine::Ref<engine::Object> m_LockObject;
  engine::Ref<engine::Object> m_WarningInventory;
  engine::Ref<engine::Object> m_WarningFittingRoom;
  engine::Ref<engine::Animator> m_LeftPanelAnimator;
  bool m_IsLeftSlideIn = false;
  std::map<MenuButton, engine::Callback<>> m_Actions;
};

}  // namespace ui
