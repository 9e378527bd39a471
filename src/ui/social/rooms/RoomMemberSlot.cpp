/*
 * Switches a slot between a waiting view and a member view, of which only one is active at a time.
 * Filling it also sets the name, level, pictures and icons.
 */
#include "ui/social/rooms/RoomMemberSlot.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserData.h"
#include "ui/social/ranking/VornLeaderboardManager.h"

namespace ui {

REGISTER_CLASS(RoomMemberSlot, "Zarn.Vorn.CustomMode.RoomMemberSlot");

void RoomMemberSlot::Fill(const net::UserData& user, bool isLeader, bool isSelf) {
  WaitingGroup->SetActive(false);
  MemberGroup->SetActive(true);
  NameText->Text = engine::SafeName(user.UserName);
  LevelText->Text = engine::Format("Lv.{0}", user.Level);
  NameText->Color = LevelText->Color = isSelf ? m_PlayerColor : m_DefaultColor;
  // Genders count from 1 and sprites from 0, so gender 2 takes the sprite at index 1.
  ShowSprite(*AvartarIcon, SpriteAt(MockupAvatarSprite, user.Gender - 1));
  ShowSprite(*Frame, VornLeaderboardManager::GetRankFrame(user));
  HostIcon->SetActive(isLeader);
  UserSelfIcon->SetActive(isSelf);
}

// The texts and pictures of the last member stay in the hidden group until the next Fill.
void RoomMemberSlot::SetEmpty() {
  WaitingGroup->SetActive(true);
  MemberGroup->SetActive(false);
}

}  // namespace ui
