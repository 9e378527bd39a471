#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// A button with a text for a banner. Its owner sets the action.
class VornLayerBannerButton : public framework::ZarnBaseDialog {
 public:
  engine::Ref<engine::Button> m_OpenBtn;
  engine::Ref<engine::Label> m_OpenTxt;
  FIELDS(BASE(ZarnBaseDialog), m_OpenBtn, m_OpenTxt)
};

}  // namespace ui
