/*
 * Shows one player as a row whose status and buttons depend on the kind of entry. SetUp stores the
 * item first, because the status, the buttons and the invitation check all read it. A press leaves
 * through OnAction, and the invite button is then checked again, since the action may have been an
 * invitation.
 */
#include "ui/social/friends/FriendsDetailUI.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserData.h"
#include "social/party/PartySetupManager.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using engine::Format;

std::string StatusOf(const net::UserFriend& item) {
  if (!item.IsOnline) return LocalizeSystem::Get("OFFLINE");
  // A lobby number below 1 means online without a channel to show. Number 7 goes on to the next
  // line and is padded to three digits, as 007.
  if (item.LobbyNumber < 1) return "* " + LocalizeSystem::Get("ONLINE");
  return Format("{0} {1}{2:000}", LocalizeSystem::Get("ONLINE"), LocalizeSystem::Get("CH"),
                item.LobbyNumber);
}

void Offer(const engine::Ref<engine::Button>& button, bool isShown, bool isUsable) {
  SetShown(button, isShown);
  if (button) button->IsInteractable = isUsable;
}

}  // namespace

REGISTER_CLASS(FriendsDetailUI, "Zarn.Vorn.Layer.FriendsDetailUI");

void FriendsDetailUI::SetUp(const social::Friend& item, Kind kind, bool isAllowToAction) {
  // The item must not be none, as the lines below read it without a check.
  m_Item = item;
  m_PlayerNameText->Text = engine::SafeName(item->UserName);
  m_PlayerLv->Text = Format(kind == Kind::Stranger ? "{0} {1}" : "{0}{1}",
                            LocalizeSystem::Get("LEVEL"), item->Level);
  // A gender below 1 counts as 1, so an unset 0 still gets a portrait.
  ShowSprite(m_ImgProfile,
             PortraitOf(m_SpriteProfiles, std::max<int32_t>(item->Gender, 1),
                        "!!FriendsDetailUI : indexGender more than length sprite array"));
  ShowStatus(kind == Kind::PlayingFriend);
  ShowButtons(kind, isAllowToAction);
  ActiveInviteUI();
}

void FriendsDetailUI::Press(FriendAction action) {
  // A copy, because the handler may reuse this row for another player.
  OnAction(action, social::Friend(m_Item));
  ActiveInviteUI();
}

void FriendsDetailUI::ShowStatus(bool isPlaying) {
  m_StatusText->Text = StatusOf(*m_Item);
  m_StatusText->Color = m_Item->IsOnline ? m_ColorOnline : m_ColorOffline;
  ShowSprite(m_InviteImage,
             m_Item->IsOnline && !isPlaying ? m_InviteEnableSprite : m_InviteDisableSprite);
}

void FriendsDetailUI::ShowButtons(Kind kind, bool isAllowToAction) {
  // A friend found by search can be invited, written to and deleted like a listed one, but gets no
  // channel button.
  const bool isListed = kind == Kind::Friend || kind == Kind::PlayingFriend;
  const bool isFriend = isListed || kind == Kind::FoundFriend;
  Offer(m_ViewProfiletBtn, kind != Kind::Recipient, isAllowToAction);
  // Sets only the visibility; whether the button can be pressed is left to ActiveInviteUI.
  SetShown(m_InviteBtn, isFriend || kind == Kind::Stranger);
  // A listed friend who is online with lobby number 0 gets a visible button that can't be pressed,
  // as there is no channel to go to.
  Offer(m_ChannelButton, isListed && isAllowToAction, m_Item->IsOnline && m_Item->LobbyNumber >= 1);
  // Mail stays usable even while other actions are not allowed.
  Offer(m_SendMailBtn, isFriend, true);
  Offer(m_DeleteBtn, isFriend, isAllowToAction);
  Offer(m_AcceptBtn, kind == Kind::Request, isAllowToAction);
  Offer(m_RejectBtn, kind == Kind::Request, isAllowToAction);
  Offer(m_SendRequestBtn, kind == Kind::Stranger, isAllowToAction);
  Offer(m_ShopMailSelectFriendBtn, kind == Kind::Recipient, isAllowToAction);
}

void FriendsDetailUI::ActiveInviteUI() {
  // Does nothing for a row that has no player yet or a template without the button.
  if (!m_Item || !m_InviteBtn) return;
  m_InviteBtn->IsInteractable = social::PartySetupManager::I().CanInviteAgain(m_Item->UserId);
}

}  // namespace ui
