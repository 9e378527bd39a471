/*
 * Extends the party member's bar with level, hiding mark and connection sprite. SetInfo reads the
 * current state from the actor once, then relies on its events for changes; Unsubscribe has to
 * mirror those subscriptions.
 */
#include "ui/hud/party/CellPlayerInfo.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::ToText;

REGISTER_CLASS(CellPlayerInfo, "Zarn.Vorn.Widget.CellPlayerInfo");

void CellPlayerInfo::SetInfo(battle::CharacterRef actor) {
  // This has to come first: it unsubscribes from the previous actor, which may be the same one,
  // and would remove handlers added before it.
  PartyMemberBar::SetInfo(actor);
  UpdateConnection(true);
  // A level of 0 is shown as 1.
  SetLevel(std::max<uint8_t>(actor->UserDetail->Level, 1));
  OnActorInvisible(actor, actor->Dynamic().IsHiding || actor->Dynamic().IsInvisibility);
  actor->OnInvisible.Add(this, &CellPlayerInfo::OnActorInvisible);
  actor->OnLevelUp.Add(this, &CellPlayerInfo::SetLevel);
}

void CellPlayerInfo::Unsubscribe(battle::VornActorCharacter& actor) {
  PartyMemberBar::Unsubscribe(actor);
  actor.OnInvisible.RemoveAll(this);
  actor.OnLevelUp.RemoveAll(this);
}

void CellPlayerInfo::UpdateConnection(bool isConnected) {
  PartyMemberBar::UpdateConnection(isConnected);
  m_PlayerOrder->Sprite = isConnected ? m_DefaultSprite : m_DisconnectSprite;
}

void CellPlayerInfo::SetLevel(uint8_t level) {
  // uint8_t is usually a character type, so the cast makes sure that the level is formatted as a
  // number.
  m_LevelIndicatorText->Text = ToText(int(level));
}

void CellPlayerInfo::SetIsSelf(bool isSelf) {
  m_SelfHpBar->Sprite = isSelf ? m_SelfMemberHpBar : m_PartyMemberHpBar;
}

void CellPlayerInfo::OnActorInvisible(battle::ActorRef, bool isInvisible) {
  SetShown(m_InvisibleIcon, isInvisible);
}

}  // namespace ui
