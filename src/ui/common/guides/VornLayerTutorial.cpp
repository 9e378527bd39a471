/*
 * Lets the player skip the tutorial in two ways: the skip button opens a panel that asks first,
 * while holding the hold button skips without a question.
 */
#include "ui/common/guides/VornLayerTutorial.h"

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "ui/common/guides/InputOverlays.h"

namespace ui {

REGISTER_CLASS(VornLayerTutorial, "Zarn.Vorn.Layer.VornLayerTutorial");

void VornLayerTutorial::Ask() {
  if (IsVisible() && !m_IsSkipped) m_ConfirmSkipPanel->SetActive(true);
}

void VornLayerTutorial::Skip() {
  // Set before the event, so that Ask no longer opens the panel while listeners run.
  m_IsSkipped = true;
  OnSkipped();
}

void VornLayerTutorial::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_SkipButton->OnClick.Add(this, &VornLayerTutorial::Ask);
  m_CancelButton->OnClick.Add(this, [this] { m_ConfirmSkipPanel->SetActive(false); });
  m_ConfirmButton->OnClick.Add(this, &VornLayerTutorial::Skip);
  m_HoldButton->OnPointerHold.Add(this, &VornLayerTutorial::Skip);
}

}  // namespace ui
