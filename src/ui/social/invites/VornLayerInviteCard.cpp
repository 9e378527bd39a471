#include "ui/social/invites/VornLayerInviteCard.h"

#include <algorithm>

#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPool.h"
#include "ui/social/invites/InviteCardPlayerUI.h"

namespace ui {

REGISTER_CLASS(VornLayerInviteCard, "Zarn.Vorn.Layer.VornLayerInviteCard");

void VornLayerInviteCard::Create(const net::UserInviteBroadcast& invitation, float elapsed) {
  const int32_t inviter = invitation.Data->UserId;
  const auto isHis = [&](const Invitation& each) { return each.Record.Data->UserId == inviter; };
  if ((m_Card && m_Card->Id() == inviter) || std::ranges::any_of(m_Waiting, isHis)) return;
  const float left = float(data::GameConfigModel::I().PartyInviteTime) - elapsed;
  const float margin = left > float(m_MarginTime) ? float(m_MarginTime) : 0;
  m_Waiting.push_back({invitation, engine::Time::Now() + double(left - margin)});
  if (!m_Card) ShowNext();
}

void VornLayerInviteCard::ShowNext() {
  const double now = engine::Time::Now();
  std::erase_if(m_Waiting, [&](const Invitation& each) { return each.EndsAt <= now; });
  if (m_Waiting.empty()) return DialogHide();
  const auto [invitation, endsAt] = m_Waiting.front();
  m_Waiting.erase(m_Waiting.begin());

  DialogShow();
  const net::UserLiteData& inviter = *invitation.Data;
  m_Card = m_InviteCardPoolTemplate->GetObject<InviteCardPlayerUI>();
  m_Card->GetObject().SetParent(m_InviteCardParent, false);
  m_Card->SetPlayerInformation({inviter.UserId, inviter.UserName, inviter.Gender, inviter.Level,
                                inviter.RankId, inviter.MMR, inviter.IsFriend});
  m_Card->SetTeamInformation(invitation.NumberPartyMember,
                             invitation.Mode ? invitation.Mode->TeamSize : 0);
  m_Card->SetPlayerStatusCooldown(float(endsAt - now));
  m_Card->InviteAcceptCallbak = {this, &VornLayerInviteCard::AcceptCallback};
  m_Card->InviteRefuseCallbak = {this, &VornLayerInviteCard::RefuseCallback};
}

void VornLayerInviteCard::RemoveCard() {
  if (m_Card) m_InviteCardPoolTemplate->Pool(&m_Card->GetObject());
  m_Card = nullptr;
}

void VornLayerInviteCard::Clear() {
  RemoveCard();
  m_Waiting.clear();
  DialogHide();
}

void VornLayerInviteCard::AcceptCallback(InviteCardPlayerUI& card) {
  Clear();
  AcceptPartyCallback(card.Id());
}

void VornLayerInviteCard::RefuseCallback(InviteCardPlayerUI& card) {
  RefusePartyCallback(card.Id());
  RemoveCard();
  ShowNext();
}

}  // namespace ui
