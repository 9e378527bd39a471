#pragma once

#include "engine/core/Callback.h"
#include "ui/social/invites/InviteBasePlayerUI.h"

namespace net {
struct InviteBoardPlayer;
}

namespace ui {

// A row of the invite board. It has a button with a cooldown, or shows why the player cannot be
// invited.
class InviteBoardPlayerUI : public InviteBasePlayerUI {
 public:
  engine::Callback<int32_t> InvitePlayerCallbak;

  void SetPlayerState(const net::InviteBoardPlayer& entry);
  void SetPlayerStatusCooldown(float seconds);
  void OnClickInvitePlayer();

  void OnUpdate() override;

  FIELDS(BASE(InviteBasePlayerUI), m_InviteGroup, m_InviteButton, m_CooldownGroup,
         m_CooldownInviteTime, m_PlayerStatus)
  OPERATIONS(&InviteBoardPlayerUI::OnClickInvitePlayer)

 private:
  void ShowStatus(const std::string& text, const char* color);
  void ShowCooldown();

  engine::Ref<engine::Object> m_InviteGroup;
  engine::Ref<engine::Object> m_InviteButton;
  engine::Ref<engine::Object> m_CooldownGroup;
  engine::Ref<engine::Label> m_CooldownInviteTime;
  engine::Ref<engine::Label> m_PlayerStatus;
};

}  // namespace ui
