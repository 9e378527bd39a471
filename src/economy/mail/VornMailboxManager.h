#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnSingleton.h"
#include "online/requests/RequestGuard.h"

namespace net {
struct MailGetResponse;
struct MailNotificationBroadcast;
struct MailReadResponse;
}  // namespace net

namespace economy {

// Asks the lobby for the player's mail, and to hand over what it brings.
class VornMailboxManager : public framework::ZarnSingleton<VornMailboxManager> {
 public:
  // The mails that are being collected, for whoever drops them from a list after the reply.
  engine::List<int32_t> CurrentMailIdList = engine::List<int32_t>::New();

  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const net::MailGetResponse&> OnLoadMailList;  // also a refusal
  engine::Event<> OnOpenMailbox;  // after the list, unless that was fetched in the background
  engine::Event<const net::MailReadResponse&> OnReadMail;
  engine::Event<> OnNewMail;

  void OnGetRequest(bool isBackground);
  void OnReadRequest(const engine::List<int32_t>& mailIds);
  void SetCurrentMailIdList(const engine::List<int32_t>& mailIds) { CurrentMailIdList = mailIds; }

  void Init() override;
  // For the hall: the first binds the lobby's messages, the second gives up waiting for them.
  void Listen();
  void Reset();

 private:
  void OnGetResponse(const engine::Shared<net::MailGetResponse>& response);
  void OnReadResponse(const engine::Shared<net::MailReadResponse>& response);
  void OnGetMailNoti(const engine::Shared<net::MailNotificationBroadcast>&) { OnNewMail(); }

  bool m_Background = true;  // no request that is under way wants the mailbox opened
  online::RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
