#pragma once

#include <string>

#include "economy/ClaimQueue.h"
#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/progression/MailRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// Asks the lobby for the player's mail, and to hand over what it brings; and sends mail to friends.
class VornMailboxManager : public framework::ZarnSingleton<VornMailboxManager> {
 public:
  // The mails that OnReadMail is about, for whoever drops them from a list.
  engine::List<int32_t> CurrentMailIdList = engine::List<int32_t>::New();

  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const net::MailGetResponse&> OnLoadMailList;
  engine::Event<> OnOpenMailbox;  // after the list, unless that was fetched in the background
  engine::Event<const net::MailReadResponse&> OnReadMail;
  engine::Event<> OnNewMail;
  // A mail of the player's is on its way. What it took along has left the inventory.
  engine::Event<const net::SendMailResponse&> OnMailSent;

  void OnGetRequest(bool isBackground);
  // Also deletes mails that bring nothing.
  void OnReadRequest(const engine::List<int32_t>& mailIds);
  // The item id is that of the gift; it does not travel.
  void SendMailRequest(const net::SendMailRequest& request, int32_t itemId);

  void Init() override;
  // For the scene: the first binds the lobby's messages, the second gives up waiting for them.
  void Listen();
  void Reset();

 private:
  struct SentMail {
    net::SendMailRequest Request;
    int32_t ItemId = 0;
  };

  void OnGetResponse(const engine::Shared<net::MailGetResponse>& response);
  void OnReadResponse(const engine::Shared<net::MailReadResponse>& response);
  void OnSendMailResponse(const engine::Shared<net::SendMailResponse>& response);
  void OnGetMailNoti(const engine::Shared<net::MailNotificationBroadcast>&) { OnNewMail(); }

  bool m_Background = true;  // no request that is under way wants the mailbox opened
  ClaimQueue<engine::List<int32_t>> m_Collected;
  ClaimQueue<SentMail> m_Sent;
  online::RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
