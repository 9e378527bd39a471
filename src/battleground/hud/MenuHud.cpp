/*
 * Ties the strip of buffs, the settings and the character sheet to the HUD flags and to the
 * buttons of other HUD parts. The bind methods write click handlers into the menu and the match
 * bar of NoticesHud, so those screens must exist already. Follow comes after AddScreens, since it
 * uses the strip and the sheet without testing them.
 */
#include "battleground/hud/MenuHud.h"

#include "battle/actors/VornActorCharacter.h"
#include "battleground/hud/ControlsHud.h"
#include "battleground/hud/HudVisibility.h"
#include "battleground/hud/NoticesHud.h"
#include "engine/ui/Button.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ScreenSet.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/common/settings/VornLayerGameSetting.h"
#include "ui/hud/character/VornLayerBuffStatusEffect.h"
#include "ui/hud/character/VornLayerCharacterInfo.h"
#include "ui/hud/controls/VornLayerCombatControl.h"
#include "ui/hud/controls/VornLayerMainSystemButton.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"

namespace battleground {

using framework::Hidden;

void MenuHud::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerBuffStatusEffect", Hidden, m_LayerBuffStatusEffect,
              [this](auto& strip) {
                m_Visibility.ShowUnless(strip, NotInControl | Sparring | WindowOpen | HudHidden);
              });
  screens.Add("BattleGround/VornLayerCharacterInfo", Hidden, *this, &MenuHud::BindCharacterInfo);
  screens.Add("Common/VornLayerGameSetting", Hidden, *this, &MenuHud::BindSettings);
}

void MenuHud::BindSettings(ui::VornLayerGameSetting& settings) {
  settings.IsBattleGround = true;
  // OnClickSetting is assigned, not added to, so a later binding replaces this one. The menu gives
  // way to the settings here, and the close button below brings it back.
  m_Notices.Menu().OnClickSetting = [this, screen = engine::Ref(&settings)] {
    m_Notices.Menu().DialogHide();
    screen->DialogShow();
    framework::ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->CommandChangeSort(
        screen->DialogType(), framework::ZarnDialogSort::Font);
  };
  settings.CloseButton->OnClick.Add(this, [this, &settings] {
    settings.PrepareCloseButton();
    m_Notices.Menu().DialogShow();
  });
  // Unlike the close button, this path does not show the menu again, so it does not cover the
  // controls while they are being moved.
  settings.OnCustomizeLayout.Add(this, [this, &settings] {
    settings.PrepareCloseButton();
    m_Controls.BeginRelocation();
  });
  settings.OnShowPvpPveButtons.Add(this, [this](bool isShown) {
    m_Controls.LayerCombatController()->ShowPvpPveButtons(isShown);
  });
  m_Visibility.HideOn(settings, OutOfMatch);
}

void MenuHud::BindCharacterInfo(ui::VornLayerCharacterInfo& sheet) {
  m_LayerCharacterInfo = &sheet;
  // The flag follows the sheet's own events and not the click below, which knows nothing of other
  // ways to open or close the sheet.
  sheet.OnOpen.Add(this, [this] { m_Visibility.Set(CharacterInfoOpen, true); });
  sheet.OnClose.Add(this, [this] { m_Visibility.Set(CharacterInfoOpen, false); });
  // The same button opens and closes the sheet, depending on whether it is visible.
  m_Notices.MatchBar().OnClickSkillInfo = [screen = m_LayerCharacterInfo] {
    screen->IsVisible() ? screen->CloseLayer() : screen->DialogShow();
  };
  m_Visibility.HideOn(sheet, OutOfMatch | Dead | BackpackOpen | ShopOpen | HudHidden);
}

void MenuHud::Follow(battle::VornActorCharacter& actor) {
  m_LayerBuffStatusEffect->Init(actor);
  m_LayerCharacterInfo->SetCharacter(&actor);
  // A new owner drops the handler on the former character, so its level-ups no longer put it back
  // on the sheet.
  m_Following = std::make_unique<engine::Tracked>();
  actor.OnLevelUp.Add(m_Following.get(), [this, self = engine::Ref(&actor)](auto&&...) {
    m_LayerCharacterInfo->SetCharacter(self);
  });
}

}  // namespace battleground
