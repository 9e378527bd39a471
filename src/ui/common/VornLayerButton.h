#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
}

namespace ui {

// A single button in front of everything else.
class VornLayerButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnButtonClick;

  virtual void Click() { OnButtonClick(); }

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_Button)

 private:
  engine::Ref<engine::Button> m_Button;
};

}  // namespace ui
