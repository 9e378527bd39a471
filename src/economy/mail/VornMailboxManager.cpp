#include "economy/mail/VornMailboxManager.h"

#include "engine/reflect/Describe.h"
#include "net/protocol/progression/MailRecords.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using engine::Shared;
using Ids = net::MailBox::MessageId;
using Manager = VornMailboxManager;

auto Post() {
  return online::ManagerOf<net::MailBox::Manager>();
}

}  // namespace

REGISTER_CLASS(VornMailboxManager, "Zarn.Vorn.Mailbox.VornMailboxManager");

void Manager::OnGetRequest(bool isBackground) {
  if (!isBackground) {
    m_Background = false;
    m_Guard.Begin(Ids::MailGetRequest);
  }
  Post()->SendData(Ids::MailGetRequest, net::MailGetRequest(), net::LobbyChannel);
}

void Manager::OnReadRequest(const engine::List<int32_t>& mailIds) {
  net::MailReadRequest request;
  request.ReadList = mailIds;
  m_Guard.BeginQuietly(Ids::MailReadRequest);
  Post()->SendData(Ids::MailReadRequest, request, net::LobbyChannel);
}

void Manager::Init() {
  GetObject().KeepAcrossScenes();
}

void Manager::Listen() {
  Post()->SetCallBack(Ids::MailGetResponse, this, &Manager::OnGetResponse);
  Post()->SetCallBack(Ids::MailReadResponse, this, &Manager::OnReadResponse);
  Post()->SetCallBack(Ids::MailNotificationBroadcast, this, &Manager::OnGetMailNoti);
}

void Manager::Reset() {
  m_Guard.Reset();
  m_Background = true;
}

void Manager::OnGetResponse(const Shared<net::MailGetResponse>& response) {
  m_Guard.End(Ids::MailGetRequest);
  OnLoadMailList(*response);
  if (!std::exchange(m_Background, true)) OnOpenMailbox();
}

void Manager::OnReadResponse(const Shared<net::MailReadResponse>& response) {
  m_Guard.End(Ids::MailReadRequest);
  response->Success ? OnReadMail(*response) : OnError(online::ErrorTextOf(*response));
}

}  // namespace economy
