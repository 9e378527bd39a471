/*
 * Keeps one spectated player's row up to date from two sources: a full record through SetInfo, and
 * the events of an actor through Follow. The alive and knocked-down flags decide which of the two
 * bars SetHp fills, so they have to be set before it is called.
 */
#include "ui/hud/party/ObserverPlayer.h"

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserFullDetail.h"
#include "ui/widgets/Catalogue.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/IconProfile.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(ObserverPlayer, "Zarn.Vorn.Widget.ObserverPlayer");

void ObserverPlayer::SetInfo(const net::UserFullDetail& detail) {
  UserId = detail.Data->UserId;
  Level = detail.Level;
  Gold = detail.Inventory->Currency;
  m_Name = detail.Data->UserName;
  PlayerNameText->SetPlainText(m_Name);
  m_PlayerIconProfile->SetImageOnly(detail.Data->GenderId, detail.Data->RankFrame);
  SetClass(detail.WeaponId);
  // The flag is set directly, since SetKnockdown would also fill the bar. For a dead player
  // SetAlive clears it again, and SetHp then leaves both bars empty.
  m_IsKnockdown = detail.IsIncapacitated;
  SetAlive(!detail.IsDead);
  SetHp(detail.HpRatio);
}

void ObserverPlayer::SetClass(int32_t weaponId) {
  ShowSprite(WeaponIcon, WeaponClassIcon(weaponId));
}

void ObserverPlayer::Follow(battle::CharacterRef actor) {
  // Without this, the row would go on reacting to the previous actor, or react twice to the same
  // one.
  if (m_Actor) {
    m_Actor->OnInvisible.RemoveAll(this);
    m_Actor->OnIncapacitated.RemoveAll(this);
  }
  m_Actor = actor;
  actor->OnInvisible.Add(this, &ObserverPlayer::OnActorHiding);
  actor->OnIncapacitated.Add(this, [this](battle::ActorRef, bool isDown) {
    // A repeated event must not reach SetKnockdown, which would refill a bar that has already gone
    // down.
    if (isDown != m_IsKnockdown) SetKnockdown(isDown);
  });
}

Shared<Sprite> ObserverPlayer::ClassIcon() const {
  return WeaponIcon->Sprite;
}

void ObserverPlayer::UpdateConnection(bool isConnected) {
  SetShown(m_ConnectionIcon, !isConnected && m_IsAlive);
}

void ObserverPlayer::UpdateSpectating(bool isWatched) {
  SetShown(m_Watched, isWatched);
}

void ObserverPlayer::SetHp(float ratio) {
  // At most one bar gets the ratio: 0.4 while knocked down gives 0 here and 0.4 in the other.
  SetBarRatio(m_HpBar, m_IsAlive && !m_IsKnockdown ? ratio : 0);
  SetBarRatio(m_KnockBar, m_IsAlive && m_IsKnockdown ? ratio : 0);
  SetShown(m_IncapacitatedIcon, m_IsAlive && m_IsKnockdown);
}

void ObserverPlayer::SetKnockdown(bool isKnockdown) {
  m_IsKnockdown = isKnockdown;
  SetHp(1);
}

void ObserverPlayer::SetAlive(bool isAlive) {
  m_IsAlive = Selector->IsInteractable = isAlive;
  SetShown(m_IsDeadObj, !isAlive);
  if (isAlive) return;
  // m_IsAlive is already false, so this empties both bars although it passes a full ratio.
  SetKnockdown(false);
  SetShown(m_ConnectionIcon, false);
  // Called last, so that a handler finds the row in its final state.
  OnDead();
}

void ObserverPlayer::OnActorHiding(battle::ActorRef, bool isHiding) {
  SetShown(m_HidingIcon, isHiding);
}

}  // namespace ui
