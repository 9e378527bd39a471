/*
 * Keeps one pooled card per sender on screen. Create fills a card and adds it to the list, and the
 * card's answer comes back through AcceptCallback or RefuseCallback, which pass the sender's id
 * on. The screen follows the list: it opens with a new card and hides once no card is left.
 */
#include "ui/social/invites/VornLayerInviteCard.h"

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/social/invites/InviteCardPlayerUI.h"

namespace ui {

REGISTER_CLASS(VornLayerInviteCard, "Zarn.Vorn.Layer.VornLayerInviteCard");

void VornLayerInviteCard::Create(const net::UserInviteBroadcast& invitation, float elapsed) {
  const net::UserLiteData& inviter = *invitation.Data;
  // A repeated invitation is dropped, so the card on screen keeps its first countdown and team
  // data.
  if (std::ranges::count(m_InviteCardList, inviter.UserId, &InviteCardPlayerUI::Id) > 0) return;
  DialogShow();
  const auto card = m_InviteCardPoolTemplate->GetObject<InviteCardPlayerUI>();
  card->GetObject().SetParent(m_InviteCardParent, false);
  card->GetObject().SetSiblingIndex(0);  // on top, so that the others stay where they are
  card->SetPlayerInformation({inviter.UserId, inviter.UserName, inviter.Gender, inviter.Level,
                              inviter.RankId, inviter.MMR, inviter.IsFriend});
  card->SetTeamInformation(invitation.NumberPartyMember,
                           invitation.Mode ? invitation.Mode->TeamSize : 0);
  const float left = float(data::GameConfigModel::I().PartyInviteTime) - elapsed;
  const auto margin = float(m_MarginTime);
  // With an invite time of 30 and a margin of 2, an invitation 5 seconds old counts down from 23.
  // If only 1.5 seconds are left, the margin is not taken off.
  card->SetPlayerStatusCooldown(left > margin ? left - margin : left);
  card->InviteAcceptCallbak = {this, &VornLayerInviteCard::AcceptCallback};
  card->InviteRefuseCallbak = {this, &VornLayerInviteCard::RefuseCallback};
  m_InviteCardList.push_back(card);
}

void VornLayerInviteCard::Clear() {
  for (const auto& card : std::exchange(m_InviteCardList, {}))
    m_InviteCardPoolTemplate->Pool(&card->GetObject());
  DialogHide();
}

void VornLayerInviteCard::AcceptCallback(InviteCardPlayerUI& card) {
  // Accepting one invitation also removes the others, without reporting them as refused.
  Clear();
  AcceptPartyCallback(card.Id());
}

void VornLayerInviteCard::RefuseCallback(InviteCardPlayerUI& card) {
  RefusePartyCallback(card.Id());
  std::erase(m_InviteCardList, &card);
  m_InviteCardPoolTemplate->Pool(&card.GetObject());
  if (m_InviteCardList.empty()) DialogHide();
}

}  // namespace ui
