#pragma once

#include "economy/Wallet.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "social/friends/FriendManager.h"
#include "social/profile/VornLobbyManager.h"
#include "ui/social/voice/VoiceControls.h"

namespace net {
struct JoinLobbyBroadcast;
struct JoinLobbyResponse;
}  // namespace net

namespace ui {
class VornLayerBehaviorRating;
class VornLayerCommunityHallFriendList;
class VornLayerInviteBoard;
class VornLayerPartyCommunityHall;
class VornLayerPlayerProfile;
class VornLayerPracticeBar;
class VornLayerSendMail;
}  // namespace ui

namespace tutorial {

class OfflineSession;

// Connects the practice room to the lobby: the party, invitations, friends, their profiles, and
// mails to them.
class PracticeCompany : public engine::Tracked {
 public:
  engine::Event<> OnSwitchToCommunityHall;

  // Also creates its screens.
  explicit PracticeCompany(OfflineSession& session);
  // Call it when the room is ready. Also shows the party's messages from the time of loading.
  void Connect();
  void Shutdown();

 private:
  void ConnectPanel();
  void ConnectInvitations();
  void ConnectFriends();
  void ConnectMail();
  void ConnectProfiles();
  void OnJoinLobbyBroadcast(const net::JoinLobbyBroadcast& broadcast);
  void AskWhatIsOwned(bool isWaiting);
  void OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response);

  OfflineSession& m_Session;
  social::FriendManager m_FriendManager{false};  // here, the rows can only invite and send mail
  social::VornLobbyManager m_LobbySystemManager;
  economy::Wallet m_Money;
  ui::VoiceControls m_Voice;
  engine::Ref<ui::VornLayerPracticeBar> m_Bar;
  engine::Ref<ui::VornLayerPartyCommunityHall> m_PartyCommunityHall;
  engine::Ref<ui::VornLayerInviteBoard> m_LayerInviteBoard;
  engine::Ref<ui::VornLayerCommunityHallFriendList> m_LayerCommunityHallFriendList;
  engine::Ref<ui::VornLayerSendMail> m_LayerSendMail;
  engine::Ref<ui::VornLayerPlayerProfile> m_LayerPlayerProfile;
  engine::Ref<ui::VornLayerBehaviorRating> m_LayerBehaviorRating;
};

}  // namespace tutorial
