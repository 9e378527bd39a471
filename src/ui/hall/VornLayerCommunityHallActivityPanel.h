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

// What an account can have unlocked, as the lobby numbers it.
ENUM(FeatureType, int32_t, Party = 1, Quest, Play, Chat, GameMode, Shop, Classroom, Character,
     Inventory, FirstTopUp, Sale, Arcana, Forge, MailBox, SchoolPass, Event, Ranking, Training,
     StudentBook, MarketPlace, Gacha);

// The buttons of the side menu. The template names each after its member: "MailboxButton".
ENUM(MenuButton, int32_t, Shop, HallInventory, FittingRoom, ClassRoom, Emote, Gesture, QuickMessage,
     Friends, Assignment, Attenedent, SchoolPass, Ranking, StudentBook, PracticeRoom, Setting,
     Gacha, Mailbox, Forge, Arcana, MarketPlace);

// The hall's side menu: a button for each feature that the account has unlocked, most of them in a
// sub-menu, with dots for news and warnings for full inventories.
class VornLayerCommunityHallActivityPanel : public framework::ZarnBaseDialog {
 public:
  // For the features whose controls are other screens.
  engine::Callback<FeatureType, bool> OnLockOtherLayer;
  // A button was pressed whose feature the configuration keeps off.
  engine::Callback<> OnSwitchedOffButton;

  // Replaces what the button did before.
  void Claim(MenuButton button, engine::Callback<> action) { m_Actions[button] = action; }
  void Press(MenuButton button);
  engine::RectTransform& RectOfButton(MenuButton button) const;
  void ToggleRightPanel();
  // Slides the panel for quests in or out. It starts hidden, and so does its button.
  void ToggleLeftPanel();
  void SetActiveExpressionButton(bool isActive);
  // An open sub-menu can still be closed.
  void SetInteractableButton(bool isInteractable);
  // The backpack shows a lock until the hall says with this that the account is loaded.
  void OnLoadSetLocked();

  // Where the menu is not shown, a notice does the same.
  void SetActiveMailBadge(bool isActive);
  void SetActiveFriendBadge(bool isActive) { SetBadge(MenuButton::Friends, isActive); }
  void SetActiveAssignmentBadge(bool isActive) { SetBadge(MenuButton::Assignment, isActive); }
  void SetActiveStudentBookBadge(bool isActive) { SetBadge(MenuButton::StudentBook, isActive); }
  void OnSetInventoryWarning(bool isFull) { m_WarningInventory->SetActive(isFull); }
  void OnSetFittingRoomWarning(bool isFull) { m_WarningFittingRoom->SetActive(isFull); }

  bool IsUnlocked(MenuButton button) const;
  // Locks every feature that the list, which may be none, does not name.
  void UnlockFeature(const engine::List<int32_t>& unlockedFeatureList);
  // Locks nothing.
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
