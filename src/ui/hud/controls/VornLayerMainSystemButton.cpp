/*
 * Connects the three buttons of the menu, which do nothing here until Init has run. Resuming only
 * hides the menu, the settings button only calls its callback, and quitting does both, hiding
 * first.
 */
#include "ui/hud/controls/VornLayerMainSystemButton.h"

#include "engine/reflect/Describe.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(VornLayerMainSystemButton, "Zarn.Vorn.Layer.BattleGround.VornLayerMainSystemButton");

void VornLayerMainSystemButton::Init() {
  m_ResumeButton->SetOnPointerUp([this] { DialogHide(); });
  m_SettingButton->SetOnPointerUp([this] { OnClickSetting(); });
  m_QuitGameButton->SetOnPointerUp([this] {
    DialogHide();
    OnClickQuitGame();
  });
}

void VornLayerMainSystemButton::DialogShow() {
  ZarnBaseDialog::DialogShow();
  m_System->CommandChangeSort(DialogType(), framework::ZarnDialogSort::Font);
}

}  // namespace ui
