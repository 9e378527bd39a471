#include "ui/social/invites/VornLayerInviteCard.h"

#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPool.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "ui/social/invites/InviteCardPlayerUI.h"

namespace ui {

REGISTER_CLASS(VornLayerInviteCard, "Zarn.Vorn.Layer.VornLayerInviteCard");

void VornLayerInviteCard::Create(const net::UserInviteBroadcast& invitation, float elapsed) {
  DialogShow();
  const net::UserLiteData& inviter = *invitation.Data;
  const auto isHis = [&](const auto& card) { return card->Id() == inviter.UserId; };
  if (std::ranges::any_of(m_InviteCardList, isHis)) return;

  const auto card = m_InviteCardPoolTemplate->GetObject<InviteCardPlayerUI>();
  card->GetObject().SetParent(m_InviteCardParent, false);
  card->SetPlayerInformation({inviter.UserId, inviter.UserName, inviter.Gender, inviter.Level,
                              inviter.RankId, inviter.MMR, inviter.IsFriend});
  card->SetTeamInformation(invitation.NumberPartyMember,
                           invitation.Mode ? invitation.Mode->TeamSize : 0);
  const float left = float(data::GameConfigModel::I().PartyInviteTime) - elapsed;
  card->SetPlayerStatusCooldown(left > float(m_MarginTime) ? left - float(m_MarginTime) : left);
  card->InviteAcceptCallbak = {this, &VornLayerInviteCard::AcceptCallback};
  card->InviteRefuseCallbak = {this, &VornLayerInviteCard::RefuseCallback};
  m_InviteCardList.push_back(card);
}

void VornLayerInviteCard::Clear() {
  for (const auto& card : std::exchange(m_InviteCardList, {})) {
    m_InviteCardPoolTemplate->Pool(&card->GetObject());
  }
  DialogHide();
}

void VornLayerInviteCard::AcceptCallback(InviteCardPlayerUI& card) {
  Clear();
  AcceptPartyCallback(card.Id());
}

void VornLayerInviteCard::RefuseCallback(InviteCardPlayerUI& card) {
  std::erase(m_InviteCardList, &card);
  m_InviteCardPoolTemplate->Pool(&card.GetObject());
  if (m_InviteCardList.empty()) DialogHide();
  RefusePartyCallback(card.Id());
}

}  // namespace ui
