#pragma once

#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// A labelled button for a banner. It leads nowhere by itself.
class VornLayerBannerButton : public framework::ZarnBaseDialog {
 public:
  engine::Ref<engine::Button> m_OpenBtn;
  engine::Ref<engine::Label> m_OpenTxt;
  FIELDS(BASE(ZarnBaseDialog), m_OpenBtn, m_OpenTxt)
};

}  // namespace ui
