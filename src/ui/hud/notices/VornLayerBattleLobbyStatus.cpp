/*
 * Writes two lines of text into their labels; each setter replaces the whole text of its own label
 * and leaves the other alone.
 */
#include "ui/hud/notices/VornLayerBattleLobbyStatus.h"

#include <string_view>

#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(VornLayerBattleLobbyStatus,
               "Zarn.Vorn.Layer.BattleGround.VornLayerBattleLobbyStatus");

void VornLayerBattleLobbyStatus::SetUpperText(std::string_view text) {
  m_UpperText->Text = text;
}

void VornLayerBattleLobbyStatus::SetLowerText(std::string_view text) {
  m_LowerText->Text = text;
}

}  // namespace ui
