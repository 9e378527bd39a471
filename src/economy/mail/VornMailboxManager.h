#pragma once

#include <map>
#include <string>

#include "economy/AccountGuard.h"
#include "economy/ClaimQueue.h"
#include "engine/core/Event.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/progression/MailRecords.h"

namespace economy {

// Fetches the player's mail, collects its attachments, and sends mail to friends.
class VornMailboxManager : public framework::ZarnSingleton<VornMailboxManager> {
 public:
  // The ids of the mails for OnReadMail, so that its handler can remove them from a list.
  engine::List<int32_t> CurrentMailIdList = engine::List<int32_t>::New();

  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const net::MailGetResponse&> OnLoadMailList;
  // Raised after the list has arrived, except for a fetch in the background.
  engine::Event<> OnOpenMailbox;
  engine::Event<const net::MailReadResponse&> OnReadMail;
  engine::Event<> OnNewMail;
  // The player's mail was sent. Its attachments have been removed from the inventory.
  engine::Event<const net::SendMailResponse&> OnMailSent;

  void OnGetRequest(bool isBackground);
  // Also deletes mails without attachments.
  void OnReadRequest(const engine::List<int32_t>& mailIds);
  // The item id is that of the attachment. It is not part of the request. Ignored while the result
  // of a payment is open.
  void SendMailRequest(const net::SendMailRequest& request, int32_t itemId);

  // Whether at least this many things that the player will keep wait in the mailbox.
  bool Has(net::ItemGroupType group, int32_t itemId, int32_t amount = 1) const;
  // Call this for goods that the lobby has sent by mail. The next list of mails contains them.
  void Expect(const net::UserItem& gift);

  void Init() override;
  // The scene calls the first to receive the lobby's messages, and the second to stop waiting for
  // them.
  void Listen();
  void Reset();

 private:
  void OnGetResponse(const engine::Shared<net::MailGetResponse>& response);
  void OnReadResponse(const engine::Shared<net::MailReadResponse>& response);
  void OnGetMailNoti(const engine::Shared<net::MailNotificationBroadcast>&) { OnNewMail(); }

  // The amounts of the gifts by their groups and ids, by the id of their mail.
  std::map<int32_t, std::map<std::pair<net::ItemGroupType, int32_t>, int32_t>> m_Gifts;
  bool m_Background = true;  // true unless a pending request should open the mailbox
  ClaimQueue<engine::List<int32_t>> m_Collected;
  AccountGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
