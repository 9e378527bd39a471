#include "hall/features/SendMailFeature.h"

#include "economy/inventory/VornInventoryManager.h"
#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "hall/features/FriendFeature.h"

namespace hall {

using economy::VornMailboxManager;
using SendMail = ui::VornLayerSendMail;

REGISTER_CLASS(SendMailFeature, "Zarn.Vorn.Hall.SendMailFeature");

void SendMailFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerSendMail", framework::Hidden | framework::Blocking,
              m_LayerSendMail);
}

void SendMailFeature::Connect() {
  SendMail& screen = *m_LayerSendMail;
  VornMailboxManager& mail = VornMailboxManager::I();
  screen.SetupBackpack(economy::VornInventoryManager::I().MailInventoryList);
  screen.OnSendMail = {&mail, &VornMailboxManager::SendMailRequest};
  mail.OnMailSent.Add(&screen, [this](const net::SendMailResponse& response) {
    m_LayerSendMail->OnSendMailResponse();
    GetHall().Money.UpdateMoney(response.Currencies);
  });
  GetHall().Money.OnChanged.Add(&screen, &SendMail::UpdateMoney);

  ui::VornLayerCommunityHallFriendList& friends = GetHall().Get<FriendFeature>().Screen();
  friends.OnOpenSendMail = {&screen, &SendMail::Open};
  screen.OnShopGiftSent = [&friends] { friends.DialogHide(); };
}

}  // namespace hall
