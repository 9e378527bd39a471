/*
 * Drives a row of the invite board, which shows either a status text or an invite button with a
 * cooldown. SetPlayerState chooses between the two. ShowCooldown then decides from m_Timer whether
 * the button or the countdown is visible, and OnUpdate repeats this until the time is up.
 * SetPlayerInformation has to come first, as it loads the total that the fill is divided by.
 */
#include "ui/social/invites/InviteBoardPlayerUI.h"

#include <cmath>

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/lobby/RoomRecords.h"

namespace ui {

using data::LocalizeSystem;

REGISTER_CLASS(InviteBoardPlayerUI, "Zarn.Vorn.Layer.InviteBoardPlayerUI");

void InviteBoardPlayerUI::SetPlayerState(const net::InviteBoardPlayer& entry) {
  switch (entry.InviteBoardPlayerType) {
    case net::InviteBoardPlayerType::UserInviteData_Battle:
      // For a player in battle, CooldownInviteLeft is displayed in minutes. In the default case
      // the same field is the invite cooldown in seconds.
      return ShowStatus(engine::Format("{0} {1} {2}", LocalizeSystem::Get("IN_BATTLE"),
                                       int(std::ceil(entry.CooldownInviteLeft / 60)),
                                       LocalizeSystem::Get("MINUTE")),
                        "#D6AA45");
    case net::InviteBoardPlayerType::UserInviteData_Party:
      return ShowStatus(LocalizeSystem::Get("IN_PARTY"), "#5B80B0");
    default:
      return SetPlayerStatusCooldown(entry.CooldownInviteLeft);
  }
}

void InviteBoardPlayerUI::SetPlayerStatusCooldown(float seconds) {
  m_Timer = seconds;
  m_InviteGroup->SetActive(true);
  m_PlayerStatus->GetObject().SetActive(false);
  ShowCooldown();
}

void InviteBoardPlayerUI::OnClickInvitePlayer() {
  // The cooldown starts before the callback and without waiting for an answer, so the button is
  // gone at once and can't send a second invitation.
  SetPlayerStatusCooldown(m_CooldownConfig);
  InvitePlayerCallbak(Id());
}

void InviteBoardPlayerUI::OnUpdate() {
  if (!m_IsCooldown) return;
  m_Timer -= engine::Time::Delta();
  ShowCooldown();
}

void InviteBoardPlayerUI::ShowStatus(const std::string& text, const char* color) {
  // Stops OnUpdate from counting on behind the status text.
  m_IsCooldown = false;
  m_InviteGroup->SetActive(false);
  m_PlayerStatus->GetObject().SetActive(true);
  m_PlayerStatus->Text = engine::Format("<color={0}>{1}</color>", color, text);
}

// Whole seconds drive both the number and the fill. With a total of 10 and 7.2 seconds left, the
// label reads 8 and the fill is 1 - 8/10 = 0.2. In the last step the timer may reach -0.01, which
// rounds up to 0: the label reads 0, the fill is 1, and the button returns.
void InviteBoardPlayerUI::ShowCooldown() {
  m_IsCooldown = m_Timer > 0;
  m_InviteButton->SetActive(!m_IsCooldown);
  m_CooldownGroup->SetActive(m_IsCooldown);
  const float seconds = std::ceil(m_Timer);
  m_CooldownInviteTime->Text = std::to_string(int(seconds));
  m_CooldownInvite->SetFillAmount(1 - seconds / m_CooldownConfig);
}

}  // namespace ui
