#include "social/friends/FriendManager.h"

#include "net/protocol/social/FriendRecords.h"
#include "online/requests/Requests.h"

namespace social {

using Ids = net::FriendSystem::MessageId;

template <class Record, class Handler>
void FriendManager::Listen(Id id, Handler handler) {
  m_FriendSystemManager->SetCallBack<Record>(
      id, [this, id, handler,
           subscription = engine::Ref(m_Subscription.get())](const engine::Shared<Record>& record) {
        if (!subscription) return;
        m_IsProcessing = false;
        m_Guard.End(id);
        handler(*record);
      });
}

FriendManager::FriendManager(bool isAllowToAction)
    : m_FriendSystemManager(online::ManagerOf<net::FriendSystem::Manager>()),
      m_IsAllowToAction(isAllowToAction) {
  if (!m_FriendSystemManager) return;
  Listen<net::FriendListResponse>(Ids::FriendListResponse, [this](const auto& response) {
    OnFriendListResponseCallback(response, m_FrindListState);
  });
  Listen<net::SendFriendResponse>(Ids::SendFriendResponse, std::cref(OnSendFriendResponseCallback));
  Listen<net::AcceptFriendResponse>(Ids::AcceptFriendResponse,
                                    std::cref(OnAcceptFriendResponseCallback));
  Listen<net::FriendAcceptBroadcast>(Ids::AcceptFriendBroadcast,
                                     std::cref(OnFriendAcceptBroadcastCallback));
  Listen<net::DeleteFriendResponse>(Ids::DeleteFriendResponse,
                                    std::cref(OnDeleteFriendResponseCallback));
  Listen<net::FriendSearchResponse>(Ids::FriendSearchResponse,
                                    std::cref(OnFriendSearchResponseCallback));
}

void FriendManager::FriendListRequest(FriendListState friendListState) {
  if (Send(Ids::FriendSystemRequest, net::FriendListRequest(), Ids::FriendListResponse)) {
    m_FrindListState = friendListState;
  }
}

void FriendManager::OnSearchFriendRequest(const std::string& playerName) {
  net::FriendSearchRequest request;
  request.SearchName = playerName;
  Send(Ids::FriendSearchRequest, request, Ids::FriendSearchResponse);
}

void FriendManager::SendFriendRequest(int32_t targetId) {
  net::SendFriendRequest request;
  request.UserId = targetId;
  Send(Ids::SendFriendRequest, request, Ids::SendFriendResponse);
}

void FriendManager::AcceptFriendRequest(int32_t targetId) {
  AnswerRequest(targetId, true);
}

void FriendManager::RejectFriendRequest(int32_t targetId) {
  AnswerRequest(targetId, false);
}

void FriendManager::DeleteFriendRequest(int32_t targetId) {
  net::DeleteFriendRequest request;
  request.UserId = targetId;
  Send(Ids::DeleteFriendRequest, request, Ids::DeleteFriendResponse);
}

void FriendManager::Shutdown() {
  m_Subscription.reset();
  m_FriendSystemManager = nullptr;
  m_Guard.Reset();
}

bool FriendManager::Send(Id id, const net::ZarnIUdpRakNetMessage& request, Id answerId) {
  if (m_IsProcessing || !m_FriendSystemManager) return false;
  m_IsProcessing = true;
  const engine::Callback<> onTimeOut = [this] { m_IsProcessing = false; };
  answerId == Ids::FriendListResponse ? m_Guard.Begin(answerId, onTimeOut)
                                      : m_Guard.BeginQuietly(answerId, onTimeOut);
  m_FriendSystemManager->SendData(id, request, net::LobbyChannel);
  return true;
}

void FriendManager::AnswerRequest(int32_t targetId, bool isAccept) {
  net::AcceptFriendRequest request;
  request.UserId = targetId;
  request.IsAccept = isAccept;
  Send(Ids::AcceptFriendRequest, request,
       isAccept ? Ids::AcceptFriendResponse : Ids::DeleteFriendResponse);
}

}  // namespace social
