/*
 * Shows a plan for a custom room and keeps a copy of it, so that the create button can send the
 * same settings that the player has seen.
 */
#include "ui/social/rooms/VornLayerPopupCustomGameMode.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Pictures.h"

namespace ui {

REGISTER_CLASS(VornLayerPopupCustomGameMode, "Zarn.Vorn.Layer.VornLayerPopupCustomGameMode");

void VornLayerPopupCustomGameMode::SetUp(const CustomRoomPlan& plan) {
  m_Plan = plan;
  ShowSprite(*m_MapImage, plan.Picture);
  m_MapNameText->Text = plan.MapName;
  m_MapSizeText->Text = plan.PlayerRange;
  // Entries count from 1 here, so a team size of 2 activates only the second one.
  for (int32_t size = 1; const auto& entry : m_EnterModeList) {
    entry->SetActive(size++ == plan.Mode.TeamSize);
  }
  m_RoleTypeText->Text = plan.RoleText;
  m_PasswordText->SetPlainText(plan.Password);
  DialogShow();
}

void VornLayerPopupCustomGameMode::OnClickCreateCustomRoom() {
  OnCreateCustomRoomRequested(m_Plan.Password, m_Plan.Participation == net::EnterMode::Observer,
                              m_Plan.Mode);
  DialogHide();
}

}  // namespace ui
