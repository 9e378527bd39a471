#include "economy/mail/VornMailboxManager.h"

#include <algorithm>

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

std::map<int32_t, std::set<int32_t>> FashionIn(const net::MailGetResponse& response) {
  std::map<int32_t, std::set<int32_t>> ids;
  if (!response.MailList) return ids;
  for (const auto& mail : response.MailList) {
    if (!mail || !mail->RewardList) continue;
    for (const auto& gift : mail->RewardList) {
      const bool isKept = gift && gift->ExpireDate == 0;
      if (isKept && GroupOf(*gift) == net::ItemGroupType::Equipment)
        ids[mail->MailId].insert(gift->ItemId);
    }
  }
  return ids;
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
        if (!request.IsShop) LowerGift(request, itemId);
        OnMailSent(*response);
        OnError(LocalizeSystem::Get("SEND_MAIL_SUCCESS"));
      },
      [] { Certainty::Current().OnUnclear(false); });
}

bool VornMailboxManager::HasFashion(int32_t itemId) const {
  return std::ranges::any_of(m_Fashion,
                             [itemId](const auto& mail) { return mail.second.contains(itemId); });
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
  const bool isOpening = !std::exchange(m_Background, true);
  if (response->Success) {
    m_Fashion = FashionIn(*response);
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
    for (const int32_t mailId : CurrentMailIdList) m_Fashion.erase(mailId);
    OnReadMail(*response);
  } else {
    OnError(online::ErrorTextOf(*response));
  }
  if (!mailIds) OnGetRequest(true);
}

}  // namespace economy
