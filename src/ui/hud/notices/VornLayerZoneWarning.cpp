/*
 * Passes the zone countdown's text, fill and visibility on to its widgets, and keeps no state of
 * its own. Init puts them all into a neutral state.
 */
#include "ui/hud/notices/VornLayerZoneWarning.h"

#include <string_view>

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(VornLayerZoneWarning, "Zarn.Vorn.Layer.BattleGround.VornLayerZoneWarning");

void VornLayerZoneWarning::Init() {
  SetCountDownText(Format(data::LocalizeSystem::Get("ZONE_WARNING_WARNING_BAR_ROUND"), 0, "0:00"));
  ActiveUI(false);
  SetWarning(false);
  // With a maximum of 1, fill amounts are shares from 0 to 1 until a caller sets another maximum.
  SetMaxValue(1);
}

void VornLayerZoneWarning::ActiveUI(bool isActive) {
  // Only the bar object is switched here; the sign and the fill amount are left to SetWarning.
  m_WarningBar->SetActive(isActive);
}

void VornLayerZoneWarning::SetWarning(bool isWarning) {
  m_WarningSign->SetActive(isWarning);
  if (!isWarning) SetFillAmount(0);
}

void VornLayerZoneWarning::SetMaxValue(float max) {
  m_WarningSlider->SetMax(max);
}

void VornLayerZoneWarning::SetFillAmount(float value) {
  m_WarningSlider->SetValue(value);
}

void VornLayerZoneWarning::SetCountDownText(std::string_view text) {
  m_CountDownText->Text = text;
}

}  // namespace ui
