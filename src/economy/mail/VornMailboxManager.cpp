/*
 * Loads, collects and sends mail, and counts the gifts that are still waiting in it. The count in
 * m_Gifts is sorted by mail id and then by group and item: a loaded list replaces it, Expect adds
 * to it and collected mails are erased from it. Replies with a mail list arrive only after Listen
 * has registered its handlers. m_Background tells whether the player is waiting for the list, and
 * m_Collected remembers which mails a read request was about.
 */
#include "economy/mail/VornMailboxManager.h"

#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/ItemKind.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using data::LocalizeSystem;
using engine::Shared;
using Ids = net::MailBox::MessageId;

auto Post() {
  return online::ManagerOf<net::MailBox::Manager>();
}

// A mail without an attachment has the quantity 0.
void LowerGift(const net::SendMailRequest& mail, int32_t itemId) {
  net::SlotData gift;
  gift.ItemId = itemId;
  gift.UID = mail.ItemUID;
  VornInventoryManager& inventory = VornInventoryManager::I();
  inventory.DecreaseMailCopy(gift, mail.Quantity);
  inventory.DecreaseItemAmount(mail.InventoryType, itemId, mail.ItemUID, mail.Quantity);
}

auto GiftsIn(const net::MailGetResponse& response) {
  std::map<int32_t, std::map<std::pair<net::ItemGroupType, int32_t>, int32_t>> gifts;
  if (!response.MailList) return gifts;
  for (const auto& mail : response.MailList) {
    if (!mail || !mail->RewardList) continue;
    for (const auto& gift : mail->RewardList) {
      // Gifts with an expiry date are left out, here as in Expect, so Has counts only what the
      // player can keep.
      const bool isKept = gift && gift->ExpireDate == 0;
      // Equal gifts in one mail are added up: 2 and 3 of the same item count as 5.
      if (isKept) gifts[mail->MailId][{GroupOf(*gift), gift->ItemId}] += gift->Amount;
    }
  }
  return gifts;
}

}  // namespace

REGISTER_CLASS(VornMailboxManager, "Zarn.Vorn.Mailbox.VornMailboxManager");

void VornMailboxManager::OnGetRequest(bool isBackground) {
  if (!isBackground) {
    m_Background = false;
    // The callback sets the flag back, so that a list arriving after it no longer opens the
    // mailbox. A background request does not touch the flag, and so cannot cancel the player's own
    // request.
    m_Guard.Begin(Ids::MailGetRequest, [this] { m_Background = true; });
  }
  Post()->SendData(Ids::MailGetRequest, net::MailGetRequest(), net::LobbyChannel);
}

void VornMailboxManager::OnReadRequest(const engine::List<int32_t>& mailIds) {
  net::MailReadRequest request;
  request.ReadList = mailIds;
  // Noted before sending, because OnReadResponse gets the ids from here and not from the reply.
  m_Collected.Add(mailIds);
  m_Guard.ChangeQuietly<net::MailBox::Manager, net::MailReadResponse>(
      Ids::MailReadRequest, request, {this, &VornMailboxManager::OnReadResponse},
      [this] { m_Collected.OnTimeOut(); });
}

void VornMailboxManager::SendMailRequest(const net::SendMailRequest& request, int32_t itemId) {
  m_Guard.Spend<net::MailBox::Manager, net::SendMailResponse>(
      Ids::SendMailRequest, request,
      [this, request, itemId](const auto& response) {
        if (!response->Success) {
          return OnError(LocalizeSystem::Get("SEND_MAIL_FAILED") + ": " +
                         online::ErrorTextOf(*response));
        }
        // Amounts are lowered only after success and before OnMailSent, so its handlers see what
        // is left.
        if (!request.IsShop) LowerGift(request, itemId);
        OnMailSent(*response);
        // OnError carries the success text too, so a handler must not take every call for a
        // failure.
        OnError(LocalizeSystem::Get("SEND_MAIL_SUCCESS"));
      },
      [] { Certainty::Current().OnUnclear(false); });
}

bool VornMailboxManager::Has(net::ItemGroupType group, int32_t itemId, int32_t amount) const {
  for (const auto& [mailId, gifts] : m_Gifts) {
    const auto found = gifts.find({group, itemId});
    // Each mail reduces the amount that is still needed: for 5, mails with 2 and 3 leave 0, which
    // is enough.
    if (found != gifts.end()) amount -= found->second;
  }
  return amount <= 0;
}

void VornMailboxManager::Expect(const net::UserItem& gift) {
  if (gift.ExpireDate != 0) return;
  // AddItem calls this for items whose Amount is 0, so the number comes from ReceivedAmount. The
  // next loaded list replaces this entry, so the gift is not counted twice.
  m_Gifts[0][{GroupOf(gift), gift.ItemId}] += gift.ReceivedAmount;  // 0 is no mail's id
}

void VornMailboxManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornMailboxManager::Listen() {
  Post()->SetCallBack(Ids::MailGetResponse, this, &VornMailboxManager::OnGetResponse);
  Post()->SetCallBack(Ids::MailNotificationBroadcast, this, &VornMailboxManager::OnGetMailNoti);
}

void VornMailboxManager::Reset() {
  m_Guard.Reset();
  m_Collected.Clear();
  m_Background = true;
}

void VornMailboxManager::OnGetResponse(const Shared<net::MailGetResponse>& response) {
  m_Guard.End(Ids::MailGetRequest);
  // Reads the flag and sets it back in one step, so one request of the player opens the mailbox at
  // most once. Failed background requests stay silent and keep the old count.
  const bool isOpening = !std::exchange(m_Background, true);
  if (response->Success) {
    m_Gifts = GiftsIn(*response);
    OnLoadMailList(*response);
    if (isOpening) OnOpenMailbox();
  } else if (isOpening) {
    OnError(online::ErrorTextOf(*response));
  }
}

void VornMailboxManager::OnReadResponse(const Shared<net::MailReadResponse>& response) {
  const auto mailIds = m_Collected.Take();
  CurrentMailIdList = mailIds.value_or(engine::List<int32_t>::New());
  if (response->Success) {
    for (const int32_t mailId : CurrentMailIdList) m_Gifts.erase(mailId);
    OnReadMail(*response);
  } else {
    OnError(online::ErrorTextOf(*response));
  }
  // Without the ids, no gifts could be erased from the count, so the whole list is loaded again in
  // the background.
  if (!mailIds) OnGetRequest(true);
}

}  // namespace economy
