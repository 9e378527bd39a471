#include "economy/mail/VornMailboxManager.h"

#include "data/localize/LocalizeSystem.h"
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

}  // namespace

REGISTER_CLASS(VornMailboxManager, "Zarn.Vorn.Mailbox.VornMailboxManager");

void VornMailboxManager::OnGetRequest(bool isBackground) {
  if (!isBackground) {
    m_Background = false;
    m_Guard.Begin(Ids::MailGetRequest, [this] { m_Background = true; });
  }
  Post()->SendData(Ids::MailGetRequest, net::MailGetRequest(), net::LobbyChannel);
}

void VornMailboxManager::OnReadRequest(const engine::List<int32_t>& mailIds) {
  net::MailReadRequest request;
  request.ReadList = mailIds;
  m_Collected.Add(mailIds);
  m_Guard.BeginChangeQuietly(Ids::MailReadRequest, [this] { m_Collected.OnTimeOut(); });
  Post()->SendData(Ids::MailReadRequest, request, net::LobbyChannel);
}

void VornMailboxManager::SendMailRequest(const net::SendMailRequest& request, int32_t itemId) {
  if (!m_Guard.MaySpend()) return;
  m_Sent = request;
  m_SentItemId = itemId;
  m_Guard.BeginChange(Ids::SendMailRequest, [] { Certainty::Current().OnUnclear(false); });
  Post()->SendData(Ids::SendMailRequest, request, net::LobbyChannel);
}

void VornMailboxManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornMailboxManager::Listen() {
  Post()->SetCallBack(Ids::MailGetResponse, this, &VornMailboxManager::OnGetResponse);
  Post()->SetCallBack(Ids::MailReadResponse, this, &VornMailboxManager::OnReadResponse);
  Post()->SetCallBack(Ids::SendMailResponse, this, &VornMailboxManager::OnSendMailResponse);
  Post()->SetCallBack(Ids::MailNotificationBroadcast, this, &VornMailboxManager::OnGetMailNoti);
}

void VornMailboxManager::Reset() {
  m_Guard.Reset();
  m_Collected.Clear();
  m_Background = true;
}

void VornMailboxManager::OnGetResponse(const Shared<net::MailGetResponse>& response) {
  m_Guard.End(Ids::MailGetRequest);
  const bool isOpening = !std::exchange(m_Background, true);
  if (response->Success) {
    OnLoadMailList(*response);
    if (isOpening) OnOpenMailbox();
  } else if (isOpening) {
    OnError(online::ErrorTextOf(*response));
  }
}

void VornMailboxManager::OnReadResponse(const Shared<net::MailReadResponse>& response) {
  const auto mailIds = m_Collected.Take();
  if (!mailIds || m_Collected.IsEmpty()) m_Guard.EndChange(Ids::MailReadRequest);
  CurrentMailIdList = mailIds.value_or(engine::List<int32_t>::New());
  response->Success ? OnReadMail(*response) : OnError(online::ErrorTextOf(*response));
  if (!mailIds) OnGetRequest(true);
}

void VornMailboxManager::OnSendMailResponse(const Shared<net::SendMailResponse>& response) {
  m_Guard.EndChange(Ids::SendMailRequest);
  if (!response->Success) {
    return OnError(LocalizeSystem::Get("SEND_MAIL_FAILED") + ": " + online::ErrorTextOf(*response));
  }
  if (!m_Sent.IsShop) LowerGift(m_Sent, m_SentItemId);
  OnMailSent(*response);
  OnError(LocalizeSystem::Get("SEND_MAIL_SUCCESS"));
}

}  // namespace economy
