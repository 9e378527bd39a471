/*
 * Shows an observer in a place of the room, or empties the place. SetValue sets the visibility,
 * the frame and the kick callback in both cases, then returns early if there is no user, so the
 * name, the picture and m_UserId keep their old values while the place is empty.
 */
#include "ui/social/rooms/CustomModeObserverCell.h"

#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointers.h"
#include "net/protocol/player/UserData.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(CustomModeObserverCell, "Zarn.Vorn.CustomMode.CustomModeObserverCell");

void CustomModeObserverCell::SetValue(const engine::Shared<net::UserData>& userData, bool isSelf,
                                      bool isKickable, engine::Callback<> kickCallback) {
  const bool isTaken = bool(userData);
  SetShown(m_PlayerImage, isTaken);
  SetShown(m_NameText, isTaken);
  SetShown(m_KickButton, isTaken && isKickable);
  ShowSprite(m_RankFrame, isTaken ? VornLeaderboardManager::GetRankFrame(*userData) : nullptr);
  m_Kick = std::move(kickCallback);
  if (!isTaken) return;
  // The comparison needs the former id, so it must come before the assignment. An update for the
  // same user does not call Renew.
  if (m_UserId != userData->UserId) engine::Pointers::Current().Renew(GetObject());
  m_UserId = userData->UserId;
  SetAvatarImage(userData->Gender);
  m_NameText->Text = engine::SafeName(userData->UserName);
  m_NameText->Color = isSelf ? m_SelfNameColor : m_DefaultNameColor;
}

void CustomModeObserverCell::SetAvatarImage(int32_t avatarId) {
  if (auto sprite = SpriteAt(m_AvatarSprites, avatarId - 1)) m_PlayerImage->Sprite = sprite;
}

}  // namespace ui
