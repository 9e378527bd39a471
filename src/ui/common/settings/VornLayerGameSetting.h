#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/graphics/Texture.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/common/settings/ToggleRows.h"
#include "ui/common/settings/VornLinkAccount.h"

namespace engine {
class Button;
class Image;
class Label;
class RectTransform;
class ScrollRect;
}  // namespace engine

namespace ui {

// The web pages that can be opened from the settings.
ENUM(SettingLink, int32_t, BugReport, News, Support, TermOfServices, Developer);

// The settings screen: account, links and gameplay options. VornSettingGraphic and VornSettingSound
// are on the same object and control their own pages. Changes take effect at once, and are saved
// when the screen closes.
class VornLayerGameSetting : public framework::ZarnBaseDialog {
 public:
  engine::Ref<engine::Button> CloseButton;  // the owner adds the handler
  bool IsBattleGround = false;              // hides the account and locks the quality
  int32_t ShowPlayerAmount = 0;             // number of other players that the hall may show

  engine::Event<bool> OnShowPvpPveButtons;
  engine::Event<> OnChangeQuality;
  engine::Event<> OnChangeLanguage;
  engine::Event<> OnChangeShowPlayer;
  engine::Event<> OnCustomizeLayout;
  engine::Event<> OnShown;

  // Both return to the first page. The first hides the screen and the second deletes it.
  void PrepareCloseButton();
  void CloseGameSetting();
  // Shows the account in the user cache. The first gender is 1.
  void PreparePlayerInfo(int gender);
  void SetShowPlayer(framework::ShowPlayerType showPlayer);
  static std::string AddressOf(SettingLink link);
  VornLinkAccount& Links() const { return *m_LinkAccount; }

  void OnCreate() override;
  void DialogShow() override;
  void DialogHide() override;
  void DialogDelete() override;
  void OnPause(bool isPaused) override;

  FIELDS(BASE(ZarnBaseDialog), CloseButton, m_CategoryToggles, m_Pages, m_MenuScrollRect,
         m_AccountMenu, m_LinkAccount, m_PlayerLabelText, m_PlayerNameText, m_PlayerAvatarImage,
         m_PlayerFrameImage, m_ProfileSpriteArray, m_UIDText, m_CopyUIDText, m_DeveloperLabelText,
         m_GameVersionText, m_TouchEffectToggle, m_RelocatableMovementStickToggle, m_EffectToggle,
         m_VibrateToggle, m_PvpPveToggle, m_TurnOnHepticFeedbackToggle,
         m_ShowDirectionToSafezoneToggle, m_AutoTargetPriorityToggles,
         m_TargetConditionPriorityToggles, m_ManageWeaponPickUpToggles,
         m_ManageEquipmentPickUpToggles, m_ManageConsumablePickUpToggles)
  OPERATIONS(&VornLayerGameSetting::CopyUid, &VornLayerGameSetting::Logout,
             &VornLayerGameSetting::OpenPage, &VornLayerGameSetting::CustomizeLayout)

 private:
  void CopyUid();
  void Logout();
  void OpenPage(SettingLink link);
  void CustomizeLayout() { OnCustomizeLayout(); }
  void ShowCategory(int index);
  void ShowVersion();
  // Calls `visit` with each gameplay control and its setting.
  template <class Visit>
  void ForEachControl(Visit visit);

  Choices m_CategoryToggles;
  std::vector<engine::Ref<engine::RectTransform>> m_Pages;
  engine::Ref<engine::ScrollRect> m_MenuScrollRect;
  engine::Ref<engine::Object> m_AccountMenu;
  engine::Ref<VornLinkAccount> m_LinkAccount;
  engine::Ref<engine::Label> m_PlayerLabelText;
  engine::Ref<engine::Label> m_PlayerNameText;
  engine::Ref<engine::Image> m_PlayerFrameImage;
  engine::Ref<engine::Image> m_PlayerAvatarImage;
  std::vector<engine::Shared<engine::Sprite>> m_ProfileSpriteArray;
  engine::Ref<engine::Label> m_UIDText;
  engine::Ref<engine::Label> m_CopyUIDText;  // on the button
  engine::Ref<engine::Label> m_DeveloperLabelText;
  engine::Ref<engine::Label> m_GameVersionText;
  engine::Ref<engine::Toggle> m_TouchEffectToggle;
  engine::Ref<engine::Toggle> m_RelocatableMovementStickToggle;
  engine::Ref<engine::Toggle> m_EffectToggle;
  engine::Ref<engine::Toggle> m_VibrateToggle;
  engine::Ref<engine::Toggle> m_PvpPveToggle;
  engine::Ref<engine::Toggle> m_TurnOnHepticFeedbackToggle;
  engine::Ref<engine::Toggle> m_ShowDirectionToSafezoneToggle;
  Choices m_AutoTargetPriorityToggles;
  Choices m_TargetConditionPriorityToggles;
  Choices m_ManageWeaponPickUpToggles;
  Choices m_ManageEquipmentPickUpToggles;
  Choices m_ManageConsumablePickUpToggles;
};

}  // namespace ui
