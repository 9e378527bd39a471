/*
 * Joins the friend screen to its managers in both directions: requests go from the screen to the
 * friend manager, or to the party manager for invitations, and answers come back to the screen's
 * handlers. The screen is initialized before anything is connected. Most answer callbacks are
 * assigned, so connecting another screen takes them over from the earlier one.
 */
#include "ui/social/friends/FriendScreenWiring.h"

#include "data/localize/LocalizeSystem.h"
#include "net/protocol/social/FriendRecords.h"
#include "online/requests/Requests.h"
#include "social/friends/FriendManager.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/friends/VornLayerCommunityHallFriendList.h"

namespace ui {
namespace {

using Screen = VornLayerCommunityHallFriendList;
using social::FriendManager;
using social::PartySetupManager;

void ConnectRequests(Screen& screen, FriendManager& manager) {
  screen.OnFriendListRequest = {&manager, &FriendManager::FriendListRequest};
  screen.OnSendFriendRequest = {&manager, &FriendManager::SendFriendRequest};
  screen.OnAcceptFriendRequest = {&manager, &FriendManager::AcceptFriendRequest};
  screen.OnRejectFriendRequest = {&manager, &FriendManager::RejectFriendRequest};
  screen.OnDeleteFriendRequest = {&manager, &FriendManager::DeleteFriendRequest};
  screen.OnFriendSearchRequest = {&manager, &FriendManager::OnSearchFriendRequest};
  screen.OnPartyInviteRequest = {&PartySetupManager::I(), &PartySetupManager::InviteParty};
}

void ConnectAnswers(Screen& screen, FriendManager& manager) {
  // The lambdas for broadcasts and sent requests test this Ref first, because an answer can arrive
  // when the screen is gone.
  const engine::Ref shown(&screen);
  manager.OnFriendListResponseCallback = {&screen, &Screen::OnFriendListResponse};
  manager.OnFriendSearchResponseCallback = {&screen, &Screen::OnSearchNameResponse};
  manager.OnAcceptFriendResponseCallback = {&screen, &Screen::OnAcceptfriendResponse};
  manager.OnDeleteFriendResponseCallback = {&screen, &Screen::OnDeleteFriendResponse};
  manager.OnFriendAcceptBroadcastCallback = [shown](const net::FriendAcceptBroadcast& broadcast) {
    if (shown) shown->OnNewFriend(broadcast.FriendData);
  };
  manager.OnSendFriendResponseCallback = [shown](const net::SendFriendResponse& response) {
    if (!shown) return;
    // Success and failure both end as a message to the player: a fixed text, or the error text
    // made from the response.
    shown->OnMessage(response.Success ? data::LocalizeSystem::Get("SEND_FRIEND_REQUEST")
                                      : online::ErrorTextOf(response));
  };
  // Added and not assigned, so other listeners to errors stay connected.
  manager.OnError.Add(&screen, [&screen](const std::string& text) { screen.OnMessage(text); });
}

}  // namespace

void ConnectFriendScreen(Screen& screen, FriendManager& manager) {
  // The permission is read once, at connection; a later change in the manager does not reach the
  // screen through this call.
  screen.Init(manager.IsAllowToAction());
  ConnectRequests(screen, manager);
  ConnectAnswers(screen, manager);
}

}  // namespace ui
