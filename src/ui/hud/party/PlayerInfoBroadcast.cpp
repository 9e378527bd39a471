/*
 * Adds a downloaded picture, a selection mark and a clickable state to the party member's bar. The
 * picture is loaded only when the bar changes to another user, and it arrives later through a
 * callback.
 */
#include "ui/hud/party/PlayerInfoBroadcast.h"

#include <algorithm>
#include <string>

#include "battle/actors/VornActorCharacter.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/RawImage.h"
#include "framework/behaviours/LoadImage.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(PlayerInfoBroadcast, "Zarn.Vorn.Widget.PlayerInfoBroadcast");

void PlayerInfoBroadcast::SetInfo(battle::CharacterRef actor) {
  // Has to be compared before the base call, which replaces the actor.
  const bool isSame = Actor() && Actor()->UID() == actor->UID();
  PartyMemberBar::SetInfo(actor);
  if (isSame) return;
  // Hides the previous user's picture, which would otherwise stay if the new one is not loaded.
  SetShown(PlayerIconImage, false);
  DownloadImage();
}

void PlayerInfoBroadcast::ShowBars() {
  PartyMemberBar::ShowBars();
  PlayerBar->IsInteractable = IsAlive();
}

void PlayerInfoBroadcast::SetOrder(const Shared<Sprite>& sprite) {
  ShowSprite(m_PlayerOrder, sprite);
}

void PlayerInfoBroadcast::SetSelected(bool isSelected) {
  SetShown(m_Selected, isSelected);
}

void PlayerInfoBroadcast::DownloadImage() {
  if (!Actor() || !GetObject().IsActiveInScene()) return;
  const std::string& address = Actor()->UserDetail->Data->AvatarUrl;
  if (!address.starts_with("http://") && !address.starts_with("https://")) return;
  const auto show = [self = engine::Ref(this), uid = Uid](Shared<engine::Texture> picture) {
    // The bar may have moved on meanwhile: a picture requested for user 7 is dropped if the bar
    // now shows user 9.
    if (self->Uid != uid) return;
    self->PlayerIconImage->Texture = std::move(picture);
    SetShown(self->PlayerIconImage, true);
  };
  GetObject().GetOrAddComponent<framework::LoadImage>()->Load(address, show);
}

}  // namespace ui
