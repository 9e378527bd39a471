#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "social/friends/FriendManager.h"

namespace framework {
class ScreenSet;
}
namespace net {
struct ResultBroadcast;
}
namespace ui {
class VornLayerReportPopup;
class VornLayerResult;
}  // namespace ui

namespace battleground {

// The requests of the result screen to the lobby: the list of friends, friend requests, and
// reports. The screen also works without an answer.
class ResultSocial : public engine::Tracked {
 public:
  explicit ResultSocial(const engine::Event<const std::string&>& onToast) : m_OnToast(onToast) {}

  void Connect(ui::VornLayerResult& screen, const net::ResultBroadcast& result,
               framework::ScreenSet& screens);

 private:
  void ConnectFriends();
  void OnFriendListResponse(const net::FriendListResponse& response, social::FriendListState);
  void SendFriendRequest(int32_t userId);
  void OnSendFriendResponse(const net::SendFriendResponse& response);
  void OnFriendRequestFailed(const std::string& reason);
  void BindReportPopup(ui::VornLayerReportPopup& popup);
  void OnReportEnded(const std::string& message, int32_t reportedId);

  const engine::Event<const std::string&>& m_OnToast;
  std::optional<social::FriendManager> m_FriendManager;
  engine::Ref<ui::VornLayerResult> m_Screen;
  engine::Ref<ui::VornLayerReportPopup> m_VornLayerReportPopup;
  // The user of the last request. If it is empty, a time-out belongs to the list of friends and
  // shows no toast.
  std::optional<int32_t> m_AskedId;
};

}  // namespace battleground
