/*
 * Shows a short list of friends and passes a click on one of them to the owner as a user ID. Init
 * adds players and stores the callback, ShowCells draws one cell per player, and Invite reports
 * the choice along with a message. The players last until the dialog is hidden.
 */
#include "ui/social/friends/VornLayerFriendList.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "net/protocol/player/UserDetail.h"
#include "ui/social/friends/CellFriend.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {

using data::LocalizeSystem;

REGISTER_CLASS(VornLayerFriendList, "Zarn.Vorn.Layer.VornLayerFriendList");

void VornLayerFriendList::Init(const engine::List<User>& friendDetailList,
                               engine::Callback<int32_t> inviteCallback) {
  m_OnUserInvited = std::move(inviteCallback);
  // Appends, so calling Init twice without hiding the dialog in between shows the players of both
  // calls. The callback, in contrast, is replaced.
  if (friendDetailList) std::ranges::copy(friendDetailList, std::back_inserter(m_Users));
  // ShowCells dereferences each entry, so nulls are removed first.
  std::erase(m_Users, nullptr);
  ShowCells();
}

void VornLayerFriendList::DialogHide() {
  ZarnBaseDialog::DialogHide();
  m_Users.clear();
  ShowCells();
}

void VornLayerFriendList::ShowCells() {
  m_EmptyHint->SetActive(m_Users.empty());
  m_List->Show<CellFriend>(int(m_Users.size()), [this](CellFriend& cell, int index) {
    // A copy of the handle, not a reference into m_Users: the click handler keeps it and can still
    // use the player after the vector has been cleared.
    const User user = m_Users[index];
    cell.Init(user->UserName, user->UserId, user->Gender, user->Level, "");
    cell.OnClick = [this, user] { Invite(*user); };
  });
}

void VornLayerFriendList::Invite(const net::UserLiteData& user) {
  m_OnUserInvited(user.UserId);
  OnMessage(engine::Format("{0} {1} {2}", LocalizeSystem::Get("INVITING_TO"),
                           engine::SafeName(user.UserName), LocalizeSystem::Get("ALREADY")));
}

}  // namespace ui
