/*
 * Fills in the player details shared by board rows and invitation cards, and resets their timer.
 * The derived classes start and run the countdown themselves.
 */
#include "ui/social/invites/InviteBasePlayerUI.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"

namespace ui {

REGISTER_CLASS(InviteBasePlayerUI, "Zarn.Vorn.Layer.InviteBasePlayerUI");

void InviteBasePlayerUI::SetPlayerInformation(const Player& player) {
  // Resets what an earlier use of this object left behind. A countdown must therefore be started
  // after this method, or it is lost.
  Clear();
  m_Id = player.UserId;
  m_PlayerName->Text = engine::SafeName(player.Name);
  m_PlayerLevel->Text = engine::Format("{0}{1}", data::LocalizeSystem::Get("LEVEL"), player.Level);
  m_PlayerScore->Text = AmountText(player.Mmr);
  m_PlayerFriend->SetActive(player.IsFriend);
  // Genders count from 1 and sprites from 0, so gender 1 takes the first sprite.
  ShowSprite(*m_PlayerIcon, SpriteAt(m_GenderProfileSprites, player.Gender - 1));
  ShowSprite(*m_PlayerRank, RankMiniIconOf(player.Tier));
}

void InviteBasePlayerUI::Clear() {
  m_Timer = 0;
  m_IsCooldown = false;
  // The configured total is the default length. A derived class may replace it when it starts its
  // own countdown.
  m_CooldownConfig = float(data::GameConfigModel::I().PartyInviteTime);
}

}  // namespace ui
