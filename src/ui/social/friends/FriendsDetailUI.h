/*
 * Declares one row of the friend screen and the set of actions its buttons can raise. The owning
 * list assigns OnAction, then calls SetUp with the player, the relation and the permission flag. A
 * chosen action goes back to the list together with the friend, so the row itself needs no access
 * to requests or other screens.
 */
#pragma once

#include <cstdint>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "social/friends/FriendBook.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

// The friend list maps these values to its own callbacks in OnRowAction, a switch without a
// default, so a new action needs a case there as well.
ENUM(FriendAction, int32_t, ViewProfile, SendRequest, Accept, Reject, Delete, Invite, ChangeChannel,
     SendMail, SendGift);

// A player in the friend screen. The buttons depend on the relation to the local player.
class FriendsDetailUI : public engine::Component {
 public:
  // The list picks the kind in RowsOf and FriendRows. Search results become FoundFriend or
  // Stranger, and in gift mode both Friend and PlayingFriend rows turn into Recipient.
  enum class Kind { Friend, PlayingFriend, FoundFriend, Recipient, Request, Stranger };

  engine::Callback<FriendAction, const social::Friend&> OnAction;

  void SetUp(const social::Friend& item, Kind kind, bool isAllowToAction);
  void Press(FriendAction action);

  // The invite state is refreshed on each update, not only in SetUp, so this work is repeated for
  // as long as the row is being updated.
  void OnUpdate() override { ActiveInviteUI(); }

  FIELDS(m_PlayerNameText, m_PlayerLv, m_StatusText, m_InviteImage, m_SendRequestBtn,
         m_ViewProfiletBtn, m_RejectBtn, m_DeleteBtn, m_AcceptBtn, m_InviteBtn, m_ChannelButton,
         m_SendMailBtn, m_ShopMailSelectFriendBtn, m_ImgProfile, m_SpriteProfiles, m_ColorOnline,
         m_ColorOffline, m_InviteDisableSprite, m_InviteEnableSprite)
  OPERATIONS(&FriendsDetailUI::Press)

 private:
  void ShowStatus(bool isPlaying);
  void ShowButtons(Kind kind, bool isAllowToAction);
  void ActiveInviteUI();

  engine::Ref<engine::Label> m_PlayerNameText;
  engine::Ref<engine::Label> m_PlayerLv;
  engine::Ref<engine::Label> m_StatusText;
  engine::Ref<engine::Image> m_InviteImage;
  engine::Ref<engine::Button> m_SendRequestBtn;
  engine::Ref<engine::Button> m_ViewProfiletBtn;
  engine::Ref<engine::Button> m_RejectBtn;
  engine::Ref<engine::Button> m_DeleteBtn;
  engine::Ref<engine::Button> m_AcceptBtn;
  engine::Ref<engine::Button> m_InviteBtn;
  engine::Ref<engine::Button> m_ChannelButton;
  engine::Ref<engine::Button> m_SendMailBtn;
  engine::Ref<engine::Button> m_ShopMailSelectFriendBtn;
  engine::Ref<engine::Image> m_ImgProfile;
  Sprites m_SpriteProfiles;
  engine::Color m_ColorOnline;
  engine::Color m_ColorOffline;
  engine::Shared<engine::Sprite> m_InviteDisableSprite;
  engine::Shared<engine::Sprite> m_InviteEnableSprite;

  social::Friend m_Item;
};

}  // namespace ui
