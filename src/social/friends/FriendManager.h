#pragma once

#include <memory>
#include <string>

#include "online/requests/RequestGuard.h"
#include "social/friends/FriendListState.h"

namespace net {
class ZarnUdpRakNetBaseClient;
struct AcceptFriendResponse;
struct DeleteFriendResponse;
struct FriendAcceptBroadcast;
struct FriendListResponse;
struct FriendSearchResponse;
struct SendFriendResponse;
struct ZarnIUdpRakNetMessage;
}  // namespace net

namespace social {

// Sends requests about friends to the lobby. While one is pending, others are dropped. Each scene
// creates its own manager, and the newest one gets the answers.
class FriendManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;                 // only while the list is being fetched
  engine::Event<const std::string&> OnError;  // only for time-outs; refusals are in the answers
  engine::Callback<const net::FriendListResponse&, FriendListState> OnFriendListResponseCallback;
  engine::Callback<const net::SendFriendResponse&> OnSendFriendResponseCallback;
  engine::Callback<const net::AcceptFriendResponse&> OnAcceptFriendResponseCallback;
  engine::Callback<const net::FriendAcceptBroadcast&> OnFriendAcceptBroadcastCallback;
  // Also called when a friend request was rejected, because the lobby sends the same answer.
  engine::Callback<const net::DeleteFriendResponse&> OnDeleteFriendResponseCallback;
  engine::Callback<const net::FriendSearchResponse&> OnFriendSearchResponseCallback;

  // The flag is only stored for the screens of the owner.
  explicit FriendManager(bool isAllowToAction);

  void FriendListRequest(FriendListState friendListState);
  void OnSearchFriendRequest(const std::string& playerName);
  void SendFriendRequest(int32_t targetId);
  void AcceptFriendRequest(int32_t targetId);
  void RejectFriendRequest(int32_t targetId);
  void DeleteFriendRequest(int32_t targetId);
  // Stops handling answers. The handlers of a newer manager are kept.
  void Shutdown();

  bool IsAllowToAction() const { return m_IsAllowToAction; }
  bool IsProcessing() const { return m_IsProcessing; }

 private:
  using Id = net::ZarnUdpRakNetMessageId;

  template <class Record, class Handler>
  void Listen(Id id, Handler handler);
  // False if the request was dropped.
  bool Send(Id id, const net::ZarnIUdpRakNetMessage& request, Id answerId);
  void AnswerRequest(int32_t targetId, bool isAccept);

  engine::Ref<net::ZarnUdpRakNetBaseClient> m_FriendSystemManager;
  // The owner of the handlers, which end with it.
  std::unique_ptr<engine::Tracked> m_Subscription = std::make_unique<engine::Tracked>();
  online::RequestGuard m_Guard{OnBusy, OnError};  // by the ids of the answers
  bool m_IsAllowToAction;
  FriendListState m_FrindListState = FriendListState::FriendList;
  bool m_IsProcessing = false;
};

}  // namespace social
