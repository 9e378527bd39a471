#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
}

namespace ui {

// A screen with only one button, which opens a choice of modes.
class VornLayerCustomGameModeButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OpenCallback;

  void Open() { OpenCallback(); }
  void Active(bool isActive);

  FIELDS(BASE(ZarnBaseDialog), m_Btn)
  OPERATIONS(&VornLayerCustomGameModeButton::Open)

 private:
  engine::Ref<engine::Button> m_Btn;
};

}  // namespace ui
