#pragma once

#include "engine/core/Callback.h"
#include "ui/social/invites/InviteBasePlayerUI.h"

namespace engine {
class RectTransform;
}

namespace ui {

// A card with an invitation and a countdown. It reports one answer when it has been removed.
// Without an answer in time, the invitation is refused.
class InviteCardPlayerUI : public InviteBasePlayerUI {
 public:
  engine::Callback<InviteCardPlayerUI&> InviteAcceptCallbak;
  engine::Callback<InviteCardPlayerUI&> InviteRefuseCallbak;

  void SetTeamInformation(int32_t members, int32_t teamSize);
  void SetPlayerStatusCooldown(float seconds);
  void OnClickInviteAccept() { SlideOut(InviteAcceptCallbak); }
  void OnClickInviteRefuse() { SlideOut(InviteRefuseCallbak); }

  void OnUpdate() override;
  void OnDisable() override;

  FIELDS(BASE(InviteBasePlayerUI), m_PartySize, m_RectTransform, m_ShowPositionX, m_HidePositionX,
         m_TweenDuration)
  OPERATIONS(&InviteCardPlayerUI::OnClickInviteAccept, &InviteCardPlayerUI::OnClickInviteRefuse)

 private:
  void SlideOut(const engine::Callback<InviteCardPlayerUI&>& answer);

  engine::Ref<engine::Label> m_PartySize;
  engine::Ref<engine::RectTransform> m_RectTransform;
  float m_ShowPositionX = -330;
  float m_HidePositionX = 800;
  float m_TweenDuration = 0.5F;
};

}  // namespace ui
