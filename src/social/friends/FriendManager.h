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

// Asks the lobby about friends, one request at a time: another is dropped until an answer has come
// or the time is out. Each scene makes its own, and the newest one gets the answers.
class FriendManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;                 // only while the list is being fetched
  engine::Event<const std::string&> OnError;  // a time-out; refusals come with their answers
  engine::Callback<const net::FriendListResponse&, FriendListState> OnFriendListResponseCallback;
  engine::Callback<const net::SendFriendResponse&> OnSendFriendResponseCallback;
  engine::Callback<const net::AcceptFriendResponse&> OnAcceptFriendResponseCallback;
  engine::Callback<const net::FriendAcceptBroadcast&> OnFriendAcceptBroadcastCallback;
  // The lobby answers a rejection as it does a deletion.
  engine::Callback<const net::DeleteFriendResponse&> OnDeleteFriendResponseCallback;
  engine::Callback<const net::FriendSearchResponse&> OnFriendSearchResponseCallback;

  // The flag is only kept, for the owner's screens.
  explicit FriendManager(bool isAllowToAction);

  void FriendListRequest(FriendListState friendListState);
  void OnSearchFriendRequest(const std::string& playerName);
  void SendFriendRequest(int32_t targetId);
  void AcceptFriendRequest(int32_t targetId);
  void RejectFriendRequest(int32_t targetId);
  void DeleteFriendRequest(int32_t targetId);
  // Hears no more answers. A newer manager keeps its own handlers.
  void Shutdown();

  bool IsAllowToAction() const { return m_IsAllowToAction; }
  bool IsProcessing() const { return m_IsProcessing; }

 private:
  using Id = net::ZarnUdpRakNetMessageId;

  template <class Record, class Handler>
  void Listen(Id id, Handler handler);
  // False where the request is dropped.
  bool Send(Id id, const net::ZarnIUdpRakNetMessage& request, Id answerId);
  void AnswerRequest(int32_t targetId, bool isAccept);

  engine::Ref<net::ZarnUdpRakNetBaseClient> m_FriendSystemManager;
  // The handlers fall silent when it ends.
  std::unique_ptr<engine::Tracked> m_Subscription = std::make_unique<engine::Tracked>();
  online::RequestGuard m_Guard{OnBusy, OnError};  // by the ids of the answers
  bool m_IsAllowToAction;
  FriendListState m_FrindListState = FriendListState::FriendList;
  bool m_IsProcessing = false;
};

}  // namespace social
