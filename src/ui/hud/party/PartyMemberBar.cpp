/*
 * Mirrors a party member's actor: SetInfo copies the current state and subscribes, and the
 * handlers then change the ratio and the two flags and redraw through ShowBars. Both it and
 * Unsubscribe are virtual, so derived bars join in at these points.
 */
#include "ui/hud/party/PartyMemberBar.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserFullDetail.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(PartyMemberBar, "Zarn.Vorn.Widget.PartyMemberBar");

void PartyMemberBar::SetInfo(battle::CharacterRef actor) {
  // Runs even when the actor is the same, or each further call would add its handlers once more.
  if (m_Actor) Unsubscribe(*m_Actor);
  m_Actor = actor;
  const net::UserFullDetail& detail = *actor->UserDetail;
  Uid = actor->UID();
  m_PlayerName->SetPlainText(detail.Data->UserName);
  SetNewWeaponIcon(WeaponClassIcon(detail.WeaponId));
  m_Ratio = detail.HpRatio;
  m_IsKnockdown = detail.IsIncapacitated;
  m_IsAlive = !detail.IsDead;
  ShowBars();
  GetObject().SetActive(true);
  actor->OnHitPoint.Add(this, &PartyMemberBar::OnActorHitPoint);
  actor->OnIncapacitated.Add(this, &PartyMemberBar::OnActorIncapacitated);
  actor->OnDead.Add(this, &PartyMemberBar::OnActorDead);
}

void PartyMemberBar::Unsubscribe(battle::VornActorCharacter& actor) {
  actor.OnHitPoint.RemoveAll(this);
  actor.OnIncapacitated.RemoveAll(this);
  actor.OnDead.RemoveAll(this);
}

void PartyMemberBar::SetNewWeaponIcon(const Shared<Sprite>& sprite) {
  ShowSprite(m_WeaponIcon, sprite);
}

void PartyMemberBar::UpdateConnection(bool isConnected) {
  SetShown(m_DisconnectIcon, !isConnected);
}

void PartyMemberBar::OnActorHitPoint(float ratio) {
  if (m_IsLobby) return;
  m_Ratio = ratio;
  // Death is read from the actor again, so a hit point event can also bring a bar back after
  // OnActorDead.
  m_IsAlive = !m_Actor->GetIsDead();
  ShowBars();
}

void PartyMemberBar::OnActorIncapacitated(battle::ActorRef, bool isKnockdown) {
  m_IsKnockdown = isKnockdown;
  // The ratio now refers to the spare hit points, which start out full.
  if (isKnockdown) m_Ratio = 1;
  ShowBars();
}

void PartyMemberBar::OnActorDead(battle::ActorRef, battle::ActorRef) {
  m_IsAlive = m_IsKnockdown = false;
  ShowBars();
}

void PartyMemberBar::ShowBars() {
  // A ratio of 0.6 goes to one bar and 0 to the other, depending on the knockdown; a dead member
  // gets 0 in both, whatever ratio is stored.
  SetBarRatio(m_HpBar, m_IsAlive && !m_IsKnockdown ? m_Ratio : 0);
  SetBarRatio(m_KnockBar, m_IsAlive && m_IsKnockdown ? m_Ratio : 0);
  SetShown(m_KnockdownEffect, m_IsAlive && m_IsKnockdown);
}

}  // namespace ui
