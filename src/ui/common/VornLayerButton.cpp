/*
 * Forwards the click of its one button through the virtual Click to whoever set OnButtonClick.
 */
#include "ui/common/VornLayerButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"

namespace ui {

REGISTER_CLASS(VornLayerButton, "Zarn.Vorn.Layer.VornLayerButton");

void VornLayerButton::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_Button->OnClick.Add(this, &VornLayerButton::Click);
}

}  // namespace ui
