#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

class InteractivePureButton;

// The menu in a match: resume, settings, quit.
class VornLayerMainSystemButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnClickSetting;
  engine::Callback<> OnClickQuitGame;  // called after the menu was hidden

  void Init();
  // Comes in front of the tutorial's hints.
  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog), m_ResumeButton, m_SettingButton, m_QuitGameButton)

 private:
  engine::Ref<InteractivePureButton> m_ResumeButton;
  engine::Ref<InteractivePureButton> m_SettingButton;
  engine::Ref<InteractivePureButton> m_QuitGameButton;
};

}  // namespace ui
