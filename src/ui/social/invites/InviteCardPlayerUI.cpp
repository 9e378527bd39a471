/*
 * Slides an invitation card in, counts down, and slides it out again once there is an answer.
 * m_IsCooldown doubles as the mark that the card is still open, so a click and the timeout can't
 * both answer.
 */
#include "ui/social/invites/InviteCardPlayerUI.h"

#include "engine/animation/Tween.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "social/party/TeamSize.h"

namespace ui {

using engine::Tween;

REGISTER_CLASS(InviteCardPlayerUI, "Zarn.Vorn.Layer.InviteCardPlayerUI");

void InviteCardPlayerUI::SetTeamInformation(int32_t members, int32_t teamSize) {
  m_PartySize->Text = engine::Format("{0}/{1}", members, social::SeatsOf(teamSize));
}

void InviteCardPlayerUI::SetPlayerStatusCooldown(float seconds) {
  // The given time becomes the total as well, so the fill starts at 1 and shrinks: 6 of 15 seconds
  // left give 0.4.
  m_CooldownConfig = m_Timer = seconds;
  m_IsCooldown = true;
  m_CooldownInvite->SetFillAmount(1);
  m_RectTransform->SetAnchoredPosition({m_HidePositionX, 0});
  Tween::MoveAnchoredX(m_RectTransform, m_ShowPositionX, m_TweenDuration);
}

void InviteCardPlayerUI::OnUpdate() {
  if (!m_IsCooldown) return;
  // Running out of time takes the same path as pressing the refuse button.
  if (m_Timer <= 0) return OnClickInviteRefuse();
  m_Timer -= engine::Time::Delta();
  m_CooldownInvite->SetFillAmount(m_Timer / m_CooldownConfig);
}

void InviteCardPlayerUI::OnDisable() {
  Tween::StopAll(m_RectTransform);
}

void InviteCardPlayerUI::SlideOut(const engine::Callback<InviteCardPlayerUI&>& answer) {
  // The first answer clears the flag, and later ones return here. This also ends the countdown in
  // OnUpdate.
  if (!std::exchange(m_IsCooldown, false)) return;
  // The card may still be sliding in, and two moves would compete for the same X position.
  Tween::StopAll(m_RectTransform);
  Tween::MoveAnchoredX(m_RectTransform, m_HidePositionX, m_TweenDuration)
      .OnDone([self = engine::Ref(this), answer] { answer(*self); });
}

}  // namespace ui
